/*
 * Runs the notice centre against the sandbox: publishing a notice with receivers, photos and
 * files, reading it, deleting it, and the unread counts on the tabs and on the entry under 党务. The
 * locators find a screen by its page path, so the same helpers serve a second phone that is open
 * at the same time. A fault is set in the sandbox or on a route before the tap that has to meet
 * it, and what the app asked for is read afterwards with sent. Unread counts and row counts carry
 * on from step to step within a test, so moving or adding a visit changes the numbers expected
 * later.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, asFiles, handOver, photos, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, MEMBER } from './people'
import { noted, putAway, store, storedKeys } from './phone'
import {
  answer,
  button,
  dialog,
  fromMenu,
  leave,
  listItem,
  pressBack,
  sheet,
  shown,
  tap,
  toTab,
  toasted,
} from './screen'
import { failOnce, holdAnswer, html, loseAnswer, refuseOnce, sent } from './services'

/**
 * Page paths serve twice: to open a page, and with shown to find it on the screen.
 */
const CENTRE = 'party/party_v2/notice/noticeList_parent'
const MEETINGS = 'kivo/party/shyk/first_parent'

const entry = (page: Page) => shown(page, 'wsdzb').getByRole('button', { name: '通知公告' })
/**
 * The unread count is part of a tab's text: 支部通知2 is the name with 2 unread, and a tab without
 * unread messages shows the bare name.
 */
const heads = (page: Page) => shown(page, CENTRE).getByRole('tab')
const rows = (page: Page, tab: string) => shown(page, tab).getByRole('listitem')
const detail = (page: Page) => shown(page, 'party/party_v2/notice/noticeDetail')

/**
 * The badge is compared before the click because opening and reading change it. A string given to
 * toHaveText must match the whole text, so '3' does not pass for '13'.
 */
async function enter(page: Page, unread: string) {
  await toTab(page, '党务')
  await expect(entry(page).locator('.badge')).toHaveText(unread)
  await entry(page).click()
}

/**
 * Works in the hyhd tab, which the caller must have opened. The title has to fit a single row, as
 * a click on several matches fails. Leaving the target at the end brings the list back for the
 * next visit.
 */
async function visit(page: Page, title: string, target: Locator, text: string) {
  await rows(page, 'hyhd').filter({ hasText: title }).click()
  await expect(target).toContainText(text)
  await leave(target)
}

