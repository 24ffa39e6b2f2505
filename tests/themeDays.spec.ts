/*
 * Drives the party/ztdr screens in a browser against the sandbox and checks two sides: what the
 * screen shows, and which requests the sandbox recorded, read back with `sent`. Tests open a
 * screen as one of the seeded people, act through the helpers for taps, picks and dialogs, and
 * wait for a toast or a changed list before going on. Faults, refusals and lost answers are set up
 * before the action they should hit. Where a second phone is used, it changes the same data while
 * the first still shows an older state. The expected counts rest on the seeded theme days, so
 * changing those breaks tests here.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, OTHER_SECRETARY } from './people'
import { noted } from './phone'
import { answer, button, dialog, listItem, pressBack, readCode, shownIn, tap, toTab, toasted } from './screen'
import { SYSTEM_ERROR, loseAnswer, neverSet, refuseOnce, sent } from './services'

/**
 * Lists are searched by this title; the edit test below ties it to the guid of 'theme day 101 1'.
 */
const COMING = '学党章 守初心 集中学习'
/**
 * Starts with 8 people signed in and 7 not, and without a summary. The counts in several tests are
 * worked out from these 15.
 */
const RUNNING = guid('theme day 101 2')
/**
 * Already has a summary with photos, a comment and people signed in, so tests can read, change or
 * share it without publishing one first.
 */
const SUMMED_UP = guid('theme day 101 3')

const view = shownIn('party/ztdr/')

/**
 * The tap is confined to the header of the named screen, because the list it was opened from has a
 * 发布 button too. `outcome` may be a success or a refusal, so a return doesn't mean that the form
 * has closed.
 */
async function publish(page: Page, host: string, outcome: string) {
  await tap(view(page, host).locator('header'), '发布')
  await toasted(page, outcome)
}

