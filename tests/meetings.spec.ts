/*
 * Browser tests of a branch's meetings, from the notice through leave and sign-in to the minutes,
 * the archive and the comments. A test opens a page as an administrator, a member or a teacher,
 * acts on it, and compares the screen, the phone's storage and the requests that reached the
 * sandbox. Where two people work at once, a second phone uses the same sandbox, and the order in
 * which the two open and save their forms is the point of the test. Faults are set before the
 * request they should hit; those without a limit of times are cleared before the step that must
 * succeed.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { RIVER } from '../sandbox/seed/branches'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, handOver, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, TEACHER } from './people'
import { noted, putAway, store, timeOf } from './phone'
import {
  answer,
  button,
  dialog,
  leave,
  listItem,
  pressBack,
  readCode,
  shownIn,
  site,
  tab,
  tap,
  toTab,
  toasted,
} from './screen'
import { SYSTEM_ERROR, failOnce, lastSent, loseAnswer, refuseOnce, sent } from './services'

const HOUR = 3_600_000

// The sandbox's meetings, by their place in its plan.
const [SOON, IN_TWO_DAYS, JUST_OVER, LESSON, RUNNING, LESSON_OVER, ARCHIVED] = [0, 1, 2, 3, 8, 9, 11].map(
  (order) => guid(`meeting ${RIVER} ${order}`),
)

const named = shownIn('kivo/party/shyk/')
/**
 * The page is a parameter because some tests look at the detail on two phones.
 */
const detail = (page: Page) => named(page, 'shyk_detail')

/**
 * The title is checked while the question is still open, as answering it closes the dialog. The
 * question's text is passed on, so a different question fails the test.
 */
async function agree(page: Page, question: string) {
  await expect(dialog(page)).toHaveAccessibleName('墨如先锋提示')
  await answer(page, question)
}

test('a notice goes out with its people and poster; its draft and its push both outlast a failure', async ({
  page,
  openAs,
  sandbox,
  setTime,
}) => {
  // The times picked below have no date, so they fall on this day: 10时 and 00分 go out as
  // 2026-05-09 10:00.
  await setTime('2026-05-09T08:00')
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/first_parent')
  await tap(page, '发布会议')

  // A title with angle brackets gets the same refusal as an empty one. The next title's leading
  // space is allowed and must reach the service unchanged.
  await page.getByLabel('会议主题').fill('a<b>c')
  await tap(page, '发布')
  await toasted(page, '会议主题不能为空且不能含有特殊字符')
  await page.getByLabel('会议主题').fill(' 商议夏收安排')
  await tap(page, '会议封面')
  await toasted(page, '请先选择会议类型')
  await pick(page, '会议类型', '党小组会')
  await tap(page, '更换模板')
  await tap(page, '海报2')
  // Of the 35 characters the field keeps 30, which is what the request below has to contain.
  await page.getByLabel('会议地点').fill('村'.repeat(35))
  await toasted(page, '会议地点不能超过30个字符')
  await pick(page, '开始时间', '10时', '00分')
  // An end equal to the start is refused as well: 10:00 isn't later than 10:00, but 11:00 is.
  await pick(page, '结束时间', '10时', '00分')
  await toasted(page, '结束时间必须大于开始时间！')
  await pick(page, '结束时间', '11时', '00分')

  await page.getByRole('button', { name: '应参会人员' }).click()
  await tap(page, '完成')
  await toasted(page, '请选择参会人员')
  await page.getByRole('checkbox', { name: '曾慧敏' }).check()
  // Select-all is used while the search narrows the list to 李明辉. The tick set before the search
  // must survive it, so the request ends up with exactly two people.
  await page.getByPlaceholder('搜索姓名').fill('明辉')
  await page.getByRole('checkbox', { name: '全选' }).check()
  await tap(page, '完成')
  await expect(named(page, 'select_person')).toHaveCount(0)
  await leave(named(page, 'shyk_notice_publish'))

  // The reload empties the page's memory, so the names shown on the button afterwards can come
  // only from the stored draft.
  await page.reload()
  // Just the push fails. The notice itself is accepted, so the user is told of success and the
  // push has to wait for another chance.
  await sandbox.fault('notice/push', { status: 500 })
  await tap(page, '发布会议')
  await expect(page.getByRole('button', { name: '应参会人员' })).toContainText('李明辉、曾慧敏')
  await tap(page, '发布')
  await toasted(page, '发布成功')
  await expect(tab(page, '未开始')).toHaveText('未开始(5)')
  await expect(listItem(page, '商议夏收安排')).toContainText('2026年5月9日 10:00-11:00')
  expect(await sent(sandbox, 'v3/post/notice')).toMatchObject([
    {
      NoticeEntity: {
        MeetingType: '102',
        ThemeTitle: ' 商议夏收安排',
        MeetingAddress: '村'.repeat(30),
        MeetingStatus: 1,
        StartTime: '2026-05-09 10:00',
        ThemePic: expect.stringMatching(/^\/.*\/template\/shyk-mb4\.png$/),
      },
      MemberList: [
        { GloabId: 'M5001', IsFlow: 0 },
        { Name: '曾慧敏', IsFlow: 1 },
      ],
    },
  ])
  // A new notice has no Guid yet, so the key of its draft ends in the word undefined. Publishing
  // must remove that draft.
  expect(await noted(page, 'shyk_notic_publish_draft_undefined')).toBeNull()
  await expect.poll(() => sent(sandbox, 'notice/push')).toHaveLength(1)
  // The waiting push is kept without the Token. The check also fails if nothing is stored, since
  // toContain doesn't accept null.
  expect(await noted(page, 'shykSameToNotice')).not.toContain('Token')

  await sandbox.clearFaults()
  await page.reload()
  await expect.poll(() => noted(page, 'shykSameToNotice')).toBeNull()
  // The first push is the failed one and is skipped. An empty rest proves that the restart sent it
  // once more and not several times.
  const [, again, ...more] = await sent(sandbox, 'notice/push')
  expect(more).toEqual([])
  expect(again).toMatchObject({
    ForeignType: 1,
    UserList: [{ UserName: '李明辉' }, { UserGuid: '', UserName: '曾慧敏' }],
  })
})

