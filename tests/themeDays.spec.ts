import type { Locator, Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { readCode } from './codes'
import { addPhoto, pickTime } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { button, pressBack, sent, shown, tap, toasted } from './screen'

const OTHER_ADMINISTRATOR = '13800000013'
const COMING = '学党章 守初心 集中学习'
const RUNNING = guid('theme day 101 2')
const SUMMED_UP = guid('theme day 101 3')

const view = (page: Page, name: string) => shown(page, `party/ztdr/${name}`)
const press = (part: Locator, name: string | RegExp) =>
  part.getByRole('button', { name, exact: true }).click()
const item = (part: Locator, text: string) => part.getByRole('listitem').filter({ hasText: text })
const agree = (page: Page) => press(page.getByRole('alertdialog'), '确定')
const stored = (page: Page, key: string) => page.evaluate((key) => localStorage.getItem(`cache:${key}`), key)

async function publish(page: Page, host: string, outcome: string) {
  await press(view(page, host).locator('header'), '发布')
  await toasted(page, outcome)
}

test('a theme day goes from its plan to its summary, and what got lost on the way is sent later', async ({
  page,
  signIn,
  openPage,
  sandbox,
  advance,
}) => {
  const now = Date.parse('2027-07-10T09:00')
  await sandbox.reset({ now })
  await page.clock.setSystemTime(now)
  await signIn(ADMINISTRATOR)
  await openPage('party/ztdr/ztdr_parent')
  await tap(page, '本支部')

  await tap(page, '计划')
  const plans = view(page, 'my_branch_plan_list')
  await press(plans, '发布')
  await page.getByLabel('活动主题').fill('夏日送清凉')
  await publish(page, 'ztdr_plan_publish_parent', '计划时间不能为空')
  await pickTime(page, '活动时间')
  await page.getByLabel('活动地点').fill('滨江公园')
  await page.getByLabel('主持人').fill('张国强')
  await page.getByRole('textbox', { name: '活动计划' }).fill('慰问环卫工人')
  await publish(page, 'ztdr_plan_publish_parent', '发布成功')
  await expect(item(plans, '夏日送清凉')).toContainText('时间 : 2027年07月未开始')
  await press(item(plans, '夏日送清凉'), '编辑')
  await page.getByLabel('主持人').fill('王秀兰')
  await publish(page, 'ztdr_plan_publish_parent', '修改成功')
  expect(await sent(sandbox, 'plan/edite')).toMatchObject([{ PlanTime: '2027-07', HostUserName: '王秀兰' }])
  await expect(view(page, 'ztdr_plan_publish_parent')).toHaveCount(0)
  await pressBack(page)

  const days = view(page, 'my_branch_ztdr_list')
  await press(days, '发布')
  await publish(page, 'ztdr_notice_publish_parent', '请选择相关联的计划时间')
  await tap(page, '关联已有计划')
  await item(view(page, 'choose_planTime_list'), '夏日送清凉').click()
  await expect(page.getByLabel('会议地点')).toHaveValue('滨江公园')
  await tap(page, '添加主题党日海报')
  await tap(page, '海报模板')
  await tap(page, '海报1')
  await pickTime(page, '开始时间')
  await pickTime(page, '结束时间', '09时', '30分')
  await toasted(page, '结束时间必须大于开始时间！')
  await publish(page, 'ztdr_notice_publish_parent', '结束时间不能为空')
  await pickTime(page, '结束时间', '12时')
  await page.getByRole('button', { name: /^参会人员/ }).click()
  for (const name of ['李明辉', '曾慧敏']) await page.getByRole('checkbox', { name }).check()
  await tap(page, '完成')
  await sandbox.fault('notice/push', { status: 502 })
  await publish(page, 'ztdr_notice_publish_parent', '发布成功')
  await expect(item(days, '夏日送清凉')).toContainText('未开始')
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

  await advance(90 * 60_000)
  await item(days, '夏日送清凉').click()
  await tap(page, '我知道了')
  await tap(page, '发布活动纪要')
  const text = page.getByRole('textbox', { name: '活动内容' })
  await text.fill('送出绿豆汤六十份')
  await pressBack(page)
  await expect(text).toHaveCount(0)
  await tap(page, '发布活动纪要')
  await expect(text).toHaveText('送出绿豆汤六十份')
  await publish(page, 'ztdr_summary_publish_parent', '现场照片不能为空')
  await addPhoto(page)
  await page.getByRole('switch').check()
  await publish(page, 'ztdr_summary_publish_parent', '请选择同步到三会一课的会议类型')
  await pickTime(page, '会议类型', '支部党员大会')
  await page.getByLabel('列席人员').fill('高建平  陈思雨')
  const draft = `user_cache_ztdr_content_${(await sent(sandbox, 'themeparty/detail')).at(-1)!.Guid}`
  await sandbox.fault('meeting/publish', { reply: { StateCode: 400, StateInfo: '请稍后再发' }, times: 1 })
  await publish(page, 'ztdr_summary_publish_parent', '请稍后再发')
  expect(await stored(page, draft)).toContain('绿豆汤')
  await sandbox.fault('to/shyk', { status: 502 })
  await publish(page, 'ztdr_summary_publish_parent', '发布成功')
  await page.getByRole('tab', { name: '活动相册' }).click()
  await expect(page.getByRole('button', { name: /^查看图片/ })).toHaveCount(1)
  expect(await stored(page, draft)).toBeNull()

  const pending = () =>
    Promise.all(['ztdrSameToNotice', 'sameToShyk'].map((key) => stored(page, `user_cache_${key}`)))
  expect(await pending()).toEqual([expect.stringContaining('夏日送清凉'), expect.stringContaining('高建平')])
  expect(String(await pending())).not.toContain('Token')
  await sandbox.clearFaults()
  await openPage('party/ztdr/ztdr_parent')
  await expect.poll(pending).toEqual([null, null])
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
  await press(item(plans, '夏日送清凉'), '删除')
  await toasted(page, '该计划下已有通知,请删除通知后再操作!')
  await pickTime(page, '2027', '2026年')
  await expect(button(page, '2026')).toBeVisible()
  await expect(plans).toContainText('暂时没有内容')
})

test('an administrator signs in, grants leave and signs for others; both lists and their counts follow', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/ztdr/ztdr_detail', { guid: RUNNING, hideMask: true })
  const detail = view(page, 'ztdr_detail')
  await expect(detail).toContainText('已签到:8人')
  await tap(page, '我要签到')
  await expect(page.getByRole('alertdialog')).toContainText('签到成功')
  await agree(page)
  await expect(detail).toContainText('已签到:9人')
  await expect(button(page, '我要签到')).toHaveCount(0)

  await tap(page, '签到二维码')
  const site = `${new URL(page.url()).origin}/sandbox`
  expect(await readCode(view(page, 'detail_qrcode').getByRole('img'))).toBe(
    `${site}/scan/#/moru?NoDecode&1004&${RUNNING}&${encodeURIComponent(`${site}/party-branch-own`)}&2`,
  )
  await pressBack(page)
  await tap(page, '查看更多')
  const tabs = page.getByRole('tab')
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
  await tabs.last().click()
  const missing = item(view(page, 'unsignIn_list'), '李明辉')
  await press(missing, '请假')
  await agree(page)
  await expect(missing.getByRole('button')).toHaveText(['撤销'])
  await press(missing, '撤销')
  await toasted(page, '请假已撤销')
  await press(missing, '补签')
  await agree(page)
  await expect(tabs).toHaveText(['已签到(10人)', '未签到(5人)'])
  await expect(missing).toHaveCount(0)
  await expect(detail).toContainText('已签到:10人')

  await tabs.first().click()
  const late = item(view(page, 'signIn_list'), '李明辉')
  await expect(late).toContainText('补签')
  await press(late, '撤销')
  await toasted(page, '补签已撤销')
  await expect(tabs).toHaveText(['已签到(9人)', '未签到(6人)'])
  expect((await sent(sandbox, 'post/themepartyday/sign')).map(({ SignFlag }) => SignFlag)).toEqual([2, 1])
  expect((await sent(sandbox, 'themeparty/detail')).filter(({ IsClick }) => IsClick === '1')).toHaveLength(1)
})