test('a theme day goes from its plan to its summary, and what got lost on the way is sent later', async ({
  page,
  openAs,
  openPage,
  sandbox,
  setTime,
  advance,
}) => {
  // Set before the screen opens, since the expected month and start date follow from this clock.
  await setTime('2027-07-10T09:00')
  await openAs(ADMINISTRATOR, 'party/ztdr/ztdr_parent')
  await tap(page, '本支部')

  await tap(page, '计划')
  const plans = view(page, 'my_branch_plan_list')
  await tap(plans, '发布')
  await page.getByLabel('活动主题').fill('夏日送清凉')
  // With only the theme filled in, the form must ask for the time and stay open, so the filling
  // can go on below.
  await publish(page, 'ztdr_plan_publish_parent', '计划时间不能为空')
  await pick(page, '活动时间')
  await page.getByLabel('活动地点').fill('滨江公园')
  await page.getByLabel('主持人').fill('张国强')
  await page.getByRole('textbox', { name: '活动计划' }).fill('慰问环卫工人')
  await publish(page, 'ztdr_plan_publish_parent', '发布成功')
  await expect(listItem(plans, '夏日送清凉')).toContainText('时间 : 2027年07月未开始')
  await tap(listItem(plans, '夏日送清凉'), '编辑')
  await page.getByLabel('主持人').fill('王秀兰')
  await publish(page, 'ztdr_plan_publish_parent', '修改成功')
  // An array given to `toMatchObject` must match in length, so this also proves that a single edit
  // was sent. The month travels as 2027-07, though the list shows 2027年07月.
  expect(await sent(sandbox, 'plan/edite')).toMatchObject([{ PlanTime: '2027-07', HostUserName: '王秀兰' }])
  // The form has to be gone before Back is pressed, or the press could be spent on the form
  // instead of the list.
  await expect(view(page, 'ztdr_plan_publish_parent')).toHaveCount(0)
  await pressBack(page)

  const days = view(page, 'my_branch_ztdr_list')
  await tap(days, '发布')
  await publish(page, 'ztdr_notice_publish_parent', '请选择相关联的计划时间')
  await tap(page, '关联已有计划')
  await listItem(view(page, 'choose_planTime_list'), '夏日送清凉').click()
  // The place was never typed here: it comes from the chosen plan.
  await expect(page.getByLabel('会议地点')).toHaveValue('滨江公园')
  await tap(page, '添加主题党日海报')
  await tap(page, '海报模板')
  await tap(page, '海报1')
  await pick(page, '开始时间')
  // The start lies at 10:00 or shortly after, so 09:30 is too early. The refused time must not
  // stay in the field, which is why publishing next complains of an empty end.
  await pick(page, '结束时间', '09时', '30分')
  await toasted(page, '结束时间必须大于开始时间！')
  await publish(page, 'ztdr_notice_publish_parent', '结束时间不能为空')
  await pick(page, '结束时间', '12时')
  await tap(page, /^参会人员/)
  for (const name of ['李明辉', '曾慧敏']) await page.getByRole('checkbox', { name }).check()
  await tap(page, '完成')
  // Stays in force until `clearFaults`. The theme day itself must still be published; only passing
  // on its notice fails, and that is left for later.
  await sandbox.fault('notice/push', { status: 502 })
  await publish(page, 'ztdr_notice_publish_parent', '发布成功')
  await expect(listItem(days, '夏日送清凉')).toContainText('未开始')
  expect(await sent(sandbox, 'themeparty/add')).toMatchObject([
    {
      PlanGuid: expect.stringMatching(/.{36}/),
      PlanTime: '2027年07月',
      Themedesc: '慰问环卫工人',
      AttendUserCount: 2,
      StartTime: expect.stringMatching(/^2027-07-10 10:0\d$/),
      AddressEntity: { ActivityPlace: '滨江公园' },
      SignList: [
        { UserName: '李明辉', AttendType: 1 },
        { UserName: '曾慧敏', UserGuid: '' },
      ],
      ThemeImg: '/sandbox/files/uploads/template/ztdr_mb1.png',
    },
  ])

  // Moves the clock from 09:00 to about 10:30, after the start and before the end picked at 12, so
  // the theme day is under way.
  await advance(90 * 60_000)
  await listItem(days, '夏日送清凉').click()
  await tap(page, '我知道了')
  await tap(page, '发布活动纪要')
  const text = page.getByRole('textbox', { name: '活动内容' })
  await text.fill('送出绿豆汤六十份')
  await pressBack(page)
  // Makes sure the form has really closed. Without this, the text found after reopening could be
  // the old field rather than a restored draft.
  await expect(text).toHaveCount(0)
  await tap(page, '发布活动纪要')
  await expect(text).toHaveText('送出绿豆汤六十份')
  await publish(page, 'ztdr_summary_publish_parent', '现场照片不能为空')
  await addPhoto(page)
  // Switching this on makes the meeting type compulsory, which the next refusal shows.
  await page.getByRole('switch').check()
  await publish(page, 'ztdr_summary_publish_parent', '请选择同步到三会一课的会议类型')
  await pick(page, '会议类型', '支部党员大会')
  // The two spaces are deliberate: the names must later arrive as two observers, with no blank one
  // between them.
  await page.getByLabel('列席人员').fill('高建平  陈思雨')
  // This theme day was created during the test, so its guid is taken from the latest detail
  // request and put into the key under which the draft is kept.
  const draft = `ztdr_content_${(await sent(sandbox, 'themeparty/detail')).at(-1)!.Guid}`
  await refuseOnce(sandbox, 'meeting/publish', '请稍后再发')
  await publish(page, 'ztdr_summary_publish_parent', '请稍后再发')
  // A refused summary must leave the draft in place. It may go only after the successful
  // publishing below, where the same key gives null.
  expect(await noted(page, draft)).toContain('绿豆汤')
  await sandbox.fault('to/shyk', { status: 502 })
  await publish(page, 'ztdr_summary_publish_parent', '发布成功')
  await toTab(page, '活动相册')
  await expect(button(page, /^查看图片/)).toHaveCount(1)
  expect(await noted(page, draft)).toBeNull()

  // Reads both notes in a fixed order, the notice first and the meeting second. A null means that
  // nothing is waiting to be sent.
  const pending = () => Promise.all(['ztdrSameToNotice', 'sameToShyk'].map((key) => noted(page, key)))
  expect(await pending()).toEqual([expect.stringContaining('夏日送清凉'), expect.stringContaining('高建平')])
  // What waits on the phone holds no token; the notice gets one when it is sent again, as the
  // request checked below shows.
  expect(String(await pending())).not.toContain('Token')
  // The order counts: with the faults still in place, the retry started by opening the screen
  // would fail again and both notes would stay.
  await sandbox.clearFaults()
  await openPage('party/ztdr/ztdr_parent')
  // Polled because the sending goes on after the screen has opened, with nothing on the screen to
  // wait for.
  await expect.poll(pending).toEqual([null, null])
  // Takes the latest push, so an earlier failed attempt can't be mistaken for the one that got
  // through.
  expect((await sent(sandbox, 'notice/push')).at(-1)).toMatchObject({
    Token: expect.any(String),
    ForeignType: 2,
    NoticeHtmlDesc: '慰问环卫工人',
    UserList: [{ UserName: '李明辉' }, { UserName: '曾慧敏' }],
  })
  expect((await sent(sandbox, 'to/shyk')).at(-1)).toMatchObject({
    meetType: '103',
    ShykObserverList: [{ Observer: '高建平' }, { Observer: '陈思雨' }],
  })

  await openPage('party/ztdr/my_branch_plan_parent')
  // The plan now has a notice hanging on it, so deleting it must be refused.
  await tap(listItem(plans, '夏日送清凉'), '删除')
  await toasted(page, '该计划下已有通知,请删除通知后再操作!')
  // The plan belongs to 2027, so the list for 2026 has to be empty.
  await pick(page, '2027', '2026年')
  await expect(button(page, '2026')).toBeVisible()
  await expect(plans).toContainText('暂时没有内容')
})

