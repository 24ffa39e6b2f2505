/*
 * Tries out behaviour that pages share, using a few of them as examples: repeated requests, lists
 * that load again, forms that keep their text and sign-ins that are renewed. The tests steer three
 * things from outside, namely the service's answers, the app's clock and whether the app is in
 * sight. An absence is played by putting the app away, moving the clock and bringing it back, in
 * that order. What the service received is then counted or compared with the screen.
 */
import type { Page } from '@playwright/test'
import { RIVER } from '../sandbox/seed/branches'
import { guid } from '../sandbox/seed/identifiers'
import { enterPassword, field, handOver, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, WITHOUT_PASSWORD } from './people'
import { putAway, storedUser } from './phone'
import { answer, dialog, drag, fromMenu, listItem, shown, tab, tap, toasted } from './screen'
import { SYSTEM_ERROR, failOnce, lastSent, loseAnswer, sent } from './services'

// What the shared blocks promise of every page.

const OPENNESS = 'party/dwgk_list'
const FORM = 'party/party_dwgk_fabu'
const VOTES = 'party/party_v2/online_vote/online_vote_main'

/**
 * Expects the list to be open and leaves the form filled but unsent, so that callers can set up a
 * fault before they publish. They look for 发布 within the form, since the list has a button of that
 * name too.
 */
async function writeItem(page: Page, title: string) {
  await tap(page, '发布')
  await page.getByLabel('标题').fill(title)
  await field(page, '内容').fill('决算已经支部党员大会通过')
}

test('after a lost answer the list that the user is sent to shows what has arrived', async ({
  page,
  openAs,
}) => {
  await openAs(ADMINISTRATOR, OPENNESS)
  await writeItem(page, '十二月党费决算')
  await loseAnswer(page, 'post/news')
  await tap(shown(page, FORM), '发布')
  await expect(dialog(page)).toContainText('内容可能已经提交。请先到党务公开列表查看，以免重复提交。')
  await tap(dialog(page), '确定')
  await page.evaluate(() => history.back())
  // Exactly one: none would mean that the list wasn't loaded again, two that the item was posted
  // twice.
  await expect(listItem(shown(page, OPENNESS), '十二月党费决算')).toHaveCount(1)
})

test('a list that could not load again does so when it comes back into sight', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  await openAs(ADMINISTRATOR, VOTES)
  const first = shown(page, VOTES).getByRole('listitem').first()
  await expect(first).toBeVisible()
  // Without `times` the fault lasts until it is cleared, so a repeated request fails as well and
  // the error has to be shown.
  await sandbox.fault('vote/list', { status: 500 })
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await toasted(page, SYSTEM_ERROR)
  await sandbox.clearFaults()
  const asked = async () => (await sandbox.requests('vote/list')).length
  const before = await asked()
  // The old rows are still there to be clicked after the failed load. Leaving the list must not
  // cause a request; only the return does, and just one.
  await first.click()
  await expect(shown(page, VOTES)).toBeHidden()
  expect(await asked()).toBe(before)
  await page.evaluate(() => history.back())
  await expect.poll(asked).toBe(before + 1)
})

