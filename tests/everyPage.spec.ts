/*
 * Opens the pages found under src/pages by their address, without extras, and collects what is
 * wrong with them. The paths are dealt out to up to twelve groups, each run signed in and again
 * with failing services. For each path, faultsOf polls until no request is under way and
 * lookAtScreen, which runs inside the browser, finds nothing to report.
 */
import { readdirSync } from 'node:fs'
import type { Page, Request } from '@playwright/test'
import { expect, test } from './journey'
import { ADMINISTRATOR } from './people'
import { IN_TOWN, storedUser } from './phone'

/** `PAGES=party/votes` opens only the pages with this in their path. */
const { PAGES = '' } = process.env
const PATHS = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.vue'))
  .map((file) => file.replaceAll('\\', '/').replace(/\.vue$/, ''))
  .filter((path) => path.includes(PAGES))
  .sort()
/**
 * Never more groups than pages, so no group is empty.
 */
const PARTS = Math.min(12, PATHS.length)

/** Tells what is wrong with the screen, or that it is still loading; nothing when all is well. */
async function lookAtScreen() {
  // Waits for a frame, so that a reply that has just come is drawn.
  await new Promise((drawn) => document.body.animate([], 1).addEventListener('finish', drawn))
  const isShown = (part: Element) => part.checkVisibility({ visibilityProperty: true })
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].filter(isShown)
  if (!all('.window').length || all('.window-loading').length) return 'still opening'
  // What stands in entry fields isn't part of innerText, so it is added.
  const entries = all('input, textarea').map((entry) => (entry as HTMLInputElement).value)
  const text = [document.body.innerText, ...entries].join('\n')
  // The dot stops at line ends, so the match is the whole line with the bad word, ready for the
  // report.
  const [nonsense] = /.*(\b(undefined|null|NaN)\b|Invalid Date|\[object |页面打开失败).*/.exec(text) ?? []
  if (nonsense) return `shows "${nonsense}"`
  return text.trim() || all('img, iframe, video, canvas').length ? '' : 'blank'
}

/** Opens each page by its address, and tells what is wrong with which. */
async function faultsOf(page: Page, paths: string[]) {
  const faults: string[] = []
  const underWay = new Set<Request>()
  let changed = false
  page.on('request', (request) => {
    if (!['fetch', 'xhr', 'script', 'stylesheet'].includes(request.resourceType())) return
    underWay.add(request)
    changed = true
  })
  // A request unknown here, such as one of the page before, changes nothing when it ends.
  const ended = (request: Request) => (changed = underWay.delete(request) || changed)
  page.on('requestfinished', ended).on('requestfailed', ended)

  async function outcome() {
    if (underWay.size) return 'still asking'
    // Cleared before the look and read after it: if a request began or ended meanwhile, the look
    // is out of date and the next poll repeats it.
    changed = false
    const seen = await page.evaluate(lookAtScreen)
    return changed ? 'still asking' : seen
  }

  for (const path of paths) {
    const threw = (error: Error) => faults.push(`${path}: throws ${error.message}`)
    page.on('pageerror', threw)
    underWay.clear()
    await page.goto(`/?page=${path}`)
    // A fault is noted instead of thrown, so the remaining pages are still opened.
    await expect
      .poll(outcome, { intervals: [20, 50, 100] })
      .toBe('')
      .catch(async () => faults.push(`${path}: ${await outcome()}`))
    page.off('pageerror', threw)
  }
  return faults
}

for (let part = 0; part < PARTS; part++)
  test.describe(`every page opens without extras, ${part + 1} of ${PARTS}`, () => {
    // With 12 groups, the first takes the places 0, 12, 24 and so on, which spreads neighbouring
    // pages over the groups.
    const paths = PATHS.filter((_, place) => place % PARTS === part)
    test.slow()
    test.use(IN_TOWN)

    test('for an administrator', async ({ page, openAs }) => {
      await openAs(ADMINISTRATOR, 'owner/owner_about')
      expect(await faultsOf(page, paths)).toEqual([])
      // Shows that opening all these pages has not signed the user out or changed the account.
      expect((await storedUser(page)).EntityT.Mobile).toBe(ADMINISTRATOR)
    })

    test('signed out, while all services fail', async ({ page, sandbox }) => {
      await sandbox.fault('', { status: 500 })
      expect(await faultsOf(page, paths)).toEqual([])
    })
  })