test('an administrator signs in, grants leave and signs for others; both lists and their counts follow', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/ztdr_detail', { guid: RUNNING, hideMask: true })
  const detail = view(page, 'ztdr_detail')
  await expect(detail).toContainText('已签到:8人')
  await tap(page, '我要签到')
  await answer(page, '签到成功')
  await expect(detail).toContainText('已签到:9人')
  await expect(button(page, '我要签到')).toHaveCount(0)

  await tap(page, '签到二维码')
  // Both addresses in the code are built from the page's own origin, so the test holds on whatever
  // host and port it runs. The inner one is encoded to keep its signs apart from those of the
  // outer address.
  const site = `${new URL(page.url()).origin}/sandbox`
  expect(await readCode(view(page, 'detail_qrcode').getByRole('img'))).toBe(
    `${site}/scan/#/moru?NoDecode&1004&${RUNNING}&${encodeURIComponent(`${site}/party-branch-own`)}&2`,
  )
  await pressBack(page)
  await tap(page, '查看更多')
  const tabs = page.getByRole('tab')
  // Signing in moved one person across: 8 + 1 = 9 and 7 - 1 = 6.
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
  await tabs.last().click()
  // A locator searches anew at each use, so the same variable follows the row through its changes
  // and finds nothing once the person has left this list.
  const missing = listItem(view(page, 'unsignIn_list'), '李明辉')
  await tap(missing, '请假')
  await tap(dialog(page), '确定')
  // Leave keeps the person in the list of those not signed in and leaves one button, to take it
  // back. Signing for them moves them to the other list, giving 10 and 5.
  await expect(missing.getByRole('button')).toHaveText(['撤销'])
  await tap(missing, '撤销')
  await toasted(page, '请假已撤销')
  await tap(missing, '补签')
  await tap(dialog(page), '确定')
  await expect(tabs).toHaveText(['已签到(10人)', '未签到(5人)'])
  await expect(missing).toHaveCount(0)
  await pressBack(page)
  await expect(detail).toContainText('已签到:10人')

  await tap(page, '查看更多')
  const late = listItem(view(page, 'signIn_list'), '李明辉')
  await expect(late).toContainText('补签')
  await tap(late, '撤销')
  await toasted(page, '补签已撤销')
  // Taking back the late signature undoes that move: 10 and 5 become 9 and 6 again.
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
  // `toEqual` fixes the number and order of these requests, so a repeated one, or a revocation
  // sent the same way, would fail here.
  expect((await sent(sandbox, 'post/themepartyday/sign')).map(({ SignFlag }) => SignFlag)).toEqual([2, 1])
  // However often the detail is read while going back and forth, one request alone may carry this
  // mark.
  expect((await sent(sandbox, 'themeparty/detail')).filter(({ IsClick }) => IsClick === '1')).toHaveLength(1)
})