test('what a poor network has lost is asked for once more, unseen, but a test never begins twice', async ({
  page,
  openAs,
  openPage,
  sandbox,
  advance,
}) => {
  /** Asks for something whose first answer gets lost, and waits until that has happened. */
  async function losing(path: string, ask: () => Promise<unknown>) {
    const before = (await sandbox.requests(path)).length
    await loseAnswer(page, path)
    await ask()
    // On a busy machine the second request may have gone out by now.
    await expect.poll(async () => (await sandbox.requests(path)).length).toBeGreaterThan(before)
    await advance(1000)
    // The number of requests if nothing is repeated. Only the last case compares it, to show that
    // the test was asked for once; the others prove the repeat by what appears on the page.
    return before + 1
  }
  await losing('get/vote/list', () => openAs(MEMBER, VOTES))
  const vote = listItem(page, '优秀党员')
  await losing('get/vote/id', () => vote.click())
  await expect(page.getByLabel('马春花')).toBeVisible()

  await losing('reservepartymember/list', () => openPage('party/dues/party_fee_register'))
  await pick(page, '姓名', '王秀兰')

  const meeting = 'kivo/party/shyk/shyk_detail'
  await losing('get/sign/stats', () => openPage(meeting, { guid: guid(`meeting ${RIVER} 1`) }))
  await expect(tab(page, '未签到')).toBeVisible()

  const theme = 'party/ztdr/ztdr_detail'
  await losing('themeparty/detail', () => openPage(theme, { guid: guid('theme day 101 2') }))
  await expect(shown(page, theme).getByText('已签到').first()).toBeVisible()
  // The repeat isn't a plain copy: `IsClick` goes from 1 to 0, so that a visit whose first request
  // did arrive isn't reported a second time.
  expect((await sent(sandbox, 'themeparty/detail')).map(({ IsClick }) => IsClick)).toEqual(['1', '0'])

  // Hides the imported `test` within this function; from here on the name stands for a path.
  const test = 'party/party_v2/micro_party_wcs/exam_test'
  const begun = await losing('question/list', () => openPage(test, { guid: guid('paper 0') }))
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  await advance(5000)
  expect(await sandbox.requests('question/list')).toHaveLength(begun)
})

test('a published item that is missing because half of the list has failed is there after coming back', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, OPENNESS)
  await writeItem(page, '十二月党费决算')
  // Set up after the list has been opened and the form filled, so that it hits the load that
  // follows publishing and not the first one.
  await failOnce(sandbox, 'get/news/list')
  await tap(shown(page, FORM), '发布')
  await toasted(page, SYSTEM_ERROR)
  const published = listItem(shown(page, OPENNESS), '十二月党费决算')
  await expect(published).toHaveCount(0)
  await page.getByRole('listitem').first().click()
  await expect(shown(page, OPENNESS)).toBeHidden()
  await page.evaluate(() => history.back())
  await expect(published).toHaveCount(1)
})

test('numbers that come as texts say and open the same', async ({ page, openAs, openPage }) => {
  await page.route('**/sandbox/**', async (route) => {
    if (route.request().resourceType() !== 'fetch') return route.fallback()
    const response = await route.fetch()
    // Puts quotes around numbers that follow a key: {"Count":3} becomes {"Count":"3"}. The
    // lookbehind leaves JSON inside a string alone, where the quote is escaped as in \":3, because
    // new quotes there would break the outer text.
    const body = (await response.text()).replace(/(?<!\\)":(-?[\d.]+)(?=[,}])/g, '":"$1"')
    await route.fulfill({ response, body })
  })
  const room = { WorkroomGuid: guid('room 0') }
  await openAs(ADMINISTRATOR, 'party/party_v2/work_room/room_member_index', room)
  await expect(listItem(page, '王秀兰').getByRole('button')).toHaveText(['来信', '编辑'])

  // The id is passed as a number while the service now sends texts, so the person is found only if
  // the two are compared regardless of type.
  await openPage('party/dues/party_fee_register', { userId: 5001 })
  await expect(page.getByRole('button', { name: '姓名 李明辉' })).toBeVisible()

  await openPage('party/hytz_list')
  await expect(listItem(page, '三会一课').first()).toBeVisible()

  await openPage('party/party_index')
  await page.getByText('待签收').click()
  await expect(shown(page, 'party/doc_content')).toBeVisible()

  await openPage('party/gwyd_list')
  await listItem(page, '未读').first().click()
  await expect(shown(page, 'party/doc_content')).toBeVisible()
})

test('what others have changed shows after a longer absence, and the list stays where it was', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
  advance,
}) => {
  await sandbox.reset({ newsCount: 60 })
  await openAs(MEMBER, 'home/home_news_lists', { classid: 2257 })
  const rows = page.getByRole('listitem')
  // Each step loads ten more rows; the next scroll has to wait for them, or it would aim at the
  // old last row.
  for (const count of [10, 20, 30, 40, 50]) {
    await expect(rows).toHaveCount(count)
    await rows.last().scrollIntoViewIfNeeded()
  }
  await expect(rows).toHaveCount(60)
  // The 38th row, so on the fourth page of ten, with loaded pages above and below that could push
  // it away.
  const inSight = rows.nth(37)
  await inSight.scrollIntoViewIfNeeded()
  const title = await inSight.textContent()
  const top = async () => Math.round((await inSight.boundingBox())!.y)
  const before = await top()
  const asked = async () => (await sandbox.requests('news')).length
  const askedBefore = await asked()

  await putAway(page, true)
  // One minute is too short an absence to load anything again; the six minutes below are enough.
  await advance(60_000)
  await putAway(page, false)
  await advance(100)
  expect(await asked()).toBe(askedBefore)

  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect.poll(asked).toBeGreaterThan(askedBefore)
  await advance(1000)
  // Six pages are loaded, but three requests at most may go out: what is in sight is renewed, not
  // the whole list.
  expect((await asked()) - askedBefore).toBeLessThanOrEqual(3)
  // Text and position are compared together, since a row could stay in place with other content or
  // keep its content and move.
  expect([await inSight.textContent(), await top()]).toEqual([title, before])

  // The rows above follow when they come into sight.
  const firstPages = async () =>
    (await sent(sandbox, 'news')).filter(({ PageIndex }) => PageIndex === '1').length
  const firstBefore = await firstPages()
  await rows.first().scrollIntoViewIfNeeded()
  await expect.poll(firstPages).toBe(firstBefore + 1)

  await openAs(MEMBER, OPENNESS)
  await expect(page.getByRole('listitem').first()).toBeVisible()
  const other = await otherPhone(ADMINISTRATOR, OPENNESS)
  await writeItem(other, '新增公开')
  await tap(shown(other, FORM), '发布')
  await toasted(other, '发布成功')
  await expect(listItem(page, '新增公开')).toHaveCount(0)
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect(listItem(page, '新增公开')).toHaveCount(1)
})

