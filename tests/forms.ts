import { type Page, expect } from '@playwright/test'
import { tap, toasted } from './screen'

// What journeys do in forms.

const openField = (page: Page, label: string) =>
  page.getByRole('button', { name: new RegExp(`^${label}`) }).click()

/** Opens a field's picker, and takes what it shows after a tap on each of the options. */
export async function pickTime(page: Page, label: string, ...options: string[]) {
  await openField(page, label)
  const sheet = page.getByRole('dialog')
  for (const name of options) await sheet.getByRole('option', { name, exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

/** Takes the place where the phone is; needs `IN_TOWN`. */
export async function pickPlace(page: Page, label: string) {
  await openField(page, label)
  await expect(page.getByRole('radio', { checked: true })).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByRole('radio')).toHaveCount(0)
}

export async function addPhoto(page: Page) {
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '添加图片')
  await tap(page, '拍照')
  await (await chooser).setFiles('sandbox/pictures/room-1.jpg')
  await toasted(page, '图片上传完成!')
}
