/*
 * Journeys through the home page: its feed, columns and carousel, and the plain news lists with
 * their paging. Gestures and a clock that the tests move stand in for a person with a phone, while
 * sandbox faults make services fail, stay empty or never answer. Many checks pair the rows on
 * screen with the page numbers requested, because a wrong reload may leave the rows looking right.
 * Fixtures and faults are set before the load they are meant for.
 */
import type { Page, Route } from '@playwright/test'
import { expect, test } from './journey'
import { MEMBER } from './people'
import { pauseClock, putAway, storedKeys } from './phone'
import { dialog, drag, leave, shown, tab, tap, toTab, toasted } from './screen'
import { SYSTEM_ERROR, failOnce, sent } from './services'

/**
 * Columns stay in the document beside each other, so rows are taken from one shown column, by
 * default home_page_2.
 */
const rows = (page: Page, id = 'home_page_2') => shown(page, id).getByRole('listitem')
/** The list of one column, alone in its window. */
const list = (page: Page) => page.locator('.pull-down')
const NEWS = 'news/get/news/list'

test('the feed shows each kind of item, and an opened one stays marked until the caches go', async ({
  page,
  openPage,
  signIn,
  sandbox,
  advance,
}) => {
  await signIn(MEMBER)
  const feed = shown(page, 'home_page_1')
  const items = feed.locator('.news')
  await expect(items).toHaveCount(10)
  const [asked] = await sent(sandbox, 'news/recommend')
  expect(asked).toMatchObject({
    roleID: '12',
    orgCode: expect.stringMatching(/^36\./),
  })
  await expect(feed.getByText('次播放')).toBeVisible()
  await expect(feed.getByText('专题', { exact: true })).toBeVisible()
  await expect(feed.getByText('先锋手机报')).toBeVisible()

  // Places in the feed, counted from zero, with the page that each must open. Six are opened but
  // five get the common mark, as the phone newspaper keeps its own.
  const opened = [
    [0, 'home/morudetail/morudetail'],
    [2, 'party/news_content'],
    [4, 'home/splb/video_player_main'],
    [5, 'home/special/special_list_main'],
    [7, 'home/morudetail/morudetail'],
    [9, 'public/webview'],
  ] as const
  await list(page)
    .first()
    .evaluate((body) => body.scrollTo(0, body.scrollHeight))
  // The feed leaves out the twelfth item, which is of a kind that it doesn't show.
  await expect(items).toHaveCount(19)
  for (const [place, path] of opened) {
    await items.nth(place).click()
    await leave(shown(page, path))
  }
  await expect(feed.locator('.read')).toHaveCount(5)
  // The phone newspaper has marks of its own for what was read.
  const marks = await storedKeys(page, '_sjb_')
  expect(marks).toHaveLength(1)

  await openPage('home/home_first_page')
  // Waits for the rows first; the marks must have outlived opening the page anew.
  await expect(page.locator('.news')).not.toHaveCount(0)
  await expect(page.locator('.read')).not.toHaveCount(0)

  await openPage('owner/owner_setting')
  await page.getByRole('button', { name: '清除缓存' }).click()
  await tap(dialog(page), '确定')
  await advance(1000)
  await openPage('home/home_first_page')
  // Without this wait the next check would hold on a page that has no rows yet.
  await expect(page.locator('.news').first()).toBeVisible()
  await expect(page.locator('.read')).toHaveCount(0)
})

test('only a pull replaces the rows of the feed; an empty one loads again by itself', async ({
  page,
  context,
  openPage,
  sandbox,
  advance,
}) => {
  const FEED = 'news/recommend'
  // A successful answer without items, which is not the same as a failure.
  const nothing = { reply: { StateCode: 200, Data: [] } }
  const items = page.locator('.news')
  // Minus one means the last row, which is how the loop below reaches the end of the list.
  const scrollTo = (row: number) => items.nth(row).evaluate((item) => item.scrollIntoView())
  const pull = async () => {
    await list(page).evaluate((body) => body.scrollTo(0, 0))
    await drag(list(page), { y: 250 })
  }
  // Leaves the app for six minutes of the page's clock and comes back to it.
  const returnLater = async () => {
    await putAway(page, true)
    await advance(6 * 60_000)
    await putAway(page, false)
  }
  // Only the first load is empty, so the return after six minutes finds ten rows by itself.
  await sandbox.fault(FEED, { ...nothing, times: 1 })
  await openPage('home/home_first_page')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
  await returnLater()
  await expect(items).toHaveCount(10)
  // Each further page brings ten items, of which nine show: 10 + 9 = 19, then 19 + 9 = 28.
  for (const count of [19, 28]) {
    await scrollTo(-1)
    await expect(items).toHaveCount(count)
  }

  await sandbox.fault(FEED, nothing)
  // The failure is used up by the first pull, so the second one meets the empty answer. Neither
  // may clear the 28 rows.
  await failOnce(sandbox, FEED)
  await pull()
  await toasted(page, SYSTEM_ERROR)
  await scrollTo(12)
  await context.setOffline(true)
  await context.setOffline(false)
  await returnLater()
  await pull()
  const pages = async () => (await sent(sandbox, FEED)).map(({ pageIndex }) => pageIndex)
  // In order: the empty load, the one after the return, two further pages, the failed pull and the
  // empty pull. Losing the network and returning later add nothing, because the feed has rows by
  // then.
  await expect.poll(pages).toEqual(['1', '1', '2', '3', '1', '1'])
  await advance(1000)
  await expect(items).toHaveCount(28)
})

