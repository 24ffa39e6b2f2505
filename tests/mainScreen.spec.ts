/*
 * Browser tests of the app's main screen: its tabs, page code that is fetched late, quitting by
 * the back press, and what the app keeps and sends once somebody has signed in. A test that needs
 * trouble sets up the network, the clock or a sandbox service before the step that will meet it,
 * as a request already answered can no longer be made to fail. The outcome is then read from the
 * screen, from the phone's storage or from the requests that the sandbox received.
 */
import { identityNumber } from '../sandbox/seed/identifiers'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, TEACHER } from './people'
import { pauseClock, store, storedRecord, storedUser } from './phone'
import { button, pressBack, readCode, shown, skipLaunch, tab, tap, toTab } from './screen'
import { html, lastSent, sent } from './services'

test('tabs are made when first chosen and kept as they were left', async ({ page, openPage }) => {
  await openPage('index')
  const feed = shown(page, 'home/home_first_page').locator('.pull-down')
  await expect(feed.getByRole('listitem').first()).toBeVisible()
  // A count of zero is stricter than toBeHidden, which would also pass for a page that is built
  // but not displayed.
  await expect(shown(page, 'owner/owner_index')).toHaveCount(0)
  // The 300 pixels mark the feed as the same one later: a feed built anew would report a scrollTop
  // of 0.
  await feed.evaluate((body) => body.scrollTo(0, 300))

  await toTab(page, '我')
  await expect(page.getByRole('button', { name: '点击登录' })).toBeVisible()
  // The kept feed is still in the document, so a y of 0 shows that it takes up no room above this
  // page.
  expect((await shown(page, 'owner/owner_index').boundingBox())?.y).toBe(0)
  await expect(feed).toBeHidden()

  await toTab(page, '首页')
  await expect(feed).toBeVisible()
  await expect(shown(page, 'owner/owner_index')).toBeHidden()
  expect(await feed.evaluate((body) => body.scrollTop)).toBe(300)
})

test('a tab whose code got lost on the way is fetched again, and the app goes on', async ({
  page,
  openPage,
}) => {
  await openPage('index')
  const row = shown(page, 'home/home_first_page').locator('li').last()
  await expect(row).toBeVisible()
  await page.context().setOffline(true)
  await toTab(page, '我')
  await expect(page.getByText('当前网络不可用，请检查您的网络设置')).toBeVisible()
  await expect(page.getByRole('button', { name: '重新加载' })).toBeVisible()

  // The app knows nothing of this title. A reload or a newly drawn row would lose it, so finding
  // it at the end proves that the page survived the failure.
  await row.evaluate((kept) => kept.setAttribute('title', 'as it was'))
  await page.context().setOffline(false)
  // Nobody taps the reload button here: the page has to come by itself once the network is back.
  await expect(page.getByRole('button', { name: '点击登录' })).toBeVisible()
  await toTab(page, '首页')
  await expect(page.getByTitle('as it was')).toBeVisible()
})

/** A page's code and a picker's, each with the tap that needs it. */
const LATE_CODE = [
  { opener: 'owner/owner_setting', file: 'owner_about', tapped: '关于', opened: /KIVO$/ },
  { opener: 'kivo/party/shyk/shyk_notice_publish', file: 'PickerSheet', tapped: /^开始时间/, opened: '确定' },
] as const

for (const { opener, file, tapped, opened } of LATE_CODE)
  test(`${file}: code that gets lost again and again is asked for until it comes; an update is told only after one`, async ({
    page,
    openAs,
    advance,
  }) => {
    const code = `**/assets/${file}-*.js`
    await openAs(ADMINISTRATOR, opener)
    // After four aborted requests the route lets the next one through. The tap is made once, so
    // the app has to repeat the request itself.
    await page.route(code, (route) => route.abort('connectionreset'), { times: 4 })
    await tap(page, tapped)
    // Each round moves the clock by two seconds and then waits up to half a second, so the test
    // needn't know how long the app pauses between attempts.
    await expect(async () => {
      await advance(2000)
      await expect(page.getByText(opened).last()).toBeVisible({ timeout: 500 })
    }).toPass()

    // The reload drops the code that has just been loaded. Without it the second tap would need no
    // request.
    await page.reload()
    await page.route(code, (route) => route.fulfill({ status: 404 }))
    // The start page now names another script, as after an update: index-abc.js would become
    // index-new.js. The route is added after the reload, so the running page still has the old
    // name.
    await page.route(
      ({ pathname }) => pathname === '/',
      async (route) => {
        const start = await (await route.fetch()).text()
        await route.fulfill(html(start.replace(/index-.*?(?=\.js)/, 'index-new')))
      },
    )
    await tap(page, tapped)
    await expect(page.getByText('应用已更新，请重新加载')).toBeVisible()
  })