test("another branch's administrator reads the lists, and can do nothing in them", async ({
  page,
  signIn,
  openPage,
}) => {
  await signIn(OTHER_ADMINISTRATOR)
  await openPage('party/ztdr/ztdr_detail', { guid: RUNNING, hideMask: true })
  await tap(page, '查看更多')
  await page.getByRole('tab', { name: /未签到/ }).click()
  await expect(item(view(page, 'unsignIn_list'), '李明辉')).toContainText('未签到')
  await expect(page.getByRole('button', { name: /补签|请假|撤销/ })).toHaveCount(0)
})

test('a member finds a summary by the ranking, likes it and sees who was there', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  await openPage('party/ztdr/ztdr_parent')
  await tap(page, '活跃排行')
  const ranking = view(page, 'active_branch_list')
  await expect(ranking.getByRole('img', { name: /奖牌/ })).toHaveCount(3)
  await expect(item(ranking, '中心小学')).toContainText('党支部书记:暂未设置')
  await item(ranking, '临江村').click()
  const card = item(view(page, 'ztdr_common_list'), '重走红军路')
  await card.click()
  await tap(page, '点赞')
  await toasted(page, '点赞+1')
  await expect(page.getByRole('button', { name: '点赞', pressed: true })).toHaveText('6')
  await expect
    .poll(async () => (await sent(sandbox, '')).filter(({ TaskCode }) => TaskCode))
    .toMatchObject([{ TaskCode: 'task_004' }])

  await page.getByRole('tab', { name: '签到情况' }).click()
  await page.getByRole('button', { name: /^未签到/ }).click()
  await expect(item(view(page, 'ztdr_detail'), '徐大勇')).toContainText('请假')
  await expect(page.getByRole('button', { name: /补签|撤销/ })).toHaveCount(0)

  await pressBack(page)
  await expect(card.getByRole('img', { name: '点赞6' })).toBeVisible()
  await expect(card.getByRole('img', { name: '浏览88' })).toBeVisible()
  await pressBack(page)
  await expect(item(ranking, '临江村').getByRole('img', { name: '点赞36' })).toBeVisible()
})