test('columns change by tap and swipe, and keep their list without a new request', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('home/home_index')
  await expect(tab(page, '推荐')).toHaveAttribute('aria-selected', 'true')
  await drag(shown(page, 'home_page_1').locator('.news').first(), { x: -200 })
  await expect(tab(page, '十九大精神')).toHaveAttribute('aria-selected', 'true')
  await expect(rows(page, 'home_page_7')).toHaveCount(10)

  await toTab(page, '时政')
  await expect(rows(page)).toHaveCount(10)
  const body = shown(page, 'home_page_2').locator('.pull-down')
  await body.evaluate((part) => part.scrollTo(0, 300))

  // Counted once the list is there, so any request made by leaving the column and coming back
  // would show.
  const before = (await sandbox.requests(NEWS)).length
  await drag(body, { x: 200 })
  await expect(shown(page, 'home_page_7')).toBeVisible()
  await toTab(page, '时政')
  await expect(rows(page).first()).toBeVisible()
  expect(await body.evaluate((part) => part.scrollTop)).toBe(300)
  expect(await sandbox.requests(NEWS)).toHaveLength(before)
})

test('columns follow the finger, and go back when it lifts too early', async ({ page, openPage }) => {
  await openPage('home/home_index')
  const [first, second] = [shown(page, 'home_page_1'), shown(page, 'home_page_7')]
  // The left edges of both columns, rounded, since a box can lie at a fraction of a pixel.
  const places = () =>
    Promise.all([first, second].map(async (one) => Math.round((await one.boundingBox())!.x)))
  const row = first.locator('.news').first()

  // The check runs while the finger is still down. The second column starts one screen width to
  // the right, so at 390 pixels a pull of 40 puts it at 350. That is too short a way, and both
  // return to 0.
  await drag(row, { x: -40 }, () => expect.poll(places).toEqual([-40, 350]))
  await expect(second).toBeHidden()
  await expect.poll(places).toEqual([0, 0])
  await expect(tab(page, '推荐')).toHaveAttribute('aria-selected', 'true')

  // With 160 pixels the second column stands at 390 - 160 = 230, already shows its rows, and takes
  // over when the finger lifts.
  await drag(row, { x: -160 }, async () => {
    await expect.poll(places).toEqual([-160, 230])
    await expect(rows(page, 'home_page_7').first()).toBeVisible()
    // A reply may remove the row that the finger lies on.
    await row.evaluate((touched) => touched.remove())
  })
  await expect(first).toBeHidden()
  await expect.poll(places).toEqual([0, 0])
})

test('pictures that fail late leave the rows where they are', async ({ page, openPage }) => {
  // Catches the picture's request and leaves it open: nothing answers until the test does so
  // itself. It has to be set before the page opens.
  const asked = new Promise<Route>((resolve) => void page.route(/scroll/i, resolve))
  await openPage('home/home_first_page')
  const row = page.locator('.news').first()
  const place = await row.boundingBox()
  // Waiting starts before the failure is sent, or the response could be missed.
  const failed = page.waitForResponse(/scroll/i)
  await (await asked).fulfill({ status: 500 })
  await (await failed).finished()
  // Gives the page's timers 100 milliseconds, so that a late shift of the rows would have happened
  // before they are measured again.
  await page.clock.runFor(100)
  expect((await row.boundingBox())!.y).toBe(place!.y)
})

test('the carousel turns by itself, round and round, and opens what it shows', async ({
  page,
  openPage,
  advance,
}) => {
  await pauseClock(page)
  await openPage('home/home_first_page')
  const slides = page.locator('.carousel li')
  await expect(slides).toHaveCount(6)
  // Nine tenths must be in sight, so a slide that is still moving in doesn't count.
  const inSight = (place: number) => expect(slides.nth(place)).toBeInViewport({ ratio: 0.9 })
  // Place 1 follows place 4, so the first and last of the six slides are not stops in the round.
  // The fifth pass also advances the clock, which leaves place 2 in sight for the click below.
  for (const place of [1, 2, 3, 4, 1]) {
    await inSight(place)
    await advance(3000)
  }
  await slides.nth(2).getByRole('button').click()
  await expect(shown(page, 'home/morudetail/morudetail').locator('h1')).not.toBeEmpty()
})

