/*
 * Checks the windows that list news by topic or column: how further pages are asked for, what is
 * shown when some or all requests fail, which window an item opens in, and whether it is marked as
 * read afterwards. Replies are changed by sandbox faults or by page routes, which match single
 * topics or sections by their address. What was sent is compared with the expected fields, and
 * often the number of requests matters as much as their content.
 */
import { expect, test } from './journey'
import { MEMBER } from './people'
import { button, drag, leave, shown, tap, toTab } from './screen'
import { sent } from './services'

test('topics come two at first and then one by one, each once, also after a refusal', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('home/subjectPage')
  const banners = page.locator('.banner')
  await expect(banners).toHaveCount(2)
  await expect(page.locator('.news')).toHaveCount(6)

  await sandbox.fault('class/list', { reply: { StateCode: 500, StateInfo: '系统繁忙' } })
  const foot = page.locator('.foot')
  // Fires the click without scrolling to the foot first, as a real click would.
  await foot.dispatchEvent('click')
  await expect(foot).toHaveText('加载失败，点击重试')
  await sandbox.clearFaults()
  for (const count of [3, 4, 5]) {
    await foot.dispatchEvent('click')
    await expect(banners).toHaveCount(count)
  }
  await foot.dispatchEvent('click')
  await expect(foot).toHaveCount(0)
  // Five different texts among five banners: no topic was shown twice, not even after the repeated
  // request.
  expect(new Set(await banners.allTextContents()).size).toBe(5)
  const pages = (await sent(sandbox, 'class/list')).map(
    ({ PageIndex, PageSize }) => `${PageIndex}/${PageSize}`,
  )
  // The first request takes topics 1 and 2 as one page of two. From then on a page holds one
  // topic, so the next is page 3 and not 2. It appears twice because the refused one is asked for
  // again, and page 6 brings nothing more, which removes the foot.
  expect(pages).toEqual(['1/2', '3/1', '3/1', '4/1', '5/1', '6/1'])
})

test('topics without news, or that fail, hide none of those behind them', async ({ page, openPage }) => {
  // Topics 2301 and 2303 answer without news and 2302, below, with an error. The window has to go
  // on past all three until it finds a topic that it can show.
  await page.route(/news\/topic.*classId=230[13]/, (route) =>
    route.fulfill({ json: { StateCode: 200, EntityListT: [] } }),
  )
  await page.route(/news\/topic.*classId=2302/, (route) => route.fulfill({ status: 500 }))
  await openPage('home/subjectPage')
  const banners = page.locator('.banner')
  await expect(banners).toHaveText(['身边的好党员'])
  await page.locator('.foot').dispatchEvent('click')
  await expect(banners).toHaveText(['身边的好党员', '乡村振兴看云江'])
})

test('topics whose news all fail say so and can be tried again', async ({ page, openPage, sandbox }) => {
  // Here no topic is left to show, so the failure has to be told instead of being passed over.
  await sandbox.fault('news/topic', { status: 500 })
  await openPage('home/subjectPage')
  await expect(page.getByText('服务器异常')).toBeVisible()
  await sandbox.clearFaults()
  await tap(page, '重新加载')
  await expect(page.locator('.banner')).toHaveCount(2)
})

test('a topic without a name, whose pictures are no list, still opens', async ({
  page,
  openPage,
  sandbox,
  baseURL,
}) => {
  // The number is written after the row's own fields and stands where a list of pictures is
  // expected.
  const reply = (row: object) => ({ reply: { StateCode: 200, EntityListT: [{ ...row, ThemePicArr: 5 }] } })
  // The link sends the topic's own request to an address that the next fault answers.
  await sandbox.fault('class/list', reply({ ClassName: null, LinkUrl: `${baseURL}sandbox/nameless` }))
  await sandbox.fault('nameless', reply({ NewsTitle: '冬修水利' }))
  await openPage('home/subjectPage')
  await page.locator('.banner').first().click()
  const topic = shown(page, 'home/special/special_list_main')
  await expect(topic.getByRole('heading', { level: 1 })).toHaveText('专题')
  await expect(topic.getByText('冬修水利').first()).toBeVisible()
})

test('a topic shows its picture, unfolds its introduction and shares read marks with its card', async ({
  page,
  openPage,
}) => {
  await openPage('index')
  await toTab(page, '专题')
  const card = page.locator('.card', { hasText: '清河治理进行时' })
  // One item is read from the card before the topic is opened, so exactly one of its ten items has
  // to be marked there.
  await card.locator('.news').first().click()
  await leave(shown(page, 'home/morudetail/morudetail'))
  await card.locator('.banner').click()

  const topic = shown(page, 'home/special/special_list_main')
  await expect(topic.getByRole('heading', { level: 1 })).toHaveText('清河治理进行时')
  await expect(topic.getByAltText('专题图片')).toBeVisible()
  await expect(topic.locator('.news')).toHaveCount(10)
  await expect(topic.locator('.news.read')).toHaveCount(1)
  // The height of the text that is cut off: more than 0 while the introduction is folded, 0 once
  // it is all visible.
  const hidden = () =>
    topic.locator('.article-body').evaluate((text) => text.scrollHeight - text.clientHeight)
  expect(await hidden()).toBeGreaterThan(0)
  await tap(page, '展开')
  await expect.poll(hidden).toBe(0)
})

