/*
 * Covers the service tab, life services, the welfare page, the insurance queries and the columns
 * that ask for a sign-in. Journeys put faults or prepared answers into the sandbox before the page
 * asks, then check which sections, tiles, messages and addresses come of them. Lists of
 * customizations are built by `record` and `customised` and used by several journeys, so a change
 * to one of their records alters what several of them expect. Windows are closed one by one, from
 * the top down, so that the page beneath can be tapped again.
 */
import type { Page } from '@playwright/test'
import packageFile from '../package.json' with { type: 'json' }
import { expect, test } from './journey'
import { MEMBER, REGISTERED } from './people'
import { APPLE_PHONE, allStored } from './phone'
import { button, drag, leaveByHeader, pressBack, shown, tap, toTab, toasted } from './screen'
import { holdAnswer, sent } from './services'

/**
 * Taken from the package, so the switch in the lists below still matches after the version is
 * raised.
 */
const { version } = packageFile
/**
 * Has the shape that a fault takes. `holdAnswer` wants the answer itself, which is why one journey
 * passes on only its `reply`.
 */
const reply = (Data: unknown) => ({ reply: { StateCode: 200, Data } })
const frame = (page: Page, path = 'public/webview') => shown(page, path).locator('iframe')

test('every entry of the service tab opens for somebody signed out', async ({ page, openPage, sandbox }) => {
  // Gives the test three times the usual time, as it opens and closes sixteen pages in a row and
  // then some more.
  test.slow()
  await openPage('index')
  await toTab(page, '服务')
  const entries = shown(page, 'service/v2/service_index_v2').locator('.tile')
  await expect(entries).toHaveCount(18)
  const head = shown(page, 'public/common_news_head')
  // The first sixteen tiles lead to the same news page, each with its own label as the heading.
  // The others behave differently and aren't part of this round.
  for (const entry of (await entries.all()).slice(0, 16)) {
    const label = await entry.innerText()
    await entry.click()
    await expect(head.getByRole('heading', { level: 1 })).toHaveText(label)
    await expect(head.locator('.news').first()).toHaveClass(label === '招商引资' ? /large/ : /beside/)
    await leaveByHeader(shown(page, 'public/common_news_head'))
  }
  // Seventeen codes for sixteen pages: the first, zhshkm, is the tab's own request, which brings
  // the entry 智慧社区. Joined into one string, they also prove the order and that nothing was asked
  // twice.
  const codes = (await sent(sandbox, 'api/v1/news/list')).map(({ code }) => code)
  expect(codes.join(' ')).toBe(
    'zhshkm zczd zsyz scpi ggfw tzfwbt xjrs mzzj fgjj dpgz gtld fnlh qnfc ggzy qyfw yqcp jrfw',
  )

  await tap(page, '智慧社区')
  await expect(frame(page, 'public/webview_native')).toHaveAttribute('src', /zhshkm-1$/)
  await leaveByHeader(shown(page, 'public/webview_native'))
  await tap(page, '生活服务')
  await tap(page, '居民养老')
  const pension = shown(page, 'service/v2/resident_endowment')
  await leaveByHeader(pension)
  // A drag to the right closes the window, as the back arrow would.
  await drag(shown(page, 'service/v2/life_services'), { x: 150 })
  await expect(shown(page, 'service/v2/life_services_main')).toHaveCount(0)
})

test('the last entry of the service tab is still to come while it has no address', async ({
  page,
  openPage,
  sandbox,
}) => {
  // The first item names the entry but brings no address, so a tap can only give a toast. The
  // second must not become an entry at all.
  await sandbox.fault('api/v1/news/list', reply([{ NewsTitle: '智慧医疗' }, { NewsTitle: '第二个' }]))
  await openPage('index')
  await toTab(page, '服务')
  await tap(page, '智慧医疗')
  await toasted(page, '敬请期待！')
  await expect(button(page, '第二个')).toHaveCount(0)
  // The toast about leaving the app shows that the tap before opened no window that the back key
  // could close.
  await pressBack(page)
  await toasted(page, '再按一次退出应用')
})

