/*
 * Follows meetings from the notice to the minutes: notices are published, changed and deleted,
 * people sign in by code, for others or by position, and minutes are written from a notice. The
 * helpers find the cards, the notice's detail and the button that publishes. Several journeys use
 * a second phone on the same sandbox, so that one screen becomes outdated while the other acts.
 * After the screens have been checked, the requests recorded by the sandbox show what was really
 * sent. The tests at the end stand in a group of their own because they need a position.
 */
import type { Page } from '@playwright/test'
import { field, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COMMITTEE, MEMBER } from './people'
import { IN_TOWN, putAway } from './phone'
import { answer, button, dialog, fromMenu, pressBack, readCode, shown, tap, toasted } from './screen'
import { neverSet, refuseOnce, sent } from './services'

const COMING = 'notice-101-0'

/**
 * Screens that are covered may hold cards with the same title, so only visible ones count.
 */
const card = (page: Page, title: string) =>
  page.getByRole('listitem').filter({ hasText: title, visible: true })
const detail = (page: Page) => shown(page, 'party/threeLesson/meeting_notice_detail')
/**
 * More than one button may bear this name; the last in the document is pressed. On a list the same
 * button leads to the form, and on the form it sends.
 */
const send = (page: Page) => button(page, '发布').last().click()

test('a notice is changed, its code signs people in, and it is deleted', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await neverSet(page, 'notice/infor/guid', 'Guid')
  await openAs(ADMINISTRATOR, 'party/threeLesson/meeting_first_parent')
  await card(page, '为民办实事项目').click()
  await expect(detail(page)).toContainText('已签到人员(3/')
  await tap(page, '签到二维码')
  // Opening the code also signs the administrator in, and the dialog about it has to be closed
  // before the code can be read.
  await page.getByRole('alertdialog', { name: '签到成功' }).getByRole('button').click()
  expect(await readCode(page.getByRole('img', { name: '签到二维码' }))).toMatch(
    /#\/moru\?shykrandom=notice-101-0$/,
  )
  await pressBack(page)
  await expect(detail(page)).toContainText('已签到人员(4/')
  // Opening the code a second time must not count again: 3 signed in at first, 4 with the
  // administrator, and 5 with the colleague on the other phone.
  await tap(page, '签到二维码')
  const other = await otherPhone(COMMITTEE, 'party/threeLesson/meeting_notice_detail', { Guid: COMING })
  await tap(other, '签到二维码')
  await expect(dialog(other)).toHaveAccessibleName('签到成功')
  await pressBack(page)
  await expect(detail(page)).toContainText('已签到人员(5/')

  await fromMenu(page, '更多', '修改')
  await page.getByRole('textbox', { name: '主题' }).fill('<b>植树')
  await send(page)
  await toasted(page, '主题不能为空且不能含有特殊字符')
  await page.getByRole('textbox', { name: '主题' }).fill('植树🌳')
  await page.getByLabel('地点').fill('后山🌳')
  await page.getByRole('radio', { name: '主题党日' }).check()
  await send(page)
  await expect(detail(page).getByRole('heading', { level: 1 })).toHaveText('植树🌳')
  // The list has exactly one entry, so the refused title with `<b>` was not sent. The same tree is
  // treated in three ways: in the title it becomes the character reference `&#127795;`, in the
  // position it stays, and in the address it is left out. The attachment goes along although
  // nobody touched it.
  expect(await sent(sandbox, 'modify/notice')).toMatchObject([
    {
      NoticeGuid: COMING,
      Optype: 'moru_message_themeof_party_day',
      NewsTitle: '植树&#127795;',
      NoticePosition: '后山🌳',
      NoticeAddress: '后山',
      AttachEntityList: [{ FileName: '冬季学习安排.pdf' }],
    },
  ])

  await fromMenu(page, '更多', '删除')
  await tap(dialog(page), '删除')
  await expect(detail(page)).toHaveCount(0)
  // With the deleted notice gone, the next one heads the list.
  await expect(page.getByRole('listitem').first()).toContainText('清洁家园')
})

