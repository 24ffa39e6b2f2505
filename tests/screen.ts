import { type Locator, type Page, expect } from '@playwright/test'
import decodeQR from 'qr/decode.js'

// What journeys look at and do on the screen.

/** The whole screen, or a part of it. */
export type Within = Page | Locator

/** The window that shows a page, or that has the identifier: tabs of one page differ in it. */
export const shown = (page: Page, name: string) =>
  page.locator(`[data-page="${name}"], [data-window="${name}"]`)

/** `shown` for pages in one folder. */
export const shownIn = (folder: string) => (page: Page, name: string) => shown(page, folder + name)

export const button = (within: Within, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true })

export const tap = (within: Within, name: string | RegExp) => button(within, name).tap()

/** A tab by its name, with or without a count behind it. */
export const tab = (within: Within, name: string) =>
  within.getByRole('tab', {
    name: new RegExp(`^${name.replace(/[()]/g, '\\$&')}\\s*([(（].*[)）]|\\d+\\+?)?$`),
  })

export const toTab = (within: Within, name: string) => tab(within, name).tap()

export const listItem = (within: Within, text: string) =>
  within.getByRole('listitem').filter({ hasText: text })

export const section = (within: Within, name: string) => within.getByRole('region', { name, exact: true })

export async function fromMenu(page: Page, menu: string, entry: string) {
  await tap(page, menu)
  await tap(page, entry)
}

/** Waits for a toast that says this. One that was waited for before doesn't count again, though it may still be there. */
export const toasted = (page: Page, text: string) =>
  page
    .locator('.toast:not([data-seen])')
    .filter({ hasText: text })
    .last()
    .evaluate((toast) => void toast.setAttribute('data-seen', ''))

/** A question or an alert. Menus and pickers are a `sheet`. */
export const dialog = (page: Page) => page.getByRole('alertdialog')

export const sheet = (page: Page) => page.getByRole('dialog')

/** Waits for the dialog that says this, and answers it. */
export async function answer(page: Page, text: string, choice = '确定') {
  const asked = dialog(page).filter({ hasText: text })
  await tap(asked, choice)
  await expect(asked).toHaveCount(0)
}

/** The site in the in-app browser. */
export const site = (page: Page) => page.frameLocator('iframe')

/** Leaves the launch screen. */
export const skipLaunch = (page: Page) => tap(page, /^跳过/)

/** The phone's back key. */
export const pressBack = (page: Page) => page.evaluate(() => history.back())

/** Waits for a window, and closes it by the back key. */
export const leave = (window: Locator) => closeBy(window, () => pressBack(window.page()))

/** The same by the arrow or the cross in its header. */
export const leaveByHeader = (window: Locator) =>
  closeBy(window, () =>
    button(window, /返回|关闭/)
      .last()
      .click(),
  )

async function closeBy(window: Locator, close: () => Promise<void>) {
  await expect(window).toBeVisible()
  await close()
  await expect(window).toHaveCount(0)
}

/** From now on each tap comes so many milliseconds after what it hits. Without this, journeys tap as if it were there for long. */
export const tapAfter = (page: Page, age: number) =>
  page.evaluate((value) => {
    Object.defineProperty(Animation.prototype, 'currentTime', { value, configurable: true })
  }, age)

/** Two taps in nearly the same place, as a hesitant or trembling finger makes them. */
export async function tapTwice(part: Locator) {
  const page = part.page()
  await part.click({ trial: true })
  const { x, y, width, height } = (await part.boundingBox())!
  await tapAfter(page, 450)
  for (const tremble of [0, 8]) {
    await page.touchscreen.tap(x + width / 2 + tremble, y + height / 2 + tremble)
    await page.waitForTimeout(250)
  }
  await tapAfter(page, Infinity)
}

/** Drags from the middle of a part of the screen in small steps, as a finger does. `held` runs before it lifts, `begun` before it moves. */
export async function drag(
  part: Locator,
  by: { x?: number; y?: number },
  held?: () => Promise<unknown>,
  begun?: () => Promise<unknown>,
) {
  const page = part.page()
  await part.scrollIntoViewIfNeeded()
  const box = await part.boundingBox()
  if (!box) throw new Error('Nothing to touch')
  const tools = await page.context().newCDPSession(page)
  const start = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share = 0) =>
    tools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints:
        type === 'touchEnd' ? [] : [{ x: start.x + (by.x ?? 0) * share, y: start.y + (by.y ?? 0) * share }],
    })
  await touch('touchStart')
  await begun?.()
  for (let step = 1; step <= 8; step++) await touch('touchMove', step / 8)
  await held?.()
  await touch('touchEnd')
  await tools.detach()
}

/** The text of a QR code on the screen. */
export async function readCode(picture: Locator) {
  const { data, side } = await picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const side = Math.round(image.width * devicePixelRatio)
    const pen = new OffscreenCanvas(side, side).getContext('2d')!
    pen.imageSmoothingEnabled = getComputedStyle(image).imageRendering !== 'pixelated'
    pen.drawImage(image, 0, 0, side, side)
    return { side, data: [...pen.getImageData(0, 0, side, side).data] }
  })
  return decodeQR({ width: side, height: side, data: Uint8Array.from(data) })
}
