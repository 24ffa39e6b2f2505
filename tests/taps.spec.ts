import type { Locator, Page } from '@playwright/test'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { pauseClock } from './phone'
import {
  answer,
  atRest,
  button,
  dialog,
  drag,
  leaveByHeader,
  pressBack,
  shown,
  tap,
  toTab,
  toasted,
} from './screen'
import { SYSTEM_ERROR, failOnce } from './services'

test.use({ realPace: true })

const NEWS = 'news/get/news/list'

async function middleOf(part: Locator) {
  const { x, y, width, height } = (await part.boundingBox())!
  return [x + width / 2, y + height / 2] as const
}

/** Stops the time in which a new window takes no taps after 450 ms, when a slow second tap would come. */
const stopAtSecondTap = (page: Page) =>
  page.addStyleTag({
    content: '.unseen-time { animation-delay: -450ms; animation-play-state: paused }',
  })

const goOn = (stop: Awaited<ReturnType<typeof stopAtSecondTap>>) =>
  stop.evaluate((style: Element) => style.remove())

/** Taps a part of the screen, even one that takes no taps. */
async function touch(part: Locator) {
  await part.scrollIntoViewIfNeeded()
  await part.page().touchscreen.tap(...(await middleOf(part)))
}

test.describe('the second tap of a double one', () => {
  test('neither answers the question that the first has asked nor goes on in a new window', async ({
    page,
    signIn,
  }) => {
    await signIn(MEMBER)
    await toTab(page, '我')
    await atRest(page)
    let stop = await stopAtSecondTap(page)
    await tap(page, '系统设置')
    await touch(shown(page, 'owner/owner_setting').getByRole('button', { name: '关于' }))
    await goOn(stop)
    await atRest(page)
    await expect(shown(page, 'owner/owner_about')).toHaveCount(0)

    stop = await stopAtSecondTap(page)
    await tap(page, '退出登录')
    await touch(button(page, '确定'))
    await goOn(stop)
    await atRest(page)
    await expect(dialog(page)).toBeVisible()
    await touch(button(page, '确定'))
    await expect(shown(page, 'owner/owner_setting')).toHaveCount(0)
  })

  test('on "跳过" does nothing on the screen behind it', async ({ page }) => {
    await pauseClock(page)
    await page.goto('/')
    await button(page, '跳过').waitFor()
    await atRest(page)
    const stop = await stopAtSecondTap(page)
    await touch(button(page, '跳过'))
    await page.clock.resume()
    await touch(page.getByRole('checkbox'))
    // Text fields take taps at once.
    await touch(page.getByPlaceholder('请输入手机号码'))
    await page.keyboard.type('138')
    await goOn(stop)
    await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue('138')
    await expect(page.getByRole('checkbox')).not.toBeChecked()
  })

  test('opens no row of a new list, which scrolls all the same; on its header it leads to the top', async ({
    page,
    signIn,
  }) => {
    await page.setViewportSize({ width: 390, height: 500 })
    await signIn(MEMBER)
    await toTab(page, '党务')
    const stop = await stopAtSecondTap(page)
    await shown(page, 'wsdzb').getByRole('heading', { name: '党务公开' }).click()
    const list = shown(page, 'party/dwgk_list_content')
    await touch(list.getByRole('listitem').nth(1))
    await page.mouse.move(...(await middleOf(list)))
    await page.mouse.wheel(0, 300)
    await expect(list.getByRole('listitem').first()).not.toBeInViewport()
    await goOn(stop)
    await atRest(page)
    await expect(page.locator('[data-page$=news_content]')).toHaveCount(0)

    await shown(page, 'party/dwgk_list').getByRole('heading', { level: 1 }).dblclick()
    await expect(list.getByRole('listitem').first()).toBeInViewport()
  })
})

test('a send holds its window against back and reload, and a time-out says where to look', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  await openAs(ADMINISTRATOR, 'party/dwgk_list')
  await tap(page, '发布')
  const form = shown(page, 'party/party_dwgk_fabu')
  await form.getByPlaceholder('请输入标题').fill('一月财务公开')
  await form.getByRole('textbox', { name: '内容' }).fill('账目已上墙。')
  await sandbox.fault('post/news', { never: true })
  await tap(form, '发布')
  await expect.poll(() => sandbox.requests('post/news')).toHaveLength(1)

  await pressBack(page)
  await button(form, '返回').dispatchEvent('click')
  const asked = page.waitForEvent('dialog')
  await page.evaluate(() => void setTimeout(() => location.reload()))
  expect((await asked).type()).toBe('beforeunload')
  await (await asked).dismiss()

  await advance(30_000)
  await answer(page, '内容可能已经提交。请先到党务公开列表查看')
  await expect(form.getByPlaceholder('请输入标题')).toHaveValue('一月财务公开')
  await leaveByHeader(form)
})

test('back ends a download, and the article stays', async ({ page, openPage, sandbox }) => {
  await sandbox.fault('study-plan.pdf', { never: true, times: 1 })
  await openPage('home/home_news_lists', { classid: 2258 })
  await page.getByRole('listitem').nth(2).click()
  const file = page.getByRole('button', { name: '冬季学习安排.pdf' })
  await file.click()
  await expect.poll(() => sandbox.requests('study-plan.pdf')).toHaveLength(1)
  const ended = page.waitForEvent('requestfailed', (request) => request.url().includes('study-plan.pdf'))
  await pressBack(page)
  await ended
  await file.click()
  await expect(shown(page, 'viewer')).toBeVisible()
})

test('what has failed can be tried again, comes by itself with the network, and a failed refresh says so', async ({
  page,
  context,
  openPage,
  sandbox,
}) => {
  await failOnce(sandbox, NEWS)
  await openPage('home/home_news_lists', { classid: 2257 })
  await tap(page, '重新加载')
  const rows = shown(page, 'home/home_news_lists').getByRole('listitem')
  await expect(rows).toHaveCount(10)

  await failOnce(sandbox, NEWS)
  await drag(shown(page, 'home/home_news_lists'), { y: 250 })
  await toasted(page, SYSTEM_ERROR)
  await expect(rows).toHaveCount(10)

  await failOnce(sandbox, 'news/detail')
  await rows.first().click()
  const article = shown(page, 'home/morudetail/morudetail')
  await expect(article.getByText(SYSTEM_ERROR)).toBeVisible()
  await context.setOffline(true)
  await tap(page, '重新加载')
  await expect(article.getByRole('status')).toContainText('网络')
  await context.setOffline(false)
  await expect(article.locator('.article-body')).not.toBeEmpty()
})
