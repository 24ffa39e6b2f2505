/*
 * Taps at a steady pace with the page's clock paused, to see whether quick taps do what the user
 * meant. learn taps an element properly once and returns its centre; play then taps such places
 * blindly, and breath after each tap moves the clock and the animations on. Tests that use them
 * call pauseClock first and learn each place while it is on screen. For slow networks,
 * onSlowNetwork holds replies back and lets them in between aiming and tapping.
 */
import type { Locator, Page, Route } from '@playwright/test'
import { RIVER } from '../sandbox/seed/branches'
import { guid } from '../sandbox/seed/identifiers'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, MEMBER } from './people'
import { pauseClock } from './phone'
import { button, dialog, listItem, sheet, shown, site, tab } from './screen'
import { type Sandbox, html, sent } from './services'

// A finger that taps three times a second and waits for nothing.

test.use({ realPace: true })

type Place = [x: number, y: number]

/**
 * In milliseconds, a little over three taps a second.
 */
const PACE = 320

/**
 * The time between two taps, by painted frames: a busy machine makes the pace slower. Timers run before them, since a
 * window begins to slide with one, and after them, since a picker's wheel comes to rest with one.
 */
async function breath(page: Page) {
  await page.clock.runFor(PACE / 2)
  // An animation without keyframes changes nothing, but it finishes only after this time has
  // passed in frames. The result is dropped because an animation can't be returned from the page.
  await page.evaluate(async (pace) => void (await document.body.animate([], pace).finished), PACE)
  await page.clock.runFor(PACE / 2)
}

/** Taps what has come up, and learns where that was. */
async function learn(part: Locator): Promise<Place> {
  // The trial waits until the element is at rest and uncovered, without clicking it. The place is
  // measured only after a breath, so that it isn't taken from a window on its way in.
  await part.click({ trial: true })
  await breath(part.page())
  const { x, y, width, height } = (await part.boundingBox())!
  await part.click()
  await breath(part.page())
  return [x + width / 2, y + height / 2]
}

/** Taps these places one after the other, whatever is there by then. */
async function play(page: Page, ...places: Place[]) {
  for (const place of places) {
    // Unlike a click on a locator, this waits for nothing and checks nothing.
    await page.touchscreen.tap(...place)
    await breath(page)
  }
}

test('two dates are chosen, picker after picker', async ({ page, openAs }) => {
  await pauseClock(page)
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_notice_publish')
  const [start, end] = [button(page, /^开始时间/), button(page, /^结束时间/)]
  const startAt = await learn(start)
  await learn(button(page, '取消'))
  const endAt = await learn(end)
  const nextYear = await learn(sheet(page).getByRole('option', { name: '2027年' }))
  const done = await learn(button(page, '确定'))

  // The place learned for 2027 lies one row past the chosen year and stays there as the wheel
  // turns. The end was already set to 2027 while learning, so the same tap now gives 2028. The
  // start was cancelled then, so it gets 2027.
  await play(page, endAt, nextYear, done, startAt, nextYear, done)
  await expect(start).toContainText('2027')
  await expect(end).toContainText('2028')
})

test('the keypad takes every digit: the same one twice, those of two thumbs and of a real keyboard', async ({
  page,
  openAs,
}) => {
  await pauseClock(page)
  await openAs(COLLECTOR, 'party/v2/dues/dues_mark')
  const amount = page.getByLabel('金额', { exact: true })
  const field = await learn(amount)
  const [one, two, none] = [
    await learn(button(page, '1')),
    await learn(button(page, '2')),
    await learn(button(page, '0')),
  ]
  const done = await learn(button(page, '确认'))

  // Learning has already entered 120. Opening the keypad again begins a new amount; if digits were
  // added to the old one, this would be 1201200.
  await play(page, field, one, two, none, none, done)
  await expect(amount).toHaveValue('1200')

  await play(page, field)
  // The touchscreen of Playwright has one finger only, so two at once need the protocol itself.
  const tools = await page.context().newCDPSession(page)
  // The index serves as the finger's id. The first thumb keeps id 0 when the second comes down and
  // so counts as still held, not as a new touch. An end without places lifts them all.
  const hold = (type: 'touchStart' | 'touchEnd', ...places: Place[]) =>
    tools.send('Input.dispatchTouchEvent', { type, touchPoints: places.map(([x, y], id) => ({ x, y, id })) })
  await hold('touchStart', one)
  await hold('touchStart', one, two)
  await hold('touchEnd')
  await play(page, done)
  await expect(amount).toHaveValue('12')

  // A busy phone tells of two taps at once: first both touches, then both clicks.
  await play(page, field)
  // Keeps the page's main thread occupied. It isn't awaited here, so that the touches sent
  // meanwhile pile up.
  const busy = page.evaluate(() => {
    for (let left = 1e9; left;) left--
  })
  await Promise.all([busy, ...[one, none].flatMap((key) => [hold('touchStart', key), hold('touchEnd')])])
  await play(page, done)
  await expect(amount).toHaveValue('10')

  await amount.click()
  await page.keyboard.type('12.05')
  await page.keyboard.press('Backspace')
  // Backspace leaves "12.0", and confirming turns that into 12.
  await page.keyboard.press('Enter')
  await expect(amount).toHaveValue('12')
  await expect(button(page, '确认')).toHaveCount(0)
})

