/*
 * Measures how pages are laid out under large letters, small or sideways screens and notches, and
 * tries wheels, dialogs and lists by finger, mouse and keyboard. A journey sets the window, the
 * browser's font and any changes to the browser, opens a page, and then compares boxes and sizes
 * as the browser reports them. Expected places are mostly taken from neighbouring parts rather
 * than written as fixed numbers. Where a page still loads or lays itself out anew, the measure is
 * polled; a single reading could catch it halfway.
 */
import type { Locator, Page } from '@playwright/test'
import { choiceRow, choose } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, MEMBER } from './people'
import { pauseClock } from './phone'
import { button, dialog, drag, sheet, shown, tap } from './screen'

const sizeOf = (part: Locator) => part.evaluate((element) => parseFloat(getComputedStyle(element).fontSize))
/**
 * The box is relative to the main frame's viewport, also for a part within an iframe, so boxes
 * from different windows can be compared. It is null for a part that isn't visible, and the test
 * then fails.
 */
const boxOf = async (part: Locator) => (await part.boundingBox())!

/**
 * Changes the browser's own default size in pixels, as a user does in its settings, not a style of
 * the page. It goes through the DevTools protocol, which ties these tests to Chromium.
 */
async function setBrowserFont(page: Page, standard: number) {
  const tools = await page.context().newCDPSession(page)
  await tools.send('Page.enable')
  await tools.send('Page.setFontSizes', { fontSizes: { standard } })
}

test("texts follow the browser's font size, and the bars make room for them", async ({ page, signIn }) => {
  await signIn(MEMBER)
  const label = shown(page, 'index_nav').getByRole('tab', { name: '党务' })
  const column = shown(page, 'home/home_index').getByRole('tab').first()
  const usual = await Promise.all([label, column].map(sizeOf))

  // Twice the browser's usual 16, hence the doubled sizes expected below.
  await setBrowserFont(page, 32)
  await expect.poll(() => Promise.all([label, column].map(sizeOf))).toEqual(usual.map((size) => 2 * size))
  // A difference above zero would mean that the enlarged letters no longer fit into their part and
  // are cut off.
  for (const part of [label, column])
    expect(await part.evaluate((element) => element.scrollHeight - element.clientHeight)).toBe(0)
  const header = await boxOf(shown(page, 'index').locator('header').first())
  const tab = await boxOf(shown(page, 'home/home_index'))
  // The page starts where the header ends and ends where the bar of tabs begins, without a gap or
  // an overlap.
  expect(tab.y).toBe(header.height)
  expect(tab.y + tab.height).toBe((await boxOf(label)).y)
})

test('the chosen column stays in sight when a phone with large text is folded', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 720, height: 800 })
  await setBrowserFont(page, 21)
  await signIn(MEMBER)
  const column = shown(page, 'home/home_index').getByRole('tab').last()
  // The last column lies farthest along the row, so it is the first to get lost when the window
  // shrinks from 720 to 320.
  await column.tap()
  await page.setViewportSize({ width: 320, height: 800 })
  await expect(column).toBeInViewport({ ratio: 0.9 })
})

test('an identity number is seen whole on a small phone with large text', async ({ page, openPage }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await setBrowserFont(page, 21)
  for (const path of ['guest/guest_reg', 'service/v2/resident_endowment'] as const) {
    await openPage(path)
    const number = page.getByLabel('身份证号')
    await number.fill('360801199006180018')
    // An input scrolls sideways when its text is wider than itself; zero means that all 18
    // characters are in sight.
    expect(await number.evaluate((input) => input.scrollWidth - input.clientWidth)).toBe(0)
  }
})

