/*
 * Checks how the app takes taps, keys, drags and the back button when they come twice, too early
 * or while a request is under way. Many tests compare layers, the number of open windows and
 * dialogs, with what a single action should leave. Others let the sandbox fail, hold or never
 * answer a request, act in the meantime and then look at the screen. The order matters there: the
 * fault comes first, then the action, then the wait for the request to arrive.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { pauseClock } from './phone'
import {
  answer,
  button,
  dialog,
  drag,
  pressBack,
  sheet,
  shown,
  tap,
  tapAfter,
  tapTwice,
  toTab,
  toasted,
} from './screen'
import { SYSTEM_ERROR, failOnce, holdAnswer } from './services'

const NEWS = 'news/get/news/list'

/** How many windows and dialogs are open. */
const layers = (page: Page) => page.evaluate(() => history.state.below.length as number)

test.describe('the second tap of a double one', () => {
  // The last number is how many layers must remain. In the fourth case there are three windows,
  // the start and the two named in first, so one step back leaves 2 and a second would leave 1.
  for (const [what, path, first, twice, left] of [
    ['opens nothing in the new window', 'party/v2/payment_index', [], '党费归集', 2],
    ['closes no sheet by its mask', 'owner/owner_setting', [], /^字体设置/, 2],
    ['closes no popup by its mask', 'kivo/party/shyk/first_parent', [], '全部', 2],
    ['goes back no further', 'party/v2/payment_index', ['党费归集', '登记明细'], '返回', 2],
  ] as const)
    test(what, async ({ page, openAs }) => {
      await openAs(ADMINISTRATOR, path)
      for (const name of first) {
        await tap(page, name)
        // The heading shows that the new window stands before the next tap looks for its button.
        await page.getByRole('heading', { name }).waitFor()
      }
      await tapTwice(button(page, twice).last())
      expect(await layers(page)).toBe(left)
    })

  test('removes no more than one', async ({ page, openAs }) => {
    await openAs(ADMINISTRATOR, 'party/party_v2/online_vote/online_vote_publish')
    await tap(page, '新建投票选项')
    const options = page.getByRole('textbox', { name: /^选项/ })
    for (const [place, text] of ['春', '夏', '秋'].entries()) await options.nth(place).fill(text)
    // With the first option gone the second moves up and takes over the name of the button. If the
    // second tap counted, it would remove that one as well and leave one field, not two.
    await tapTwice(button(page, '删除选项1'))
    await expect(options).toHaveCount(2)
    await expect(options.first()).toHaveValue('夏')
  })

  test('neither answers the question that the first has asked nor goes on behind it', async ({
    page,
    signIn,
  }) => {
    await signIn(MEMBER)
    await toTab(page, '我')
    await tapTwice(button(page, '系统设置'))
    // The question opens on the first tap, so the second could hit one of its buttons or the
    // window behind it.
    await tapTwice(button(page, '退出登录'))
    await tapTwice(button(dialog(page), '确定'))
    // The windows beneath the new main screen close a second later.
    await expect.poll(() => layers(page)).toBe(1)
    await expect(shown(page, 'index')).toBeVisible()
  })
})

test('from the first Tab on a keyboard reaches rows, and Enter opens each once', async ({
  page,
  openAs,
  openPage,
}) => {
  async function tabTo(part: Locator) {
    await part.waitFor()
    // Presses Tab at most 30 times and stops as soon as the part has the focus. The check after
    // the loop turns a part that cannot be reached into a clear failure.
    for (let most = 30; most && !(await part.evaluate((one) => one === document.activeElement)); most--)
      await page.keyboard.press('Tab')
    await expect(part).toBeFocused()
  }
  await openAs(ADMINISTRATOR, 'party/gwyd_list')
  const documents = shown(page, 'party/gwyd_list_content_read').getByRole('listitem')
  await tabTo(button(documents.first(), '删除'))
  await page.keyboard.press('Enter')
  await expect(sheet(page)).toContainText('确认删除')
  // The list and the sheet make two layers; a row that also reacted to Enter would add a third.
  expect(await layers(page)).toBe(2)
  await pressBack(page)
  await tabTo(documents.nth(1))
  await page.keyboard.press('Enter')
  await expect(shown(page, 'party/doc_content')).toBeVisible()

  // A related article comes later, and opens a new window each time.
  await openPage('home/home_news_lists', { classid: 2258 })
  await tabTo(page.getByRole('listitem').first())
  await page.keyboard.press('Enter')
  await tabTo(shown(page, 'home/morudetail/morudetail').getByRole('listitem').nth(2))
  await tapAfter(page, 450)
  // The second down without an up is what a held key sends as a repeat; then follows a separate
  // second press. All of it together may open the article only once.
  for (const press of ['down', 'down', 'up', 'down', 'up'] as const) await page.keyboard[press]('Enter')
  await expect(shown(page, 'home/morudetail/moru_news_detail')).toHaveCount(1)
  await expect.poll(() => layers(page)).toBe(2)
})

