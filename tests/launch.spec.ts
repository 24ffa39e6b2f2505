/*
 * Plays the start of the app, from the launch picture to the sign-in or main screen, and watches
 * what it stores and sends on the way. Most journeys sign in through the form, load the address
 * "/" once more as a new launch and leave the picture with skipLaunch. Then they compare the
 * records in local storage with the requests that the sandbox received. Faults, held answers and
 * changed records have to be in place before the load that is to meet them.
 */
import type { Page } from '@playwright/test'
import { enterPassword } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, REGISTERED } from './people'
import { putAway, settled, store, stored, storedRecord, storedUser } from './phone'
import { button, shown, skipLaunch, tap, toTab, toasted } from './screen'
import { holdAnswer, lastSent, sent } from './services'

test('the first launch without a user centre ends at the sign-in screen with the built-in addresses', async ({
  page,
  sandbox,
  advance,
}) => {
  await sandbox.fault('get/system/list', { status: 500 })
  // The clock stands still from here, so that the two advances below add up to exactly 3000
  // milliseconds. The instant has a one-digit hour, minute and second, which the expected
  // StartupTime relies on.
  await page.clock.pauseAt('2030-03-07T09:05:02+08:00')
  await page.goto('/')
  await expect(button(page, /^跳过/)).toBeVisible()
  await advance(2900)
  await expect(shown(page, 'login')).toHaveCount(0)
  await advance(100)
  await expect(button(page, '登录')).toBeVisible()
  await expect(button(page, '返回')).toHaveCount(0)

  // With the list of systems refused, what is stored can only be the app's own addresses. The
  // names are joined in the order of the keys, so a changed order fails as well as a missing name.
  const list = await storedRecord<object>(page, 'local:SystemUrlList')
  expect(Object.keys(list).join(' ')).toBe(
    'Id Guid RegionID rutzunifiedurl rutzmgrurl rutzapiurl rutzdirurl gudourl gudomgrurl gudoapiurl ' +
      'morugudomgrurl morugudoapiurl wlkturl appapiurl jhpturl updateurl moruurl moruapiurl newgudoapiurl spareurl',
  )
  await expect.poll(() => sandbox.requests('startup')).toHaveLength(1)
  const [record] = await sandbox.requests('startup')
  expect(record?.path).toBe('/aggregation/v1/post/startup')
  expect(record?.fields.map(([name]) => name).join(' ')).toBe(
    'DeviceUUID Latitude Longitude SoftVersion StartupTime Type ' +
      'DeviceModel DeviceResolution DeviceVendor NetWorkInfo OsName OsVersion',
  )
  // The date keeps its leading zeros and the time has none: 09:05:02 is sent as "9:5:2".
  expect(await lastSent(sandbox, 'startup')).toMatchObject({
    StartupTime: '2030-03-07 9:5:2',
    Type: '1',
    DeviceResolution: '390x844',
  })
})

test("the launch picture's ground is painted before any file of the app has come", async ({ page }) => {
  // The executor of a promise runs at once, so arrive is the real resolve before anything can call
  // it.
  let arrive = () => {}
  const arrived = new Promise<void>((resolve) => (arrive = resolve))
  await page.route('**/assets/**', (route) => arrived.then(() => route.continue()))
  // Waiting for the usual load event would hang here, because the held assets are part of it.
  // "commit" returns as soon as the document begins to arrive.
  await page.goto('/', { waitUntil: 'commit' })
  const ground = await page.evaluate(
    () =>
      new Promise<string>((tell) => {
        // A buffered observer is also told of paints that came before it was made, so the promise
        // settles even if the ground is already there.
        const painted = () => tell(getComputedStyle(document.querySelector('#app')!).backgroundImage)
        new PerformanceObserver(painted).observe({ type: 'paint', buffered: true })
      }),
  )
  arrive()
  await expect(page.locator('.launch')).toHaveCSS('background-image', ground)
})

test('a first start whose code gets lost offers another try', async ({ page }) => {
  await page.route('**/assets/launch-*.js', (route) => route.abort('connectionreset'))
  await page.goto('/')
  const again = page.getByRole('link', { name: '重新加载' })
  await expect(again).toBeHidden()
  // The link stays hidden until an animation has run, and the fake clock doesn't move animations.
  // They are finished by hand.
  await page.evaluate(() => document.getAnimations().forEach((waiting) => waiting.finish()))
  // This must come before the tap, or the next try would lose the same file again.
  await page.unroute('**/assets/launch-*.js')
  await again.click()
  await expect(button(page, /^跳过/)).toBeVisible()
  await expect(again).toBeHidden()
})

