/*
 * Walks through the school's home, its lessons, its books and the two studies, and checks both
 * what stands on the screen and which requests the sandbox got. A journey opens a page signed in
 * or signed out, acts on it by the helpers for the screen, and then compares the sandbox's record
 * with what the page should have asked. Where an answer is refused or late, the journey waits for
 * that very response before it looks, since a check made earlier would pass on the untouched
 * screen.
 */
import { expect, test } from './journey'
import { GROUP_MEMBER, MEMBER } from './people'
import { button, drag, pressBack, shown, tap, toTab } from './screen'
import { failOnce, holdAnswer, sent } from './services'

const HOME = 'party/party_v2/index_zsdx'
const BOOKS = 'party/party_v2/micro_party_newyork'

// The Ids are the ones the video request must carry: a member of the group company has 329 besides
// 322 and 325, and so gets another newest video.
for (const [who, phone, Ids, video] of [
  ['a member', MEMBER, '322,325', '党史第一讲'],
  ['a member of the group company', GROUP_MEMBER, '322,325,329', '安全生产班组讲堂'],
] as const)
  test(`the school's home shows ${who} the newest video and tests`, async ({ page, openAs, sandbox }) => {
    await openAs(phone, HOME)
    await page.getByText(video).click()
    await expect(shown(page, 'home/splb/video_player').getByRole('heading', { name: video })).toBeVisible()
    const [asked] = await sent(sandbox, 'videoList')
    expect(asked).toMatchObject({ Ids, PageSize: '1' })
    await pressBack(page)
    await page.getByText('党章学习月度自测').click()
    await expect(page.getByText('进入模拟测试')).toBeVisible()
    // Reaching the tests from the home must not have called this service yet.
    expect(await sandbox.requests('/training/')).toEqual([])
  })

test('signed out there are no tests; blocks that are refused keep what they show', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage(HOME)
  const books = button(page, /^《/)
  await expect(books).toHaveCount(10)
  await expect(page.getByText('两学一做', { exact: true })).toBeVisible()
  await expect(page.getByText('视频课件')).toBeVisible()

  // Set only after the first load, so that the blocks have something to keep when the refresh is
  // refused.
  for (const path of ['get/news/list', 'videoList']) await sandbox.fault(path, { reply: { StateCode: 500 } })
  // The wait begins before the drag, or a quick response could be missed.
  const refused = page.waitForResponse(/get\/news\/list.*2281/)
  await drag(page.getByRole('navigation'), { y: 200 })
  await (await refused).finished()
  await expect(books).toHaveCount(10)
  await expect(page.getByText('两学一做', { exact: true })).toBeVisible()
  await expect(page.getByText('视频课件')).toBeVisible()

  await tap(page, '微测试')
  await expect(button(shown(page, 'login'), '返回')).toBeVisible()
  expect(await sandbox.requests('microexam')).toEqual([])
})

test('a lesson that was read is marked in the list of its column', async ({ page, openPage, sandbox }) => {
  await openPage('party/party_v2/micro_party_class/micro_party_class_index')
  const lesson = page
    .getByRole('listitem')
    .filter({ has: page.getByText('两学一做', { exact: true }) })
    .first()
  // Read before the lesson is opened, as it is compared twice: with the article, and with the one
  // title marked as read.
  const title = await lesson.getByRole('heading').textContent()
  await lesson.click()
  await expect(shown(page, 'home/morudetail/morudetail')).toContainText(title!)
  const [asked] = await sent(sandbox, 'list2')
  expect(asked?.ClassIds).toBe('2296:3,2297:2,1927:3,2344:2')

  await openPage(`${BOOKS}/micro_book_main`, { classid: 2297 })
  // A list of one title demands exactly one match, so no other book or lesson of the class may be
  // marked.
  await expect(page.locator('.read h3')).toHaveText([title!])
})

test("a slow class's books never stand under another, and a foreign address isn't read as an article", async ({
  page,
  openPage,
  sandbox,
  baseURL,
}) => {
  await openPage(`${BOOKS}/party_newyork_index`)
  await expect(button(page, /^《/).first()).toBeVisible()
  // The link leads to another host but carries the app's own news address in its query. A search
  // for that address anywhere in the link would take it for an article.
  const only = (NewsTitle: string) => ({
    StateCode: 200,
    EntityListT: [{ Id: 1, NewsTitle, LinkUrl: `https://other.example/?from=${baseURL}/sandbox/news-site` }],
  })
  const release = await holdAnswer(sandbox, 'news/topic', only('迟到的书'))
  const late = page.waitForResponse(/classId=2211/)
  await toTab(page, '党史故事')
  // The first request came with the page, the second with 党史故事 and is held. Without this wait the
  // next fault could answer the held tab's request instead of that of 人物传记.
  await expect.poll(() => sandbox.requests('news/topic')).toHaveLength(2)
  await sandbox.fault('news/topic', { reply: only('别处的书'), times: 1 })
  await toTab(page, '人物传记')
  await expect(button(page, '别处的书')).toBeVisible()
  await release()
  await (await late).finished()
  await tap(page, '别处的书')
  await expect(shown(page, 'public/webview')).toBeVisible()
  await expect(page.getByText('迟到的书')).toHaveCount(0)
})

test('the two studies lead from their homes to an article', async ({ page, openAs, openPage, sandbox }) => {
  await failOnce(sandbox, 'platform/moru/get/news/list')
  await openPage('party/lxyz_list')
  await page.getByRole('button', { name: '学系列讲话' }).click()
  const rows = shown(page, 'party/lxyz_xxljh_content').getByRole('listitem')
  await expect(rows).toHaveCount(8)
  // Sends the event straight to the button, without the scrolling and checks of a real click.
  // Three more rows must follow the first eight.
  await button(page, '上拉加载更多').dispatchEvent('click')
  await expect(rows).toHaveCount(11)
  const first = rows.getByRole('heading').first()
  const title = await first.textContent()
  await first.click()
  await expect(shown(page, 'party/lxyz_detail').getByRole('article')).toContainText(title!)

  await openAs(MEMBER, 'party/party_v2/micro_party_class/twolearn_onedo/twolearn_onedo')
  await toTab(page, '学系列讲话')
  // The locator is resolved at each use, so after the article is closed it reads the row as it
  // stands then, with its count of readings.
  const row = shown(page, 'xljh').getByRole('listitem').first()
  await row.click()
  await expect(shown(page, 'party/news_content')).toContainText('一图读懂党费交纳标准')
  const [detail] = await sent(sandbox, 'get/news/guid')
  expect(detail?.NewsType).toBe('news_1014')
  await pressBack(page)
  await expect(row).toContainText('13次阅读')
})