test('a question is answered, windows are left and others opened', async ({ page, openAs }) => {
  await pauseClock(page)
  await openAs(MEMBER, 'owner/owner_setting')
  const about = shown(page, 'owner/owner_about')
  const signOut = await learn(button(page, '退出登录'))
  const no = await learn(button(dialog(page), '取消'))
  const aboutRow = await learn(button(page, '关于'))
  const back = await learn(button(about, '返回'))
  const cache = await learn(button(page, '清除缓存'))
  // Both dialogs have their buttons in the same places. "确定" is learned on the one about the
  // cache, since learning it on the other would sign the user out, and is used for signing out at
  // the end.
  const yes = await learn(button(dialog(page), '确定'))

  await play(page, signOut, no, aboutRow, back, cache, no, aboutRow)
  await expect(about).toBeVisible()
  await play(page, back, signOut, yes)
  await expect(shown(page, 'index')).toBeVisible()
})

/**
 * From now on what a page loads comes at the worst moment: a finger is on its way to where something was seen. Returns
 * the function that taps so.
 */
async function onSlowNetwork(page: Page, loads: RegExp) {
  const late: Route[] = []
  await page.route(loads, (route) => void late.push(route))
  return async (part: Locator) => {
    await part.scrollIntoViewIfNeeded()
    // The place is taken before the held replies are let in, and the tap goes there afterwards. If
    // a reply moves the rows, the tap hits whatever has come to lie under the finger.
    const { x, y, width, height } = (await part.boundingBox())!
    for (let route = late.shift(); route; route = late.shift()) {
      await route.continue()
      // Waits for the whole body, so that the page can draw the new content before the tap.
      await (await route.request().response())?.finished()
      await breath(page)
    }
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await breath(page)
  }
}

/** Whom the services were asked to sign in. */
const entered = async (sandbox: Sandbox, path: string) =>
  (await sent(sandbox, path)).map(({ GloabId }) => GloabId)

test('whoever is entered for a theme day leaves the list at once, and the next tap hits nobody else', async ({
  page,
  openAs,
  sandbox,
}) => {
  await pauseClock(page)
  await openAs(ADMINISTRATOR, 'party/ztdr/signIn_first_parent', {
    guid: guid(`theme day ${RIVER} 2`),
    sameOrg: true,
  })
  await learn(tab(page, '未签到'))
  const row = (name: string) => listItem(page, name).filter({ visible: true })
  await row('李明辉').waitFor()

  // Only from here on, as the first list must load: held requests go out with the next aimed tap
  // and not before.
  const aim = await onSlowNetwork(page, /signuser\/list/)
  for (const name of ['李明辉', '孙志远', '朱永福']) {
    await aim(button(row(name), '补签'))
    await learn(button(dialog(page), '确定'))
  }
  // One id for each name, in the order of the taps. A list that moved up only when its late reply
  // came would have put somebody else under the finger.
  expect(await entered(sandbox, 'post/themepartyday/sign')).toEqual(['M5001', 'M5008', 'M5016'])
})

test('so does whoever is signed in to a meeting, the administrator herself included', async ({
  page,
  openAs,
  sandbox,
}) => {
  await pauseClock(page)
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: guid(`meeting ${RIVER} 0`) })
  const absent = ['张国强', '朱永福', '谢雨晴'].map((name) => button(listItem(page, name), '代签'))
  await absent[0]!.waitFor()
  await breath(page)

  const aim = await onSlowNetwork(page, /shyk\/v3\/get/)
  for (const target of [button(page, '我要签到'), ...absent]) {
    await aim(target)
    await learn(button(dialog(page), '确定'))
  }
  // Four taps but three ids: the administrator's own sign-in isn't among the requests to this
  // path.
  expect(await entered(sandbox, 'supplement/sign')).toEqual(['M5006', 'M5016', 'M5021'])
})

test('a site that has just opened takes no taps', async ({ page, openPage }) => {
  const counting = '<button onclick="this.textContent++">0</button>'
  await page.route('https://site.example/**', (route) => route.fulfill(html(counting)))
  // Holds the frame's opening animation at its start, so that the site stays newly opened for as
  // long as the test needs.
  const young = 'iframe { animation-play-state: paused !important }'
  await page.addInitScript((rule) => {
    document.adoptedStyleSheets = [new CSSStyleSheet()]
    document.adoptedStyleSheets[0]!.insertRule(rule)
  }, young)
  await openPage('public/webview', { myurl: 'https://site.example/' })
  const count = site(page).getByRole('button')
  const { x, y } = (await count.boundingBox())!
  // A tap by coordinates, because a click on the locator would wait until the button can take it.
  await page.touchscreen.tap(x + 5, y + 5)
  await expect(count).toHaveText('0')
  await page.evaluate(() => void (document.adoptedStyleSheets = []))
  await count.click()
  // One and not two: the early tap was dropped, not kept for later.
  await expect(count).toHaveText('1')
})
