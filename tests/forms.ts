import { type FileChooser, type Page, expect } from '@playwright/test'
import { type Within, button, sheet, tap, toasted } from './screen'

// What journeys do in forms.

export const field = (within: Within, name: string) => within.getByRole('textbox', { name, exact: true })

/** A row that opens a picker or a page; what is chosen stands behind its label. */
export const choiceRow = (within: Within, label: string) => button(within, new RegExp(`^${label}`))

/** Takes what the open picker shows after a tap on each of the options. */
export async function choose(page: Page, ...options: string[]) {
  for (const name of options) await sheet(page).getByRole('option', { name, exact: true }).click()
  await tap(sheet(page), '确定')
  await expect(page.getByRole('listbox')).toHaveCount(0)
}

/** Opens a row's picker, and chooses in it. */
export async function pick(page: Page, label: string, ...options: string[]) {
  await choiceRow(page, label).click()
  await choose(page, ...options)
}

/** Takes the place where the phone is; needs `IN_TOWN`. */
export async function pickPlace(page: Page, label: string) {
  await choiceRow(page, label).click()
  await expect(page.getByRole('radio', { checked: true })).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByRole('radio')).toHaveCount(0)
}

/** Types a sum on its own keypad. */
export async function typeAmount(page: Page, amount: string) {
  await page.getByLabel('金额', { exact: true }).click()
  for (const key of [...amount, '确认']) await tap(page, key)
}

export const PHOTO = 'sandbox/pictures/room-1.jpg'

type Files = Parameters<FileChooser['setFiles']>[0]

/** Photos as a camera makes them, each of another colour. */
export const photos = (page: Page, count: number, width: number, height: number) =>
  page.evaluate(
    async ({ count, width, height }) => {
      const made: string[] = []
      for (let order = 0; order < count; order++) {
        const canvas = new OffscreenCanvas(width, height)
        const pen = canvas.getContext('2d')!
        pen.fillStyle = `hsl(${order * 50} 60% 50%)`
        pen.fillRect(0, 0, width, height)
        const bytes = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg' })).arrayBuffer())
        made.push(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
      }
      return made
    },
    { count, width, height },
  )

export const asFiles = (pictures: string[], name = 'photo') =>
  pictures.map((text, order) => ({
    name: `${name}-${order + 1}.jpg`,
    mimeType: 'image/jpeg',
    buffer: Buffer.from(text, 'latin1'),
  }))

/** Answers the phone's own chooser, which the button of this name brings up. */
export async function handOver(page: Page, opener: string | RegExp, files: Files = PHOTO) {
  const chooser = page.waitForEvent('filechooser')
  await tap(page, opener)
  await (await chooser).setFiles(files)
}

/** Takes a photo for a form, and waits until it is uploaded. */
export async function addPhoto(page: Page, opener: string | RegExp = '添加图片', photo: Files = PHOTO) {
  await tap(page, opener)
  await handOver(page, '拍照', photo)
  await toasted(page, '图片上传完成!')
}

/** Puts markup into the field that has the focus, as text copied from another site. */
export async function pasteMarkup(page: Page, markup: string) {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.evaluate(
    (text) =>
      navigator.clipboard.write([
        new ClipboardItem({ 'text/html': new Blob([text], { type: 'text/html' }) }),
      ]),
    markup,
  )
  await page.keyboard.press('ControlOrMeta+V')
}

/** Fills in the sign-in form that is shown, and sends it. */
export async function enterPassword(page: Page, phone: string, password = 'sandbox1') {
  await field(page, '请输入手机号码').fill(phone)
  await field(page, '密码').fill(password)
  await page.getByRole('checkbox').check()
  await tap(page, '登录')
}
