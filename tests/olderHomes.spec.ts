/*
 * Opens the two older home screens as different users and checks which blocks appear, in which
 * order and with what text. The small locators at the top find blocks by title, and
 * `expectMeetingAsNews` follows one item into its article and back. Signed-in journeys that open a
 * home directly first wait for `switchesKept`, because the homes are opened after the main screen
 * has stored its switches. Faults in the sandbox and a controlled clock bring about failed
 * refreshes and the end of a month.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { GROUP_MEMBER, MEMBER } from './people'
import { putAway, store } from './phone'
import { leave, pressBack, shown, tap, toasted } from './screen'
import { sent } from './services'

const FIRST = 'party/party_index'
const SECOND = 'party/party_v2/index_wsdzb'

const block = (page: Page, title: string) =>
  page.locator('section.card', { has: page.getByText(title, { exact: true }) })
/**
 * A block carries its title either as a heading directly in the card or as the title of its
 * first-level row; both count, in the order of the page.
 */
const titles = (page: Page) => page.locator('section.card > h2, section.card > .row > .row-main > .row-title')
/**
 * Makes one pattern per name, so a name must not contain a space. Given as a list to `toHaveText`,
 * the patterns fix the number and order of the titles, but each checks only the beginning: `党费`
 * would also accept `党费缴纳`.
 */
const headed = (names: string) => names.split(' ').map((name) => new RegExp(`^\\s*${name}`))

/** Waits until the main screen has stored which modules are on. */
const switchesKept = (page: Page) =>
  page.waitForFunction(() => localStorage.getItem('cache:ajax_cache_columnStatus'))

/**
 * The row is clicked first and then compared with the title of the article it opened, so the test
 * needs no fixed headline. Leaving the article puts the caller back on the home.
 */
async function expectMeetingAsNews(page: Page) {
  const item = page.locator('section.card', { hasText: '三会一课' }).locator('.row')
  await item.click()
  await expect(item).toContainText(
    await shown(page, 'party/news_content').locator('.article-title').innerText(),
  )
  await leave(shown(page, 'party/news_content'))
}

test("the first home shows a member each feature's newest item, and leads on", async ({
  page,
  signIn,
  openPage,
  sandbox,
  advance,
}) => {
  // The chat's host is added to the real settings, and before signing in, so that the app already
  // starts with it.
  await page.route('**/settings.json', async (route) => {
    const settings = await (await route.fetch()).json()
    settings.hosts.IM_INDEX_URL = 'https://chat.example'
    await route.fulfill({ json: settings })
  })
  await signIn(MEMBER)
  await switchesKept(page)
  await openPage(FIRST)
  await expect(titles(page)).toHaveText(
    headed('通知 党支部群 党费 党务公开 三会一课 党员服务 组织活动 两学一做 掌上党校 文件学习'),
  )
  await expect(block(page, '党费')).toContainText('你已经2个月没缴纳党费')
  // A failed refresh doesn't mean that nothing is owed any more.
  await sandbox.fault('partymeber/memberguid', { status: 500 })
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  // The second request for this list proves that coming back after six minutes did refresh the
  // home. Without it, the unchanged dues below could simply mean that nothing was asked.
  await expect.poll(async () => (await sandbox.requests('microaspiration/list')).length).toBe(2)
  await advance(1000)
  await expect(block(page, '党费')).toContainText('你已经2个月没缴纳党费')
  await expect(page.getByText(/需求\d+人/)).toBeVisible()

  const reads = page.getByText(/\d+次阅读/).first()
  // `parseInt` stops at the first character that is no digit: from `12次阅读` it takes 12, and after
  // the visit the row must say `13次阅读`.
  const before = parseInt(await reads.innerText())
  await reads.click()
  await expect(shown(page, 'party/news_content').locator('.article-title')).toBeVisible()
  await pressBack(page)
  await expect(reads).toHaveText(`${before + 1}次阅读`)

  await expectMeetingAsNews(page)

  // The frame is there even so: a host may answer to nothing but the chat.
  await page.route('https://chat.example/**', (route) => route.abort())
  await block(page, '党支部群').click()
  const chat = shown(page, 'moru_im_index_view')
  await expect(chat.getByRole('alert')).toContainText('抱歉，当前服务繁忙，请稍后再试')
  // The address ends with the user's id: 36 characters of digits, capital A to F and hyphens.
  await expect(chat.locator('iframe')).toHaveAttribute('src', /index\.html\?userId=[\dA-F-]{36}$/)
})

test('the group company has its poverty column, and no web chat', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(GROUP_MEMBER)
  await switchesKept(page)
  // A chat group is on record for this user, yet the tap must still end in the message that the
  // chat is not supported.
  await store(page, 'cache:ytx_group_info', '{"GroupId":"1"}')
  await openPage(FIRST)
  await block(page, '党支部群').click()
  await toasted(page, '当前设备暂不支持云端群聊')
  await expect(page.getByRole('heading', { name: '脱贫攻坚' })).toBeVisible()
  const asked = await sent(sandbox, 'v1/get/news/list')
  // One matching request among several is enough, and its other fields do not matter.
  expect(asked).toContainEqual(expect.objectContaining({ ClassID: 72, OrganizCode: '36.900.' }))
})

test('the second home tells of points and, at the end of a month, of dues', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  await switchesKept(page)
  // With the clock held at 30 January, the dues block speaks of the next month, and the points are
  // asked for `2027-01`. The time has no zone, so it is read as local time.
  await page.clock.setFixedTime(new Date('2027-01-30T10:00'))
  // Even when this request fails, the dues block must show an amount for the next month.
  await sandbox.fault('partymeber/memberguid', { status: 500 })
  await sandbox.fault('integral/month', {
    reply: { StateCode: 200, EntityT: { ScoreType: 4, ScoreCount: 88 } },
  })
  await openPage(SECOND)
  await expect(titles(page)).toHaveText(
    headed('通知 党支部交流群 三会一课 党务公开 文件学习 党费缴纳 党员积分 网上投票箱 组织活动 党代表工作室'),
  )
  await expect(block(page, '党费缴纳')).toHaveText(/下月需缴纳党费￥[\d.]+$/)
  await expect(block(page, '党员积分')).toContainText('本月党员积分待评88分')
  expect((await sandbox.requests('integral/month')).at(-1)!.fields).toContainEqual(['ApplyTime', '2027-01'])
})

test('a block that failed says so, and is loaded at a tap', async ({ page, openAs, sandbox }) => {
  await sandbox.fault('documents', { status: 500 })
  await openAs(MEMBER, SECOND)
  const documents = page.locator('section.card', { hasText: '文件学习' })
  await expect(documents).toContainText('服务器异常')
  // The fault has to be lifted before the tap, or the second attempt would fail like the first.
  await sandbox.clearFaults()
  await tap(documents, '重新加载')
  await expect(documents).toContainText('签收')
  await expect(documents).not.toContainText('服务器异常')
})

test('signed out, the second home shows what the province may read', async ({ page, openPage, sandbox }) => {
  await openPage(SECOND)
  await expect(titles(page)).toHaveText(headed('三会一课 党务公开 文件学习'))
  await expect(page.locator('section.card > .row')).toHaveCount(3)
  // Checked before anything is tapped: showing the three blocks alone must not ask the party
  // branch service for anything.
  expect(await sandbox.requests('party-branch')).toEqual([])
  await expectMeetingAsNews(page)
  await page.getByRole('heading', { name: '党务公开' }).click()
  await expect(shown(page, 'login')).toBeVisible()
})