test('a first start whose style sheet gets lost can be used all the same', async ({ page }) => {
  // Only one style sheet is lost; later requests for style sheets pass.
  await page.route('**/*.css', (route) => route.abort('connectionreset'), { times: 1 })
  await page.goto('/')
  await skipLaunch(page)
  await expect(button(page, '登录')).toBeInViewport()
})

test('a tap on "跳过" decides at once, and the timer opens nothing more', async ({
  page,
  sandbox,
  advance,
}) => {
  // The addresses are still unanswered when the launch picture is left, so the decision has to
  // wait for the release below.
  const release = await holdAnswer(sandbox, 'get/system/list')
  await page.goto('/')
  await skipLaunch(page)
  await release()
  await expect(shown(page, 'login')).toBeVisible()
  // This passes the moment at which the launch would have ended by itself. A timer still alive
  // would open a second sign-in screen or the main one.
  await advance(3000)
  await expect(shown(page, 'login')).toHaveCount(1)
  await expect(shown(page, 'index')).toHaveCount(0)
  await expect.poll(() => stored(page, 'local:SystemUrlList')).toContain('/sandbox/aggregation')
})

test.describe('a password changed elsewhere', () => {
  // Both tests start after the launch at which the old password was refused: the main screen has
  // opened all the same, and the flag "1" makes the next launch ask. The flag is awaited last,
  // because loading the page again before it is written would lose the case.
  test.beforeEach(async ({ page, signIn }) => {
    await signIn(MEMBER)
    await changePassword(page)
    await page.goto('/')
    await skipLaunch(page)
    await expect(shown(page, 'index')).toBeVisible()
    await expect.poll(() => stored(page, 'local:user_has_logout')).toBe('1')
  })

  test('lets the user go on once and asks for it at the next launch', async ({ page }) => {
    await page.goto('/')
    await skipLaunch(page)
    await expect(page.getByText('密码已失效 重新登录')).toBeVisible()
    await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue(MEMBER)
    expect(await stored(page, 'local:PartyMemberInfo')).toBe('')
  })

  test('is forgotten after a good sign-in', async ({ page, signIn }) => {
    await signIn(MEMBER, 'changed2')
    await page.goto('/')
    await skipLaunch(page)
    await expect(shown(page, 'index')).toBeVisible()
    await expect(shown(page, 'login')).toHaveCount(0)
  })
})

test('a password that was refused as ended is never sent again, and the new one works as ever', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(REGISTERED)
  await changePassword(page)
  await toTab(page, '党务')
  const tapEntrance = async () => {
    await tap(page, '三会一课')
    await toasted(page, '该模块只对党员开放')
  }
  // This tap sends the old password a second time and has it refused. The flag shows that the
  // refusal has arrived; the taps after it, a minute later and after a time in the background,
  // must send nothing.
  await tapEntrance()
  await expect.poll(() => stored(page, 'local:user_has_logout')).toBe('1')
  await advance(61_000)
  await tapEntrance()
  await putAway(page, true)
  await setTime('2026-12-27T08:30')
  await putAway(page, false)
  await tapEntrance()
  await page.goto('/')
  await skipLaunch(page)
  await expect(page.getByText('密码已失效 重新登录')).toBeVisible()

  await enterPassword(page, REGISTERED, 'changed2')
  await toTab(page, '党务')
  await tapEntrance()
  const passwords = async () => (await sent(sandbox, 'user/login')).map(({ PassWord }) => PassWord)
  // In order: the form, the refused silent sign-in, the form with the new password, and the silent
  // sign-in that the last tap causes. A third "sandbox1" would mean that the refused password was
  // sent again.
  await expect.poll(passwords).toEqual(['sandbox1', 'sandbox1', 'changed2', 'changed2'])
})

/** Changes the password as another phone would. */
async function changePassword(page: Page) {
  // Needs somebody signed in whose password is still "sandbox1". The app isn't told of the change
  // and keeps the old password.
  const { Token, EntityT } = await storedUser(page)
  const change = { Token, Mobile: EntityT.Mobile, OldPassWord: 'sandbox1', NewPassWord: 'changed2' }
  const address = '/sandbox/user-centre/moru/v1/put/user/modify/password'
  const answer = await page.request.get(`${address}?${new URLSearchParams(change)}`)
  expect(await answer.text()).toContain('200')
}

