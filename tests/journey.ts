import { type Page, test as base, expect } from '@playwright/test'
import type { Extras, PagePath } from '@/runtime/pages'
import { control } from '../sandbox/control'
import { enterPassword } from './forms'
import { VISITOR } from './people'
import { timeOf } from './phone'
import { shown } from './screen'
import type { Sandbox } from './services'

// What every journey starts from. The rest of their vocabulary is in screen, forms, phone, services and people.

interface Fixtures {
  /** When the journey begins, for the phone and the services alike: none depends on the day on which it runs. */
  startsAt: string
  /** Whether windows and dialogs take their time as a user sees it. Otherwise they are there, and take taps, at once. */
  realPace: boolean
  /** The test's own services: their faults, sent codes and received requests. */
  sandbox: Sandbox
  /** Sets the time of the phone and of the services; no timer fires for it. Data is made for the time of its first use. */
  setTime: (time: string) => Promise<void>
  /** Moves the time of the phone and of the services. Await a visible effect of the last step before it. */
  advance: (milliseconds: number) => Promise<void>
  /** Opens any page straight by its address, alone: back has nowhere to go. */
  openPage: <Path extends PagePath>(path: Path, extras?: Extras<Path>) => Promise<void>
  /** The same with somebody signed in, but without the form: no password is stored, and the main screen was never open. */
  openAs: <Path extends PagePath>(phone: string, path: Path, extras?: Extras<Path>) => Promise<void>
  /** Signs one of the sandbox's people in through the form, and waits for the main screen. */
  signIn: (phone: string, password?: string) => Promise<void>
  /** A second phone in the same world, with somebody else signed in and a page open. */
  otherPhone: <Path extends PagePath>(phone: string, path: Path, extras?: Extras<Path>) => Promise<Page>
  /** A second tab of the same browser. */
  otherTab: <Path extends PagePath>(path: Path, extras?: Extras<Path>) => Promise<Page>
}

export const test = base.extend<Fixtures>({
  baseURL: ({}, use) => use(process.env.JOURNEYS_URL),
  startsAt: [process.env.JOURNEYS_TIME ?? '2026-12-26T10:00', { option: true }],
  realPace: [false, { option: true }],
  page: async ({ page, startsAt, realPace }, use) => {
    const time = Date.parse(startsAt)
    await Promise.all([control(page).clock(time), page.clock.install({ time }), realPace || hurry(page)])
    // The browser aborts a page load while the app is still changing its history: then it is tried again.
    const goto = page.goto.bind(page)
    page.goto = (...step) =>
      goto(...step).catch((error: Error) => {
        if (!/ERR_ABORTED|interrupted by another/.test(error.message)) throw error
        return page.goto(...step)
      })
    // An error that a page throws fails the journey.
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(page)
    expect(errors).toEqual([])
  },
  sandbox: ({ page }, use) => use(control(page)),
  setTime: ({ page, sandbox }, use) =>
    use(async (time) => {
      await sandbox.clock(Date.parse(time))
      await page.clock.setSystemTime(Date.parse(time))
    }),
  advance: ({ page, sandbox }, use) =>
    use(async (milliseconds) => {
      await sandbox.clock((await timeOf(page)) + milliseconds)
      await page.clock.runFor(milliseconds)
    }),
  openPage: ({ page }, use) => use((path, extras) => openOn(page, path, extras)),
  openAs: ({ page }, use) => use((phone, path, extras) => openOnAs(page, phone, path, extras)),
  signIn: ({ page }, use) => use((phone, password) => signInOn(page, phone, password)),
  otherPhone: async ({ page, browser }, use) => {
    const phones: Page[] = []
    await use(async (phone, path, extras) => {
      const other = await browser.newPage({
        storageState: { cookies: await page.context().cookies(), origins: [] },
      })
      phones.push(other)
      await Promise.all([other.clock.install({ time: await timeOf(page) }), hurry(other)])
      await openOnAs(other, phone, path, extras)
      return other
    })
    await Promise.all(phones.map((other) => other.close()))
  },
  otherTab: ({ context }, use) =>
    use(async (path, extras) => {
      const other = await context.newPage()
      await openOn(other, path, extras)
      return other
    }),
})

async function openOn(page: Page, path: PagePath, extras: unknown = {}) {
  await page.goto(`/?${new URLSearchParams({ page: path, extras: JSON.stringify(extras) })}`)
}

async function openOnAs(page: Page, phone: string, path: PagePath, extras: unknown) {
  // On a phone that was used before the app itself must replace the records, so the form is used.
  if (page.url() === 'about:blank' && phone !== VISITOR) await leaveRecords(page, phone)
  else await signInOn(page, phone)
  await openOn(page, path, extras)
}

/** Gives a new phone the records that a sign-in leaves, as the services tell them. */
async function leaveRecords(page: Page, LoginName: string) {
  const ask = async (address: string, data: object) => (await page.request.post(address, { data })).json()
  const user = await ask('/sandbox/user-centre/moru/v1/put/user/login', { LoginName, PassWord: 'sandbox1' })
  const member = await ask('/sandbox/party-branch-own/moru/v1/get/login/partymeber/memberguid', {
    Token: user.Token,
  })
  const records = {
    'local:UserLoginResposeStr': JSON.stringify(user),
    'local:PartyMemberInfo': member.EntityT ? JSON.stringify(member.EntityT) : '',
    'kept:last_user_guid': user.EntityT.Guid as string,
  }
  await page.addInitScript((records) => {
    const isApp = self === top && location.protocol === 'http:'
    if (isApp && !localStorage.length) Object.assign(localStorage, records)
  }, records)
}

async function signInOn(page: Page, phone: string, password?: string) {
  const form = phone === VISITOR ? 'guest/guest_login' : 'login'
  await openOn(page, form)
  await enterPassword(page, phone, password)
  await expect(shown(page, 'index')).toBeVisible()
  // A second later the form closes and goes back in the history, which would close a page opened meanwhile.
  await page.clock.fastForward(1000)
  await expect(shown(page, form)).toHaveCount(0)
  await expect.poll(() => page.evaluate(() => history.state.below.length)).toBe(1)
}

/** The fake clock doesn't move styles and animations: windows slide in no time, and all have been there for long. */
const hurry = (page: Page) =>
  page.context().addInitScript(() => {
    const sheet = new CSSStyleSheet()
    sheet.replaceSync(`iframe { animation: none !important }
      :is([class*=-enter-active], [class*=-leave-active]), :is([class*=-enter-active], [class*=-leave-active]) > * {
        transition-duration: 0s !important
      }`)
    document.adoptedStyleSheets = [sheet]
    Object.defineProperty(Animation.prototype, 'currentTime', { value: Infinity, configurable: true })
  })

export { expect }