test("attendance that couldn't be loaded isn't shown as nobody's", async ({ page, openAs, sandbox }) => {
  await sandbox.fault('signuser/list', { status: 500 })
  await openAs(MEMBER, 'party/ztdr/ztdr_detail', { guid: SUMMED_UP })
  await toTab(page, '签到情况')
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  // Zero would look like a true result. The error is awaited first, so this isn't checked while
  // the screen is still loading.
  await expect(page.getByText('已签到:0人')).toHaveCount(0)
  await sandbox.clearFaults()
  await tap(page, /重试|重新/)
  // Asks for a count that doesn't begin with 0, which proves real data without tying the test to
  // the exact number.
  await expect(page.getByText(/^已签到:[1-9]/)).toBeVisible()
})

test("another branch's administrator reads the lists, and can do nothing in them", async ({
  page,
  openAs,
}) => {
  await openAs(OTHER_SECRETARY, 'party/ztdr/ztdr_detail', { guid: RUNNING, hideMask: true })
  await tap(page, '查看更多')
  await page.getByRole('tab', { name: /未签到/ }).click()
  // Waits for a loaded row first; on an empty list the check for missing buttons would pass
  // without proving anything.
  await expect(listItem(view(page, 'unsignIn_list'), '李明辉')).toContainText('未签到')
  await expect(button(page, /补签|请假|撤销/)).toHaveCount(0)
})

test('a member finds a summary by the ranking, likes it and sees who was there', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, 'party/ztdr/ztdr_parent')
  await tap(page, '活跃排行')
  const ranking = view(page, 'active_branch_list')
  await expect(ranking.getByRole('img', { name: /奖牌/ })).toHaveCount(3)
  await expect(listItem(ranking, '中心小学')).toContainText('党支部书记:暂未设置')
  await listItem(ranking, '临江村').click()
  const card = listItem(view(page, 'ztdr_common_list'), '重走红军路')
  await card.click()
  await tap(page, '点赞')
  await toasted(page, '点赞+1')
  await expect(page.getByRole('button', { name: '点赞', pressed: true })).toHaveText('6')
  // Looks for the field in the recorded requests and polls, as the request may come in after the
  // toast. The matched array has one entry, so a second report would fail.
  await expect
    .poll(async () => (await sent(sandbox, '')).filter(({ TaskCode }) => TaskCode))
    .toMatchObject([{ TaskCode: 'task_004' }])

  await toTab(page, '签到情况')
  await tap(page, /^未签到/)
  await expect(listItem(view(page, 'ztdr_detail'), '徐大勇')).toContainText('请假')
  await expect(button(page, /补签|撤销/)).toHaveCount(0)

  await pressBack(page)
  // The lists passed on the way in are checked on the way back: they must show the new number of
  // likes without being opened afresh.
  await expect(card.getByRole('img', { name: '点赞6' })).toBeVisible()
  await expect(card.getByRole('img', { name: '浏览88' })).toBeVisible()
  await pressBack(page)
  await expect(listItem(ranking, '临江村').getByRole('img', { name: '点赞36' })).toBeVisible()
})

test('attendance entered twice in a row stays, whatever a late or refused list says', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/signIn_first_parent', { guid: RUNNING, sameOrg: true })
  const tabs = page.getByRole('tab')
  await tabs.last().click()
  const absent = view(page, 'unsignIn_list')
  await expect(tabs).toHaveText(['已签到(8人)', '未签到(7人)'])
  await listItem(absent, '孙志远').waitFor()

  // The promise runs its function at once, so `release` is the real resolver before anything uses
  // it; the empty function only gives the variable a first value.
  let release = () => {}
  const later = new Promise<void>((resolve) => (release = resolve))
  // Set after the first load and for one request, so it catches the reload that follows the next
  // entry. The answer is fetched before the wait and therefore shows the state of that moment,
  // however late it is delivered.
  await page.route(
    /signuser\/list/,
    async (route) => {
      const response = await route.fetch()
      await later
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  await tap(listItem(absent, '孙志远'), '请假')
  await tap(dialog(page), '确定')
  // Entered while the list asked for after the first entry is still held back. Leave doesn't move
  // anyone, so just this signature changes the counts, from 8 and 7 to 9 and 6.
  await tap(listItem(absent, '李明辉'), '补签')
  await tap(dialog(page), '确定')
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
  // The wait must begin before the release, or the answer could slip past it. Once its body has
  // finished, the checks below run against a screen that has received the outdated list.
  const late = page.waitForResponse(/signuser\/list/)
  release()
  await (await late).finished()
  await expect(listItem(absent, '孙志远').getByRole('button')).toHaveText(['撤销'])
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])

  // A refusal with an empty list inside: taking that list at its word would wipe the six rows
  // still expected below.
  const reply = { StateCode: 400, StateInfo: '名单正在整理', EntityListT: [] }
  await sandbox.fault('signuser/list', { reply, times: 1 })
  await tap(listItem(absent, '孙志远'), '撤销')
  await toasted(page, '名单正在整理')
  await expect(absent.getByRole('listitem')).toHaveCount(6)
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
})