test('what a colleague corrects while a form is open stays when the form is sent', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  const title = '第四季度党费收缴情况公示'
  await openAs(ADMINISTRATOR, OPENNESS)
  const colleague = await otherPhone(ADMINISTRATOR, OPENNESS)
  for (const phone of [page, colleague]) {
    await listItem(phone, title).click()
    await fromMenu(phone, '更多', '修改')
  }
  const publish = (phone: Page) => tap(shown(phone, FORM), '发布')

  await page.getByLabel('标题').fill('党费公示')
  // The app's next request for the current item fails, yet the change still has to go out with the
  // user's title.
  await failOnce(sandbox, 'get/news/guid')
  await loseAnswer(page, 'news/edite')
  await publish(page)
  await answer(page, '请先到党务公开列表查看')
  expect(await lastSent(sandbox, 'news/edite')).toMatchObject({ NewsTitle: '党费公示' })

  await colleague.getByLabel('标题').fill('第四季度公示')
  await field(colleague, '内容').fill('收齐三千元')
  await publish(colleague)
  await toasted(colleague, '修改成功')
  // Back to what it began with: the user's own title, all the same.
  await page.getByLabel('标题').fill(title)
  await loseAnswer(page, 'get/news/guid')
  await publish(page)
  await toasted(page, '修改成功')
  // Title from the user, content from the colleague. Comparing the title only with what the form
  // began with would find no change and let the colleague's 第四季度公示 stand.
  expect(await lastSent(sandbox, 'news/edite')).toMatchObject({
    NewsTitle: title,
    NewsContent: expect.stringContaining('收齐三千元'),
  })
})

