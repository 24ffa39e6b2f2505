import { expect, test } from './journey'
import { button } from './screen'

test('a page that is not there yet says so and leaves the app in order', async ({ page }) => {
  await page.goto('/?page=no/such_page')
  await expect(page.getByText('功能建设中')).toBeVisible()
})

test('with a keyboard only the open dialog is reached', async ({ page, openPage }) => {
  await openPage('index')
  await button(page, '扫一扫、拍照').press('Enter')
  await expect(page.getByText('拍照', { exact: true })).toBeVisible()
  await page.keyboard.press('Tab')
  await expect(page.getByText('扫一扫', { exact: true })).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await expect(page.locator('main :focus')).toHaveCount(0)
})