test('a notice is changed as it stands now, with all who take part, whatever the list still shows', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await neverSet(page, 'themeparty/detail', 'PlanTime')
  await openAs(ADMINISTRATOR, 'party/ztdr/my_branch_ztdr_parent')
  const days = view(page, 'my_branch_ztdr_list')
  await expect(listItem(days, COMING)).toBeVisible()

  // Both phones have loaded their lists before the first correction, so the list on `page` is out
  // of date from then on.
  const colleague = await otherPhone(ADMINISTRATOR, 'party/ztdr/my_branch_ztdr_parent')
  // Changes one field on the colleague's phone. It waits for the form to go, so that the next call
  // finds the list again.
  async function correct(name: string, text: string) {
    await tap(listItem(colleague, COMING), '编辑')
    await colleague.getByRole('textbox', { name }).fill(text)
    await publish(colleague, 'ztdr_notice_publish_parent', '修改成功')
    await expect(view(colleague, 'ztdr_notice_publish_parent')).toHaveCount(0)
  }
  await correct('会议地点', '村史馆')

  // Without the list of participants the form must not appear at all, since publishing it could
  // lose people. After the retry the request has to count 15.
  await refuseOnce(sandbox, 'signuser/list', '名单正在整理')
  await tap(listItem(days, COMING), '编辑')
  await expect(page.getByText('名单正在整理')).toBeVisible()
  await expect(page.getByLabel('活动主题')).toHaveCount(0)
  await tap(page, /重试|重新/)
  await expect(button(page, /^参会人员/)).toContainText('李明辉、王秀兰')
  await page.getByLabel('活动主题').fill('<b>学党章</b>')
  await publish(page, 'ztdr_notice_publish_parent', '活动主题不能为空且不能含有特殊字符')
  await page.getByLabel('活动主题').fill('学党章 见行动')
  // Happens while the form on `page` is open with a new theme typed in. The request below must
  // carry both that theme and this later text, so neither change overwrites the other.
  await correct('活动内容', '请带上党章')
  // Back asks before dropping the changes; 取消 keeps the form open, so publishing can go on.
  await pressBack(page)
  await tap(page, '取消')
  await publish(page, 'ztdr_notice_publish_parent', '修改成功')
  expect((await sent(sandbox, 'themeparty/edite')).at(-1)).toMatchObject({
    Guid: guid('theme day 101 1'),
    PlanGuid: '',
    AddressEntity: { ActivityPlace: '村史馆' },
    Themedesc: expect.stringContaining('请带上党章'),
    AttendUserCount: 15,
    ThemeImg: expect.stringMatching(/ztdr_mb1.png$/),
  })
  // Changing a notice must not push it again.
  expect(await sent(sandbox, 'notice/push')).toEqual([])

  await tap(listItem(days, '学党章 见行动'), '删除')
  await tap(dialog(page), '确定')
  await toasted(page, '删除成功！')
  await expect(listItem(days, '学党章')).toHaveCount(0)

  // The colleague's list still shows the deleted theme day. Opening it reveals that it is gone,
  // and the list has to drop it on return.
  await tap(listItem(colleague, '学党章'), '编辑')
  await expect(colleague.getByText('该信息已不存在')).toBeVisible()
  await pressBack(colleague)
  // Another row is awaited first, so that the missing one isn't just a list that hasn't loaded.
  await expect(listItem(colleague, '志愿服务')).toBeVisible()
  await expect(listItem(colleague, '学党章')).toHaveCount(0)
})

