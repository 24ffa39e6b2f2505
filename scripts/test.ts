// All checks: those that need no browser side by side, then the journeys through what was built. With --quick only the
// former, for before a commit.
import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const folder = mkdtempSync(join(tmpdir(), 'checks-'))
const unitReport = join(folder, 'unit.json')
const journeyReport = join(folder, 'journeys.json')
const app = join(folder, 'app')

const isQuick = process.argv.includes('--quick')
const failures: string[] = []
const [built] = await Promise.all([
  !isQuick && check('build', `vite build --logLevel warn --emptyOutDir --outDir "${app}"`),
  check('type check', 'vue-tsc'),
  check('lint', 'eslint --max-warnings 0'),
  check('format', 'prettier --check --log-level warn .'),
  check('unit tests', `vitest run --reporter=dot --reporter=json --outputFile.json="${unitReport}"`),
])
if (built) {
  const env = { JOURNEYS_BUILD: app, PLAYWRIGHT_JSON_OUTPUT_NAME: journeyReport }
  await check('journeys', 'playwright test --reporter=dot,json', env)
}

const unit = read<{ numPassedTests: number; numFailedTests: number }>(unitReport)
const journeys = read<{ stats: { expected: number; unexpected: number; flaky: number } }>(
  journeyReport,
)?.stats
const passed = (unit?.numPassedTests ?? 0) + (journeys?.expected ?? 0)
const failed = (unit?.numFailedTests ?? 0) + (journeys ? journeys.unexpected + journeys.flaky : 0)
// Windows keeps files for a moment after their program has ended.
rmSync(folder, { recursive: true, force: true, maxRetries: 10 })
if (failures.length) console.log(`\nNot in order: ${failures.join(', ')}`)
console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = failures.length ? 1 : 0

/** Runs a program of the project's packages; shows what it said only when it failed. */
function check(name: string, command: string, settings: NodeJS.ProcessEnv = {}) {
  const start = Date.now()
  return new Promise<boolean>((resolve) => {
    const env = { ...process.env, NO_COLOR: '1', ...settings }
    const program = spawn(command, { shell: true, env, stdio: ['ignore', 'pipe', 'pipe'] })
    const output: Buffer[] = []
    program.stdout.on('data', (part) => output.push(part))
    program.stderr.on('data', (part) => output.push(part))
    program.on('close', (code) => {
      const seconds = ((Date.now() - start) / 1000).toFixed(1)
      console.log(`${code === 0 ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)`)
      if (code !== 0) {
        failures.push(name)
        console.log(Buffer.concat(output).toString())
      }
      resolve(code === 0)
    })
  })
}

function read<Report>(file: string): Report | undefined {
  try {
    return JSON.parse(readFileSync(file, 'utf8')) as Report
  } catch {
    return undefined
  }
}