test('where code never comes although the server has it, a reload is offered, and no update is told', async ({
  page,
  openPage,
  advance,
}) => {
  await openPage('owner/owner_setting')
  // Without a limit of times each attempt fails, while the start page stays unchanged, so nothing
  // points to an update.
  await page.route('**/assets/owner_about-*.js', (route) => route.abort('connectionreset'))
  await tap(page, '关于')
  await expect(async () => {
    await advance(2000)
    await expect(page.getByText('加载失败，请重新加载')).toBeVisible({ timeout: 500 })
  }).toPass()
  // Routes outlive a reload, so this one has to go before the app starts again.
  await page.unroute('**/assets/owner_about-*.js')
  await tap(page, '重新加载')
  await tap(page, '关于')
  await expect(page.getByText(/KIVO$/)).toBeVisible()
})

test('only a second back press within a second quits', async ({ page, advance }) => {
  await pauseClock(page)
  await page.goto('/')
  // Storage belongs to an origin, so the app must be open before the value can be written; the
  // reload then starts it with that value.
  await store(page, 'cache:ajax_cache_gotoIndexType', '1')
  await page.reload()
  const skip = button(page, /^跳过/)
  await expect(skip).toBeVisible()
  // Vue ignores a tap in the very millisecond in which the button was drawn, so the clock must move.
  await advance(100)
  await skip.click()
  await expect(tab(page, '我')).toBeVisible()
  await advance(100)
  await toTab(page, '我')
  const hint = page.getByText('再按一次退出应用')

  await pressBack(page)
  await expect(hint).toBeVisible()
  // Six seconds let the first press lapse, so the next one brings the hint again. The 900 ms
  // further on stay within the second, and that press quits.
  await advance(6000)
  await expect(hint).toBeHidden()
  await pressBack(page)
  await expect(hint).toBeVisible()
  await advance(900)
  await pressBack(page)
  await expect(page).toHaveURL('about:blank')
})

test("a member's electronic ID can be read again", async ({ page, signIn }) => {
  await signIn(MEMBER)
  await toTab(page, '我')
  await page.getByRole('button', { name: '党员电子身份' }).click()
  const user = await storedUser(page)
  expect(await readCode(page.getByRole('img', { name: '党员电子身份二维码' }))).toBe(
    `LDDYQRCODEPR*&${identityNumber('1990-06-18', 3)}$@${user.EntityT.Guid}`,
  )
})

test('with every service down the app still answers', async ({ page, sandbox, signIn }) => {
  await signIn(MEMBER)
  // Signing in needs an answer from the services, so it has to come before the fault.
  await sandbox.fault('', { status: 503 })
  await page.goto('/')
  await skipLaunch(page)
  for (const name of ['党务', '人才', '服务', '首页', '我']) {
    await toTab(page, name)
    await expect(page.getByRole('tab', { name, exact: true })).toHaveAttribute('aria-selected', 'true')
  }
  // With the services failing, the name can come only from what the phone has kept.
  await expect(page.getByText('李明辉')).toBeVisible()
})

test('modules go when the service lists none', async ({ page, openPage, sandbox }) => {
  const modules = () => storedRecord<object[]>(page, 'cache:ajax_cache_columnStatus')
  await openPage('index')
  await expect.poll(modules).toHaveLength(5)
  // An empty list in a successful answer must replace the five stored modules and not pass for a
  // failure.
  await sandbox.fault('module/list', { reply: { StateCode: '00000000', Data: [] } })
  await openPage('index')
  await expect.poll(modules).toEqual([])
})

test("a member's chats are readied and the branch gets an administrator", async ({
  page,
  sandbox,
  signIn,
  advance,
}) => {
  await signIn(TEACHER)
  await expect.poll(() => storedRecord(page, 'cache:ajax_cache_columnStatus')).toBeTruthy()
  await advance(3000)
  await expect
    .poll(
      async () => (await storedRecord<{ RoleIdentity: string }>(page, 'local:PartyMemberInfo')).RoleIdentity,
    )
    .toBe('partymgr')
  const member = await storedRecord<{ PartyMemberGUID: string }>(page, 'local:PartyMemberInfo')
  expect(await storedRecord<{ GroupId: string }>(page, 'cache:ytx_group_info')).toHaveProperty('GroupId')

  const fields = (await sent(sandbox, 'createTeams'))[0] as {
    teamEntityList: { teamName: string; ownerUuid: string; memberEntityList: { memberUuid: string }[] }[]
  }
  const [team] = fields.teamEntityList
  expect(team).toMatchObject({
    teamName: '中共清河县青石镇中心小学支部委员会',
    ownerUuid: member.PartyMemberGUID,
  })
  // The owner is already named in ownerUuid, so the list holds just the three others.
  expect(team?.memberEntityList.map(({ memberUuid }) => memberUuid)).not.toContain(member.PartyMemberGUID)
  expect(team?.memberEntityList).toHaveLength(3)

  await advance(3000)
  await expect.poll(() => sandbox.requests('startup')).toHaveLength(1)
  const [record] = await sandbox.requests('startup')
  expect(record?.fields).toHaveLength(19)
  expect(await lastSent(sandbox, 'startup')).toMatchObject({
    Type: '2',
    Mobile: TEACHER,
    UserRegionCode: '360821',
    UserOrganizCode: '36.010.003.',
  })
})