test('a silent sign-in that fails changes nothing', async ({ page, sandbox, signIn }) => {
  await signIn(MEMBER)
  const before = await stored(page, 'local:UserLoginResposeStr')
  await sandbox.fault('partymeber/memberguid', { reply: { StateCode: 500, StateInfo: '系统繁忙' } })
  await page.goto('/')
  await skipLaunch(page)
  // The first of the two requests belongs to the form, the second to this launch. Without waiting
  // for it the record would be compared before the app had met the fault.
  await expect.poll(() => sent(sandbox, 'partymeber/memberguid')).toHaveLength(2)
  await expect(shown(page, 'index')).toBeVisible()
  expect(await stored(page, 'local:UserLoginResposeStr')).toBe(before)
})

test('a phone number that has passed to somebody with the same password makes nobody else of the user', async ({
  page,
  sandbox,
  signIn,
  advance,
}) => {
  await signIn(MEMBER)
  const before = await stored(page, 'local:UserLoginResposeStr')
  const data = { LoginName: ADMINISTRATOR, PassWord: 'sandbox1' }
  const other = await page.request.post('/sandbox/user-centre/moru/v1/put/user/login', { data })
  // The member's own silent sign-in is now answered with the administrator's user, fetched from
  // the services just before.
  await sandbox.fault('user/login', { reply: await other.json() })
  await page.goto('/')
  await skipLaunch(page)
  await expect.poll(() => sent(sandbox, 'partymeber/memberguid')).toHaveLength(2)
  await settled(sandbox, advance)
  expect(await stored(page, 'local:UserLoginResposeStr')).toBe(before)
})

test("the chats are readied with the silent sign-in's new token", async ({
  page,
  sandbox,
  signIn,
  advance,
}) => {
  const token = async () => {
    const user = await storedUser(page)
    return user.Token
  }
  await signIn(MEMBER)
  const former = await token()
  await page.goto('/')
  await skipLaunch(page)
  // The token is read from storage at each try, so this waits until the silent sign-in has
  // replaced it.
  await expect.poll(token).not.toBe(former)
  // The whole block is repeated, moving the clock a second each time, until the latest request for
  // groups carries the stored token.
  await expect(async () => {
    await advance(1000)
    expect(await lastSent(sandbox, 'im/get/group')).toHaveProperty('LoginToken', await token())
  }).toPass()
})

test('a launch whose sign-in has ended signs in once for itself and for the pages that are turned away', async ({
  page,
  sandbox,
  signIn,
}) => {
  await signIn(MEMBER)
  const user = await storedUser(page)
  await store(page, 'local:UserLoginResposeStr', JSON.stringify({ ...user, Token: 'ended' }))
  const before = (await sent(sandbox, 'user/login')).length
  // While this answer is held, the pages go on asking with the ended token and are turned away.
  // The poll below makes sure that this has happened before the release.
  const release = await holdAnswer(sandbox, 'user/login')
  await page.goto('/')
  await skipLaunch(page)
  await toTab(page, '党务')
  await expect
    .poll(async () => (await sent(sandbox, 'memberguid')).map(({ Token }) => Token))
    .toContain('ended')
  await release()
  await expect(page.getByText('推荐年度优秀党员')).toBeVisible()
  // One more than before the launch: the pages share its sign-in.
  expect(await sent(sandbox, 'user/login')).toHaveLength(before + 1)
})

// The first record breaks off and can't be parsed. The others are valid JSON, but a string, a list
// and an object without a token. None holds the phone number, so the form must fill it in from
// elsewhere.
for (const record of ['{"Token":"half a rec', '"x"', '[]', '{}'])
  test(`a stored user who reads ${record} signs in again, and the app works`, async ({ page, signIn }) => {
    await signIn(MEMBER)
    await store(page, 'local:UserLoginResposeStr', record)
    await page.goto('/')
    await skipLaunch(page)
    await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue(MEMBER)
    await enterPassword(page, MEMBER)
    await toTab(page, '党务')
    await expect(page.getByText('推荐年度优秀党员')).toBeVisible()
  })