test('the page scrolls from over its carousel, and a click that sinks by a pixel opens what it hits', async ({
  page,
  openPage,
}) => {
  await openPage('home/home_first_page')
  const [carousel, row] = [page.locator('.carousel'), page.locator('.news').first()]
  const scrolled = () => page.locator('.pull-down').evaluate((part) => part.scrollTop)
  await drag(carousel, { y: -80 })
  await expect.poll(scrolled).toBeGreaterThan(0)

  // From here on with a mouse.
  await carousel.hover()
  await page.mouse.wheel(0, -300)
  await expect.poll(scrolled).toBe(0)
  const { x, y } = (await row.boundingBox())!
  await page.mouse.move(x + 50, y + 20)
  await page.mouse.down()
  // One pixel between press and release must count as a click, not as the start of a drag.
  await page.mouse.move(x + 50, y + 21)
  await page.mouse.up()
  await expect(shown(page, 'home/morudetail/morudetail')).toBeVisible()
})

/**
 * A refusal in proper form has a text of its own; broken, senseless, null and absent answers all
 * end in the general error.
 */
const failures = [
  ['the service is broken', { status: 500 }, SYSTEM_ERROR],
  ['the service refuses', { reply: { StateCode: 400 } }, '操作失败，请稍后重试'],
  ['the service answers nonsense', { text: '<html>502</html>' }, SYSTEM_ERROR],
  ['the service answers null', { text: 'null' }, SYSTEM_ERROR],
  ['the service never answers', { never: true }, SYSTEM_ERROR],
] as const

for (const [name, fault, text] of failures)
  test(`a first page: ${name}`, async ({ page, openPage, sandbox, advance }) => {
    await sandbox.fault(NEWS, fault)
    await openPage('home/home_news_lists', { classid: 2257 })
    if ('never' in fault) {
      await expect(page.getByText('加载中...')).toBeVisible()
      // Thirty seconds on the page's clock, after which the list gives up waiting and tells the
      // error.
      await advance(30_000)
    }
    await expect(page.getByText(text)).toBeVisible()

    await sandbox.clearFaults()
    // The list must recover with a pull once the service works again.
    await drag(list(page), { y: 250 })
    await expect(page.getByRole('listitem')).toHaveCount(10)
  })

test('a short list invites no pull, and tells its end after one', async ({ page, openPage, sandbox }) => {
  await sandbox.reset({ newsCount: 3 })
  await openPage('home/home_news_lists', { classid: 2257 })
  await expect(page.getByRole('listitem')).toHaveCount(3)
  await expect(page.getByText('上拉加载更多')).toHaveCount(0)

  await drag(list(page), { y: -200 })
  await expect(page.getByText('没有更多数据了')).toBeVisible()
})

test('further pages: a failed one is asked for again, and the end is lifted by a pull-down', async ({
  page,
  openPage,
  sandbox,
}) => {
  // Fifteen items make a full page of ten and a second one of five.
  await sandbox.reset({ newsCount: 15 })
  await openPage('home/home_news_lists', { classid: 2257 })
  const items = page.getByRole('listitem')
  await expect(items).toHaveCount(10)
  const toEnd = () => list(page).evaluate((body) => body.scrollTo(0, body.scrollHeight))
  const pages = async () => (await sent(sandbox, NEWS)).map(({ PageIndex }) => PageIndex)

  // Set after the first page has arrived, so that the failure hits the second.
  await failOnce(sandbox, NEWS)
  await toEnd()
  await expect(page.getByText('加载失败，点击重试')).toBeVisible()
  await expect.poll(pages).toEqual(['1', '2'])
  await drag(list(page), { y: -200 })
  await expect(items).toHaveCount(15)
  await toEnd()
  await expect(page.getByText('没有更多数据了')).toBeVisible()
  // The failed page 2 is asked for again rather than skipped. Page 3 is still requested after the
  // short second page, and it brings the end.
  expect(await pages()).toEqual(['1', '2', '2', '3'])

  // After a reload further pages can be loaded again.
  await list(page).evaluate((body) => body.scrollTo(0, 0))
  await drag(list(page), { y: 250 })
  await expect(items).toHaveCount(10)
  await toEnd()
  await expect(items).toHaveCount(15)
})

test('an address that only begins like the news site’s opens as an outside page', async ({
  page,
  openPage,
  sandbox,
  baseURL,
}) => {
  // Continues the site's last path part instead of starting a new one: news-site becomes
  // news-site.evil. A mere comparison of beginnings would take it for the news site.
  const LinkUrl = `${new URL('/sandbox/news-site', baseURL).href}.evil/article`
  const row = { Id: 1, ClassId: 2258, NewsTitle: '冒充的新闻', PageType: 0, PostTime: 0, LinkUrl }
  await sandbox.fault('news/get/news/list', { reply: { StateCode: 200, EntityListT: [row] } })
  await openPage('home/home_news_lists', { classid: 2258 })
  await page.getByText('冒充的新闻').click()
  await expect(shown(page, 'public/webview').locator('iframe')).toHaveAttribute('src', LinkUrl)
})