test('a new notice needs its times, and then heads the list', async ({ page, openAs, advance }) => {
  await openAs(ADMINISTRATOR, 'party/threeLesson/meeting_first_parent')
  await send(page)
  // Everything but the times is filled in, so that the refusals that follow can only concern them.
  for (const name of ['主题', '内容', '地点']) await page.getByRole('textbox', { name }).fill('村史馆')
  await pick(page, '开始时间')
  await send(page)
  await toasted(page, '开始时间或结束时间有误')
  // Two minutes pass between the two picks, so that an end picked from the current time lies after
  // the start.
  await advance(120_000)
  await pick(page, '结束时间')
  await send(page)
  await expect(page.getByRole('listitem').first()).toContainText('地点 : 村史馆')
})

test('after the end administrators sign in for the absent', async ({ page, openAs, otherPhone, sandbox }) => {
  // `as const` makes this a tuple, which TypeScript needs in order to spread it into the
  // parameters of `openAs` and `otherPhone`.
  const OVER = ['party/threeLesson/meeting_notice_detail', { Guid: 'notice-101-1' }] as const
  await openAs(ADMINISTRATOR, ...OVER)
  // Both phones load the list before anyone is signed in, so the other one will later offer a
  // person who is already done.
  const other = await otherPhone(ADMINISTRATOR, ...OVER)
  await tap(other, '展开')
  await tap(page, '展开')
  await refuseOnce(sandbox, 'helpother/singin', '已过代签期限', 200)
  await button(page, '代签').first().click()
  await toasted(page, '已过代签期限')
  // A refused sign-in must leave the person on the list: still 2 absent, and 1 only after the
  // second attempt.
  await expect(page.getByText('未签到人员(2)')).toBeVisible()
  await button(page, '代签').first().click()
  await expect(page.getByText('未签到人员(1)')).toBeVisible()
  // The other phone still shows both people and taps the one already signed in. It is told so, and
  // its list also goes down from 2 to 1.
  await button(other, '代签').first().click()
  await toasted(other, '已签到，请勿重复签到')
  await expect(other.getByText('未签到人员(1)')).toBeVisible()
  await tap(page, '代签')
  await expect(shown(page, 'party/threeLesson/meeting_notice_unsignin_list')).toHaveCount(0)
  // `\1` repeats the first number, so the text matches only when all have signed in, as in
  // `(12/12)`.
  await expect(detail(page)).toContainText(/已签到人员\((\d+)\/\1\)人/)
  await expect(button(page, '签到二维码')).toHaveCount(0)
})

test('a booked meeting stands in the oldest list, where it is deleted', async ({
  page,
  openAs,
  openPage,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_yykh_fabu')
  await page.getByLabel('会议主题').fill('临时碰头会')
  await field(page, '内容').fill('商量修路。')
  await send(page)
  // The topic and the content are there, but the time is missing, and that alone must stop the
  // booking.
  await toasted(page, '信息不能为空')
  await pick(page, '会议时间')
  await send(page)
  await toasted(page, '发布成功!')

  await openPage('party/hytz_list')
  await tap(card(page, '临时碰头会'), '删除')
  await tap(page, '确认删除')
  await expect(page.getByRole('listitem').first()).toContainText('为民办实事项目')
})

test('minutes are taken from a notice, published and changed', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/shyk_list')
  await send(page)
  await tap(page, '选择会议主题')
  // Choosing the notice fills in the kind, the content and the people who signed in; the next
  // lines check all three.
  await card(page, '清洁家园').click()
  await expect(page.getByRole('radio', { name: '主题党日' })).toBeChecked()
  await expect(field(page, '内容')).toContainText('佩戴党员徽章')
  await tap(page, /^参会人员/)
  await expect(page.getByRole('checkbox', { name: '李明辉' })).toBeChecked()
  // Ticking and unticking everyone also removes the person who was ticked beforehand. With nobody
  // left, the list refuses to close.
  await page.getByRole('checkbox', { name: '全选' }).check()
  await page.getByRole('checkbox', { name: '全选' }).uncheck()
  await tap(page, '完成')
  await toasted(page, '请选择会议签到人员！')
  for (const name of ['王秀兰', '李明辉']) await page.getByRole('checkbox', { name }).check()
  await tap(page, '完成')
  await expect(shown(page, 'party/selector_personals')).toHaveCount(0)
  await send(page)
  await expect(shown(page, 'party/party_hyjy_fabu')).toHaveCount(0)

  await card(page, '清洁家园').click()
  const minutes = shown(page, 'party/hyjy_detail')
  // The names were ticked in the opposite order, so the minutes do not list them in the order of
  // ticking.
  await expect(minutes).toContainText('参会人员:李明辉、王秀兰')
  await fromMenu(page, '更多', '修改')
  await page.getByRole('radio', { name: '三会一课' }).check()
  await field(page, '内容').fill('清理河道两公里。')
  await send(page)
  await expect(minutes).toContainText('清理河道两公里。')

  // Publishing and changing use the same address here. The change is told apart by its
  // `MeetingGuid`, and it must keep the time of the first publication.
  const [published, changed] = await sent(sandbox, 'post/partymeeting')
  expect(published).toMatchObject({ ClassID: 60, MeetingTypeID: 1101, MeetingTypeName: '主题党日' })
  expect(changed).toMatchObject({
    MeetingTypeID: 1,
    MeetingTypeName: '党支部委员会议',
    MeetingTime: published?.MeetingTime,
    MeetingGuid: expect.any(String),
  })
})

