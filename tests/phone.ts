import { type Page, expect } from '@playwright/test'
import type { UserEntity } from '@/core/records'
import settings from '../public/settings.json' with { type: 'json' }
import { BLOCK, toDegrees, toPixels } from '../sandbox/seed/town'
import type { Sandbox } from './services'

// The phone behind the screen: what it keeps, where it is, and what kind it is.

/** Keys begin with their store: `local:`, `cache:`, `kept:` or `secret:`. */
export const stored = (page: Page, key: string) => page.evaluate((key) => localStorage.getItem(key), key)

export const storedRecord = async <Record>(page: Page, key: string) =>
  JSON.parse((await stored(page, key)) || 'null') as Record

export const storedUser = (page: Page) => storedRecord<UserEntity>(page, 'local:UserLoginResposeStr')

/** A draft or another note of the signed-in user. */
export const noted = (page: Page, name: string) => stored(page, `cache:user_cache_${name}`)

export const storedKeys = async (page: Page, part: string | RegExp) =>
  (await page.evaluate(() => Object.keys(localStorage))).filter((key) => key.match(part))

/** All keys and values as one text, to search for what must not be there. */
export const allStored = (page: Page) =>
  page.evaluate(() => JSON.stringify([localStorage, sessionStorage, history.state]))

export const store = (page: Page, key: string, text: string) =>
  page.evaluate(({ key, text }) => localStorage.setItem(key, text), { key, text })

export const timeOf = (page: Page) => page.evaluate(() => Date.now())

/** To be called before a page is opened: its timers then move only by `advance`, however slow the machine is. */
export const pauseClock = async (page: Page) => page.clock.pauseAt((await timeOf(page)) + 60_000)

/** Ends the app as phones do, without telling it. Its next start is another tab. */
export async function endApp(page: Page) {
  const tools = await page.context().newCDPSession(page)
  const ended = page.waitForEvent('crash')
  tools.send('Page.crash').catch(() => {})
  await ended
}

const middle = toPixels(settings.map.centre)
const { lng, lat } = toDegrees({ x: middle.x + BLOCK / 2, y: middle.y - BLOCK / 3 })

/** For `test.use`: the phone is at the door of "临江村党群服务中心", and may tell its position. */
export const IN_TOWN = {
  // A permission that isn't in this list is denied.
  permissions: ['geolocation', 'camera'],
  geolocation: { longitude: lng, latitude: lat },
}

/** For `test.use`: the app takes the phone for an iPhone. */
export const APPLE_PHONE = {
  userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148',
}

/** Shortens the copy that the app makes of itself to what a start needs and these files, out of a thousand. */
export const copyOnly = (page: Page, paths: string[]) =>
  page.context().route('**/files.json', async (route) => {
    const list = (await (await route.fetch()).json()) as { rest: Record<string, string> }
    const rest = Object.entries(list.rest).filter(([path]) => paths.includes(path))
    await route.fulfill({ json: { ...list, rest: Object.fromEntries(rest) } })
  })

/** From the next page load on. */
export const onMobileData = (page: Page) =>
  page.addInitScript(() =>
    Object.defineProperty(navigator, 'connection', { value: { type: 'cellular', effectiveType: '4g' } }),
  )

/** From the next page load on, as in browsers before 2026. */
export const withoutNavigationApi = (page: Page) =>
  page.addInitScript(() => Object.defineProperty(window, 'navigation', { value: undefined }))

/** From the next page load on, speech input hears these words, or fails for this reason. */
export const willHear = (page: Page, words: string, error = '') =>
  page.addInitScript(
    ([transcript, error]) => {
      class Recognition {
        onstart?: () => void
        onresult?: (event: object) => void
        onerror?: (event: object) => void
        onend?: () => void
        start() {
          queueMicrotask(() => {
            if (error) this.onerror?.({ error })
            else {
              this.onstart?.()
              this.onresult?.({ results: [[{ transcript }]] })
            }
            this.onend?.()
          })
        }
        stop() {}
        abort() {}
      }
      Object.assign(window, { SpeechRecognition: Recognition, webkitSpeechRecognition: Recognition })
    },
    [words, error],
  )

/** The app goes to the background, or comes back. */
export const putAway = (page: Page, away: boolean) =>
  page.evaluate((away) => {
    Object.defineProperty(document, 'hidden', { configurable: true, value: away })
    document.dispatchEvent(new Event('visibilitychange'))
  }, away)

/** The main screen has done its later work. From then on it notices an absence. */
export const settled = (sandbox: Sandbox, advance: (milliseconds: number) => Promise<void>) =>
  expect(async () => {
    await advance(1000)
    expect(await sandbox.requests('im/get/group')).not.toEqual([])
  }).toPass()
