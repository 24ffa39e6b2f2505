import { expect, test } from './journey'

test('a page that is not there yet says so and leaves the app in order', async ({ page }) => {
  await page.goto('/?page=no/such_page')
  await expect(page.getByText('功能建设中')).toBeVisible()
})