test('a tap that was meant for what was there before does nothing; a text field takes it', async ({
  page,
  advance,
}) => {
  // The clock stops before the page loads, so that time passes only as the test asks.
  await pauseClock(page)
  await page.goto('/')
  await button(page, /^跳过/).waitFor()
  await tapAfter(page, 250)
  await advance(3000)
  const agreed = page.getByRole('checkbox')
  // The click arrives right after the screen has changed and must not tick the box, though a text
  // field takes the focus at the same moment.
  await agreed.click()
  await expect(agreed).not.toBeChecked()
  await page.getByPlaceholder('请输入手机号码').click()
  await page.keyboard.type('138')
  await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue('138')

  await tapAfter(page, 350)
  await advance(100)
  // The same click now counts, as another 100 ms have passed on the clock.
  await agreed.click()
  await expect(agreed).toBeChecked()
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
  // Only when the request has arrived is the send under way, so the attempts to leave must wait
  // for it.
  await expect.poll(() => sandbox.requests('post/news')).toHaveLength(1)

  await pressBack(page)
  // Sends the event straight to the button; a normal click would first wait until nothing covers
  // it.
  await button(form, '返回').dispatchEvent('click')
  // The wait begins before the reload, so the question cannot come and go unseen.
  const asked = page.waitForEvent('dialog')
  // The timer lets evaluate return before the reload starts; otherwise the call would be caught up
  // in the reload it causes.
  await page.evaluate(() => void setTimeout(() => location.reload()))
  expect((await asked).type()).toBe('beforeunload')
  await (await asked).dismiss()

  await advance(30_000)
  await answer(page, '内容可能已经提交。请先到党务公开列表查看')
  await expect(form.getByPlaceholder('请输入标题')).toHaveValue('一月财务公开')
  // A single added character makes the form differ from what was sent, so leaving asks. With the
  // sent text restored below, the form closes without a question: the content decides, not the
  // fact of an edit.
  await form.getByPlaceholder('请输入标题').fill('一月财务公开表')
  await tap(form, '返回')
  await answer(page, '填写的内容还没有保存，确定要离开吗？', '取消')
  await form.getByPlaceholder('请输入标题').fill('一月财务公开')
  await tap(form, '返回')
  await expect(form).toHaveCount(0)
})

test('back ends a download, and the article stays', async ({ page, openPage, sandbox }) => {
  // Only the first download hangs; with times at 1 the second attempt gets its file.
  await sandbox.fault('study-plan.pdf', { never: true, times: 1 })
  await openPage('home/home_news_lists', { classid: 2258 })
  await page.getByRole('listitem').nth(2).click()
  const file = page.getByRole('button', { name: '冬季学习安排.pdf' })
  await file.click()
  await expect.poll(() => sandbox.requests('study-plan.pdf')).toHaveLength(1)
  // Listening starts before back is pressed, as the request may be cut off at once.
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
  // A failed refresh must leave the ten rows already loaded in place.
  await expect(rows).toHaveCount(10)

  await failOnce(sandbox, 'news/detail')
  await rows.first().click()
  const article = shown(page, 'home/morudetail/morudetail')
  await expect(article.getByText(SYSTEM_ERROR)).toBeVisible()
  // The failure is now a missing network, not a server error. Once the network is back the article
  // has to load without another tap.
  await context.setOffline(true)
  await tap(page, '重新加载')
  await expect(article.getByRole('status')).toContainText('网络')
  await context.setOffline(false)
  await expect(article.locator('.article-body')).not.toBeEmpty()
})

test('a row can be opened while a pull-down refreshes its list', async ({ page, openPage, sandbox }) => {
  await openPage('home/home_news_lists', { classid: 2257 })
  const list = shown(page, 'home/home_news_lists')
  await expect(list.getByRole('listitem')).toHaveCount(10)
  const answerNow = await holdAnswer(sandbox, NEWS)
  await drag(list, { y: 250 })
  await list.getByRole('listitem').first().tap()
  await expect(shown(page, 'home/morudetail/morudetail')).toBeVisible()
  // Also proves that the refresh was still waiting: the release is polled until it has let at
  // least one request go.
  await answerNow()
})

test('a pull-down ends with the finger, also when a reply has taken the touched row away', async ({
  page,
  openPage,
}) => {
  await openPage('home/home_news_lists', { classid: 2257 })
  const rows = shown(page, 'home/home_news_lists').getByRole('listitem')
  await expect(rows).toHaveCount(10)
  const top = async () => (await rows.first().boundingBox())!.y
  const before = await top()
  // The function runs while the finger is still down, so the list can be measured in its pulled
  // position.
  await drag(rows.nth(4), { y: 40 }, async () => {
    expect(await top()).toBeGreaterThan(before)
    // Touch events keep going to the element where the touch began. Once that is out of the
    // document they no longer bubble to the list, which must still learn that the finger was
    // lifted.
    await rows.nth(4).evaluate((row) => row.remove())
  })
  await expect.poll(top).toBe(before)
})