test('with large letters a tap on the words of consent agrees, also just above the link', async ({
  page,
  openPage,
}) => {
  await page.setViewportSize({ width: 360, height: 740 })
  await setBrowserFont(page, 21)
  await openPage('login')
  const words = page.getByText('我已阅读并同意', { exact: true })
  const { width, height } = await boxOf(words)
  // The tap lands in the middle of the words, two pixels above their lower edge, where a link
  // below could take it away.
  await words.tap({ position: { x: width / 2, y: height - 2 } })
  await expect(page.getByRole('checkbox')).toBeChecked()
})

test("a branch's full name is seen whole", async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'owner/my_branch/owner_my_branch_edit')
  const name = page.getByText('中国共产党清河县青石镇临江村支部委员会')
  expect(await name.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0)
})

test('the figures of dues stay whole and apart on a small phone with large text', async ({
  page,
  openAs,
  openPage,
}) => {
  // A range around a plain text has one rectangle for each line on which it stands, so 1 means
  // that the figure isn't broken.
  const linesOf = (part: Locator) =>
    part.evaluate((element) => {
      const text = document.createRange()
      text.selectNodeContents(element)
      return text.getClientRects().length
    })
  await page.setViewportSize({ width: 320, height: 568 })
  await setBrowserFont(page, 21)
  await openAs(COLLECTOR, 'owner/bankcard/owner_bankcard_gjk_unbind')
  expect(await linesOf(page.getByText('9900***********8866'))).toBe(1)
  await openPage('party/dues/party_month_statistics')
  const late = page.getByRole('table', { name: '党费补缴表' })
  expect(await linesOf(late.getByRole('cell', { name: '10.00' }).first())).toBe(1)

  await openPage('party/dues/party_year_statistics')
  const figures = page.locator('.marks, .value')
  // all() doesn't wait for anything, so two figures have to be there before the list is taken.
  await expect(figures.nth(1)).toBeVisible()
  const boxes = await Promise.all((await figures.all()).map(boxOf))
  // The list starts at the second box while the index starts at 0, so boxes[at] is the one before:
  // at 0 the left edge of the second box is held against the right edge of the first.
  for (const [at, { x }] of boxes.slice(1).entries())
    expect(x).toBeGreaterThanOrEqual(boxes[at]!.x + boxes[at]!.width)
})