test('an issue read in the feed is read in the phone newspaper, and every issue is a text page', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('index')
  await shown(page, 'home_page_1').getByText('先锋手机报').click()
  await leave(shown(page, 'home/morudetail/morudetail'))
  await tap(page, '更多栏目')
  await tap(page, '先锋手机报')
  const issues = shown(page, 'home/xfsjb/xfsjb_list_sub').locator('.news')
  // The issue tapped in the feed is the eighth one here. Its unmarked neighbour shows that the
  // mark belongs to this issue and not to the whole list.
  await expect(issues.nth(7)).toHaveClass(/read/)
  await expect(issues.nth(6)).not.toHaveClass(/read/)
  // The expected list has one entry, so a second request would fail this check too.
  expect(await sent(sandbox, 'news/get/news/list')).toMatchObject([{ ClassId: '196', PageIndex: '1' }])
  // The service says that the seventh is picture news. It opens as a text all the same.
  await issues.nth(6).click()
  await expect(shown(page, 'home/morudetail/morudetail')).toBeVisible()
  await expect(shown(page, 'home/morudetail/moru_news_detail')).toHaveCount(0)
})

// Each row holds a window, the route it has to ask, some of the fields it has to send, and the
// window in which its articles open.
for (const [path, route, fields, opens] of [
  ['home/xftt/xftt_list_main', 'news/get/news/list', { ClassId: '2152' }, 'home/morudetail/morudetail'],
  ['home/xfzx/xfzx_list_main', 'news/xfzx', { pageIndex: '1', pageSize: '10' }, 'home/detail/detail'],
  ['service/v2/xfpublic', 'news/get/news/list', { ClassId: '2282' }, 'home/morudetail/morudetail'],
  ['home/home_pullrefresh_main', 'v1/get/news/list', { RoleID: '00' }, 'home/morudetail/morudetail'],
] as const)
  test(`${path} opens an article and remembers it`, async ({ page, openPage, sandbox }) => {
    await openPage(path)
    await page.locator('.news').first().click()
    await expect(shown(page, opens).locator('.article-body')).toContainText('本报讯')
    // Checked before the window is opened again, as that may send a further request.
    expect(await sent(sandbox, route)).toMatchObject([fields])
    await openPage(path)
    // The mark has to outlast the window in which the article was tapped.
    await expect(page.locator('.news').first()).toHaveClass(/read/)
  })

test('careers: columns in their layouts, an article with its files, job sites and notices', async ({
  page,
  signIn,
  sandbox,
}) => {
  await signIn(MEMBER)
  await toTab(page, '人才')
  const salon = shown(page, 'common_news_lists_rcsl')
  await salon.locator('.large').nth(1).click()
  const article = shown(page, 'public/common_news_detail')
  await expect(article.getByText('编辑：苏晴')).toBeVisible()
  // The picture needs a full address, beginning with http, to be found from within the app.
  await expect(article.locator('.article-body img')).toHaveAttribute('src', /^http.*app-web\/uploads\/news/)
  await article.getByText('报名须知.pdf').click()
  await leave(shown(page, 'public/pdf/web/viewer'))
  await leave(shown(page, 'public/common_news_detail'))
  await drag(salon, { y: 240 })
  // Other columns use the same route, so only the requests with this column's code are counted:
  // one from opening it and one from pulling it down.
  await expect
    .poll(async () => (await sent(sandbox, 'api/v1/news/list')).filter(({ code }) => code === 'rcsl').length)
    .toBe(2)
  // The list was fetched anew, and the article read before has to be marked still.
  await expect(salon.locator('.read')).toHaveCount(1)

  await toTab(page, '人才计划')
  await expect(shown(page, 'common_news_lists_rcjh').locator('.news').first()).toHaveClass(/beside/)

  await toTab(page, '职来职往')
  await tap(page, '云江人才网')
  await expect(shown(page, 'public/webview').locator('iframe')).toHaveAttribute('src', /rmwz-1$/)
  await leave(shown(page, 'public/webview'))
  await expect(shown(page, 'careers/careers_index_zlzw').locator('.row')).toHaveCount(5)
  await page.getByRole('button', { name: '招聘公告' }).click()
  await expect(shown(page, 'public/common_news_head').locator('.news')).toHaveCount(10)
  // Compared as a whole: a field too many would fail as well as a wrong one.
  expect((await sent(sandbox, 'api/v1/news/list')).at(-1)).toEqual({
    siteId: '10764',
    regionId: '360800',
    pageIndex: '1',
    pageSize: '10',
    code: 'zpgg',
  })
})

test('the job page tells of a failure, and shows whatever section answers', async ({
  page,
  openPage,
  sandbox,
}) => {
  await sandbox.fault('api/v1/news/list', { status: 500 })
  await openPage('careers/careers_index_zlzw')
  await expect(page.getByText('服务器异常')).toBeVisible()
  // A handler that does nothing leaves the request without an answer. The other section has to
  // appear all the same, without waiting for these two.
  await page.route(/code=(rmwz|yqzp)/, () => {})
  await sandbox.clearFaults()
  await tap(page, '重新加载')
  await expect(page.locator('.row')).toHaveCount(5)
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['热门网站', '园区招聘', '招聘公告'])
  // This site belongs to a section whose answer doesn't come, so only that section's heading is
  // there.
  await expect(button(page, '云江人才网')).toHaveCount(0)
})