test('a notice is changed whole before the meeting, in title and place only once it runs', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS })
  await expect(detail(page)).toContainText('参会人员15人')
  // The form needs the list of members. When that request is refused, an error with a reload
  // button takes the form's place, and the reload must then bring the complete form.
  await refuseOnce(sandbox, 'meeting/member/list', '繁忙', 500)
  await tap(page, '编辑')
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  await tap(page, '重新加载')
  await page.getByRole('button', { name: '应参会人员' }).click()
  await expect(page.getByRole('checkbox', { name: '曾慧敏' })).not.toBeChecked()
  // One person fewer turns the 15 participants into 14, which the detail has to show after the
  // save.
  await page.getByRole('checkbox', { name: '李明辉' }).uncheck()
  await tap(page, '完成')
  await tap(page, '发布')
  await toasted(page, '修改成功')
  await expect(detail(page)).toContainText('参会人员14人')

  await openPage('kivo/party/shyk/shyk_detail', { guid: RUNNING })
  await tap(page, '编辑')
  await page.getByLabel('会议主题').fill('部署防火巡查')
  // Once the meeting runs, these four can't be opened and the poster can't be swapped, which
  // leaves title and place to change.
  for (const name of ['会议类型', '开始时间', '结束时间', '应参会人员'])
    await expect(page.getByRole('button', { name })).toBeDisabled()
  await expect(page.getByText('更换模板')).toHaveCount(0)
  await tap(page, '发布')
  await expect(detail(page).getByRole('heading', { name: '部署防火巡查' })).toBeVisible()
  // Index 1 is the second save of this test, the one for the running meeting. Its members were not
  // touched, yet they have to be sent along, each with just the fields checked here.
  const { MemberList } = (await sent(sandbox, 'v3/post/notice'))[1] as { MemberList: object[] }
  expect(Object.keys(MemberList[4]!).sort()).toEqual(['GloabId', 'HeadImages', 'IsOld', 'Name'])
  // Neither of the two edits may push a message to the participants.
  expect(await sent(sandbox, 'notice/push')).toEqual([])
})

test.describe('on a phone abroad', () => {
  // In December New York is 13 hours behind China: 10:00 on the 28th in China is 21:00 on the 27th
  // there. A form that used the phone's zone would show and send the wrong day.
  test.use({ timezoneId: 'America/New_York' })

  test("a meeting keeps its times in China through an edit, and takes those picked as China's", async ({
    page,
    openAs,
    sandbox,
  }) => {
    // Waits until the form has its data, makes the change if there is one, and returns the notice
    // as it was sent. Without an argument it saves the form untouched.
    const edit = async (change = async () => {}) => {
      await tap(page, '编辑')
      await expect(page.getByLabel('会议主题')).not.toHaveValue('')
      await change()
      await tap(page, '发布')
      await toasted(page, '修改成功')
      return (await lastSent(sandbox, 'v3/post/notice')).NoticeEntity
    }
    await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS })
    expect(await edit()).toMatchObject({ StartTime: '2026-12-28 10:00', EndTime: '2026-12-28 12:00' })
    // Read as New York time, 23:30 on the 26th would be 12:30 on the 27th in China. The request
    // must carry the picked digits, and the end on the 28th must stay.
    const toToday = () => pick(page, '开始时间', '26日', '23时', '30分')
    expect(await edit(toToday)).toMatchObject({ StartTime: '2026-12-26 23:30', EndTime: '2026-12-28 12:00' })
    await expect(detail(page)).toContainText('12月26日 23:30')
  })
})

test('a guest whom a colleague has invited stays invited, also when the list of guests fails', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  const choosePeople = (phone: Page) => phone.getByRole('button', { name: '应参会人员' }).click()
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/first_parent')
  // The list has to be loaded before the colleague saves, so that the edit further down starts
  // from a list older than that save.
  await expect(listItem(page, '帮扶名单')).toBeVisible()

  const other = await otherPhone(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS })
  await tap(other, '编辑')
  await choosePeople(other)
  await other.getByRole('checkbox', { name: '曾慧敏' }).check()
  await tap(other, '完成')
  await tap(other, '发布')
  await toasted(other, '修改成功')

  // The chooser can't show the invited guest now. Saving a change to other people must not drop
  // her just because her row is missing.
  await sandbox.fault('inflow/list', { status: 500 })
  await tap(listItem(page, '帮扶名单'), '编辑')
  await choosePeople(page)
  await page.getByRole('checkbox', { name: '李明辉' }).uncheck()
  await tap(page, '完成')
  await tap(page, '发布')
  await toasted(page, '修改成功')
  async function invited() {
    const { MemberList } = await lastSent(sandbox, 'v3/post/notice')
    return (MemberList as { Name: string }[]).map(({ Name }) => Name)
  }
  // The colleague's guest raised 15 people to 16, and taking out 李明辉 makes 15 again.
  expect(await invited()).toHaveLength(15)
  expect(await invited()).toContain('曾慧敏')

  // This form is opened before the colleague ticks 李明辉 again, and only its place is changed. The
  // untouched list of people must therefore follow the colleague's newer one.
  await tap(listItem(page, '帮扶名单'), '编辑')
  await page.getByLabel('会议地点').fill('村委会')
  await tap(other, '编辑')
  await choosePeople(other)
  await other.getByRole('checkbox', { name: '李明辉' }).check()
  await tap(other, '完成')
  await tap(other, '发布')
  // The colleague's form closes once the save is through. Publishing on the first phone before
  // that would turn the order of the two saves around.
  await expect(named(other, 'shyk_notice_publish')).toHaveCount(0)
  await tap(page, '发布')
  await expect(listItem(page, '帮扶名单')).toContainText('村委会')
  // 15 people and the one whom the colleague ticked again make 16, although this form was opened
  // with 15.
  expect(await invited()).toHaveLength(16)
})