const record = (EntranceId: number, ColumnName: string, ColumnInfo = '', ColumnUrl = '', IsEnable = 1) => ({
  EntranceId,
  ColumnName,
  ColumnInfo,
  ColumnUrl,
  IsEnable,
})
/**
 * The app's own prefix `_app/` stands in the query here. It marks a page of the app only at the
 * start of an address, so this one must open as an outside site.
 */
const OUTSIDE = 'https://example.org/?from=_app/login'
/**
 * Record 11 carries the version to switch, 19 names a section, and 20 is a tile whose third value
 * names its section. The disabled section must not appear, nor 孤儿, which belongs to it. Of the two
 * records 14 only the later, 新税务, is shown.
 */
const customised = (switched: string) => [
  record(11, '', switched),
  record(19, '本地服务'),
  record(19, '已停用', '', '', 0),
  record(20, '头条', '本地服务', '_app/home/xftt/xftt_list_main'),
  record(20, '外部', '本地服务', OUTSIDE),
  record(20, '孤儿', '已停用'),
  record(14, '旧税务'),
  record(14, '新税务'),
]
const FEW = ['本地服务', '综合服务']
const ALL = ['本地服务', '办事通', '社保服务', '通讯服务', '保险服务', '综合服务']

// With the same list, Android shows all six sections and iOS two, because the switch holds the
// version of the app. With 0.0.1 in it iOS shows all six as well. An empty list leaves iOS with
// the general section alone.
for (const [when, isApple, records, sections] of [
  ['Android ignores the switch', false, customised(version), ALL],
  ['iOS follows the switch of its version', true, customised(version), FEW],
  ['iOS ignores the switch of another version', true, customised('0.0.1'), ALL],
  ['iOS without a list shows the general section only', true, [], ['综合服务']],
] as const)
  test.describe('life services', () => {
    // The phone can't be chosen inside a test, only for a group, so each row has a group of its
    // own and the choice doesn't reach the other rows.
    if (isApple) test.use(APPLE_PHONE)
    test(when, async ({ page, openPage, sandbox }) => {
      await sandbox.fault('customizations', reply(records))
      await openPage('service/v2/life_services_main')
      const headings = page.getByRole('heading', { level: 2 })
      await expect(headings).toHaveText(sections)
      // While the service is down, the last list that it sent is shown.
      await sandbox.fault('customizations', { status: 500 })
      await openPage('service/v2/life_services_main')
      await expect(headings).toHaveText(sections)
    })
  })

// Each entry named here comes from the service beside it, so it is missing as long as that service
// fails.
for (const [path, service, entry] of [
  ['service/v2/service_index_v2', 'api/v1/news/list', '智慧社区'],
  ['service/v2/life_services_main', 'customizations', '一村一品'],
  ['service/v2/xfpublic_main', 'customizations', '先锋榜'],
] as const)
  test(`${path} gets the entries it missed when the network is back`, async ({
    page,
    context,
    openPage,
    sandbox,
  }) => {
    await sandbox.fault(service, { status: 502 })
    const failed = page.waitForResponse((response) => response.url().includes(service))
    await openPage(path)
    // The failure must have arrived before the network goes, or the page would miss its entries
    // for another reason.
    await (await failed).finished()
    // The page stands with what it has of its own, though the entry from the service is missing.
    await expect(page.locator('.card').first()).toBeVisible()
    await context.setOffline(true)
    await expect(button(page, entry)).toHaveCount(0)
    // Cleared while still offline: the page asks again as soon as the network is back, and would
    // otherwise meet the same failure. Nothing opens the page a second time.
    await sandbox.clearFaults()
    await context.setOffline(false)
    await expect(button(page, entry)).toBeVisible()
  })

test('life services stand after three seconds, and are complete when their list comes', async ({
  page,
  openPage,
  sandbox,
  advance,
}) => {
  const arrive = await holdAnswer(sandbox, 'customizations', reply(customised(version)).reply)
  await openPage('service/v2/life_services_main')
  // The request must be under way before the clock moves on, so that the three seconds pass while
  // the page is waiting for its answer.
  await expect.poll(async () => (await sandbox.requests('customizations')).length).toBe(1)
  await advance(3000)
  const headings = page.getByRole('heading', { level: 2 })
  // Only 本地服务 is missing, the one section that comes from the held list. It takes its place at the
  // top when the list arrives.
  await expect(headings).toHaveText(ALL.slice(1))
  await arrive()
  await expect(headings).toHaveText(ALL)
})

