/*
 * Checks the browser inside the app, a frame that shows outside pages: they must not reach the
 * app, and going back or closing must work. Before each test two links are followed in the frame,
 * so the test starts on the third page with two steps behind it. All of it runs twice, the second
 * time with withoutNavigationApi applied.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { withoutNavigationApi } from './phone'
import { button, leave, pressBack, shown, site } from './screen'
import { html } from './services'

/** A site that tries to reach into the app, from its own address and from the app's. */
const prying = (name: string, next = '') =>
  `<h1>${name}</h1><a href="${next}">继续</a><p></p>
   <script>
     let reached = []
     try { reached.push(parent.document.title) } catch {}
     try { reached.push(localStorage.length) } catch {}
     document.querySelector('p').textContent = reached.length ? '进入了应用' : '隔离'
   </script>`

const form = (page: Page) => shown(page, 'login/forget_password')

for (const browser of ['newer', 'older'])
  test.describe(`on ${browser} browsers`, () => {
    test.beforeEach(async ({ page, openPage }) => {
      // Applied before the app is opened, so that the app already starts under this condition.
      if (browser === 'older') await withoutNavigationApi(page)
      await page.route('**/pages/privacy/**', (route) =>
        route.fulfill(html(prying('第一页', 'https://outside.example/2'))),
      )
      // The link "/3" is relative to this page, so it leads to the third page on the same outside
      // host.
      await page.route('https://outside.example/2', (route) => route.fulfill(html(prying('第二页', '/3'))))
      await page.route('https://outside.example/3', (route) => route.fulfill(html('<h1>第三页</h1>')))

      await openPage('login')
      await page.getByRole('button', { name: '忘记密码' }).tap()
      await form(page).getByRole('button', { name: '《基沃先锋APP隐私政策》' }).tap()
      // Waits until the window no longer slides: elements inside the frame seem to stand still before.
      await page.locator('iframe').scrollIntoViewIfNeeded()
      const frame = site(page)
      await expect(frame.getByText('隔离')).toBeVisible()
      await frame.getByRole('link').tap()
      await expect(frame.getByRole('heading')).toHaveText('第二页')
      await frame.getByRole('link').tap()
      await expect(frame.getByRole('heading')).toHaveText('第三页')
    })

    test('back steps through the followed links first, and then closes the browser', async ({ page }) => {
      const title = site(page).getByRole('heading')
      await pressBack(page)
      await expect(title).toHaveText('第二页')
      await pressBack(page)
      await expect(title).toHaveText('第一页')
      // After 3, 2 and 1 no followed link is left, so this step closes the frame and uncovers the
      // form.
      await pressBack(page)
      await expect(page.locator('iframe')).toHaveCount(0)
      await expect(form(page)).toBeVisible()
    })

    test('"×" closes the browser at once, and the next back closes the window beneath', async ({ page }) => {
      await page.getByRole('button', { name: '关闭' }).tap()
      await expect(page.locator('iframe')).toHaveCount(0)
      // Two followed links were still behind the closed frame. They must not use up this step
      // back, which belongs to the form.
      await leave(form(page))
      await expect(button(page, '登录')).toBeVisible()
    })
  })