test("next year's plan stands in the list that follows, also when its answer is lost", async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/my_branch_plan_parent')
  const plans = view(page, 'my_branch_plan_list')
  await tap(plans, '发布')
  for (const name of ['活动主题', '活动地点']) await page.getByLabel(name).fill('迎新春')
  await page.getByRole('textbox', { name: '活动计划' }).fill('写春联')
  await pick(page, '活动时间', '2027年', '01月')
  // The plan arrives although its answer doesn't, so the form can't report success and sends the
  // user to the list to look.
  await loseAnswer(page, 'plan/add')
  await tap(view(page, 'ztdr_plan_publish_parent').locator('header'), '发布')
  await answer(page, '请先到活动计划查看')
  await pressBack(page)
  // The list must switch from 2026 to the year of the new plan, and hold it exactly once.
  await expect(button(page, '2027')).toBeVisible()
  await expect(listItem(plans, '迎新春')).toHaveCount(1)

  const colleague = await otherPhone(ADMINISTRATOR, 'party/ztdr/my_branch_plan_parent')
  await pick(colleague, '2026', '2027年')
  await tap(listItem(colleague, '迎新春'), '编辑')
  await colleague.getByRole('textbox', { name: '活动计划' }).fill('写春联，送到户')
  await publish(colleague, 'ztdr_plan_publish_parent', '修改成功')
  // This list was loaded before the colleague's edit, yet the request must keep the colleague's
  // description beside the place changed here.
  await tap(listItem(plans, '迎新春'), '编辑')
  await page.getByLabel('活动地点').fill('文化礼堂')
  await publish(page, 'ztdr_plan_publish_parent', '修改成功')
  expect((await sent(sandbox, 'plan/edite')).at(-1)).toMatchObject({
    PlanTime: '2027-01',
    PlanDesc: '写春联，送到户',
    ActivePlace: '文化礼堂',
  })
})

test("a colleague's summary is never replaced unseen", async ({ page, openAs, otherPhone, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/ztdr_detail', { guid: RUNNING, hideMask: true })
  await expect(button(page, '发布活动纪要')).toBeVisible()
  // Each call opens another phone. Both forms are opened before a summary exists, which is what
  // sets up the conflict.
  const openForm = () =>
    otherPhone(ADMINISTRATOR, 'party/ztdr/ztdr_summary_publish_parent', { guid: RUNNING })
  const slower = await openForm()
  await slower.getByRole('textbox', { name: '活动内容' }).fill('我们清理了巷子')
  await addPhoto(slower)
  const colleague = await openForm()
  await colleague.getByRole('textbox', { name: '活动内容' }).fill('清理了三条巷子')
  await addPhoto(colleague)
  await publish(colleague, 'ztdr_summary_publish_parent', '发布成功')

  await tap(page, '发布活动纪要')
  await expect(page.getByText('活动纪要已经发布')).toBeVisible()
  await pressBack(page)
  await expect(view(page, 'ztdr_detail')).toContainText('清理了三条巷子')
  await expect(button(page, '发布活动纪要')).toHaveCount(0)

  await tap(slower, '发布')
  await answer(slower, '活动纪要已经发布，确定要替换吗？', '取消')
  // Declining sends nothing: the one request recorded is the colleague's.
  expect(await sent(sandbox, 'themeparty/meeting/publish')).toHaveLength(1)
  await slower.goto(page.url())
  // The declined text has survived as a draft and is offered on the detail screen.
  await tap(slower, '纪要草稿')
  await expect(slower.getByRole('textbox', { name: '活动内容' })).toHaveText('我们清理了巷子')
  await loseAnswer(slower, 'meeting/publish')
  await tap(slower, '发布')
  await answer(slower, '活动纪要已经发布，确定要替换吗？')
  await answer(slower, '内容可能已经提交')
  // This time no question about replacing comes first: the lost attempt did arrive, so the summary
  // standing there is the phone's own.
  await loseAnswer(slower, 'meeting/publish')
  await tap(slower, '发布')
  await answer(slower, '内容可能已经提交')
  await pressBack(slower)
  await expect(view(slower, 'ztdr_detail')).toContainText('我们清理了巷子')
  // It has arrived: a draft would say that it hasn't.
  await expect(button(slower, '纪要草稿')).toHaveCount(0)
})

test('a summary is changed only with its theme day at hand, and keeps the photos that stay', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await sandbox.fault('themeparty/detail', { status: 500 })
  await openPage('party/ztdr/ztdr_summary_publish_parent', { guid: SUMMED_UP, identify: 1 })
  // The theme day couldn't be loaded, so publishing has to stop with an error. The single request
  // checked at the end proves that nothing went out here.
  await publish(page, 'ztdr_summary_publish_parent', '服务器异常')
  await sandbox.clearFaults()
  await tap(page, /重试|重新/)
  await expect(page.getByRole('textbox', { name: '活动内容' })).toContainText('红军渡口')
  await expect(page.getByRole('switch')).toHaveCount(0)
  // Of the four photos the first is removed; the request must hold the other three in their order,
  // with the new one last.
  await page
    .getByRole('button', { name: /^删除图片/ })
    .first()
    .click()
  await addPhoto(page)
  await publish(page, 'ztdr_summary_publish_parent', '修改成功')
  expect(await sent(sandbox, 'meeting/publish')).toMatchObject([
    {
      Guid: SUMMED_UP,
      FileEntityList: [
        ...[4, 5, 6].map((order) => ({ FileUrl: expect.stringContaining(`landscape-${order}`) })),
        { FileType: '', FileName: expect.stringMatching(/^\d{13}\.jpg$/) },
      ],
    },
  ])
})