test('all figures of the date wheel can be read on a small phone, however its letters are enlarged', async ({
  page,
  openAs,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_v2/online_vote/online_vote_publish')
  const columns = sheet(page).getByRole('listbox')
  // Runs in the page. It measures the text itself and not its row, since a row keeps its size
  // while letters stick out of it. None of the spaces at the left, right and top may be negative,
  // and the row must end within the window.
  const isWhole = (column: Element) => {
    const row = column.querySelector('[aria-selected=true]')!
    const text = document.createRange()
    text.selectNodeContents(row)
    const [inner, outer] = [text.getBoundingClientRect(), row.getBoundingClientRect()]
    const spaces = [inner.left - outer.left, outer.right - inner.right, inner.top - outer.top]
    return outer.right <= innerWidth && Math.min(...spaces) >= 0
  }
  // Twelve rounds on one page. Each closes the sheet again at its end, so that the next opens it
  // with its own width and letters.
  for (const width of [320, 360])
    for (const [font, zoom] of [
      [16, 1],
      [18, 1],
      [21, 1],
      [32, 1],
      [16, 1.3],
      [16, 2],
    ] as const) {
      await page.setViewportSize({ width, height: 640 })
      await setBrowserFont(page, font)
      // As in a messenger's own browser: the letters grow alone, and what is measured in them doesn't.
      await page.evaluate(
        (zoom) => document.body.style.setProperty('text-size-adjust', `${zoom * 100}%`),
        zoom,
      )
      await choiceRow(page, '截止日期').click()
      await expect(columns).toHaveCount(5)
      // The message names the round, because the bare list of five booleans wouldn't tell which
      // one failed.
      await expect
        .poll(() => Promise.all([0, 1, 2, 3, 4].map((at) => columns.nth(at).evaluate(isWhole))), {
          message: `${width} pixels, font ${font}, letters × ${zoom}`,
        })
        .toEqual(Array(5).fill(true))
      expect(await sizeOf(columns.first())).toBeGreaterThanOrEqual(18)
      await tap(sheet(page), '取消')
    }
})

// The number is how many cards stand side by side, which decides which card is above which.
for (const [path, columns] of [
  ['goverment/goverment_bjcx', 1],
  ['service/ovop/ovop_main', 2],
] as const)
  test(`the cards of ${path} stand equally far apart, however many there are`, async ({ page, openAs }) => {
    await openAs(ADMINISTRATOR, path)
    const cards = page.locator('.card')
    // Every try scrolls to the last card, which lets the list load more, and then counts. The poll
    // repeats this until there are over 20, so cards that were added later are measured too.
    const countAtEnd = () =>
      cards
        .last()
        .scrollIntoViewIfNeeded()
        .then(() => cards.count())
    await expect.poll(countAtEnd).toBeGreaterThan(20)
    const gaps = await cards.evaluateAll((all, columns) => {
      const boxes = all.map((card) => card.getBoundingClientRect())
      // Each card is compared with the one above it. With two columns the first pair is card 2 and
      // card 0, as the slice drops as many cards as there are columns while the place still counts
      // from 0.
      return boxes.slice(columns).map(({ top }, place) => Math.round(top - boxes[place]!.bottom))
    }, columns)
    // The set leaves equal gaps as one value, so a single gap other than 12 pixels fails.
    expect(new Set(gaps)).toEqual(new Set([12]))
  })

for (const path of [
  'party/party_v3/party_index',
  'party/dues/fee_index',
  'party/party_v2/score/pannel/pannel_index',
] as const)
  test(`${path} says that it loads once a new window has come to rest, and nothing moves`, async ({
    page,
    openAs,
    advance,
  }) => {
    await pauseClock(page)
    // The handler neither answers nor passes the request on, so the page goes on loading for as
    // long as the test lasts. The records of the sign-in are fetched with page.request, which such
    // routes don't touch.
    await page.route('**/sandbox/**', () => {})
    await openAs(COLLECTOR, path)
    const [last, signs] = [page.locator('.card').last(), page.getByText('加载中...')]
    await expect(last).toBeVisible()
    const place = await boxOf(last)
    // With the clock paused the sign must come between 390 and 450 milliseconds: not while the
    // window may still be moving, but soon after.
    await advance(390)
    await expect(signs).toHaveCount(0)
    await advance(60)
    await expect(signs).not.toHaveCount(0)
    // The same box as before the sign came, so showing it pushed no card aside.
    expect(await boxOf(last)).toEqual(place)
  })

test('a text in a card has as much room below as beside it', async ({ page, openAs, sandbox }) => {
  const EntityT = { PlanDesc: '<p>上午学习</p><p>下午讨论</p>' }
  await sandbox.fault('themeparty/plan/detail', { reply: { StateCode: 200, EntityT } })
  await openAs(ADMINISTRATOR, 'party/ztdr/plan_detail')
  const end = await boxOf(page.getByText('下午讨论'))
  const card = await boxOf(page.locator('.card').last())
  // Left is the room from the text's lower edge to the card's, right the room from the card's left
  // edge to the text's. A margin left under the last paragraph would make the first one larger.
  expect(card.y + card.height - end.y - end.height).toBe(end.x - card.x)
})

test('without speech input the label of an empty text looks like the others', async ({ page, openAs }) => {
  // Has to be set before the page opens, as init scripts run ahead of the page's own.
  await page.addInitScript(() => {
    for (const name of ['SpeechRecognition', 'webkitSpeechRecognition'])
      Object.defineProperty(self, name, { value: undefined })
  })
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
  const colour = (label: string) =>
    page.getByText(label, { exact: true }).evaluate((text) => getComputedStyle(text).color)
  expect(await colour('内容')).toBe(await colour('标题'))
})

test('the last card can be scrolled clear of the floating button', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/all_list', { meetingStatus: 1 })
  const endOfLastCard = async () => {
    // Scrolled anew at each try, since the list can still grow after the first time.
    await page.locator('.pull-down').evaluate((list) => list.scrollTo(0, list.scrollHeight))
    const { y, height } = await boxOf(page.locator('.card').last())
    return y + height
  }
  await expect.poll(endOfLastCard).toBeLessThan((await boxOf(button(page, '发布会议'))).y)
})

