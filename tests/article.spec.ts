/*
 * Drives the article window in a browser: unfriendly markup, pictures, PDF and other attachments,
 * sound, video, reading size, picture news and a lost network. The tests reach an article through
 * openItem, which opens one fixed column and clicks the row at a given place, so the place decides
 * what kind of item is shown. Where a test needs another reply, it sets a sandbox fault or a page
 * route before the request that is to be changed. The requests that the sandbox has counted then
 * tell whether something was fetched again or taken from what the app kept.
 */
import type { Page } from '@playwright/test'
import { expect, test as journey } from './journey'
import { APPLE_PHONE } from './phone'
import { answer, button, dialog, drag, leave, leaveByHeader, pressBack, shown, tap, toasted } from './screen'

const article = (page: Page) => shown(page, 'home/morudetail/morudetail')
/**
 * Places are counted from zero within this column's list, so the place 2 is its third row.
 */
const PARTY_BUILDING = 2258
/** The places of such items in a column, where every ninth item is of the same kind. */
const [DOCUMENT, HOSTILE, SOUND, PICTURES, VIDEO] = [2, 3, 4, 6, 7]

/**
 * The fixture hands over a function instead of opening an item itself. A test can therefore
 * prepare replies first, and can open a second item later.
 */
const test = journey.extend<{ openItem: (place: number) => Promise<void> }>({
  openItem: async ({ page, openPage }, use) => {
    await use(async (place) => {
      await openPage('home/home_news_lists', { classid: PARTY_BUILDING })
      // The list may still be loading: the locator is looked up again until the row at this place
      // exists, so no wait of its own is needed.
      await page.getByRole('listitem').nth(place).click()
    })
  },
})

// Cleaning the markup must be enough: the policy would hide its faults.
test.describe('without the content policy', () => {
  test.use({ bypassCSP: true })

  test('hostile markup harms nothing, and its text can be read', async ({ page, openItem }) => {
    await openItem(HOSTILE)
    const body = article(page)
    await expect(body.getByRole('heading', { level: 1 })).toHaveText('提醒：不要轻信陌生链接')
    await expect(body.getByRole('cell', { name: '域名固定' })).toBeVisible()
    // A count of zero would also be true of an article that isn't drawn yet. The heading and the
    // cell found before prove that the text has arrived.
    await expect(
      body.locator('script, iframe, form, input, svg script, [onclick], [onerror], [style*=fixed]'),
    ).toHaveCount(0)
    await body.getByText('点击领取').click()
    await expect(body).toBeVisible()
    // Read after the click, so that it covers code started by loading the markup as well as code
    // started by the tap.
    expect(await page.evaluate(() => 'ran' in window)).toBe(false)
  })
})

test('pictures open in one group, and the back key closes them', async ({ page, openItem }) => {
  await openItem(DOCUMENT)
  // The second of three pictures is tapped, so the viewer has to open at 2/3 and not at its
  // beginning.
  await article(page).locator('.article-body img').nth(1).click()
  const viewer = page.getByRole('dialog', { name: '查看图片' })
  await expect(viewer.getByText('2/3')).toBeVisible()
  await drag(viewer, { x: -250 })
  await expect(viewer.getByText('3/3')).toBeVisible()
  // The waiting starts before the click, since a download that begins at once would otherwise go
  // unnoticed. The same order is needed for a popup.
  const saved = page.waitForEvent('download')
  await viewer.getByRole('button', { name: '保存图片' }).click()
  // The saved file has to be the picture in view after the drag, not the one that was tapped.
  expect((await saved).suggestedFilename()).toBe('room-1.jpg')
  await toasted(page, '请长按图片保存')
  // One step back may take away the viewer only; the article beneath has to stay.
  await pressBack(page)
  await expect(viewer).toBeHidden()
  await expect(article(page)).toBeVisible()
})