test("one person's new start never stands beside a colleague's new end", async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  // As a constant tuple the arguments can be spread into both calls, so the two phones are sure to
  // open the same meeting.
  const meeting = [ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS }] as const
  await openAs(...meeting)
  const colleague = await otherPhone(...meeting)
  // Both forms are open before either is saved, so each begins with 10:00 to 12:00.
  for (const phone of [page, colleague]) await tap(phone, '编辑')
  await pick(page, '开始时间', '11时', '30分')
  await pick(colleague, '结束时间', '11时')
  await colleague.getByLabel('会议地点').fill('村史馆')
  await tap(colleague, '发布')
  await toasted(colleague, '修改成功')
  await tap(page, '发布')
  await toasted(page, '修改成功')
  // Merged field by field, the meeting would start at 11:30 and end at 11:00. Start and end
  // therefore count as one entry and come together from the later save, while the place, untouched
  // there, comes from the colleague.
  expect(await lastSent(sandbox, 'v3/post/notice')).toMatchObject({
    NoticeEntity: { StartTime: '2026-12-28 11:30', EndTime: '2026-12-28 12:00', MeetingAddress: '村史馆' },
  })
})

test('the choosers tick no namesake, and late guests undo nothing that the user did', async ({
  page,
  signIn,
  openPage,
}) => {
  await signIn(ADMINISTRATOR)
  // The promise runs its function at once, so letGuestsCome is the real release before anything
  // calls it. The empty function merely gives the variable a value and a type to begin with.
  let letGuestsCome = () => {}
  const held = new Promise<void>((resolve) => (letGuestsCome = resolve))
  await page.route('**/inflow/list*', (route) => held.then(() => route.continue()))
  // Three cases: an id that the list knows, an id that it doesn't know for a name that it does,
  // and a name without an id.
  const personNames = [
    { GloabId: 'M5001', Name: '李明辉' },
    { GloabId: 'elsewhere', Name: '张国强' },
    { GloabId: '', Name: '曾慧敏' },
  ]
  await openPage('kivo/party/shyk/select_person', { personNames })
  const ticked = () =>
    page
      .getByRole('checkbox', { checked: true })
      .evaluateAll((boxes) => boxes.map(({ ariaLabel }) => ariaLabel))
  await expect.poll(ticked).toEqual(['李明辉', '张国强', '曾慧敏'])
  // The id 'elsewhere' fits nobody in the list, so this 张国强 gets a row of his own and the listed
  // namesake stays unticked.
  await expect(page.getByRole('checkbox', { name: '张国强' })).toHaveCount(2)
  await page.getByRole('checkbox', { name: '李明辉' }).uncheck()
  // The tick was taken away while the guests were still on their way, so a selection rebuilt from
  // the given names would wrongly bring it back.
  letGuestsCome()
  await expect(page.getByText('流入党员')).not.toHaveCount(0)
  // Without an id she is matched by name: the arriving guest takes over her row and her tick and
  // doesn't appear a second time.
  await expect(page.getByRole('checkbox', { name: '曾慧敏' })).toHaveCount(1)
  expect(await ticked()).toEqual(['曾慧敏', '张国强'])

  const UserGuid = ''
  await openPage('party/ztdr/select_person', {
    personNames: [{ UserGloabId: 'elsewhere', UserName: '钱多多', UserGuid }],
  })
  await expect.poll(ticked).toEqual(['钱多多'])
  // Here the names come as one string joined by a mark. The ticks are read in the order of the
  // rows, so 李明辉 comes first although he is named second.
  await openPage('party/selector_personals', { personNames: '钱多多、李明辉' })
  await expect.poll(ticked).toEqual(['李明辉', '钱多多'])
})

test('a member asks for leave; it is refused once and granted the second time', async ({
  page,
  openAs,
  sandbox,
}) => {
  const title = '讨论困难家庭帮扶名单'
  await openAs(MEMBER, 'kivo/party/shyk/my_shyk_first_parent')
  await tap(listItem(page, title), '请假')
  await tap(page, '提交')
  await toasted(page, '请假类型不能为空！')
  await pick(page, '请假类型', '病假')
  // Of 501 characters 500 are kept; the request below shows that the last one was cut off.
  await page.getByLabel('请假事由', { exact: true }).fill('病'.repeat(501))
  await toasted(page, '请假事由长度不能大于500个字符')
  // The first attempt fails and the second tap sends the same entries again, so the form must stay
  // filled after the error.
  await failOnce(sandbox, 'apply/leave')
  await tap(page, '提交')
  await toasted(page, '网络出错，提交请假申请失败')
  await tap(page, '提交')
  await toasted(page, '提交请假申请成功')
  await expect(listItem(page, title)).toContainText('待审核')
  await expect(button(listItem(page, title), '请假')).toHaveCount(0)
  // Index 1 is the repeated request. Leaving out the Token allows toEqual, which would also notice
  // a field too many.
  expect((await sent(sandbox, 'apply/leave', { without: ['Token'] }))[1]).toEqual({
    Guid: IN_TWO_DAYS,
    Reason: '病'.repeat(500),
    LeaveType: '2',
  })

  // Signs the administrator in again each time, because the member uses the same page in between.
  // The label serves twice: it names the button and completes the question.
  async function decide(label: string) {
    await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS })
    await toTab(page, '请假')
    await expect(listItem(page, '李明辉')).toContainText('请假类型: 病假')
    await tap(listItem(page, '李明辉'), label)
    await agree(page, `是否${label}该请假申请？`)
  }
  await decide('拒绝')
  await expect(page.getByRole('heading', { name: '请假: 1人' })).toBeVisible()
  // A refused request doesn't count as leave. One other person is away, so 14 of 15 remain, which
  // is 93.3%, and 李明辉 must be among them again.
  await tap(page, '未签到 93.3% 14人')
  await expect(listItem(page, '李明辉')).toContainText('未签到')

  await openAs(MEMBER, 'kivo/party/shyk/shyk_detail', { guid: IN_TWO_DAYS })
  await tap(page, '请假')
  await pick(page, '请假类型', '病假')
  await page.getByLabel('请假事由', { exact: true }).fill('已附病历')
  await tap(page, '提交')
  await expect(detail(page).getByRole('status')).toHaveText('待审核')
  await toTab(page, '请假')
  // The applicant sees the tab with the requests but gets no button to approve one.
  await expect(button(page, '同意')).toHaveCount(0)

  await decide('同意')
  await expect(listItem(page, '李明辉')).toContainText('已同意')
  // Granting the second request moves the count from one person to two.
  await expect(page.getByRole('heading', { name: '请假: 2人' })).toBeVisible()
  expect((await sent(sandbox, 'audit/leave')).map(({ IsAudit }) => IsAudit)).toEqual([-1, 1])
})