test('life services lead to pages of the app, and to outside sites in the browser', async ({
  page,
  openPage,
  sandbox,
}) => {
  // Answers for the outside site with an empty page, so the journey doesn't depend on the network.
  await page.route('https://example.org/**', (route) => route.fulfill({ body: '' }))
  await sandbox.fault('customizations', reply(customised(version)))
  await openPage('service/v2/life_services_main')
  await expect(page.locator('.card').first().locator('.tile')).toHaveText(['头条', '外部'])
  await expect(page.locator('.card').last().locator('.tile')).toHaveText([
    '公共法律服务',
    '天气预报',
    '新税务',
  ])
  await tap(page, '头条')
  await leaveByHeader(shown(page, 'home/xftt/xftt_list_main'))
  await tap(page, '外部')
  await expect(frame(page)).toHaveAttribute('src', OUTSIDE)
  await leaveByHeader(shown(page, 'public/webview'))

  await tap(page, '更多')
  await tap(page, '测绘单位资质信息查询')
  await expect(frame(page, 'webview13')).toHaveAttribute('src', /cehui-zizhi$/)
  // The site was opened from the list of 更多, so two windows have to be closed before 移动 can be
  // tapped.
  await leaveByHeader(shown(page, 'webview13'))
  await leaveByHeader(shown(page, 'service/v2/banshi_list'))

  await tap(page, '移动')
  await tap(page, '话费充值')
  await leaveByHeader(shown(page, 'public/webview'))
  await tap(page, '流量查询')
  await expect(frame(page, 'public/webview_notitle_main')).toHaveAttribute('src', /mobile-data$/)
})

test('the welfare page opens its topics, and its campaign hands the token to the mobile site only', async ({
  page,
  openAs,
  sandbox,
  baseURL,
}) => {
  const { origin } = new URL(baseURL!)
  // An address on the same host as the mobile site but under another path. It shows that sharing
  // the host isn't enough to be handed the token.
  const ACTION = `${origin}/sandbox/party-branch/moru/v1/post/organiz/manage?PartyMemberGUID=1`
  await page.route('https://example.org/**', (route) => route.fulfill({ body: '' }))
  await sandbox.fault(
    'customizations',
    reply([
      record(20, '先锋榜', '排头兵行动', `${origin}/sandbox/mobile-site/list`),
      record(20, '外部', '排头兵行动', OUTSIDE),
      record(20, '动作', '排头兵行动', ACTION),
    ]),
  )
  await openAs(MEMBER, 'service/v2/xfpublic_main')
  await tap(page, '先锋榜')
  // The token and the branch address must not be empty, while nothing is asked of the value behind
  // `v=`.
  await expect(frame(page)).toHaveAttribute('src', /list\?token=[^&]+&partyurl=http[^&]+party-branch-own&v=/)
  await leaveByHeader(shown(page, 'public/webview'))
  for (const [name, address] of [
    ['外部', OUTSIDE],
    ['动作', ACTION],
  ] as const) {
    await tap(page, name)
    // A string is compared with the whole address, so anything added to it, such as a token, would
    // fail here.
    await expect(frame(page)).toHaveAttribute('src', address)
    await leaveByHeader(shown(page, 'public/webview'))
  }
  await tap(page, '暖冬行动')
  await expect(page.getByText('送去棉衣')).toBeVisible()
})

const CARD = '360801199006180011'