test('a double tap makes a long screenshot as wide as the screen', async ({ page, openItem }) => {
  // The route has to stand before the item is opened, or the usual picture would be loaded
  // already.
  await page.route('**/room-1.jpg', async (route) => {
    // Fitted into the height of a phone, this shape becomes very narrow: at a height of 844 it is
    // 844 * 1080 / 16000, about 57 pixels wide, which is under the 100 expected before the double
    // tap.
    const body = `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="16000"/>`
    await route.fulfill({ contentType: 'image/svg+xml', body })
  })
  await openItem(DOCUMENT)
  await article(page).locator('.article-body img').nth(2).click()
  const picture = page.getByRole('dialog', { name: '查看图片' }).getByRole('listitem').nth(2).locator('img')
  const width = async () => (await picture.boundingBox())!.width
  expect(await width()).toBeLessThan(100)
  await picture.dblclick()
  // A precision of -1 accepts a difference of less than 5 pixels. Polling gives the enlarging time
  // to end.
  await expect.poll(width).toBeCloseTo(page.viewportSize()!.width, -1)
})

test('a PDF is fetched once and read in the app', async ({ page, openItem, sandbox }) => {
  await openItem(DOCUMENT)
  const file = article(page).getByRole('button', { name: '冬季学习安排.pdf' })
  const reader = shown(page, 'viewer')
  // The second round opens the same file again after the reader was left. Only together with the
  // count of requests at the end does it show that the file was kept.
  for (let time = 0; time < 2; time++) {
    await file.click()
    await expect(reader.getByRole('heading', { name: '冬季学习安排.pdf' })).toBeVisible()
    await expect
      .poll(() =>
        reader
          .locator('canvas')
          .first()
          .evaluate((sheet: HTMLCanvasElement) => {
            // getImageData throws on a size of 0, hence the 1 in its place. The set holds the
            // different byte values of all pixels: an evenly coloured sheet has just one or two,
            // while drawn text with its soft edges has many, so more than 20 means that the page
            // is really drawn.
            const { data } = sheet.getContext('2d')!.getImageData(0, 0, sheet.width || 1, sheet.height || 1)
            return new Set(data).size
          }),
      )
      .toBeGreaterThan(20)
    const sheet = reader.locator('canvas').first()
    // The width is noted before the page is enlarged, as the measure for the check after it. The
    // upper edge is counted from the top of the screen and shows that no wide gap lies above the
    // first page.
    const { y, width } = (await sheet.boundingBox())!
    expect(y).toBeLessThan(60)
    await reader.getByRole('button', { name: '放大' }).click()
    await expect.poll(async () => (await sheet.boundingBox())!.width).toBeGreaterThan(width)
    await leave(reader)
  }
  // Two rounds but one request: a second one would mean that the file was fetched again.
  expect(await sandbox.requests('study-plan.pdf')).toHaveLength(1)
})

test('a PDF opens though its renderer got lost at first, and asks for its password', async ({
  page,
  openItem,
}) => {
  // Just the first request for the worker is cut off. Any later one passes, so the reader has to
  // try again by itself.
  await page.route('**/pdf.worker*', (route) => route.abort(), { times: 1 })
  await page.route('**/study-plan.pdf', (route) => route.fulfill({ path: 'tests/locked.pdf' }))
  await openItem(DOCUMENT)
  await article(page).getByRole('button', { name: '冬季学习安排.pdf' }).click()
  // The first round answers the dialog that says the file is encrypted. As "village" is wrong, a
  // second dialog with the other text follows and gets "village1", after which a page can be
  // drawn.
  for (const password of ['village', 'village1']) {
    await dialog(page).getByPlaceholder('请输入文件密码').fill(password)
    await answer(page, password === 'village' ? '文件已加密' : '密码错误，请重新输入')
  }
  await expect(shown(page, 'viewer').locator('canvas')).toBeVisible()
})

/** A document of so many blank pages. */
const pdfOf = (pages: number) => `%PDF-1.4
  1 0 obj<</Type/Catalog/Pages 2 0 R>>endobj
  2 0 obj<</Type/Pages/Count ${pages}/Kids[${'<</Type/Page/MediaBox[0 0 210 297]>>'.repeat(pages)}]>>endobj
  trailer<</Root 1 0 R>>`