test('an administrator who refuses her own leave may sign in to the running meeting', async ({
  page,
  openAs,
  advance,
}) => {
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: SOON })
  await tap(page, '请假')
  await pick(page, '请假类型', '病假')
  await page.getByLabel('请假事由', { exact: true }).fill('感冒')
  await tap(page, '提交')
  await expect(detail(page).getByRole('status')).toHaveText('待审核')
  // The meeting begins within this hour. The request must have been accepted before, which the
  // status 待审核 has just shown.
  await advance(HOUR)
  await toTab(page, '请假')
  await tap(listItem(page, '感冒'), '拒绝')
  await agree(page, '是否拒绝该请假申请？')
  // Refusing her request has to bring her own status back from 待审核, for the sign-in button depends
  // on it.
  await expect(detail(page).getByRole('status')).toHaveText('未签到')
  await expect(button(page, '我要签到')).toBeVisible()
})

test('a member who has moved to another branch can ask for its meetings', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  // Stored before the page opens, so that the page already finds the other branch when it builds
  // its menu.
  await store(page, 'local:user_cache_passparty_orgid', 'elsewhere')
  await openPage('kivo/party/shyk/party_first_parent', { flowBranchId: 'elsewhere' })
  await tap(page, '本支部')
  await page.getByRole('menuitem', { name: '流入支部' }).click()
  // The list is also requested before the choice in the menu, so the latest request is polled
  // until it is the one for the other branch.
  await expect
    .poll(async () => (await sent(sandbox, 'v3/get/notice/list')).at(-1))
    .toMatchObject({ OrganizGloabId: 'elsewhere', RangeType: 1 })
})

test('people sign in by the code that an administrator shows, and she signs in for an old member', async ({
  page,
  openAs,
  openPage,
  sandbox,
  baseURL,
}) => {
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: SOON })
  // The refusal comes with HTTP status 200, so the app must judge by the body, show its message
  // and leave the button for another try.
  await refuseOnce(sandbox, 'v3/post/sign', '不在签到时间内', 200)
  await tap(page, '我要签到')
  await toasted(page, '不在签到时间内')
  await tap(page, '我要签到')
  await page.getByRole('alertdialog', { name: '签到成功' }).getByRole('button').click()
  await expect(detail(page).getByRole('status')).toHaveText('已签到')
  await expect(button(page, '我要签到')).toHaveCount(0)
  await tap(listItem(page, '张国强(老年党员)'), '代签')
  await page.getByRole('alertdialog', { name: '代签成功' }).getByRole('button').click()
  // The administrator and the old member make 2 of 15, which is 13.3%.
  await expect(button(page, '已签到 13.3% 2人')).toBeVisible()
  expect(await sent(sandbox, 'supplement/sign')).toMatchObject([{ GloabId: 'M5006', SignFlag: '3' }])
  // Two people were signed in, but points are asked for once: signing in for somebody else earns
  // none.
  expect(await sent(sandbox, 'earn/integral')).toMatchObject([{ TaskCode: 'task_005' }])

  await tap(page, '签到二维码')
  const base = `${new URL(baseURL!).origin}/sandbox`
  // The address at the end is encoded because it stands inside another address, where its colon
  // and slashes would otherwise appear bare.
  expect(await readCode(named(page, 'detail_qrcode').getByRole('img'))).toBe(
    `${base}/scan/#/moru?NoDecode&1004&${SOON}&${encodeURIComponent(`${base}/party-branch-own`)}`,
  )
  // The wait starts before the tap, as a download that begins at once would otherwise be missed.
  // Awaiting it here would block the test, since nothing has been tapped yet.
  const download = page.waitForEvent('download')
  await tap(page, '保存至相册')
  const saved = {
    name: (await download).suggestedFilename(),
    buffer: await readFile(await (await download).path()),
  }
  expect(saved.name).toBe('shyk_detail_qrcode.png')
  await leave(named(page, 'detail_qrcode'))
  await expect(detail(page)).toBeVisible()

  await openAs(MEMBER, 'public/scan_scan')
  // The picture saved by the administrator is handed over as a photo from the member's album, so
  // the saved file itself must be readable as a code.
  await handOver(page, /相册/, { ...saved, mimeType: 'image/png' })
  await expect(site(page).getByText('签到成功')).toBeVisible()
  // This sign-in must not use that path, yet the detail opened next has to show the member as
  // signed in.
  expect(await sent(sandbox, 'shyk/v1/post/sign')).toEqual([])
  await openPage('kivo/party/shyk/shyk_detail', { guid: SOON })
  await expect(detail(page).getByRole('status')).toHaveText('已签到')
  await expect(page.getByText('签到二维码')).toHaveCount(0)
})

