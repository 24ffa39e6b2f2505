// Measures what "fast" means here, in a browser slowed four times. Ratios within one run, since absolute times drift.
import { readFileSync } from 'node:fs'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium, devices } from '@playwright/test'
import { build, preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'
import { ADMINISTRATOR } from '../tests/people'
import { IN_TOWN } from '../tests/phone'
import { type BenchPage, heaviestPages } from './heaviest'

/**
 * The factor by which `openPhone` slows the processor. `measureScrolling` lifts that slowdown and
 * multiplies its result by the same factor instead.
 */
const SLOWED = 4
const ROUNDS = 15
/** One opening of a heavy page differs from the next by a quarter. */
const REAL_ROUNDS = 45
/** Milliseconds from one tap to the next: what has just come up takes some for slips. */
const REST = 500

/**
 * Takes the output of the three builds, and is removed once their servers are closed.
 */
const folder = await mkdtemp(join(tmpdir(), 'bench-'))
const browser = await chromium.launch({ executablePath: findChromium() })
const app = await serve('index.html')
const bench = await serve('bench/index.html')
const real = await serve('bench/real.html')
/**
 * Set by `report` and turned into the exit code at the end. It has to be declared above the loop
 * that runs the measures, since they call `report` before the rest of the module has run.
 */
let missed = false

// `npm run bench -- opening real` takes only these.
const measures = {
  opening: measureOpening,
  real: measureRealPages,
  load: measureFirstLoad,
  memory: measureMemory,
  scrolling: measureScrolling,
}
/**
 * Keeps the order of `measures`, not that of the command line: `real opening` still runs `opening`
 * first. If no argument matches a name, the loop below falls back to the full set.
 */
const named = Object.entries(measures).filter(([name]) => process.argv.includes(name))
for (const [, measure] of named.length ? named : Object.entries(measures)) await measure()

await browser.close()
await Promise.all([app.close(), bench.close(), real.close()])
await rm(folder, { recursive: true, force: true })
process.exitCode = missed ? 1 : 0

/**
 * Prints one figure beside its target and remembers a miss, so that the remaining measures still
 * run before the process ends with code 1.
 */
function report(
  what: string,
  value: number,
  unit: string,
  target: ['at least' | 'at most', number],
  note = '',
) {
  // NaN fails both comparisons, so a figure that couldn't be taken counts as missed.
  const met = target[0] === 'at least' ? value >= target[1] : value <= target[1]
  missed ||= !met
  // Two decimals without trailing zeros: 2.50 becomes 2.5, and 3.00 becomes 3.
  const figure = `${value.toFixed(2).replace(/\.?0+$/, '')} ${unit}`
  console.log(`${met ? 'ok    ' : 'MISSED'} ${what}: ${figure} (${target.join(' ')})${note && `, ${note}`}`)
}

/**
 * Builds one entry page with Vite and serves the result. `address` leads to that page, and
 * `folder` lets `measureFirstLoad` read the built files from disk.
 */
async function serve(input: string) {
  // A folder named after the entry keeps the three builds apart. It lies outside the project,
  // where Vite empties a folder only if told to.
  const outDir = join(folder, input)
  const settings = { logLevel: 'warn', build: { outDir, emptyOutDir: true } } as const
  await build({ ...settings, build: { ...settings.build, rolldownOptions: { input } } })
  // Files stay in the browser's cache, as in a deployment.
  const headers = { 'Cache-Control': 'max-age=3600' }
  // The process number spreads the ports over 30000 to 49999: process 45678 asks for 35678. The
  // three servers ask for the same one, so the address is taken from what the server really got.
  const server = await preview({ ...settings, preview: { port: 30_000 + (process.pid % 20_000), headers } })
  return { address: `${server.resolvedUrls?.local[0]}${input}`, folder: outDir, close: () => server.close() }
}

/**
 * Opens a page in a browser context of its own, so no measure starts with another's cache, storage
 * or sign-in. Without an address the page stays blank, for a caller that navigates by itself.
 */
async function openPhone(address?: string) {
  const context = await browser.newContext({
    ...devices['Pixel 7'],
    ...IN_TOWN,
    locale: 'zh-CN',
    serviceWorkers: 'block',
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  // Comes before the navigation, so that loading is slowed too.
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
  if (address) await page.goto(address)
  return { page, tools, close: () => context.close() }
}

/** From the tap to the frame that shows the rows: in a window, in a document of its own, and built by hand. */
async function measureOpening() {
  const { page, close } = await openPhone()
  const times = { window: [] as number[], hand: [] as number[], document: [] as number[] }
  // Taps the button with this text and returns the milliseconds that `timing.ts` leaves in the
  // session storage.
  const open = async (way: keyof typeof times) => {
    await page.waitForTimeout(REST)
    await page.getByText(way, { exact: true }).click()
    // Waits for a number other than 0. The tap has removed the previous figure, so an old one
    // can't be taken for the new.
    const time = await page.waitForFunction(() => Number(sessionStorage.shownAfter))
    return time.jsonValue()
  }
  // Rows left in the document would satisfy the count in `timing.ts` at once and make the next
  // opening look instant.
  const rowsGone = () => page.locator('.row').first().waitFor({ state: 'detached' })
  for (let round = 0; round < ROUNDS; round++) {
    // Also brings the page back from the separate document in which the previous round ended.
    await page.goto(bench.address)
    // The first opening fetches the page's code.
    for (const first of [true, false]) {
      const time = await open('window')
      if (!first) times.window.push(time)
      await page.evaluate(() => history.back())
      await rowsGone()
    }
    times.hand.push(await open('hand'))
    await page.evaluate(() => document.querySelector('.by-hand')?.remove())
    // Comes last in the round, because it leaves the bench's document.
    times.document.push(await open('document'))
  }
  const [own, alone, hand] = [median(times.window), median(times.document), median(times.hand)]
  const note = `${own.toFixed(0)} ms against ${alone.toFixed(0)} and ${hand.toFixed(0)} ms`
  // The two ratios point in opposite directions. With 200 ms for the window, 600 for the document
  // and 160 by hand, they are 3 and 1.25, and both meet their targets.
  report('Opening a page, faster than a document of its own', alone / own, 'times', ['at least', 2.5], note)
  report('Opening a page, slower than rows built by hand', own / hand, 'times', ['at most', 1.5])
  await close()
}

/**
 * The heaviest pages of the app as an administrator sees them, in turns with the list. `pages/opener.vue` says when one
 * counts as open, `real.ts` how the services answer.
 */
async function measureRealPages() {
  const { page, close } = await openPhone(`${real.address}?page=login`)
  await page.getByPlaceholder('请输入手机号码').fill(ADMINISTRATOR)
  await page.getByPlaceholder('密码').fill('sandbox1')
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  // The login page disappears once the sign-in has succeeded; navigating earlier could cut it off.
  await page.locator('[data-page=login]').waitFor({ state: 'detached' })

  const pages = heaviestPages()
  // No `page` is given, so `real.ts` starts with the opener, which receives the list of pages as
  // its extras.
  await page.goto(`${real.address}?${new URLSearchParams({ extras: JSON.stringify({ pages }) })}`)

  // Opens one page from the opener, reads its two times and goes back. On the first visit it also
  // waits for the texts in `shows` and then sends `loaded` to the page; timed visits leave that
  // out.
  async function open({ name, shows }: BenchPage, first: boolean) {
    await page.waitForTimeout(REST)
    // The button is located before tracing starts, so this work stays out of the measurement.
    const { x, y } = (await page.getByRole('button', { name }).boundingBox())!
    await browser.startTracing(page, { categories: ['blink.user_timing'] })
    // A bare tap, and the page tells: locators and polling would run in the very thread that is being timed.
    const shown = page.waitForEvent('console', (message) => message.type() === 'info')
    // Lands 20 pixels inside the button's top left corner. The console listener above is already
    // waiting, as the message could otherwise come before anyone listens.
    await page.mouse.click(x + 20, y + 20)
    if (first) {
      for (const text of shows) await page.getByText(text).first().waitFor()
      await page.evaluate(() => dispatchEvent(new Event('loaded')))
    }
    const time = Number((await shown).text())
    const { traceEvents } = await stopTracing()
    // `tts` is the thread's own processor time at the mark, in microseconds. The unit doesn't
    // matter later, since work is used as a ratio.
    const workAt = (mark: string) => traceEvents.find((event) => event.name === mark)?.tts ?? NaN
    await page.waitForTimeout(REST)
    await page.evaluate(() => history.back())
    // One window left means that the opener is alone again and its buttons can be tapped for the
    // next page.
    await page.waitForFunction(() => document.querySelectorAll('.window').length === 1)
    return { name, time, work: workAt('painted') - workAt('tapped') }
  }

  // A visit to each page before the timed rounds, whose result is dropped: it fetches the code and
  // fills the remembered replies.
  for (const each of pages) await open(each, true)
  const openings: Awaited<ReturnType<typeof open>>[] = []
  for (let round = 0; round < REAL_ROUNDS; round++)
    for (const each of pages) openings.push(await open(each, false))

  const usual = (name: string, figure: 'time' | 'work') =>
    median(openings.filter((opening) => opening.name === name).map((opening) => opening[figure]))
  // Skips the list, which the others are compared with. It must therefore stay first in
  // `heaviestPages`.
  for (const { name } of pages.slice(1)) {
    const [own, list] = [usual(name, 'time'), usual('list', 'time')]
    // Appears in the note for comparison; the verdict rests on elapsed time.
    const byWork = usual(name, 'work') / usual('list', 'work')
    const note = `${own.toFixed(0)} ms against ${list.toFixed(0)} ms; by processor time ${byWork.toFixed(2)} times`
    report(`Opening the ${name}, slower than the list`, own / list, 'times', ['at most', 2.5], note)
  }
  await close()
}

async function stopTracing() {
  return JSON.parse((await browser.stopTracing()).toString()) as Trace
}

/**
 * Sorts the given array in place and takes the middle value, the eighth of 15. For an even count
 * it is the upper of the two middle ones, and for an empty array NaN.
 */
function median(values: number[]) {
  return values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN
}

/** Compressed size of all files that a first start fetches until the main screen is there. */
async function measureFirstLoad() {
  const { page, tools, close } = await openPhone(`${app.address}?page=index`)
  await page.locator('[data-page=index] header').waitFor()
  // The visit above has filled the browser's cache. Without this, the load that is measured
  // wouldn't be like a first start.
  await tools.send('Network.setCacheDisabled', { cacheDisabled: true })
  const files = new Map<string, number>()
  page.on('response', (response) => {
    const { origin, pathname } = new URL(response.url())
    // Replies of the sandbox stand for the services and don't belong to the app's size.
    if (origin !== new URL(app.address).origin || pathname.startsWith('/sandbox/')) return
    // Compresses the built file itself, so the figure doesn't depend on how the preview server
    // sends it. The map counts a path once, however often it is requested.
    files.set(pathname, gzipSync(readFileSync(join(app.folder, pathname))).length)
  })
  await page.goto(app.address)
  await page.getByText('跳过').click()
  await page.locator('[data-page=index] header').waitFor()
  const total = [...files.values()].reduce((sum, size) => sum + size, 0)
  report(
    'First load until the main screen answers',
    total / 1000,
    'kB',
    ['at most', 100],
    `${files.size} files`,
  )
  if (process.argv.includes('--files')) console.table([...files].sort((a, b) => b[1] - a[1]))
  await close()
}

/**
 * Runs the same openings twice and compares the second state with the first, so what the first run
 * loads and keeps isn't mistaken for a leak.
 */
async function measureMemory() {
  const { page, tools, close } = await openPhone(bench.address)
  await tools.send('Performance.enable')
  const openMany = async () => {
    // Clears the `done` of the previous run, which would end the wait below too early.
    await page.evaluate(() => (document.title = ''))
    await page.waitForTimeout(REST)
    await page.getByText('many').click()
    await page.waitForFunction(() => document.title === 'done' && !document.querySelector('.row'))
    // Leaves in the figures what is still referenced, rather than garbage that happens not to be
    // collected yet.
    await tools.send('HeapProfiler.collectGarbage')
    const { metrics } = await tools.send('Performance.getMetrics')
    const figure = (name: string) => metrics.find((metric) => metric.name === name)?.value ?? NaN
    return { memory: figure('JSHeapUsedSize'), nodes: figure('Nodes') }
  }
  const before = await openMany()
  const after = await openMany()
  const note = `${(after.memory / 1e6).toFixed(1)} MB`
  report('Memory after 200 more windows', after.memory / before.memory, 'times', ['at most', 1.05], note)
  report(
    'Nodes after 200 more windows',
    after.nodes / before.nodes,
    'times',
    ['at most', 1.05],
    `${after.nodes}`,
  )
  await close()
}

/** By the processor time of the page's longest task, since other programs of the machine would lengthen a frame. */
async function measureScrolling() {
  const { page, tools, close } = await openPhone(`${bench.address}?page=long_list`)
  // Scrolls at full speed and multiplies afterwards: a longest task of 10 ms is reported as 40 ms,
  // within the limit of 50.
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await page.locator('li').nth(999).waitFor({ state: 'attached' })
  await page.waitForTimeout(1000)
  const longest: number[] = []
  // A negative distance scrolls down. The five add up to 20,000 pixels downwards, so the list ends
  // away from its top and the check below can tell that it moved.
  for (const yDistance of [-20_000, -20_000, 20_000, -20_000, 20_000]) {
    await browser.startTracing(page, { categories: ['toplevel'] })
    await tools.send('Input.synthesizeScrollGesture', { x: 200, y: 400, yDistance, speed: 10_000 })
    longest.push(longestTask(await stopTracing()))
  }
  // Gestures that moved nothing would give short tasks and pass as smooth scrolling.
  const scrolled = await page.evaluate(() => document.querySelector('.window-body')?.scrollTop ?? 0)
  if (scrolled < 10_000) throw new Error(`The list did not scroll: ${scrolled}`)
  report('Longest frame while 1,000 news rows scroll', median(longest) * SLOWED, 'ms', ['at most', 50])
  await close()
}

/**
 * The part of Chromium's trace format that is read here. `tts` and `tdur` are a thread's processor
 * time in microseconds, and some events lack them.
 */
interface Trace {
  traceEvents: {
    name: string
    pid: number
    tid: number
    tts?: number
    tdur?: number
    args: { name?: string }
  }[]
}

/**
 * Finds the page's main thread by the event that names it, then takes the longest event there.
 * Process and thread number are compared together, as a thread number alone needn't be unique in a
 * trace.
 */
function longestTask({ traceEvents }: Trace) {
  const pages = traceEvents.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  )
  const ofPage = traceEvents.filter(({ pid, tid }) =>
    pages.some((page) => page.pid === pid && page.tid === tid),
  )
  // From microseconds to milliseconds: 12,500 becomes 12.5.
  return Math.max(...ofPage.map(({ tdur = 0 }) => tdur)) / 1000
}