test('minutes are changed as they stand now, and stay of their kind', async ({
  page,
  openAs,
  openPage,
  otherPhone,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/shyk_send')
  await tap(page, /^会议主题/)
  await card(page, '支部书记讲党课').click()
  await field(page, '内容').fill('学习党章。')
  await send(page)
  await toasted(page, '发布成功!')

  await openPage('party/shyk_list')
  await card(page, '支部书记讲党课').click()
  await expect(shown(page, 'party/hyjy_detail')).toContainText('学习党章。')
  // The first phone already shows the minutes when the colleague changes their text and people, so
  // from here on its own copy is outdated.
  const colleague = await otherPhone(ADMINISTRATOR, 'party/shyk_list')
  await card(colleague, '支部书记讲党课').click()
  await fromMenu(colleague, '更多', '修改')
  await field(colleague, '内容').fill('学习党章，讨论热烈。')
  await tap(colleague, /^参会人员/)
  await colleague.getByRole('checkbox', { name: '李明辉' }).check()
  await tap(colleague, '完成')
  await send(colleague)
  await expect(shown(colleague, 'party/hyjy_detail')).toContainText('讨论热烈')

  // The form needs the minutes as they are now. If they can't be fetched, it must stay closed,
  // because a form filled from the outdated screen would undo the colleague's change.
  await refuseOnce(sandbox, 'get/news/guid', '请稍后再试')
  await fromMenu(page, '更多', '修改')
  await toasted(page, '请稍后再试')
  await expect(shown(page, 'party/party_hyjy_fabu')).toHaveCount(0)
  await fromMenu(page, '更多', '修改')
  await field(page, '会议主题').fill('书记讲党课')
  await send(page)
  await expect(shown(page, 'party/hyjy_detail').getByRole('heading', { level: 1 })).toHaveText('书记讲党课')
  // The last request is the one from the first phone. It changed only the topic, yet carries the
  // colleague's text and the person added there, and the type is still 11.
  expect((await sent(sandbox, 'partymeeting/edit')).at(-1)).toMatchObject({
    MeetingTypeID: 11,
    MeetingTypeName: '支部党员大会',
    MeetingThemeName: '书记讲党课',
    MeetingContent: expect.stringContaining('学习党章，讨论热烈。'),
    MeetingSignNames: '李明辉',
  })
})

test('what was written stays when a meeting is chosen, unless the user wants its text', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_hyjy_fabu')
  const text = field(page, '内容')
  await text.fill('清理河道两公里。')
  await tap(page, '选择会议主题')
  await card(page, '清洁家园').click()
  // Keeping the text concerns only the text: the people are still taken from the chosen meeting.
  await answer(page, '替换已填写的内容', '保留')
  await expect(text).toHaveText('清理河道两公里。')
  await expect(button(page, /^参会人员/)).toContainText('李明辉')
  await tap(page, '选择会议主题')
  await card(page, '支部书记讲党课').click()
  await answer(page, '替换已填写的内容', '替换')
  await expect(text).toContainText('支部书记讲党课')
  // No question is expected this time. The text now comes from a meeting and not from the user, so
  // it may be replaced at once.
  await tap(page, '选择会议主题')
  await card(page, '清洁家园').click()
  await expect(text).toContainText('清洁家园')

  // Nobody has signed in to this meeting: the people chosen stay.
  const people = button(page, /^参会人员/)
  await people.click()
  await page.getByRole('checkbox', { name: '李明辉' }).uncheck()
  await tap(page, '完成')
  // The label is remembered after one person was unticked, so a list filled anew from a meeting
  // would show up as a difference.
  const chosen = (await people.textContent())!
  const EntityT = { NewsTitle: '碰头会', StartTime: 1_798_250_400_000, NewsContent: '带上台账' }
  // The reply names no people at all, and it is given only once.
  await sandbox.fault('get/notice/id', { reply: { StateCode: 200, EntityT }, times: 1 })
  await tap(page, '选择会议主题')
  await card(page, '支部书记讲党课').click()
  await expect(text).toHaveText('带上台账')
  await expect(people).toHaveText(chosen)
})