test('a text that is changed back after a lost answer goes out as the form shows it', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  const meeting = guid(`meeting ${RIVER} 1`)
  for (const { form, extras, label, path, text, button = '发布' } of [
    {
      form: 'kivo/party/shyk/shyk_notice_publish_parent',
      extras: { identify: 1, guid: meeting, isShowAll: true },
      label: '会议地点',
      path: 'v3/post/notice',
      // The three services nest the changed text differently, so each row brings its own way to
      // read it from the request.
      text: (body: object) =>
        (body as { NoticeEntity: { MeetingAddress: string } }).NoticeEntity.MeetingAddress,
    },
    {
      form: 'party/ztdr/ztdr_notice_publish_parent',
      extras: { identify: 1, item: { Guid: guid('theme day 101 1') } },
      label: '活动主题',
      path: 'themeparty/edite',
      text: (body: object) => (body as { ThemeTitle: string }).ThemeTitle,
    },
    {
      form: 'owner/my_branch/owner_my_branch_detail',
      extras: { guid: guid('person 1') },
      label: '姓名',
      path: 'v1/put/partymember',
      text: (body: object) => (body as { PartyMemberName: string }).PartyMemberName,
      button: '完成',
    },
  ] as const) {
    await openAs(ADMINISTRATOR, form, extras)
    const entry = field(page, label)
    // Waits for the loaded value. Read too early, `before` would be empty and the test would
    // change the text back to nothing.
    await expect(entry).not.toHaveValue('')
    const before = await entry.inputValue()
    await entry.fill('写错的字')
    await loseAnswer(page, path)
    await tap(page, button)
    await expect.poll(async () => (await sent(sandbox, path)).map(text)).toEqual(['写错的字'])
    await expect(page.locator('.waiting')).toHaveCount(0)
    // Not all of these forms need to show a dialog after a lost answer, so it is closed only where
    // there is one.
    if (await dialog(page).count()) await tap(dialog(page), '确定')

    // The form now shows what it was opened with, but the service may hold 写错的字. Leaving the field
    // out as unchanged would keep the wrong text there. The absence that follows is long enough
    // for pages to load again, which must not disturb the entry.
    await entry.fill(before)
    await putAway(page, true)
    await advance(6 * 60_000)
    await putAway(page, false)
    await tap(page, button)
    await toasted(page, '修改成功')
    expect(text(await lastSent(sandbox, path))).toBe(before)
  }
})

test('a sign-in that has ended is renewed unseen, and open pages go on with it', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage(OPENNESS)
  await writeItem(page, '十二月党费决算')
  const { Token: ended } = await storedUser(page)
  await sandbox.fault('post/news', {
    reply: { StateCode: 401, StateInfo: '登录已失效，请重新登录' },
    times: 1,
  })
  await tap(shown(page, FORM), '发布')
  await toasted(page, '发布成功')
  await expect(listItem(page, '十二月党费决算')).toHaveCount(1)
  const { Token } = await storedUser(page)
  expect(Token).not.toBe(ended)
  // The same post goes out twice, first with the ended token and then with the new one. The user
  // sees only the success.
  expect((await sent(sandbox, 'post/news')).map((fields) => fields.Token)).toEqual([ended, Token])
  // Pulling the list down loads it again. It was opened before the renewal, so this shows that it
  // doesn't hold on to the old token.
  await drag(shown(page, OPENNESS), { y: 250 })
  await expect.poll(async () => (await sent(sandbox, 'get/news')).at(-1)?.Token).toBe(Token)
})

test('a sign-in that finds no answer is tried again, and one that brings nothing new holds up no page', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage(OPENNESS)
  const rows = shown(page, OPENNESS).getByRole('listitem')
  await expect(rows.first()).toBeVisible()
  const before = await storedUser(page)
  const ended = { reply: { StateCode: 401, StateInfo: '登录已失效，请重新登录' } }
  // Two refusals for two pulls. On the first, the sign-in fails as well, so the user is told and
  // the token stays. On the second it succeeds and brings a new token; a failed attempt must not
  // bar the next.
  await sandbox.fault('get/news', { ...ended, times: 2 })
  await failOnce(sandbox, 'user/login')
  await drag(shown(page, OPENNESS), { y: 250 })
  await toasted(page, '登录已失效')
  expect((await storedUser(page)).Token).toBe(before.Token)
  await drag(shown(page, OPENNESS), { y: 250 })
  await expect.poll(async () => (await storedUser(page)).Token).not.toBe(before.Token)

  // The sign-in now succeeds but returns the user already stored, token included. With the list
  // refused for good, waiting for a better token would never end, so the page has to show its rows
  // all the same.
  await sandbox.fault('user/login', { reply: await storedUser(page) })
  await sandbox.fault('get/news', ended)
  await sandbox.fault('partymeber/memberguid', ended)
  await openPage(OPENNESS)
  await expect(rows.first()).toBeVisible()
})

