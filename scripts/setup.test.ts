/*
 * Runs the set-up script in a throwaway project and checks whether it calls `npm`. Each row gives
 * the packages the lock wants, those recorded as present, and whether an install is due. A stub
 * `npm` leaves a file named `asked`, so nothing is downloaded.
 */
import { spawnSync } from 'node:child_process'
import { cpSync, existsSync, mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join } from 'node:path'
import { expect, test } from 'vitest'

const vue = { 'node_modules/vue': { integrity: 'one' } }
const macOnly = { 'node_modules/fsevents': { integrity: 'one', optional: true } }

test.each([
  ['has the same packages, but for those of another platform', { ...vue, ...macOnly }, vue, false],
  ['has another version', { 'node_modules/vue': { integrity: 'two' } }, vue, true],
  ['has one more', { ...vue, 'node_modules/qr': { integrity: 'one' } }, vue, true],
  ['has one less', {}, vue, true],
  ['names a package whose folder is gone', { ...vue, ...macOnly }, { ...vue, ...macOnly }, true],
])('packages are installed anew only when they differ: a younger lock %s', (_, wanted, present, installs) => {
  // Only `node_modules/vue` gets a folder, so the last row's recorded `fsevents` is missing on
  // disk and forces an install.
  const project = mkdtempSync(join(tmpdir(), 'setup-'))
  const write = (name: string, text: string) => writeFileSync(join(project, name), text, { mode: 0o755 })
  // The script changes to the parent of its own folder, so its copy works on this project, not the
  // real one.
  for (const name of ['setup.mjs', 'chromium.mjs'])
    cpSync(join(import.meta.dirname, name), join(project, 'scripts', name))
  mkdirSync(join(project, 'node_modules/vue'), { recursive: true })
  write('node_modules/.package-lock.json', JSON.stringify({ packages: present }))
  // Makes the record older than the lock; otherwise the script would trust the times and not
  // compare packages.
  utimesSync(join(project, 'node_modules/.package-lock.json'), 0, 0)
  write('package-lock.json', JSON.stringify({ packages: { '': {}, ...wanted } }))
  write('npm', '#!/bin/sh\ntouch asked')
  write('npm.cmd', 'echo > asked')

  const PATH = [project, process.env.PATH].join(delimiter)
  // The exit status isn't looked at: the script's next step fails here, as `page-types.ts` isn't
  // copied.
  spawnSync(process.execPath, ['scripts/setup.mjs'], { cwd: project, env: { ...process.env, PATH } })
  expect(existsSync(join(project, 'asked'))).toBe(installs)
  rmSync(project, { recursive: true, maxRetries: 10 })
})