test('a notice reaches those chosen, with its files, and the badges follow', async ({
  page,
  signIn,
  otherPhone,
  sandbox,
  advance,
}) => {
  await signIn(ADMINISTRATOR)
  await enter(page, '3')
  await tap(page, '发布')
  const form = shown(page, 'party/party_v2/notice/noticePublish')
  const publish = () => tap(form, '发布')
  // The text tests three things at once: the spaces at both ends must not be sent, the line break
  // must arrive as one br, and the < must show as a character instead of starting a tag.
  await form.getByRole('textbox').fill(' 明早八点集合\n气温<5度，请添衣 ')
  await publish()
  await toasted(page, '接收人不能为空')
  // The question is answered with 取消, so the text has to survive; the content checked after
  // publishing would be missing otherwise.
  await tap(form, '清空通知内容')
  await answer(page, '确定要清空通知内容吗？', '取消')

  await form.getByRole('button', { name: '接收人' }).click()
  // This box can't be changed, yet the person counts as chosen: ticking one more name gives 已选择2人,
  // and two entries in ToUsers later.
  await expect(page.getByRole('checkbox', { name: '王秀兰' })).toBeDisabled()
  await page.getByRole('checkbox', { name: '李明辉' }).check()
  await tap(page, '完成')
  await expect(form).toContainText('已选择2人李明辉、王秀兰')

  const buffer = await readFile('sandbox/pictures/study-plan.pdf')
  // The file name is replaced by digits, but its ending stays as it was, capitals included:
  // 扫描件.PDF is sent as digits and .PDF.
  await handOver(page, /^附件/, { name: '扫描件.PDF', mimeType: 'application/pdf', buffer })
  await toasted(page, '附件上传完成!')
  await advance(1000)
  // A HEIC picture may be attached like a file, and has to be sent under a name that ends in .jpg.
  await handOver(page, /^附件/, 'tests/photo.heic')
  await expect(button(page, /^附件/)).toContainText('已选择2个文件')
  // Two photos are added and the first is deleted, so exactly one may be left in TopicPic and in
  // the notice as the member sees it.
  for (const count of [1, 2]) {
    await tap(page, '添加图片')
    await handOver(page, '拍照')
    await expect(button(page, `查看图片${count}`)).toBeVisible()
  }
  await tap(page, '删除图片1')
  await toasted(page, '删除成功')

  // The first attempt fails at the server. The second is made without filling in anything again,
  // so it also shows that the form keeps its text, receivers and files after an error.
  await failOnce(sandbox, 'center/send')
  await publish()
  await toasted(page, '服务器异常')
  await publish()
  await toasted(page, '发布成功')
  // The failed attempt may be on record too, so the last request is the one that counts.
  const notice = (await sent(sandbox, 'center/send')).at(-1)
  expect(notice).toMatchObject({
    Content: '明早八点集合\n气温<5度，请添衣',
    TopicPic: [expect.stringMatching(/\.jpg$/)],
    Attach: [
      { Url: expect.stringContaining('?filename='), Name: expect.stringMatching(/^\d+\.PDF$/), Size: 1 },
      { Name: expect.stringMatching(/^\d+\.jpg$/) },
    ],
    Topic: ['customNotice'],
    PublishOrgCode: '36.010.001.',
  })
  expect(notice?.ToUsers).toHaveLength(2)
  // The deleted photo's address, taken from the request that removed the file, must not turn up
  // among the pictures of the notice.
  expect(notice?.TopicPic).not.toContain((await sent(sandbox, 'file/delete'))[0]?.fileUrl)
  await expect(heads(page).first()).toHaveText('支部通知2')

  // Deleting removes the notice for the publisher, not for those who have received it.
  await rows(page, 'zbgg').first().click()
  await fromMenu(page, '更多', '删除')
  await expect(dialog(page)).toContainText('接收人可能仍会看到这条通知。')
  await tap(page, '确定')
  // With the new notice gone, the one below it moves up to first place, and the tab's count falls
  // from 2 to 1.
  await expect(rows(page, 'zbgg').first()).toContainText('本周五下午')
  await expect(rows(page, 'zbgg').filter({ hasText: '明早八点集合' })).toHaveCount(0)
  await expect(heads(page).first()).toHaveText('支部通知1')

  await signIn(COLLECTOR)
  await enter(page, '3')

  // The member's phone is a page of its own and opens only after the publisher has deleted the
  // notice, so whatever it shows has outlived the deletion.
  const phone = await otherPhone(MEMBER, 'index')
  await enter(phone, '4')
  // Two of the 4 unread messages are in this tab. Opening the top one leaves 1 here and 3 on the
  // entry's badge, which is checked at the end.
  await expect(rows(phone, 'zbgg').getByLabel('未读')).toHaveCount(2)
  await expect(button(phone, '发布')).toHaveCount(0)
  // The new notice is on top. The pattern below also fixes the order of its parts: time of
  // publication, content, attachments.
  await rows(phone, 'zbgg').first().click()
  await expect(detail(phone)).toContainText(
    /发布时间:\d{4}年\d\d月\d\d日 \d\d:\d\d.*气温<5度，请添衣.*附件:\d+\.PDF/,
  )
  await expect(detail(phone).locator('.article-body br')).toHaveCount(1)
  await expect(detail(phone).locator('img.arrived')).toHaveCount(1)
  await tap(phone, '更多')
  // The full list of buttons is compared, so a 删除 offered to a mere receiver would fail here.
  await expect(sheet(phone).getByRole('button')).toHaveText(['字体设置', '取消'])
  await tap(phone, '取消')
  await detail(phone).getByRole('button', { name: '.PDF' }).click()
  await expect(shown(phone, 'viewer').locator('canvas').first()).toBeVisible()
  // Going back closes the viewer alone; the notice must still be open beneath it for the next tap.
  await pressBack(phone)
  await tap(detail(phone), '返回')
  await expect(rows(phone, 'zbgg').getByLabel('未读')).toHaveCount(1)
  await tap(shown(phone, CENTRE), '返回')
  await expect(entry(phone).locator('.badge')).toHaveText('3')
})

