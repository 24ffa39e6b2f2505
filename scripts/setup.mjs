// Runs before `npm start`, `test`, `run check` and `run build`, on a fresh clone too: it may need only Node.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { HEADLESS, findChromium } from './chromium.mjs'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))

if (!installed()) run('npm ci --include=dev --loglevel=error')
run('node --import tsx scripts/page-types.ts')
if (process.argv.includes('--browser')) provideBrowser()

function installed() {
  const record = 'node_modules/.package-lock.json'
  if (!existsSync(record)) return false
  const present = packagesIn(record)
  if (!Object.keys(present).every((path) => existsSync(path))) return false
  if (statSync(record).mtimeMs >= statSync('package-lock.json').mtimeMs) return true
  // Every clone has a younger lock, mostly with the same packages; `npm ci` would begin by deleting them.
  const { '': _project, ...wanted } = packagesIn('package-lock.json')
  return Object.keys({ ...present, ...wanted }).every((path) =>
    // Optional ones are absent where they are for another platform.
    present[path] ? present[path].integrity === wanted[path]?.integrity : wanted[path]?.optional,
  )
}

/** @param {string} lock @returns {Record<string, { integrity?: string, optional?: boolean }>} */
function packagesIn(lock) {
  try {
    return JSON.parse(readFileSync(lock, 'utf8')).packages
  } catch {
    return {}
  }
}

function provideBrowser() {
  const found = findChromium()
  if (found?.endsWith(HEADLESS)) return
  // Also when there is a full Chromium: it is half as fast, and on a busy machine journeys would time out.
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    attempt('apt-get update')
    if (attempt(`apt-get install -y --no-install-recommends ${HEADLESS} fonts-noto-cjk`).status === 0) return
    // Ubuntu lacks that package.
    if (!found) attempt('npx playwright install-deps chromium')
  }
  // Once installed, Playwright's own browser isn't fetched again, and needs no network.
  if (found || attempt('npx playwright install --only-shell chromium').status === 0) return
  console.error(
    `The journeys' browser couldn't be installed. On Linux and macOS any Chromium on the PATH will do. On Debian: sudo apt-get install ${HEADLESS} fonts-noto-cjk`,
  )
  process.exit(1)
}

/** In a shell, as npm does it: on Windows `npm` is no program of its own. @param {string} command */
function attempt(command) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
  return spawnSync(command, { shell: true, stdio: ['ignore', 'inherit', 'inherit'], env })
}

/** @param {string} command */
function run(command) {
  const { status, error } = attempt(command)
  if (status === 0) return
  console.error(`Set-up stopped: ${command} ${error ? error.message : `ended with ${status}`}`)
  process.exit(1)
}