test('of a PDF with thousands of pages only those near the view are built', async ({
  page,
  openItem,
  sandbox,
}) => {
  // The text takes the place of the file's content, so it has to be set before the attachment is
  // tapped.
  await sandbox.fault('study-plan.pdf', { text: pdfOf(3000) })
  await openItem(DOCUMENT)
  await article(page).getByRole('button', { name: '冬季学习安排.pdf' }).click()
  const sheets = shown(page, 'viewer').locator('canvas')
  await expect(sheets).toHaveCount(200)
  // Bringing the last built page into view asks for the next ones: 200 canvases become 400, still
  // far from 3000.
  await sheets.last().scrollIntoViewIfNeeded()
  await expect(sheets).toHaveCount(400)
})

test('the same lines of a PDF stand at the top however often the phone is turned', async ({
  page,
  openItem,
  sandbox,
}) => {
  await sandbox.fault('study-plan.pdf', { text: pdfOf(25) })
  await openItem(DOCUMENT)
  await article(page).getByRole('button', { name: '冬季学习安排.pdf' }).click()
  const desk = shown(page, 'viewer').locator('.desk')
  // Safari doesn't hold what is read by itself.
  await desk.evaluate((element) => (element.style.overflowAnchor = 'none'))
  /** The page at the top of the screen, and how much of it has gone by. */
  const line = () =>
    desk.evaluate((element) => {
      const { top } = element.getBoundingClientRect()
      const sheets = [...element.querySelectorAll('canvas')].map((sheet) => sheet.getBoundingClientRect())
      // The first page whose lower edge is still below the upper edge of the desk is the one being
      // read. Its index counts from zero, hence the 1 added below.
      const place = sheets.findIndex(({ bottom }) => bottom > top)
      // The whole part is the page, the fraction is the share of it that has gone by. With the
      // desk's edge at 60 and page 23 starting at -180 with a height of 600, this gives 22 + 1 +
      // 240 / 600 = 23.4.
      return place + 1 + (top - sheets[place]!.top) / sheets[place]!.height
    })
  const [upright, sideways] = [page.viewportSize()!, { width: 844, height: 390 }]
  const turn = async (size: typeof upright) => {
    await page.setViewportSize(size)
    // Once a later observer is told, so is the reader's. No phone turns again before that.
    await desk.evaluate((element) => new Promise((told) => new ResizeObserver(told).observe(element)))
  }
  // The place 23.4 can stand at the top in both positions of the phone, but 25.6 lies within the
  // last of the 25 pages. Held upright the reader can't show it there, and yet it has to come back
  // when the phone is turned sideways, so the place can't simply be read off the upright view.
  for (const wanted of [23.4, 25.6]) {
    // Each place is set sideways, because the second one can be reached only there.
    await turn(sideways)
    await desk.evaluate((element, wanted) => {
      const sheet = element.querySelectorAll('canvas')[Math.floor(wanted) - 1]!.getBoundingClientRect()
      // Scrolls by the distance that is left: for 23.4 the canvas with index 22 is taken, and 0.4
      // of its height is added to its upper edge before the desk's own edge is subtracted.
      element.scrollBy(0, sheet.top + sheet.height * (wanted % 1) - element.getBoundingClientRect().top)
    }, wanted)
    await expect.poll(line).toBeCloseTo(wanted, 2)
    // Turning there and back three times lets small shifts add up until they exceed the tolerance
    // of 0.005 pages, under which a single turn might hide them.
    for (let time = 0; time < 3; time++) {
      await turn(upright)
      // The end of the document can't stand at the top of a long screen.
      if (wanted < 24) await expect.poll(line).toBeCloseTo(wanted, 2)
      else await expect.poll(line).toBeLessThan(25)
      await turn(sideways)
      await expect.poll(line).toBeCloseTo(wanted, 2)
    }
  }
})