test('who leaves to see whether a notice has arrived finds all of it in the form, and its photo stays in the notice', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, CENTRE)
  const form = shown(page, 'party/party_v2/notice/noticePublish')
  const notices = rows(page, 'zbgg').filter({ hasText: '明早八点集合' })
  const photo = button(form, '查看图片1')
  await tap(page, '发布')
  await form.getByRole('textbox').fill('明早八点集合')
  await form.getByRole('button', { name: '接收人' }).click()
  await page.getByRole('checkbox', { name: '李明辉' }).check()
  await tap(page, '完成')
  await addPhoto(page)

  // The sandbox carries out the request and just its answer gets lost, so the app can't know
  // whether the notice exists. It sends the user to look, and one copy is indeed in the list.
  await loseAnswer(page, 'center/send')
  await tap(form, '发布')
  await answer(page, '请先到通知公告查看')
  await pressBack(page)
  await expect(notices).toHaveCount(1)

  // The form must come back complete, since for all the app knows nothing was published. Sending
  // it again makes a second notice, hence the count of 2 below.
  await tap(page, '发布')
  await expect(photo).toBeVisible()
  await expect(form.getByRole('textbox')).toHaveValue('明早八点集合')
  await expect(form).toContainText('已选择2人李明辉、王秀兰')
  // Deleting the photo takes it out of the form, but the file must stay on the server: the first
  // notice, whose answer got lost, uses it. That is why no file/delete may have been sent at the
  // end.
  await tap(form, '删除图片1')
  await expect(photo).toHaveCount(0)
  await tap(form, '发布')
  await toasted(page, '发布成功')
  await expect(notices).toHaveCount(2)
  expect(await sent(sandbox, 'file/delete')).toEqual([])

  // Once an answer has confirmed the publication, nothing is kept, and the form opens empty.
  await tap(page, '发布')
  await expect(form.getByRole('textbox')).toHaveValue('')
  await expect(form.getByRole('button', { name: '接收人' })).toContainText('去选择')
})

test('a message opens what it is about, and one whose meeting is gone says so and goes', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, CENTRE)
  await heads(page).nth(1).click()
  const meeting = shown(page, 'kivo/party/shyk/shyk_detail')

  // The first mark is refused, so the message stays unread and the tab keeps its 1. The next visit
  // to the same message tries again and clears it.
  await sandbox.fault('read/mark', { reply: { StateCode: '500' }, times: 1 })
  await visit(page, '学习冬季农业', meeting, '学习冬季农业生产政策')
  await expect(heads(page).nth(1)).toHaveText('会议活动1')
  await visit(page, '学习冬季农业', meeting, '学习冬季农业生产政策')
  await expect(heads(page).nth(1)).toHaveText('会议活动')
  await visit(page, '本月主题党日', shown(page, 'party/ztdr/ztdr_detail'), '佩戴党员徽章')
  // Three visits make two requests: the refused mark and its repetition. The theme day adds none,
  // as the tab had no unread messages left.
  expect(await sent(sandbox, 'read/mark')).toHaveLength(2)

  // The meeting no longer exists. Its page says so, and on return the message has left the list
  // while the other four remain.
  await visit(page, '路灯维修', meeting, '会议通知记录不存在')
  await expect(rows(page, 'hyhd')).toHaveCount(4)
  await expect(shown(page, 'hyhd')).not.toContainText('路灯维修')

  // This message opens a web page in a frame. The \w at the end of the pattern demands that the
  // meeting's id isn't empty.
  await rows(page, 'hyhd').filter({ hasText: '行业党委' }).click()
  await expect(page.locator('iframe')).toHaveAttribute(
    'src',
    /party_life\/meeting_detail\.html\?meetingId=\w/,
  )
})