test('a message about a theme day that is gone goes too', async ({ page, openAs, sandbox }) => {
  await openAs(MEMBER, 'party/ztdr/ztdr_detail', { guid: 'gone', noticeGuid: 'message-1' })
  await expect(page.getByText('该信息已不存在')).toBeVisible()
  // The message that led here is removed along with the missing theme day, by the id passed in
  // `noticeGuid`.
  expect(await sent(sandbox, 'center/remove')).toMatchObject([{ MessageId: ['message-1'] }])
})

test("opened from outside, a member's list shows where they signed in and offers nothing", async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/my_ztdr_parent', { myTag: true })
  await expect(button(page, '发布')).toBeVisible()
  await expect(listItem(view(page, 'my_ztdr_list'), COMING).getByRole('button')).toHaveText(['编辑', '删除'])

  // The default `{}` keeps the destructuring from throwing when no request was recorded; the later
  // checks would then fail instead.
  const [{ UserGloabId } = {}] = await sent(sandbox, 'personal/join')
  await openPage('party/ztdr/my_ztdr_parent', { resource: 'wap', userGlobalId: String(UserGloabId) })
  // The end of the list is awaited before the absence of buttons is checked.
  await expect(view(page, 'my_ztdr_list')).toContainText('没有更多数据了')
  await expect(view(page, 'my_ztdr_list').getByRole('button')).toHaveCount(0)
  expect((await sent(sandbox, 'personal/join')).map(({ DataType }) => DataType)).toEqual(['-1', '1'])
})

test('a member comments, and can delete only what they wrote', async ({ page, openAs }) => {
  await openAs(MEMBER, 'party/ztdr/ztdr_comment_parent', { guid: SUMMED_UP })
  await page.getByPlaceholder('说点什么...').fill('很受教育')
  await tap(page, '发布')
  // The array fixes number and order: the new comment stands before the older one.
  await expect(page.getByRole('listitem')).toHaveText([/李明辉很受教育/, /下次还参加/])
  await expect(page.getByText('没有更多数据了')).toBeVisible()
  await tap(page, '删除')
  await tap(dialog(page), '确定')
  await expect(page.getByRole('listitem')).toHaveText([/下次还参加/])
})

test('a summary is shared as a link to the share site, where the phone can share', async ({
  page,
  signIn,
  openPage,
}) => {
  await signIn(MEMBER)
  // Runs before the page's own scripts, so the app starts on a phone that can't share. It is
  // writable because the script added later assigns over it on the next load.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'share', { value: undefined, writable: true }),
  )
  await openPage('party/ztdr/ztdr_detail', { guid: SUMMED_UP })
  await expect(button(page, /点赞/)).toBeVisible()
  await expect(button(page, '分享')).toHaveCount(0)

  // Stands in for the phone's share sheet and puts the shared address into the title, where the
  // test can read it.
  await page.addInitScript(() => (navigator.share = async ({ url = '' } = {}) => void (document.title = url)))
  await openPage('party/ztdr/ztdr_detail', { guid: SUMMED_UP })
  await tap(page, '分享')
  await tap(page, '微信好友')
  // In this pattern a dot stands where the address has its question mark, which unescaped would
  // act as a quantifier.
  await expect(page).toHaveTitle(
    RegExp(`/share-site/share/ztdr/detail.html.guid=${SUMMED_UP}&region=360800$`),
  )
})