// The same steps run for both kinds of event, with the count that each should show afterwards. For
// the meeting, 1 of 15 is 6.7%.
for (const [kind, path, id, count] of [
  ['meeting', 'kivo/party/shyk/shyk_detail', SOON, '已签到 6.7% 1人'],
  ['theme day', 'party/ztdr/ztdr_detail', guid(`theme day ${RIVER} 2`), '已签到:9人'],
] as const)
  test(`who signs in to a ${kind} while its code is shown stands in the page behind it`, async ({
    page,
    openAs,
    otherPhone,
  }) => {
    await openAs(ADMINISTRATOR, path, { guid: id, hideMask: true })
    await tap(page, '签到二维码')
    const other = await otherPhone(ADMINISTRATOR, path, { guid: id, hideMask: true })
    await tap(other, '我要签到')
    await tap(dialog(other), '确定')
    // The page behind the code was loaded before the other phone signed in, so it shows the right
    // count only if it is brought up to date on the way back.
    await pressBack(page)
    await expect(page.getByText(count)).toBeVisible()
  })

test('minutes go from a draft to the archive, where nobody changes them', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  const title = '我为群众办实事'
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/first_parent', { isIndex: 1 })
  await expect(tab(page, '未发纪要(3)')).toHaveAttribute('aria-selected', 'true')

  // A form whose data failed to load leaves no draft.
  await failOnce(sandbox, 'notice/detail')
  await tap(listItem(page, title), '发纪要')
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  await pressBack(page)
  // The button still says 发纪要. Had the failed form left a draft, it would say 纪要草稿 and this tap
  // would find nothing.
  await tap(listItem(page, title), '发纪要')
  await tap(page, '发布')
  await toasted(page, '党小组名称不能为空')
  await page.getByLabel('小组名称').fill('第二党小组')
  await page.getByLabel('小组组长').fill('马春花')
  // Surplus spaces before, between and after the names must not turn into observers: the request
  // has to contain exactly two.
  await page.getByLabel('列席人员').fill(' 高建平  陈思雨 ')
  // Spaces alone count as no content.
  await page.getByRole('textbox', { name: '会议主要内容' }).fill('   ')
  await tap(page, '发布')
  await toasted(page, '会议内容不能为空')
  await page.getByRole('textbox', { name: '会议主要内容' }).fill('交流了六件实事')
  await page.getByRole('textbox', { name: '会议决定' }).fill('月底前办完')
  await expect(button(page, /^清空/)).toHaveCount(0)
  await tap(page, '发布')
  await toasted(page, '现场照片不能为空')
  await addPhoto(page)
  await expect(button(page, '查看图片1')).toBeVisible()
  await tap(page, '存为草稿')
  await toasted(page, '保存草稿成功')

  // The new label of the button shows that the list knows of the draft. The photo must come back
  // with it, since publishing was refused without one.
  await tap(listItem(page, title), '纪要草稿')
  await expect(button(page, '查看图片1')).toBeVisible()
  await tap(page, '发布')
  await toasted(page, '发布成功')
  await toTab(page, '已完成(6)')
  expect(await sent(sandbox, 'meetingsummary')).toMatchObject([
    {
      ShykPartyMeeting: {
        NoticeGuid: JUST_OVER,
        GroupLeader: '马春花',
        MeetingScope: '1',
        FileList: [{ FileType: '102' }],
      },
      ShykObserverList: [{ Observer: '高建平' }, { Observer: '陈思雨' }],
    },
  ])
  // Once published, the draft has to go, or the list would go on offering it in place of the edit
  // button.
  expect(await noted(page, `shyk_summary_draft_${JUST_OVER}`)).toBeNull()
  await expect(button(listItem(page, title), '编辑')).toBeVisible()
  await expect(button(listItem(page, title), '纪要草稿')).toHaveCount(0)

  await listItem(page, title).getByRole('heading').click()
  await expect(detail(page)).toContainText('交流了六件实事')
  await expect(detail(page)).toContainText('应参会人数:15人')
  await toTab(page, '会议决定')

  // When the observers can't be loaded, an edit doesn't remove them. It asks before it drops changes.
  await sandbox.fault('observer/list', { status: 500 })
  // The form must not open with an empty field for the observers, because saving it would remove
  // them.
  await tap(detail(page), '编辑')
  await expect(page.getByText(SYSTEM_ERROR).last()).toBeVisible()
  await sandbox.clearFaults()
  await tap(page, '重新加载')
  // The names were typed with two spaces and come back with one: the field is rebuilt from the two
  // stored entries.
  await expect(page.getByLabel('列席人员')).toHaveValue('高建平 陈思雨')
  await pressBack(page)
  // The form before was closed without a change, so no question stands in the way of this tap.
  await tap(detail(page), '编辑')
  await page.getByRole('textbox', { name: '会议决定' }).fill('下周办完')
  // Changes to published minutes are not kept as a draft. That is why the back press asks, and 取消
  // returns to the form with the new text still in it.
  expect(await noted(page, `shyk_summary_draft_${JUST_OVER}`)).toBeNull()
  await pressBack(page)
  await tap(page, '取消')
  await tap(page, '发布')
  await toasted(page, '修改成功')
  // The minutes load again, and the reader is still where they were.
  await expect(detail(page)).toContainText('下周办完')

  // Moves the sandbox 61 days past the phone's present time. After that even the administrator
  // finds no button to edit or delete.
  await sandbox.clock((await timeOf(page)) + 61 * 24 * HOUR)
  await openPage('kivo/party/shyk/shyk_detail', { guid: JUST_OVER })
  await toTab(page, '签到情况')
  await expect(detail(page)).toContainText('高建平、陈思雨')
  await expect(button(page, /^(编辑|删除|发纪要)$/)).toHaveCount(0)
})