test('the message of something that is gone goes alone, and no answer that is late holds up the list', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, CENTRE)
  await heads(page).nth(1).click()
  const meeting = shown(page, 'kivo/party/shyk/shyk_detail')
  // Marks as read stay unanswered for the whole test, and the removal is held until release is
  // called. Moving about in the list must depend on neither.
  await sandbox.fault('read/mark', { never: true })
  const release = await holdAnswer(sandbox, 'center/remove')
  await expect(rows(page, 'hyhd')).toHaveCount(5)
  await rows(page, 'hyhd').filter({ hasText: '路灯维修' }).click()
  // Waits until the removal has been asked for, so that it is surely under way when the page is
  // left.
  await expect.poll(() => sent(sandbox, 'center/remove')).toHaveLength(1)
  await leave(meeting)
  // Another message is opened before the removal is answered. When the answer comes, the row to go
  // is the one it was asked for, not the one opened last: 5 rows become 4, without 路灯维修.
  await visit(page, '学习冬季农业', meeting, '学习冬季农业生产政策')
  await release()
  await expect(rows(page, 'hyhd')).toHaveCount(4)
  await expect(shown(page, 'hyhd')).not.toContainText('路灯维修')
})

test('a large photo is sent with as many pixels as an iPhone can draw', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/party_v2/notice/noticePublish')
  await tap(page, '添加图片')
  await handOver(page, '拍照', asFiles(await photos(page, 1, 8000, 4000)))
  const picture = button(page, '查看图片1').locator('img')
  // 8000 × 4000 is 32 million pixels. Halving that to 16 million divides each side by the square
  // root of 2: 8000 / 1.4142 is 5656.85, rounded to 5657. The width is polled because it is 0
  // until the picture has loaded.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(5657)
})

test("an attachment that can't be read says so", async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/party_v2/notice/noticePublish')
  // Without this method any attempt to read a record from IndexedDB by its key throws. It has to
  // go before the file is handed over, as the reading follows at once.
  await page.evaluate(() => Reflect.deleteProperty(IDBObjectStore.prototype, 'get'))
  await handOver(page, /^附件/, 'sandbox/pictures/study-plan.pdf')
  await toasted(page, '选择文件出错, 请重新选择!')
})

