// Runs before `npm start` and `npm test`, on a fresh clone too: nothing but Node may be needed here.
import { spawnSync } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { findChromium } from './chromium.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

if (!installed()) run('npm', 'ci', '--include=dev', '--loglevel=error')
run(process.execPath, '--import', 'tsx', 'scripts/page-types.ts')
if (process.argv.includes('--browser')) await provideBrowser()

function installed() {
  const record = 'node_modules/.package-lock.json'
  return existsSync(record) && statSync(record).mtimeMs >= statSync('package-lock.json').mtimeMs
}

async function provideBrowser() {
  if (findChromium()) return
  const { chromium } = await import('@playwright/test')
  if (existsSync(chromium.executablePath())) return
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    run('apt-get', 'update')
    run('apt-get', 'install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk')
  } else {
    console.error(
      'The journeys need Chromium on the PATH. On Debian: sudo apt-get install chromium fonts-noto-cjk',
    )
    process.exit(1)
  }
}

/** @param {string} command @param {string[]} args */
function run(command, ...args) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  const { status, error } = spawnSync(command, args, { stdio: ['ignore', 'inherit', 'inherit'], env })
  if (status === 0) return
  console.error(
    `Set-up stopped: ${command} ${args.join(' ')} ${error ? error.message : `ended with ${status}`}`,
  )
  process.exit(1)
}