const draftOf = (page: Page, meeting?: string) => noted(page, `shyk_summary_draft_${meeting}`)

test('a draft begins with the first entry, and takes back nothing that others have corrected', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
  advance,
}) => {
  const lesson = listItem(page, '学党章')
  const content = page.getByRole('textbox', { name: '会议主要内容' })
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/first_parent', { isIndex: 1 })
  await tap(lesson, '发纪要')
  // The form has to be there before it is left, or the missing draft would prove nothing.
  await expect(content).toBeVisible()
  await pressBack(page)
  await expect(button(lesson, '发纪要')).toBeVisible()
  expect(await draftOf(page, LESSON_OVER)).toBeNull()
  await tap(lesson, '发纪要')
  await content.fill('讨论热烈')
  await pressBack(page)

  const other = await otherPhone(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: LESSON_OVER })
  // Changes title and place on the other phone. The wait for the new heading makes sure that the
  // service has them before the first phone goes on.
  async function correct(title: string, place: string) {
    await tap(other, '编辑')
    await other.getByLabel('会议主题').fill(title)
    await other.getByLabel('会议地点').fill(place)
    await tap(other, '发布')
    await expect(detail(other).getByRole('heading', { name: title })).toBeVisible()
  }
  await correct('党课：学党章', '村小学')
  // The draft was written under the old title. Fields that the user didn't touch follow the
  // service, while the content comes from the draft.
  await tap(lesson, '纪要草稿')
  await expect(page.getByLabel('会议主题')).toHaveValue('党课：学党章')
  await expect(page.getByLabel('会议地点')).toHaveValue('村小学')
  await expect(content).toHaveText('讨论热烈')

  // From here on the place is the user's own entry. The next correction may therefore change the
  // title in the open form, but not the place.
  await page.getByLabel('会议地点').fill('村小学礼堂')
  await correct('党课：学党章守党规', '文化广场')
  await putAway(page, true)
  // After six minutes in the background the open form fetches the meeting again, without being
  // closed.
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect(page.getByLabel('会议主题')).toHaveValue('党课：学党章守党规')
  await expect(page.getByLabel('会议地点')).toHaveValue('村小学礼堂')
  await expect(content).toHaveText('讨论热烈')
  await pressBack(page)

  // The user's own text must stay within reach when the meeting itself can't be loaded.
  await sandbox.fault('notice/detail', { status: 500 })
  await tap(lesson, '纪要草稿')
  await expect(content).toHaveText('讨论热烈')
  await pressBack(page)
  await sandbox.clearFaults()

  // A draft of an earlier version, which knew fewer fields.
  const older = { ShykPartyMeeting: { MeetingContent: '讨论热烈' } }
  await store(page, `cache:user_cache_shyk_summary_draft_${LESSON_OVER}`, JSON.stringify(older))
  // The older draft is written straight into storage, and the reload makes the app read it from
  // there.
  await page.reload()
  await tap(lesson, '纪要草稿')
  await expect(page.getByLabel('会议主题')).toHaveValue('党课：学党章守党规')
  await expect(content).toHaveText('讨论热烈')
  // The missing photo is the first complaint, so the fields that the older draft lacks were filled
  // in and passed the checks before it.
  await tap(page, '发布')
  await toasted(page, '现场照片不能为空')
})

test("a colleague's minutes are never replaced unseen", async ({ page, openAs, otherPhone, sandbox }) => {
  // Fills in the minutes up to the point of publishing and waits for the photo. The decision is
  // entered for 冬季防火 alone.
  async function write(phone: Page, title: string, text: string) {
    await tap(listItem(phone, title), '发纪要')
    for (const name of ['会议主要内容', '会议决定'])
      if (name === '会议主要内容' || title === '冬季防火')
        await phone.getByRole('textbox', { name }).fill(text)
    await addPhoto(phone)
    await expect(button(phone, '查看图片1')).toBeVisible()
  }
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/first_parent', { isIndex: 1 })
  const other = await otherPhone(ADMINISTRATOR, 'kivo/party/shyk/first_parent', { isIndex: 1 })
  // This list is loaded before the colleague publishes, so it still offers minutes for meetings
  // that will have them by then.
  await expect(tab(page, '未发纪要(3)')).toHaveAttribute('aria-selected', 'true')
  // Two cases: for 学党章 the colleague publishes before the user opens the form, for 冬季防火 while the
  // user's form is already filled in.
  for (const title of ['学党章', '冬季防火']) {
    if (title === '冬季防火') await write(page, title, '我的记录')
    await write(other, title, '同事的记录')
    await tap(other, '发布')
    await toasted(other, '发布成功')
    if (title === '冬季防火') continue
    await tap(listItem(page, title), '发纪要')
    await expect(page.getByText('会议纪要已经发布')).toBeVisible()
    await pressBack(page)
    await expect(listItem(page, title)).toHaveCount(0)
    // The refused form has told the app of the colleague's minutes, so on the way back the card
    // leaves this tab and 3 becomes 2.
    await expect(tab(page, '未发纪要(2)')).toBeVisible()
  }

  const question = '会议纪要已经发布，确定要替换吗？'
  await tap(page, '发布')
  await answer(page, question, '取消')
  await expect(page.getByRole('textbox', { name: '会议决定' })).toHaveText('我的记录')
  // Both requests are the colleague's: after 取消 nothing of the user's may have been sent.
  expect(await sent(sandbox, 'meetingsummary')).toHaveLength(2)
  await pressBack(page)
  // The five finished meetings and the colleague's two make seven.
  await toTab(page, '已完成(7)')
  await tap(listItem(page, '冬季防火'), '纪要草稿')
  await expect(page.getByRole('textbox', { name: '会议决定' })).toHaveText('我的记录')

  // The minutes reach the service but its answer gets lost. The app can't know whether they were
  // stored, so it has to say so and not report a plain failure.
  await loseAnswer(page, 'meetingsummary')
  await tap(page, '发布')
  await answer(page, question)
  await answer(page, '内容可能已经提交。请先到会议列表查看，以免重复提交。')
  await pressBack(page)
  // They have arrived: a draft would say that they haven't.
  await expect(button(listItem(page, '冬季防火'), '编辑')).toBeVisible()
  await expect(button(listItem(page, '冬季防火'), '纪要草稿')).toHaveCount(0)
  await listItem(page, '冬季防火').getByRole('heading').click()
  await expect(detail(page)).toContainText('我的记录')
})