test('documents of a notice open outside, pictures in the app', async ({
  page,
  context,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  // The route belongs to the context, not the page, so it also answers the pages that open
  // outside.
  await context.route('https://files.example/**', (route) => route.fulfill(html('')))
  // The attachments carry their ending in the query and the link in the content carries it in the
  // path, before ?sign=7. Both must be recognised, and so must capitals as in 名单.XLS.
  const Attach = ['表格.docx', '名单.XLS', '材料.zip', '照片.jpg'].map((Name) => ({
    Name,
    Url: `https://files.example/7?filename=${Name}`,
  }))
  const Content = '<a href="https://files.example/plan.pptx?sign=7">计划</a>'
  await sandbox.fault('center/detail', { reply: { StateCode: '00000000', Data: { Content, Attach } } })
  await openPage('party/party_v2/notice/noticeDetail', { messageId: '7' })

  for (const name of ['计划', '表格.docx', '名单.XLS', '材料.zip']) {
    // The wait has to begin before the click, or a page that opens quickly would be missed.
    // Closing it lets the next round wait for a fresh one.
    const outside = context.waitForEvent('page')
    await detail(page).getByText(name).click()
    await (await outside).close()
  }
  // None of the documents may have opened a frame in the app; the picture is the one that does.
  await expect(page.locator('iframe')).toHaveCount(0)
  await tap(page, '照片.jpg')
  await expect(page.locator('iframe')).toHaveAttribute('src', /filename=/)
})

/** What is the same in the notices of meetings and theme days. */
async function invite(page: Page, people: string) {
  await page.getByLabel('会议地点').fill('村部')
  // The tests that use this set the clock to 08:00, so both hours lie ahead on the same day.
  await pick(page, '开始时间', '10时')
  await pick(page, '结束时间', '11时')
  await page.getByRole('button', { name: people }).click()
  await page.getByRole('checkbox', { name: '李明辉' }).check()
  await tap(page, '完成')
}

/**
 * Fills in the form but doesn't send it, so that a caller can set up faults between writing and
 * publishing.
 */
async function writeMeeting(page: Page) {
  await tap(page, '发布会议')
  await page.getByLabel('会议主题').fill('商议夏收')
  await pick(page, '会议类型', '党小组会')
  await invite(page, '应参会人员')
}

async function writeThemeDay(page: Page) {
  await tap(page, '发布')
  await pick(page, '计划时间')
  await page.getByLabel('活动主题').fill('夏日送清凉')
  await page.getByLabel('主持人').fill('张国强')
  await page.getByRole('textbox', { name: '活动内容' }).fill('慰问环卫工人')
  await invite(page, '参会人员')
}

test('a published meeting and theme day reach another phone, and their messages go once they are deleted', async ({
  page,
  openAs,
  openPage,
  otherPhone,
  sandbox,
  setTime,
}) => {
  async function publish() {
    // The wait is set up before the tap, since the push may be answered while the toast is still
    // being looked for.
    const told = page.waitForResponse(/notice\/push/)
    await button(page, '发布').last().click()
    await toasted(page, '发布成功')
    await told
    // A page that is left before it has read the answer tells the members again.
    await expect.poll(() => storedKeys(page, 'SameToNotice')).toEqual([])
  }
  async function remove(title: string) {
    await tap(listItem(page, title), '删除')
    await tap(page, '确定')
    await toasted(page, '删除成功')
  }
  await setTime('2027-05-09T08:00')
  await openAs(ADMINISTRATOR, MEETINGS)
  await writeMeeting(page)
  await publish()

  await openPage('party/ztdr/ztdr_parent')
  await tap(page, '本支部')
  await writeThemeDay(page)
  await publish()

  const phone = await otherPhone(MEMBER, 'index')
  // The two new messages are among these 5. Deleting the meeting and the theme day takes both
  // away, which leaves the 3 expected at the end.
  await enter(phone, '5')
  await heads(phone).nth(1).click()
  const [meeting, day] = [shown(phone, 'kivo/party/shyk/shyk_detail'), shown(phone, 'party/ztdr/ztdr_detail')]
  await visit(phone, '夏日送清凉', day, '慰问环卫工人')
  await expect(heads(phone).nth(1)).toHaveText('会议活动2')
  // From here on marking as read fails, so the meeting's message is still unread when the meeting
  // is deleted. Its removal must lower the count all the same.
  await sandbox.fault('read/mark', { status: 500 })
  await visit(phone, '商议夏收', meeting, '村部')

  await remove('夏日送清凉')
  await openPage(MEETINGS)
  await remove('商议夏收')

  // The message of the deleted meeting is unread, since marking it as read has failed.
  await visit(phone, '夏日送清凉', day, '该信息已不存在')
  await visit(phone, '商议夏收', meeting, '会议通知记录不存在')
  // Both rows have gone. The tab showed 2 unread after the theme day was read; without the unread
  // message of the meeting 1 is left.
  await expect(rows(phone, 'hyhd')).toHaveCount(5)
  await expect(heads(phone).nth(1)).toHaveText('会议活动1')
  await pressBack(phone)
  await expect(entry(phone).locator('.badge')).toHaveText('3')
})

// Both kinds go through the same steps. The last two entries are the request that publishes and
// the one for the list in which the app looks when the answer to the first is lost.
for (const [what, list, write, publication, listing] of [
  ['meeting', MEETINGS, writeMeeting, 'v3/post/notice', 'v3/get/notice/list'],
  ['theme day', 'party/ztdr/my_branch_ztdr_parent', writeThemeDay, 'themeparty/add', 'get/themeparty/list'],
] as const)
  test(`who is invited to a ${what} is told once, though its answer gets lost and then the message, and not if it was refused`, async ({
    page,
    openAs,
    sandbox,
    setTime,
    advance,
  }) => {
    const publish = () => button(page, '发布').last().click()
    const told = () => sent(sandbox, 'notice/push')
    await setTime('2027-05-09T08:00')
    await openAs(ADMINISTRATOR, list)
    await write(page)
    // The server refuses and the refusal itself gets lost, so the app has to look in the list.
    // First the list answers and lacks the entry, then it doesn't answer at all. Either way the
    // app may claim neither success nor failure, and must tell nobody.
    for (const looks of ['answered', 'unanswered']) {
      await refuseOnce(sandbox, publication, '请稍后再试')
      await loseAnswer(page, publication)
      // The list has already been loaded by opening the page, so a new look shows only as a rise
      // above this number.
      const before = (await sandbox.requests(listing)).length
      if (looks === 'unanswered') await sandbox.fault(listing, { never: true, times: 1 })
      await publish()
      // The look must have started before the clock is moved; otherwise the 8 seconds would pass
      // before the app begins to wait.
      await expect.poll(async () => (await sandbox.requests(listing)).length).toBeGreaterThan(before)
      if (looks === 'unanswered') await advance(8000)
      await answer(page, '内容可能已经提交')
    }
    expect(await told()).toEqual([])

    // Now the server accepts and its answer is lost. The app finds the entry in the list, so it
    // reports success instead of doubt.
    await loseAnswer(page, publication)
    let lost = () => {}
    // Resolves when the first push has been cut off, so that the clock moves on only after the
    // loss.
    const losing = new Promise<void>((done) => (lost = done))
    await page.route('**/notice/push*', (route) => route.abort('connectionreset').then(lost), { times: 1 })
    await publish()
    await toasted(page, '发布成功')
    await losing
    await advance(1000)
    // The push cut off in the browser never reached the sandbox. The one on record is the
    // repetition, and a second would mean that people are told twice.
    await expect.poll(told).toMatchObject([{ UserList: [{ UserName: '李明辉' }] }])
    await expect.poll(() => storedKeys(page, 'SameToNotice')).toEqual([])
    // Two refused and one accepted: looking in the list must not have led the app to publish again
    // by itself.
    expect(await sent(sandbox, publication)).toHaveLength(3)

    // Another group meets at the same time: its notice, which gets lost, isn't taken for the first.
    await write(page)
    // Cut off here, the request doesn't reach the sandbox, so the list holds nothing but the
    // earlier entry with the same content.
    await page.route(`**/*${publication}*`, (route) => route.abort('connectionreset'), { times: 1 })
    await publish()
    await answer(page, '内容可能已经提交')
    expect(await told()).toHaveLength(1)
  })

test('members are told of what was published without a network once it is back, and by the next start', async ({
  page,
  context,
  signIn,
  openPage,
  sandbox,
  advance,
}) => {
  await signIn(ADMINISTRATOR)
  const told = async () => (await sent(sandbox, 'notice/push')).map(({ ForeignGuid }) => ForeignGuid)
  // Hides the imported leave within this test. It writes the app's own notes of members still to
  // be told, one for meetings and one for theme days, instead of publishing for real.
  async function leave(...guids: [string, string]) {
    for (const [place, kind] of ['shyk', 'ztdr'].entries())
      await store(
        page,
        `cache:user_cache_${kind}SameToNotice`,
        JSON.stringify([{ ForeignGuid: guids[place], NoticeTitle: '商议夏收', UserList: [] }]),
      )
  }
  // Lets the work that follows a start run out first, so that the notes stored below are sent
  // because the network returns.
  await advance(10_000)
  await context.setOffline(true)
  await leave('meeting 1', 'theme day 1')
  await context.setOffline(false)
  await advance(1000)
  await expect.poll(told).toEqual(['meeting 1', 'theme day 1'])
  await expect.poll(() => storedKeys(page, 'SameToNotice')).toEqual([])

  await leave('meeting 2', 'theme day 2')
  // The wait is set up before the page opens. The clock may move only when this answer is there.
  const switches = page.waitForResponse('**/module/list*')
  await openPage('index')
  await switches
  // Each poll moves the clock by another 3 seconds before it looks. Comparing the whole list also
  // shows that the first two were not told again.
  await expect
    .poll(() => advance(3000).then(told))
    .toEqual(['meeting 1', 'theme day 1', 'meeting 2', 'theme day 2'])
})

for (const [what, path, key, gone, title, deletion] of [
  ['meeting', MEETINGS, 'shykSameToNotice', guid('meeting 101 1'), '帮扶名单', 'delete/notice'],
  [
    'theme day',
    'party/ztdr/my_branch_ztdr_parent',
    'ztdrSameToNotice',
    guid('theme day 101 1'),
    '学党章 守初心',
    'themeparty/list/del',
  ],
] as const)
  test(`nobody is told later of a ${what} that is deleted, even if the answer is lost`, async ({
    page,
    openAs,
    sandbox,
  }) => {
    await openAs(ADMINISTRATOR, path)
    await listItem(page, title).waitFor()
    // Two notes are waiting: one for the entry that gets deleted and one for another, which has to
    // stay whatever happens.
    const waiting = [gone, 'other'].map((ForeignGuid) => ({ ForeignGuid }))
    await store(page, `cache:user_cache_${key}`, JSON.stringify(waiting))
    const remove = async () => {
      await tap(listItem(page, title), '删除')
      await tap(dialog(page), '确定')
    }
    // A refused deletion leaves the entry in place, so its members must still be told and the
    // notes may not change by a character.
    await refuseOnce(sandbox, deletion, '删除失败，请稍后再试')
    await remove()
    await toasted(page, '删除失败')
    expect(await noted(page, key)).toBe(JSON.stringify(waiting))
    // When the answer is lost, the entry has still been deleted. It leaves the list and its note
    // goes with it, while slice(1) keeps the other.
    await loseAnswer(page, deletion)
    await remove()
    await expect(listItem(page, title)).toHaveCount(0)
    expect(await noted(page, key)).toBe(JSON.stringify(waiting.slice(1)))
  })

test('a topic that the first answer lacks loads by itself, after a retry too', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  // The @@@ divides heading from text: only 交党费 may appear as the heading.
  const Messages = [{ MessageId: '8f-1', LastMsgTitle: '交党费@@@请按时交纳' }]
  const Data = [{ Topic: 'customNotice', TopicName: '村务通知', UnReadTotal: 100, Messages }]
  await sandbox.fault('center/fetch', { reply: { StateCode: '00000000', Data } })
  // Set last, the failure meets the first request; the reload then gets the reply with a single
  // topic.
  await failOnce(sandbox, 'center/fetch')
  await openPage(CENTRE)
  await tap(page, '重新加载')

  // The server's name replaces the usual one, and 100 unread are shown as 99+. The tabs that the
  // answer lacks keep their places.
  await expect(heads(page)).toHaveText(['村务通知99+', '会议活动', '系统通知'])
  await expect(rows(page, 'zbgg').getByRole('heading')).toHaveText(['交党费'])
  await heads(page).last().click()
  await expect(rows(page, 'xtxx')).toHaveCount(2)
  // Opening the tab asks for its topic once, from the first page.
  expect(await sent(sandbox, 'topic/fetch')).toMatchObject([{ topic: 'system', pageIndex: '1' }])
})