test("attachments that can't be had say so", async ({ page, openItem, sandbox }) => {
  const file = (FileName: string, FileUrl: string) => ({ FileID: 1, FileName, FileUrl })
  // The first address is relative and the second is a script that merely contains a web address
  // and a file ending; both are turned down with a short message. The third is a proper address,
  // so its download is tried and ends in a dialog.
  const files = [
    file('本地.doc', 'uploads/1.doc'),
    file('脚本.txt', 'javascript:alert("http://a.cn")//.txt'),
    file('丢失.pdf', new URL('/sandbox/files/pictures/none.pdf', process.env.JOURNEYS_URL).href),
  ]
  await sandbox.fault('news/detail', {
    reply: {
      StateCode: 200,
      EntityT: { NewsTitle: '通知', PostTime: 0, NewsContent: '', FileEntityList: files },
    },
  })
  // The detail reply is replaced, so the kind of the item doesn't matter here and the first row
  // will do.
  await openItem(0)
  for (const { FileName } of files.slice(0, 2)) {
    await article(page).getByRole('button', { name: FileName }).click()
    // Two such messages can be on the screen at once, and a locator that finds two elements fails
    // this check; last() picks one.
    await expect(page.getByText('附件无法下载').last()).toBeVisible()
  }
  await article(page).getByRole('button', { name: '丢失.pdf' }).click()
  await expect(dialog(page)).toContainText('下载失败！')
})

test('a PDF that finds no room on the phone says so', async ({ page, openItem }) => {
  await openItem(DOCUMENT)
  await page.evaluate(() => {
    // Stands in for a full phone: any later put in this page throws the error that browsers use
    // for it. It is set after the item is open, because loading the page anew would bring the
    // browser's own method back.
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'QuotaExceededError')
    }
  })
  await article(page).getByRole('button', { name: '冬季学习安排.pdf' }).click()
  await expect(dialog(page)).toContainText('手机存储空间不足')
})

test("what came in a PDF's place is fetched anew at the next tap", async ({ page, openItem, sandbox }) => {
  await sandbox.fault('study-plan.pdf', { text: '<html>上网认证</html>' })
  await openItem(DOCUMENT)
  const reader = shown(page, 'viewer')
  // The order matters: the first tap meets the false reply and has to fail, then the faults are
  // cleared and the second tap has to draw a page. Had the HTML been kept as the file, the second
  // round would fail as well.
  for (const wanted of [reader.getByText('文件打开失败'), reader.locator('canvas').first()]) {
    await article(page).getByRole('button', { name: '冬季学习安排.pdf' }).click()
    await expect(wanted).toBeVisible()
    await leave(reader)
    await sandbox.clearFaults()
  }
})

test('an article is read aloud until it is closed', async ({ page, openItem }) => {
  await openItem(SOUND)
  // Found by the presence of the attribute and not by its value, so the same locator holds while
  // the sound plays and while it rests.
  const sound = article(page).locator('button[aria-pressed]')
  await sound.click()
  await expect(sound).toHaveAttribute('aria-pressed', 'true')
  await sound.click()
  await expect(sound).toHaveAttribute('aria-pressed', 'false')
})

test('a sound stops when its article is covered, and a missing one says so', async ({
  page,
  openItem,
  sandbox,
}) => {
  const NewsContent = '<a href="https://site.example/">原文</a>'
  await sandbox.fault('reading.mp3', { status: 404 })
  await openItem(SOUND)
  const sound = article(page).locator('button[aria-pressed]')
  await sound.click()
  await expect(page.getByText('音频无法播放')).toBeVisible()

  await sandbox.clearFaults()
  await sound.click()
  // The sound has to be under way before the article is covered; by then the mark inside the
  // button has a width.
  await expect(sound.locator('i')).not.toHaveCSS('width', '0px')
  // The link is written straight into the article on the screen. Nothing is opened anew for it, so
  // the sound goes on, as the next check confirms.
  await article(page)
    .locator('.article-body')
    .evaluate((body, link) => (body.innerHTML = link), NewsContent)
  await expect(sound).toHaveAttribute('aria-pressed', 'true')
  await article(page).getByText('原文').dispatchEvent('click')
  // Read once and without retrying: the sound has to be stopped by the time the click has been
  // handled, not some time afterwards.
  expect(await sound.getAttribute('aria-pressed')).toBe('false')
})