test('who has to sign in again goes on where they were', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, OPENNESS)
  await writeItem(page, '十二月党费决算')
  const ended = { reply: { StateCode: 401, StateInfo: '登录已失效，请重新登录' } }
  await sandbox.fault('uploads', ended)
  await handOver(page, /^附件/, 'sandbox/pictures/study-plan.pdf')
  // Declining to sign in leaves the form open and filled, which the next step relies on.
  await answer(page, '登录已失效', '取消')
  await sandbox.fault('post/news', ended)
  await tap(shown(page, FORM), '发布')
  await tap(dialog(page), '马上登录')
  await enterPassword(page, ADMINISTRATOR)
  await expect(page.getByLabel('标题')).toHaveValue('十二月党费决算')
  await expect(shown(page, 'index')).toHaveCount(0)
  // These faults have no limit, so without this the post would be refused even after the new
  // sign-in.
  await sandbox.clearFaults()
  await tap(shown(page, FORM), '发布')
  await toasted(page, '发布成功')
  await expect(listItem(page, '十二月党费决算')).toHaveCount(1)
})

test('who signs in again by code goes on where they were, also when they have no password yet', async ({
  page,
  openPage,
  advance,
  sandbox,
}) => {
  // Looked up anew at each use, so it also finds the sign-in pages opened later from the feedback
  // form.
  const form = shown(page, 'login/login_valicode')
  async function signInByCode(choice = '稍后设置') {
    await form.getByPlaceholder('请输入手机号码').fill(WITHOUT_PASSWORD)
    await tap(form, '获取验证码')
    await toasted(page, '获取成功')
    await form.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(WITHOUT_PASSWORD))
    await form.getByRole('checkbox').check()
    // The code is spent by then, so the member's record is asked for once more.
    await loseAnswer(page, 'login/partymeber/memberguid')
    await tap(form, '登录')
    await answer(page, '是否马上去设置登录密码？', choice)
  }
  await openPage('login/login_valicode')
  await signInByCode()
  await expect(shown(page, 'index')).toBeVisible()
  await advance(1000)
  await openPage('owner/owner_user_reback')
  await field(page, '反馈内容').fill('会议室的投影仪坏了')
  await sandbox.fault('feedback/save', { reply: { StateCode: 401 } })
  // The round that sets a password has to come last, because the question whether to set one is
  // meant for members who have none.
  for (const choice of ['稍后设置', '马上设置']) {
    await tap(page, '提交')
    await tap(dialog(page), '马上登录')
    await tap(page, '验证码登录')
    await signInByCode(choice)
    if (choice === '马上设置') {
      for (const name of ['请设置你的登录密码', '请再次输入密码']) await field(page, name).fill('xinmima1')
      await tap(page, '完成')
    }
    // Sign-in pages must be gone and the home page not opened in their place, so that the user is
    // back at the form with the text still in it.
    await expect(page.locator('[data-page^="login"]')).toHaveCount(0)
    await expect(shown(page, 'index')).toHaveCount(0)
    await expect(field(page, '反馈内容')).toHaveValue('会议室的投影仪坏了')
  }
})

test('an app that was left open over the end of the year shows the new one', async ({
  page,
  openAs,
  setTime,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_v2/score/pannel/pannel_score')
  await expect(page.getByText('2026年12月').first()).toBeVisible()
  await putAway(page, true)
  // The clock jumps while the app is out of sight, so the page can't count the days itself and has
  // to look at the date on its return.
  await setTime('2027-01-02T08:00')
  await putAway(page, false)
  await expect(page.getByText('2027年01月').first()).toBeVisible()
})