test('late answers undo nothing that was entered since', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'kivo/party/shyk/shyk_detail', { guid: SOON })
  await expect(button(listItem(page, '张国强(老年党员)'), '代签')).toBeVisible()
  // The app's next list of members will be held until letCome is called.
  let letCome = () => {}
  const held = new Promise<void>((resolve) => (letCome = resolve))
  await page.route(
    '**/meeting/member/list*',
    async (route) => {
      // Fetched before the wait, on purpose: the held answer shows the members as they were before
      // the leave is granted below. Had the request itself been held, its answer would already
      // include that.
      const response = await route.fetch()
      await held
      await route.fulfill({ response })
    },
    { times: 1 },
  )
  // The wait is set up before the tap that causes the request, so the answer can't slip by.
  const late = page.waitForResponse('**/meeting/member/list*')
  await tap(listItem(page, '张国强(老年党员)'), '代签')
  await page.getByRole('alertdialog', { name: '代签成功' }).getByRole('button').click()
  await expect(tab(page, '已签到')).toBeVisible()
  await toTab(page, '请假')
  await tap(listItem(page, '住院复查'), '同意')
  await agree(page, '是否同意该请假申请？')
  await expect(listItem(page, '住院复查')).toContainText('已同意')
  letCome()
  // The old answer has to be in completely before the checks, or they could pass simply because it
  // hadn't come yet.
  await (await late).finished()
  await toTab(page, '已签到')
  await expect(listItem(page, '张国强')).toBeVisible()
  await toTab(page, '请假')
  await expect(listItem(page, '住院复查')).toContainText('已同意')
})

test('counts and cards of all tabs follow a filter, a deletion and a restoration', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  // Takes the numbers in the order of the tabs. Given a list, toHaveText also checks that there
  // are exactly four tabs; the first number is the sum of the others, as 12 is 4, 3 and 5.
  const counts = (...numbers: number[]) =>
    expect(page.getByRole('tab')).toHaveText(
      ['全部', '未开始', '未发纪要', '已完成'].map((label, place) => `${label}(${numbers[place]})`),
    )
  await signIn(ADMINISTRATOR)
  await store(page, 'local:CURRENT_SHYK_TYPE', '101')
  await openPage('kivo/party/shyk/first_parent')
  await counts(12, 4, 3, 5)

  await toTab(page, '未开始')
  await refuseOnce(sandbox, 'delete/notice', '不行')
  // The first deletion is refused and must leave the card in place, or the second round would find
  // nothing to delete.
  for (const outcome of ['删除失败，请稍后再试', '删除成功']) {
    await tap(listItem(page, '帮扶名单'), '删除')
    await agree(page, '是否确定删除?')
    await toasted(page, outcome)
  }
  await counts(11, 3, 3, 5)
  await toTab(page, '全部')
  await expect(listItem(page, '帮扶名单')).toHaveCount(0)
  await listItem(page, '农业生产政策').getByRole('heading').click()
  // Deleting from the detail must also correct the list that lies behind it.
  await tap(detail(page), '删除')
  await agree(page, '是否确定删除?')
  await counts(10, 2, 3, 5)
  // The deletion goes through and only its answer is lost, so the card has to disappear and the
  // counts drop to 9 and 1.
  await loseAnswer(page, 'delete/notice')
  await tap(listItem(page, '春节走访慰问'), '删除')
  await agree(page, '是否确定删除?')
  await expect(listItem(page, '春节走访慰问')).toHaveCount(0)
  await counts(9, 1, 3, 5)

  await sandbox.fault('v3/get/notice/list', { status: 500 })
  await tap(page, '全部')
  await page.getByRole('menuitem', { name: '党课' }).click()
  await expect(button(page, '重新加载')).toBeVisible()
  // The cards of the former filter must not stay under the new one when its own list fails to
  // load.
  await expect(listItem(page, '我为群众办实事')).toHaveCount(0)
  await sandbox.clearFaults()
  await tap(page, '重新加载')
  await counts(3, 1, 1, 1)
  await toTab(page, '已完成')
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['党课：从身边小事做起'])

  await openPage('kivo/party/shyk/shyk_hsz_parent')
  await expect(listItem(page, '秋收互助')).toContainText('删除时间超过30天')
  await tap(listItem(page, '帮扶名单'), '恢复')
  await agree(page, '是否确定恢复?')
  await toasted(page, '恢复成功')
  await expect(listItem(page, '帮扶名单')).toHaveCount(0)
  await openPage('kivo/party/shyk/first_parent')
  // The restored meeting is back among those not yet begun: 9 becomes 10 and 1 becomes 2. The
  // filter for lessons no longer applies.
  await counts(10, 2, 3, 5)
})