test('minutes of plain text go under the service’s first type', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/shyk_send')
  await tap(page, /^会议主题/)
  await card(page, '支部书记讲党课').click()
  await expect(button(page, /^签到人员/)).toContainText('李明辉、')
  await field(page, '内容').fill('字'.repeat(501))
  await send(page)
  await toasted(page, '信息超长,请重新填写~')
  // 502 characters are typed, but the spaces at both ends do not count, which leaves exactly the
  // 500 allowed. The 501 before were one too many.
  await field(page, '内容').fill(` ${'字'.repeat(500)} `)
  await send(page)
  await toasted(page, '发布成功!')
  // Only the accepted attempt was sent, and its time is a bare date of ten characters, in the
  // manner of `2027-01-30`.
  expect(await sent(sandbox, 'post/partymeeting')).toMatchObject([
    {
      MeetingTypeID: 11,
      MeetingThemeName: '支部书记讲党课',
      MeetingTime: expect.stringMatching(/^[\d-]{10}$/),
    },
  ])
})

test.describe('by position', () => {
  test.use(IN_TOWN)

  test('the oldest notice page signs in once, and shows where', async ({
    page,
    signIn,
    openPage,
    baseURL,
  }) => {
    await signIn(ADMINISTRATOR)
    // The notice's address is itself handed over as a value, so it is encoded as a whole. It is
    // built from `baseURL`, since the sandbox is served from the same place as the app.
    const ContentUrl = encodeURIComponent(
      new URL('/sandbox/party-branch/moru/v1/get/notice/id', baseURL).href,
    )
    await openPage('party/hytz_content_pullrefresh_main', { Guid: COMING, ContentUrl, SignIn: '0' })
    await tap(page, '签到二维码')
    await tap(page, '签到')
    await page.getByRole('radio', { name: '临江村文化礼堂' }).click()
    await tap(page, '确定')
    await tap(page, '我知道了')
    // A second sign-in is ruled out by the disabled button.
    await expect(button(page, '签到')).toBeDisabled()
    await expect(shown(page, 'party/location/location_meeting_singin_main')).toHaveCount(0)
    await pressBack(page)
    await expect(shown(page, 'party/hytz_content_pullrefresh_sub')).toContainText(/王秀兰\s*临江村文化礼堂/)
    // The attachment must appear once, although the notice is spread over a main and a sub page.
    await expect(button(page, '冬季学习安排.pdf')).toHaveCount(1)
  })

  test('the list of places signs in at the chosen one, with the longitude first', async ({
    page,
    openAs,
    sandbox,
    advance,
  }) => {
    // The value has the form of a scanned code: a fixed beginning and then the notice's id, which
    // alone must arrive as `NoticeGuid` below.
    await openAs(MEMBER, 'party/shyk_sign_place_main', { info: `SHYKQRCODEPR*&${COMING}` })
    await page.getByRole('radio', { name: '临江村文化礼堂' }).click()
    // The place is chosen before the phone is put away for six minutes. Nothing is chosen again
    // afterwards, so the choice has to survive the return.
    await putAway(page, true)
    await advance(6 * 60_000)
    await putAway(page, false)
    await advance(1000)
    await tap(page, '完成')
    await expect(page.getByText('签到成功')).toBeVisible()
    expect(await sent(sandbox, 'v2/post/singin')).toMatchObject([
      {
        NoticeGuid: COMING,
        SignPosition: '临江村文化礼堂',
        Longitude: expect.stringMatching(/^114\./),
        Latitude: expect.stringMatching(/^27\./),
      },
    ])
  })
})