test('changing a notice keeps its poster and participants, and tells nobody anew', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/ztdr/my_branch_ztdr_parent')
  const days = view(page, 'my_branch_ztdr_list')
  await sandbox.fault('themeparty/detail', { status: 500, times: 1 })
  await press(item(days, COMING), '编辑')
  await expect(page.getByRole('button', { name: /^参会人员/ })).toContainText('李明辉、王秀兰')
  await page.getByLabel('活动主题').fill('<b>学党章</b>')
  await publish(page, 'ztdr_notice_publish_parent', '活动主题不能为空且不能含有特殊字符')
  await page.getByLabel('活动主题').fill('学党章 见行动')
  await pressBack(page)
  await tap(page, '取消')
  await publish(page, 'ztdr_notice_publish_parent', '修改成功')
  expect(await sent(sandbox, 'themeparty/edite')).toMatchObject([
    {
      Guid: guid('theme day 101 1'),
      PlanGuid: '',
      AttendUserCount: 15,
      ThemeImg: expect.stringMatching(/ztdr_mb1.png$/),
    },
  ])
  expect(await sent(sandbox, 'notice/push')).toEqual([])

  await press(item(days, '学党章 见行动'), '删除')
  await agree(page)
  await toasted(page, '删除成功！')
  await expect(item(days, '学党章')).toHaveCount(0)
})