test('a tab that is opened later shows what has come since', async ({ page, openAs, sandbox, advance }) => {
  await openAs(MEMBER, CENTRE)
  await expect(heads(page).nth(1)).toHaveText('会议活动1')
  const Messages = [{ MessageId: 'm-1', LastMsgTitle: '商议夏收' }]
  const Data = [{ Topic: 'meeting', UnReadTotal: 2, Messages }]
  await sandbox.fault('center/fetch', { reply: { StateCode: '00000000', Data } })
  // The app spends six minutes in the background with this tab unopened. On return the count must
  // be new, and so must the rows once the tab is opened, not those loaded at the start.
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect(heads(page).nth(1)).toHaveText('会议活动2')
  await heads(page).nth(1).click()
  // A list of texts also fixes the number of rows, so no older message may remain.
  await expect(rows(page, 'hyhd')).toContainText(['商议夏收'])
})

test('the namesake of a chosen receiver is not ticked', async ({ page, signIn, openPage, sandbox }) => {
  // The two differ in nothing but the id. Since M2 is the one chosen, comparing names would tick
  // both.
  const EntityListT = ['M1', 'M2'].map((MemberGloabId) => ({ MemberGloabId, TrueName: '张伟' }))
  await signIn(ADMINISTRATOR)
  await sandbox.fault('partymeber/list', { reply: { StateCode: 200, EntityListT } })
  await openPage('party/party_v2/notice/noticeChooseUser', { personGuid: ['M2'] })

  const namesakes = page.getByRole('checkbox', { name: '张伟' })
  await expect(namesakes.last()).toBeChecked()
  await expect(namesakes.first()).not.toBeChecked()
})