test('the arrow beside a text is large enough for a finger', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/party_hyjy_fabu')
  expect(await boxOf(button(page, '选择会议主题'))).toMatchObject({ width: 44, height: 44 })
})

test('a bar of tabs fills the window that it has for itself', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/party_v2/score/score_index')
  const bar = shown(page, 'party/party_v2/score/score_index_footer')
  for (const size of [16, 21]) {
    await setBrowserFont(page, size)
    // 0.8125 of the browser's size: 13 pixels at 16, and 17.0625 at 21.
    await expect.poll(() => sizeOf(bar.getByRole('tab').first())).toBe(0.8125 * size)
    // Place and size are both compared, so the tabs must neither leave a strip free nor stick out.
    expect(await boxOf(bar.getByRole('tablist'))).toEqual(await boxOf(bar))
  }
})

test('the guide can be left on a phone held sideways', async ({ page, openPage }) => {
  await page.setViewportSize({ width: 844, height: 390 })
  await openPage('guide')
  for (const part of [page.getByText('服务零距离'), page.getByText('开启全新体验')]) {
    const { y, height } = await boxOf(part.first())
    // 390 is the height of the window, so both texts end above its lower edge without scrolling.
    expect(y + height).toBeLessThan(390)
  }
})

test('on a phone held sideways nothing lies under the notch', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 844, height: 390 })
  const tools = await page.context().newCDPSession(page)
  await tools.send('Emulation.setSafeAreaInsetsOverride', { insets: { left: 47, right: 47 } })
  // With 47 pixels kept free on either side of 844, the app reaches from 47 to 797. The four
  // points lie one pixel outside and one inside each edge, which gives false, true, true, false.
  const beneath = () =>
    page.evaluate(() => [46, 48, 796, 798].map((x) => !!document.elementFromPoint(x, 200)?.closest('#app')))
  await signIn(MEMBER)
  expect(await beneath()).toEqual([false, true, true, false])
  await tap(page, '扫一扫、拍照')
  await expect(sheet(page)).toBeVisible()
  // Asked again because an open sheet could spread under the notch even if the page doesn't.
  expect(await beneath()).toEqual([false, true, true, false])
})

for (const path of [
  'party/party_v2/micro_party_class/micro_party_class_index',
  'party/party_v2/micro_party_newyork/party_newyork_index',
] as const)
  test(`the header of ${path} lies below the notch`, async ({ page, openAs }) => {
    const tools = await page.context().newCDPSession(page)
    await tools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47 } })
    await openAs(ADMINISTRATOR, path)
    expect((await boxOf(button(page, '返回'))).y).toBe(47)
  })

test('the password step of a registration without its first step leads there', async ({ page, openPage }) => {
  // Opened straight by its address, the page has nothing that a first step would have left for it.
  await openPage('guest/guest_set_pwd')
  await tap(page, '去注册')
  await expect(shown(page, 'guest/guest_reg')).toBeVisible()
})

test('a name is there to be mended', async ({ page, openAs }) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  await page.getByText('李明辉').click()
  const name = dialog(page).getByRole('textbox')
  await expect(name).toBeFocused()
  // The caret must stand at the end with nothing selected: Backspace then takes only the last
  // character, and the one typed replaces it. With the whole name selected, only the new character
  // would remain.
  await page.keyboard.press('Backspace')
  await page.keyboard.type('晖')
  await expect(name).toHaveValue('李明晖')

  // A phone held sideways, above its keyboard.
  await page.setViewportSize({ width: 640, height: 150 })
  // In a window 150 pixels high the button may lie below the edge, so the dialog itself must
  // scroll far enough to show it.
  await drag(dialog(page), { y: -100 })
  await expect(button(dialog(page), '确定')).toBeInViewport({ ratio: 0.9 })
})