test('a notice whose whole text comes late takes it, and keeps what was typed meanwhile', async ({
  page,
  signIn,
  openPage,
}) => {
  await signIn(ADMINISTRATOR)
  let release = () => {}
  const typed = new Promise<void>((resolve) => (release = resolve))
  await page.route(/themeparty\/detail/, (route) => typed.then(() => route.continue()))
  const item = {
    Guid: RUNNING,
    ThemeTitle: '',
    Themedesc: '本月…',
    ThemeType: 0,
    ActiveStatus: 1,
    StartTime: 0,
    EndTime: 0,
  }
  await openPage('party/ztdr/ztdr_notice_publish_parent', { identify: 1, item })
  await page.getByLabel('活动主题').fill('志愿服务日')
  release()
  await expect(page.getByRole('textbox', { name: '活动内容' })).toContainText('民主议事')
  await expect(page.getByLabel('活动主题')).toHaveValue('志愿服务日')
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
  await publish(page, 'ztdr_summary_publish_parent', '服务器异常')
  await sandbox.clearFaults()
  await page.getByRole('button', { name: /重试|重新/ }).click()
  await expect(page.getByRole('textbox', { name: '活动内容' })).toContainText('红军渡口')
  await expect(page.getByRole('switch')).toHaveCount(0)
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

test('a message about a theme day that is gone goes too', async ({ page, signIn, openPage, sandbox }) => {
  await signIn(MEMBER)
  await openPage('party/ztdr/ztdr_detail', { guid: 'gone', noticeGuid: 'message-1' })
  await expect(page.getByText('该信息已不存在')).toBeVisible()
  expect(await sent(sandbox, 'center/remove')).toMatchObject([{ MessageId: ['message-1'] }])
})

test("opened from outside, a member's list shows where they signed in and offers nothing", async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/ztdr/my_ztdr_parent', { myTag: true })
  await expect(button(page, '发布')).toBeVisible()
  await expect(item(view(page, 'my_ztdr_list'), COMING).getByRole('button')).toHaveText(['编辑', '删除'])

  const [{ UserGloabId } = {}] = await sent(sandbox, 'personal/join')
  await openPage('party/ztdr/my_ztdr_parent', { resource: 'wap', userGlobalId: String(UserGloabId) })
  await expect(view(page, 'my_ztdr_list')).toContainText('没有更多数据了')
  await expect(view(page, 'my_ztdr_list').getByRole('button')).toHaveCount(0)
  expect((await sent(sandbox, 'personal/join')).map(({ DataType }) => DataType)).toEqual(['-1', '1'])
})

test('a member comments, and can delete only what they wrote', async ({ page, signIn, openPage }) => {
  await signIn(MEMBER)
  await openPage('party/ztdr/ztdr_comment_parent', { guid: SUMMED_UP })
  await page.getByPlaceholder('说点什么...').fill('很受教育')
  await tap(page, '发布')
  await expect(page.getByRole('listitem')).toHaveText([/李明辉很受教育/, /下次还参加/])
  await expect(page.getByText('没有更多数据了')).toBeVisible()
  await tap(page, '删除')
  await agree(page)
  await expect(page.getByRole('listitem')).toHaveText([/下次还参加/])
})

test('a summary is shared as a link to the share site', async ({ page, signIn, openPage }) => {
  await signIn(MEMBER)
  await page.addInitScript(() => (navigator.share = async ({ url = '' } = {}) => void (document.title = url)))
  await openPage('party/ztdr/ztdr_detail', { guid: SUMMED_UP })
  await tap(page, '分享')
  await tap(page, '微信好友')
  await expect(page).toHaveTitle(
    RegExp(`/share-site/share/ztdr/detail.html.guid=${SUMMED_UP}&region=360800$`),
  )
})