test('a video in the text fits the screen, plays when asked to, and pauses under another window', async ({
  page,
  openItem,
}) => {
  await openItem(VIDEO)
  const video = article(page).locator('.article-body video')
  // Until the film's data has arrived its duration is NaN, and NaN > 60 is false. Polling for
  // seconds: true therefore also waits for that data.
  const state = () =>
    video.evaluate((film: HTMLVideoElement) => ({ paused: film.paused, seconds: film.duration > 60 }))
  await expect.poll(state).toEqual({ paused: true, seconds: true })
  const { x, width, height } = (await video.boundingBox())!
  expect(x + width).toBeLessThanOrEqual(page.viewportSize()!.width)
  // Browsers give a video of unknown size a height of 150 pixels, so a greater one shows that it
  // was laid out by its real shape.
  expect(height).toBeGreaterThan(150)
  await video.click()
  await expect.poll(state).toEqual({ paused: false, seconds: true })
  await article(page).getByText('平台移动站').click()
  await expect(shown(page, 'public/webview')).toBeVisible()
  // The video stays in the page beneath the new window, so its state can still be read there.
  await expect.poll(state).toEqual({ paused: true, seconds: true })
})

test('a picture that is missing leaves a sign, wherever it should have come from', async ({
  page,
  openItem,
  sandbox,
}) => {
  const lost = new URL('/sandbox/files/pictures/none.jpg', process.env.JOURNEYS_URL).href
  // One picture has a full address without a file behind it, the other an address relative to the
  // site's root. The letters around them show that each sign stands exactly where its picture was.
  const NewsContent = `<p>前</p><img src="${lost}"><p>中</p><img src="/uploads/a.jpg"><p>后</p>`
  await sandbox.fault('news/detail', {
    reply: { StateCode: 200, EntityT: { NewsTitle: '通知', PostTime: 0, NewsContent } },
  })
  await openItem(0)
  await expect(article(page).locator('.article-body')).toHaveText('前图片加载失败中图片加载失败后')
})

test('of 300 pictures only the near ones are fetched, and a typed title keeps its signs', async ({
  page,
  openItem,
  sandbox,
}) => {
  // A set, so that a picture requested twice is counted once.
  const fetched = new Set<string>()
  await page.route('https://pictures.example/*', (route) => {
    fetched.add(route.request().url())
    return route.fulfill({ path: 'sandbox/pictures/room-1.jpg' })
  })
  // The signs look like tags and would vanish or change if the title were treated as markup.
  const NewsTitle = '<Excel入门>：a<b 且 c>d'
  // Each picture gets its own number as address; with a shared one the requests couldn't be told
  // apart.
  const NewsContent = Array.from({ length: 300 }, (_, n) => `<img src="https://pictures.example/${n}">`).join(
    '',
  )
  await sandbox.fault('news/detail', {
    reply: { StateCode: 200, EntityT: { NewsTitle, PostTime: 0, NewsContent } },
  })
  await openItem(0)
  const pictures = article(page).locator('.article-body img')
  await expect(pictures.first()).toHaveClass('arrived')
  await expect(article(page).getByRole('heading', { level: 1 })).toHaveText(NewsTitle)
  await pictures.last().scrollIntoViewIfNeeded()
  await expect(pictures.last()).toHaveClass('arrived')
  // The view jumps from the first picture to the last, and both have arrived. Had those in between
  // been loaded too, the set would hold up to 300 addresses.
  expect(fetched.size).toBeLessThan(60)
})

test('the reading size is chosen once for all articles', async ({ page, openItem }) => {
  const size = () =>
    article(page)
      .locator('.article-body')
      .evaluate((text) => parseFloat(getComputedStyle(text).fontSize))
  await openItem(0)
  await tap(article(page), '更多')
  await page.getByRole('button', { name: '字体设置' }).click()
  await page.getByText('特大号字').click()
  // Measured with the new size already picked but not yet confirmed. The text may grow only after
  // the confirming tap, otherwise the comparison below would fail.
  const before = await size()
  await tap(page, '确定')
  await expect.poll(size).toBeGreaterThan(before)
  const chosen = await size()
  // Another article has to come up in the chosen size without the menu being used again.
  await openItem(1)
  await expect.poll(size).toBe(chosen)
})