// The fourth value lists the fields in the order they must be sent. Spaces typed into a field are
// dropped wherever they stand: '100 001' goes out as 100001, and '李 明辉' as 李明辉.
for (const [name, first, second, sent, account] of [
  [
    'employee_endowment',
    CARD,
    '100 001',
    `type=1 usercard=${CARD} usernum=100001 regionid=3602`,
    '58420.36元',
  ],
  ['medical_insurance', CARD, '900618', `type=2 regionid=3602 usercard=${CARD} userpwd=900618`, '3862.50元'],
  [
    'resident_endowment',
    '李 明辉',
    CARD,
    `type=3 usercard=${CARD} username=李明辉 regionid=3602`,
    '9640.00元',
  ],
  ['unemployment_insurance', ` ${CARD}`, '100001', `type=4 usercard=${CARD} usernum=100001`, '18个月'],
] as const)
  test(`${name} finds an account, and keeps nothing of it`, async ({ page, openPage, sandbox }) => {
    await openPage(`service/v2/${name}`)
    await page.locator('input').first().fill(first)
    // A single space counts as empty, so the form must answer with a toast and send nothing.
    await page.locator('input').last().fill(' ')
    await tap(page, '查询')
    await toasted(page, '不能为空')
    await page.locator('input').last().fill(second)
    // Unemployment insurance sends no region and so has none to choose. For the others, 清河市
    // becomes 3602 in the request.
    if (sent.includes('regionid')) {
      await page.getByText('行政区划').click()
      await tap(page, '清河市')
    }
    await tap(page, '查询')
    await expect(page.locator('.headline')).toContainText(account)
    await expect(page.locator('.row').first()).toHaveText('姓名李明辉')
    const requests = await sandbox.requests('insurance/query')
    // Exactly one request is expected, which also proves that the attempt with the blank field
    // never went out.
    expect(requests.map(({ fields }) => fields.map((field) => field.join('=')).join(' '))).toEqual([
      `${sent} callback=reply`,
    ])
    // Looks through all that the browser stored, since the card number may not outlive the query.
    expect(await allStored(page)).not.toContain(CARD)
  })

test('refusals and nonsense of the insurance service leave the form as it is, and nothing of it runs', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('service/v2/employee_endowment')
  await page.getByLabel('身份证号').fill(CARD)
  await page.getByLabel('个人编号').fill('7')
  await tap(page, '查询')
  await toasted(page, '未查询到参保信息')
  // The answers are script text. A refusal shows its own message, and one that isn't plain data
  // counts as a server error. A message that is an object can't be shown, so a general one takes
  // its place. Success with a string for the account is refused too.
  for (const [text, told] of [
    ['callback({"StateCode":500,"StateInfo":"系统维护"})', '系统维护'],
    ['callback(window.ran = 1)', '服务器异常'],
    ['callback({"StateCode":200,"StateInfo":{"a":1}})', '操作失败'],
    ['callback({"StateCode":200,"StateInfo":"成功","EntityT":"无"})', '服务器异常'],
  ] as const) {
    await sandbox.fault('insurance/query', { text })
    await tap(page, '查询')
    await toasted(page, told)
    await expect(page.getByLabel('身份证号')).toHaveValue(CARD)
  }
  // The second answer would have set this, had the page run it as a script instead of reading it.
  expect(await page.evaluate(() => 'ran' in window)).toBe(false)

  // An answer of the right form with odd values: the name must appear with its tags as plain text,
  // an object for the payments counts as 0, and a company that is null gets no row.
  const EntityT = { UserName: '<b>李</b>', PersonPay: {}, CompanyName: null }
  await sandbox.fault('insurance/query', { reply: { StateCode: 200, StateInfo: '成功', EntityT } })
  await tap(page, '查询')
  await expect(page.locator('.headline')).toContainText('账户总额0元')
  await expect(page.locator('.row')).toHaveText(['姓名<b>李</b>'])
})

test('a column that turns its reader away says why, and leads to the sign-in', async ({
  page,
  openPage,
  signIn,
  sandbox,
}) => {
  // Limited to what is visible, so that a hidden state elsewhere in the document can't match.
  const state = page.locator('.load-state:visible')
  for (const path of ['party/ztdr/my_ztdr_parent', 'goverment/goverment_ftrq', 'party/shyk_list'] as const) {
    await openPage(path)
    await expect(state).toHaveText(/^登录后查看\s*马上登录/)
  }
  await tap(page, '马上登录')
  await leaveByHeader(shown(page, 'login'))

  await signIn(REGISTERED)
  await openPage('party/shyk_list')
  // The whole text is compared, so no 马上登录 may stand behind it: signing in wouldn't help somebody
  // who already has.
  await expect(state).toHaveText('您没有权限查看')
  // Every service now refuses the session, so the same column must speak of an expired sign-in and
  // not of missing rights.
  await sandbox.fault('*', { status: 401 })
  await openPage('party/shyk_list')
  await expect(state).toHaveText(/^登录已失效，请重新登录\s*马上登录/)
})