test("a member's likes and requests show in every tab, and the phone's clock decides nothing", async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  const lesson = listItem(page, '从身边小事做起')
  const like = button(lesson, '点赞')
  await signIn(MEMBER)
  // The phone now runs two days ahead of the sandbox, so buttons chosen by the phone's clock could
  // differ from those that the service's time calls for.
  await page.clock.setSystemTime((await timeOf(page)) + 48 * HOUR)
  await openPage('kivo/party/shyk/party_first_parent')
  // The first button is the card's heading. Asking for leave is therefore the sole action offered.
  await expect(listItem(page, '农业生产政策').getByRole('button')).toHaveText([/农业/, '请假'])
  await expect(listItem(page, '冬季防火').getByRole('button')).toHaveCount(1)

  await toTab(page, '党课(3)')
  await like.click()
  await expect(like).toHaveText('5')
  await tap(lesson, '补签')
  await page.getByLabel('补签原因', { exact: true }).fill(' 忘带手机 ')
  await tap(page, '提交')
  await toasted(page, '提交补签申请成功')
  await toTab(page, '全部')
  // The like was given in another tab, so the same card has to be up to date here as well.
  await expect(like).toHaveAttribute('aria-pressed', 'true')
  await expect(button(lesson, '补签')).toHaveCount(0)

  await lesson.getByRole('heading').click()
  await expect(detail(page).getByRole('tab')).toHaveText(['会议内容', '现场照片', '签到情况'])
  // This second tap takes the like back, so 5 becomes 4, first in the detail and then in the list
  // behind it.
  await tap(detail(page), '点赞')
  await expect(button(detail(page), '点赞')).toHaveText('4')
  await pressBack(page)
  await expect(like).toHaveText('4')
  await expect(lesson.getByRole('img', { name: '浏览40次' })).toBeVisible()
  expect((await sent(sandbox, 'post/likes')).map(({ OpTypeId }) => OpTypeId)).toEqual([0, 1])
  // The like earned points once; taking it back and asking for a late sign-in earned none.
  expect(await sent(sandbox, 'earn/integral')).toMatchObject([{ TaskCode: 'task_004' }])
  // A late sign-in is asked for through the same service as leave, told apart by a LeaveType of
  // -1. The spaces around the reason are removed.
  expect(await sent(sandbox, 'apply/leave', { without: ['Token'] })).toEqual([
    { Guid: LESSON, Reason: '忘带手机', LeaveType: -1 },
  ])
})

test('the detail offers only what its reader may do, and removes the message of a meeting that is gone', async ({
  page,
  openAs,
  signIn,
  openPage,
  sandbox,
}) => {
  const offered = button(page, /^(编辑|删除|发纪要|点赞|代签|签到二维码)$/)
  await signIn(ADMINISTRATOR)
  // The same administrator gets buttons elsewhere, so it must be these extras that take them away.
  for (const extras of [
    { guid: LESSON, wapResource: 'wap' },
    { guid: RUNNING, isMyshyk: true },
  ]) {
    await openPage('kivo/party/shyk/shyk_detail', extras)
    // Waits for the content first, since a page that is still loading has no buttons either.
    await expect(detail(page)).toContainText('应参会人数:15人')
    await expect(offered).toHaveCount(0)
  }

  const EntityT = {
    Guid: LESSON_OVER,
    ThemeTitle: '无纪要',
    MeetingType: 104,
    MeetingStatus: 3,
    IsPostMeeting: false,
    IsArchive: 0,
    LectureType: 5,
  }
  // The answer has no content and no number of likes, so the page has to fill the gaps itself. It
  // serves one request, and the next gets the sandbox's own answer.
  await sandbox.fault('notice/detail', { reply: { StateCode: '200', EntityT }, times: 1 })
  await openPage('kivo/party/shyk/shyk_detail', { guid: LESSON_OVER })
  await expect(detail(page)).toContainText('暂无会议内容')
  await expect(detail(page)).toContainText('党课形式:其他')
  // The names of the buttons are matched but their texts compared: the '0' is the like button,
  // which shows its count.
  await expect(offered).toHaveText(['删除', '编辑', '0', '发纪要'])

  for (const noticeGuid of ['', 'message-1']) {
    await openPage('kivo/party/shyk/shyk_detail', { guid: 'gone', noticeGuid })
    await expect(page.getByText('会议通知记录不存在')).toBeVisible()
  }
  // The two openings together lead to a single removal, the one for 'message-1'.
  expect(await sent(sandbox, 'center/remove', { without: ['Token'] })).toEqual([
    { UserId: 'M5005', MessageId: ['message-1'] },
  ])

  // The service refuses a reader from another branch, and its reason has to be shown in place of
  // the meeting.
  await openAs(TEACHER, 'kivo/party/shyk/shyk_detail', { guid: ARCHIVED })
  await expect(page.getByText('无权访问其他支部的数据')).toBeVisible()
})

test('a member comments, and deletes only their own comment', async ({ page, openAs, sandbox }) => {
  await openAs(MEMBER, 'kivo/party/shyk/shyk_comment_parent', { guid: LESSON })
  await page.getByLabel('评论').fill('  ')
  await tap(page, '发布')
  await toasted(page, '评论内容不能为空')
  await page.getByLabel('评论').fill(' 讲得实在')
  await tap(page, '返回')
  // Going back with an unsent comment asks first, and 取消 keeps the text, which the next tap then
  // publishes.
  await tap(dialog(page), '取消')
  await tap(page, '发布')
  await expect(page.getByRole('listitem')).toHaveCount(3)
  await expect(page.getByLabel('评论')).toHaveValue('')
  await tap(page, '删除')
  await agree(page, '是否确定删除?')
  await expect(page.getByRole('listitem')).toHaveCount(2)
  // Two comments remain and neither can be deleted, so the button belonged to the member's own
  // one.
  await expect(button(page, '删除')).toHaveCount(0)
  // The leading space of the comment is sent as typed, although a comment of nothing but spaces is
  // refused.
  expect(await sent(sandbox, 'put/discuss')).toMatchObject([
    { NoticeGuid: LESSON, DiscussDesc: ' 讲得实在', FileEntityList: [] },
  ])
  expect(await sent(sandbox, 'earn/integral')).toMatchObject([{ TaskCode: 'task_002' }])
})
