/*
 * Drives the app in a browser as a phone user does, and checks how it finds its pages, moves the
 * keyboard focus and handles the history. Each test opens its own page and looks only at what is
 * on the screen, in the address or in `history.state`.
 */
import { expect, test } from './journey'
import { MEMBER } from './people'
import { button, leave, pressBack, shown, tap } from './screen'
import { html } from './services'

test('a path that names no page says so', async ({ page }) => {
  await page.goto('/?page=no/such_page')
  await expect(page.getByText('当前版本没有这个页面')).toBeVisible()
})

test('with a keyboard only the open dialog is reached', async ({ page, openPage }) => {
  await openPage('index')
  await button(page, '扫一扫、拍照').press('Enter')
  await expect(page.getByText('拍照', { exact: true })).toBeVisible()
  await page.keyboard.press('Tab')
  await expect(page.getByText('扫一扫', { exact: true })).toBeFocused()
  // Going backwards from the dialog must not land on the page behind it either, so nothing inside
  // `main` may have the focus.
  await page.keyboard.press('Shift+Tab')
  await expect(page.locator('main :focus')).toHaveCount(0)
})

test('whoever comes from another site gets back there, by the arrow and by the back key', async ({
  page,
  openAs,
  openPage,
}) => {
  const site = 'https://mobile.example/'
  await page.route(site, (route) => route.fulfill(html('<h1>mobile site</h1>')))
  await openAs(MEMBER, 'index')
  for (const goBack of [() => tap(page, '返回'), () => pressBack(page)]) {
    await page.goto(site)
    await openPage('party/ztdr/my_ztdr_parent', { resource: 'wap', userGlobalId: '1' })
    await expect(shown(page, 'party/ztdr/my_ztdr_parent')).toBeVisible()
    await goBack()
    await expect(page).toHaveURL(site)
  }
})

test("the browser's forward gesture closes nothing", async ({ page, openPage }) => {
  await openPage('login')
  await tap(page, '游客登录')
  await tap(page, '注册')
  await leave(shown(page, 'guest/guest_reg'))
  // The listener is added before `history.forward()`, and the evaluation ends only with
  // `popstate`; otherwise the checks could run before the browser has moved.
  await page.evaluate(
    () =>
      new Promise<void>((arrived) => {
        addEventListener('popstate', () => arrived(), { once: true })
        history.forward()
      }),
  )
  await expect.poll(() => page.evaluate(() => history.state.below.length)).toBe(2)
  // One press must lead to the login page without the prompt to leave the app.
  await pressBack(page)
  await expect(shown(page, 'login')).toBeVisible()
  await expect(shown(page, 'guest/guest_login')).toHaveCount(0)
  await expect(page.getByText('再按一次退出应用')).toHaveCount(0)
})
