import { type Page, test as base, expect } from '@playwright/test'
import type { Extras, PagePath } from '@/runtime/pages'
import { control } from '../sandbox/control'

interface Fixtures {
  /** Whether new windows take their time as a user sees it. Otherwise they are there, and take taps, at once. */
  realPace: boolean
  /** The test's own services: their faults, sent codes and received requests. */
  sandbox: ReturnType<typeof control>
  /** Moves the time of the page and of the services. Await a visible effect of the last step before it. */
  advance: (milliseconds: number) => Promise<void>
  /** Opens any page straight by its address, alone: back has nowhere to go. */
  openPage: <Path extends PagePath>(path: Path, extras?: Extras<Path>) => Promise<void>
  /** Signs one of the sandbox's people in by password, and waits for the main screen. */
  signIn: (phone: string, password?: string) => Promise<void>
  /** A second phone in the same world, with somebody else signed in and a page open. */
  otherPhone: <Path extends PagePath>(phone: string, path: Path, extras?: Extras<Path>) => Promise<Page>
}

export const test = base.extend<Fixtures>({
  baseURL: ({}, use) => use(process.env.JOURNEYS_URL),
  realPace: [false, { option: true }],
  page: async ({ page, realPace }, use) => {
    if (!realPace) await hurry(page)
    await page.clock.install()
    // The browser calls a step off while the app still brings its history in line with its windows.
    const goto = page.goto.bind(page)
    page.goto = (...step) =>
      goto(...step).catch((error: Error) => {
        if (!/ERR_ABORTED|interrupted by another/.test(error.message)) throw error
        return page.goto(...step)
      })
    // A page that throws fails its journey, with the reason.
    const errors: Error[] = []
    page.on('pageerror', (error) => errors.push(error))
    await use(page)
    expect(errors).toEqual([])
  },
  sandbox: async ({ page }, use) => use(control(page)),
  advance: async ({ page, sandbox }, use) => {
    await use(async (milliseconds) => {
      await sandbox.clock((await timeOf(page)) + milliseconds)
      await page.clock.runFor(milliseconds)
    })
  },
  openPage: ({ page }, use) => use((path, extras) => openOn(page, path, extras)),
  signIn: ({ page }, use) => use((phone, password) => signInOn(page, phone, password)),
  otherPhone: async ({ page, browser }, use) => {
    const phones: Page[] = []
    await use(async (phone, path, extras) => {
      const other = await browser.newPage({
        storageState: { cookies: await page.context().cookies(), origins: [] },
      })
      phones.push(other)
      await hurry(other)
      await signInOn(other, phone)
      await openOn(other, path, extras)
      return other
    })
    await Promise.all(phones.map((other) => other.close()))
  },
})

async function openOn(page: Page, path: PagePath, extras: unknown = {}) {
  await page.goto(`/?${new URLSearchParams({ page: path, extras: JSON.stringify(extras) })}`)
}

async function signInOn(page: Page, phone: string, password = 'sandbox1') {
  await openOn(page, 'login')
  await page.getByPlaceholder('请输入手机号码').fill(phone)
  await page.getByPlaceholder('密码').fill(password)
  await page.getByRole('checkbox').check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect(page.locator('[data-page=index]')).toBeVisible()
  // The sign-in screen goes a second later and steps back in the history: a page opened meanwhile would be lost.
  await expect(page.locator('[data-page=login]')).toHaveCount(0)
  await expect.poll(() => page.evaluate(() => history.state.below.length)).toBe(1)
}

/** The fake clock doesn't move what styles time: the half second in which a new window takes no taps. */
export const hurry = (page: Page) =>
  page.addInitScript(() => {
    const sheet = new CSSStyleSheet()
    sheet.replaceSync('.unseen-time { animation-duration: 1ms !important }')
    document.adoptedStyleSheets = [sheet]
  })

const timeOf = (page: Page) => page.evaluate(() => Date.now())

export { expect }