test('a date is picked by keyboard', async ({ page, openAs }) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  await page.getByText('生日').click()
  const month = page.getByRole('listbox', { name: '月' })
  const chosen = month.getByRole('option', { selected: true })
  await month.press('Home')
  await expect(chosen).toHaveText('01月')
  await month.press('ArrowDown')
  await expect(chosen).toHaveText('02月')
})

test('a wheel follows a finger, a mouse wheel and a key, but no screen reader that scrolls to what it reads', async ({
  page,
  openAs,
}) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  await page.getByText('生日').click()
  const columns = ['年', '月', '日'].map((name) => page.getByRole('listbox', { name }))
  const [year, month, day] = columns.map((column) => column.getByRole('option', { selected: true }))
  const chosen = () => sheet(page).getByRole('option', { selected: true }).allTextContents()
  const atFirst = await chosen()
  for (const column of columns)
    await column.evaluate(async (list) => {
      // The listener is added before the scrolling, or its event could be missed and the promise
      // would never settle.
      const scrolled = new Promise((done) => list.addEventListener('scroll', done, { once: true }))
      list.lastElementChild!.scrollIntoView()
      await scrolled
    })
  // Scrolling by script, with no finger, mouse wheel or key behind it, must leave the choice as it
  // was.
  expect(await chosen()).toEqual(atFirst)

  // Dragging down brings earlier rows, so some other year is chosen; which one depends on the
  // drag, so only the change is checked.
  await drag(columns[0]!, { y: 300 })
  await expect(year!).not.toHaveText(atFirst[0]!)
  await columns[1]!.hover()
  await page.mouse.wheel(0, -2000)
  await expect(month!).toHaveText('01月')
  await columns[2]!.press('Home')
  await expect(day!).toHaveText('01日')
})

test('a wheel follows a finger whose row another wheel, still rolling, has taken away', async ({
  page,
  openAs,
}) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  await page.getByText('生日').click()
  const [month, day] = ['月', '日'].map((name) => page.getByRole('listbox', { name }))
  // January comes first because the row "31日" exists only in a month of 31 days.
  for (const row of ['01月', '31日']) await sheet(page).getByRole('option', { name: row }).click()
  await month!.press('Home')
  await drag(day!, { y: 1500 }, undefined, async () => {
    // A fifth of the wheel's height is one row, which rolls January on to February during the
    // drag. The row "31日" vanishes, and the drag must still carry the day up to the first, giving
    // "02-01".
    await month!.evaluate((wheel) => wheel.scrollBy(0, wheel.clientHeight / 5))
    await expect(sheet(page).getByRole('option', { name: '31日' })).toHaveCount(0)
  })
  await expect(day!.getByRole('option', { selected: true })).toHaveText('01日')
  await tap(sheet(page), '确定')
  await expect(choiceRow(page, '生日')).toContainText('02-01')
})

test('a browser without the newest methods opens windows and picks from a list', async ({
  page,
  signIn,
  openPage,
}) => {
  await page.addInitScript(() => {
    // The methods are removed before the app's scripts run, on each load and in each frame. Code
    // that calls one of them without a substitute throws, and the page fixture then fails the
    // journey.
    Reflect.deleteProperty(Object, 'hasOwn')
    Reflect.deleteProperty(globalThis, 'reportError')
    for (const name of ['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with'])
      Reflect.deleteProperty(Array.prototype, name)
  })
  await signIn(MEMBER)
  await openPage('owner/owner_personal_center')
  await page.getByText('性别').click()
  await choose(page, '女')
  await expect(button(page, /性别/)).toContainText('女')
})