test('picture news shows its pictures with captions', async ({ page, openItem, sandbox }) => {
  await openItem(PICTURES)
  const pictures = shown(page, 'home/morudetail/moru_news_detail')
  // The colour that the browser gives its own bars: black while the pictures are shown, and the
  // app's red again once they are left.
  const colour = () => page.locator('meta[name=theme-color]').getAttribute('content')
  await expect(pictures.getByText(/^1\/3/)).toBeVisible()
  expect(await colour()).toBe('#000')
  await drag(pictures, { x: -250 })
  await expect(pictures.getByText(/^2\/3/)).toBeVisible()
  await leaveByHeader(pictures)
  expect(await colour()).toBe('#D33D3C')

  // An item of picture news that has no pictures is shown as an article.
  await sandbox.fault('news/detail', {
    reply: { StateCode: 200, EntityT: { NewsTitle: '图片稍后补上', PostTime: 0, PicContent: null } },
  })
  await page.getByRole('listitem').nth(PICTURES).click()
  await expect(article(page).getByRole('heading', { name: '图片稍后补上' })).toBeVisible()
  // The window for pictures has to be gone from the page, not merely hidden beneath the article.
  await expect(pictures).toHaveCount(0)
})

test.describe('with a mouse', () => {
  test.use({ hasTouch: false, isMobile: false })

  test('picture news is turned by its arrows', async ({ page, openItem }) => {
    await openItem(PICTURES)
    await button(page, '下一张').click()
    await expect(page.getByText(/^2\/3/)).toBeVisible()
    await button(page, '上一张').click()
    await expect(page.getByText(/^1\/3/)).toBeVisible()
  })
})

test('a related article takes the place of the one read', async ({ page, openItem }) => {
  await openItem(0)
  const title = article(page).getByRole('heading', { level: 1 })
  const related = article(page).getByRole('listitem')
  // The title is noted before the tap, because the list it stands in belongs to the article that
  // is about to be replaced.
  const next = await related.nth(1).getByRole('heading').textContent()
  await related.nth(1).click()
  await expect(title).toHaveText(next!)
  await leave(article(page))
})

test('an article opened without a network comes with its related ones when that is back', async ({
  page,
  context,
  openItem,
}) => {
  // Opening and leaving the item once with a network brings back a list that is already loaded, so
  // only the second opening happens offline.
  await openItem(0)
  await leave(article(page))
  await context.setOffline(true)
  await page.getByRole('listitem').nth(0).click()
  await expect(article(page).getByRole('button', { name: '重新加载' })).toBeVisible()
  await context.setOffline(false)
  // Nothing is tapped after the network returns: the article has to load by itself, together with
  // its related ones.
  await expect(article(page).getByRole('heading', { name: '相关推荐' })).toBeVisible()
})

test.describe('on an Apple phone', () => {
  test.use(APPLE_PHONE)

  test('a PDF is read in the app, or outside where the reader cannot draw', async ({ page, openItem }) => {
    await openItem(DOCUMENT)
    const file = article(page).getByRole('button', { name: '冬季学习安排.pdf' })
    await file.click()
    await expect(shown(page, 'viewer').locator('canvas').first()).toBeVisible()
    await leave(shown(page, 'viewer'))

    // Takes the class away from the running page, so the same button now meets a browser without
    // it. The file then has to open in a window of its own, and no reader may appear in the app.
    await page.evaluate(() => Reflect.deleteProperty(window, 'OffscreenCanvas'))
    const outside = page.waitForEvent('popup')
    await file.click()
    await outside
    await expect(shown(page, 'viewer')).toHaveCount(0)
  })

  test('a sound is fetched before it plays', async ({ page, openItem, sandbox }) => {
    await openItem(SOUND)
    const sound = article(page).locator('button[aria-pressed]')
    await sound.click()
    // The first tap only downloads, which is why the button still isn't pressed; the second one
    // plays.
    await expect(page.getByText('下载完成,点击播放')).toBeVisible()
    await expect(sound).toHaveAttribute('aria-pressed', 'false')
    await sound.click()
    await expect(sound).toHaveAttribute('aria-pressed', 'true')
    // Tapped twice but requested once, so the second tap uses what the first has fetched.
    expect(await sandbox.requests('reading.mp3')).toHaveLength(1)
  })
})
