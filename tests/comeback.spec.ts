/*
 * Puts a signed-in phone away, changes the clock or the service's state meanwhile, takes it up
 * again and checks what the user finds and under which sign-in they go on. The tests begin with
 * signIn and settled, so that requests seen later belong to the return and not to the start.
 * Whether a new sign-in took place is told by counting requests to user/login or by comparing the
 * stored Token with one read before. Where a test has to act in the middle of a sign-in,
 * holdAnswer keeps it open until it is released.
 */
import type { Page, Route } from '@playwright/test'
import { HILL, SCHOOL } from '../sandbox/seed/branches'
import { field } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { putAway, settled, storedUser, timeOf } from './phone'
import { button, fromMenu, leave, listItem, shown, tap, toTab, toasted } from './screen'
import { SYSTEM_ERROR, type Sandbox, holdAnswer, lastSent } from './services'

// The app stays open for days, and its user comes back to it.

const counting = (sandbox: Sandbox) => async (path: string) => (await sandbox.requests(path)).length

/** After six minutes; the member's record is asked for. No timer fires, as it would end a sign-in that is under way. */
async function comeBackSoon(page: Page, sandbox: Sandbox, setTime: (time: string) => Promise<void>) {
  // The count is taken before the app is put away, so the poll at the end waits for a request that
  // this very return has caused. A loop of returns therefore can't run ahead of the app.
  const looks = () => counting(sandbox)('partymeber/memberguid')
  const before = await looks()
  await putAway(page, true)
  // The new time is reckoned from the page's own clock, so repeated calls add up: thirty of them
  // move it on by three hours.
  await setTime(new Date((await timeOf(page)) + 6 * 60_000).toISOString())
  await putAway(page, false)
  await expect.poll(looks).toBeGreaterThan(before)
}

test('who was moved to another branch over night reads and acts for the new one, and goes on typing', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(MEMBER)
  await settled(sandbox, advance)
  await toTab(page, '党务')
  await tap(page, '三会一课')
  const meetings = shown(page, 'kivo/party/shyk/party_first_parent')
  await expect(listItem(meetings, '临江村党群服务中心').first()).toBeVisible()
  // Move and new date both fall while the app is hidden, and nothing is tapped afterwards. The
  // list has to change from the old branch's item to the new one's by the return alone.
  await putAway(page, true)
  await sandbox.move(MEMBER, HILL)
  await setTime('2026-12-27T08:30')
  await putAway(page, false)
  await expect(listItem(meetings, '云山村党群服务中心').first()).toBeVisible()

  await leave(meetings)
  await tap(page, '学习总结')
  // The title is typed before the second move and the content while the sign-in is held. The
  // request saved at the end must carry both, together with the id of the newest branch.
  await field(page, '标题').fill('十二月学习总结')
  await putAway(page, true)
  await sandbox.move(MEMBER, SCHOOL)
  await setTime('2026-12-28T08:30')
  const { Token } = await storedUser(page)
  const release = await holdAnswer(sandbox, 'user/login')
  await putAway(page, false)
  await field(page, '内容').fill('学习了党章')
  await release()
  // Until the stored Token differs, the sign-in isn't finished, and publishing could still go out
  // for the branch that was left.
  await expect.poll(async () => (await storedUser(page)).Token).not.toBe(Token)
  await tap(page, '发布')
  await toasted(page, '发布成功')
  expect(await lastSent(sandbox, 'studyexperience/save')).toMatchObject({
    newsTitle: '十二月学习总结',
    newsContent: '学习了党章',
    organizId: String(SCHOOL),
  })
})

test('what is to be changed opens, also when an unseen sign-in ends meanwhile', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(ADMINISTRATOR)
  await settled(sandbox, advance)
  await toTab(page, '党务')
  await button(page, '党务公开').first().tap()
  await shown(page, 'party/dwgk_list_content').getByText('第四季度党费收缴情况公示').click()
  await expect(shown(page, 'party/news_content')).toContainText('第四季度')
  await putAway(page, true)
  await setTime('2026-12-27T08:30')
  // This has to stand before the return, or the sign-in might be answered before it can be held.
  const signedIn = await holdAnswer(sandbox, 'user/login')
  await putAway(page, false)
  // The first of the two is the one made by signIn, the second is the held one. The edit form may
  // be opened only when that is under way.
  await expect.poll(() => counting(sandbox)('user/login')).toBe(2)
  // The first request for the item is slower than the sign-in.
  const holdFirst = async (route: Route) => {
    // The wait is set up before the sign-in is released, because the second request may follow at
    // once. The first goes on only after the second was made, so a late answer to it must not
    // spoil the form.
    const next = page.waitForRequest('**/get/news/guid*')
    await signedIn()
    await next
    await route.continue()
  }
  // With times: 1 the second request passes freely. Otherwise it would be held too and wait for a
  // third.
  await page.route('**/get/news/guid*', holdFirst, { times: 1 })
  await fromMenu(page, '更多', '修改')
  await expect(page.getByPlaceholder('请输入标题')).toHaveValue('第四季度党费收缴情况公示')
})

test('who comes back thirty times is signed in again only once they were moved, or their sign-in has ended', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(MEMBER)
  await settled(sandbox, advance)
  const count = counting(sandbox)
  const comeBack = () => comeBackSoon(page, sandbox, setTime)
  const signIns = await count('user/login')
  for (let times = 0; times < 30; times++) await comeBack()
  expect(await count('user/login')).toBe(signIns)

  await sandbox.move(MEMBER, HILL)
  await comeBack()
  await expect.poll(() => count('user/login')).toBe(signIns + 1)
  // A further return shows that the move was taken over: one move costs one sign-in, not one for
  // each return.
  await comeBack()
  expect(await count('user/login')).toBe(signIns + 1)

  await sandbox.fault('partymeber/memberguid', { status: 401, times: 1 })
  const { Token } = await storedUser(page)
  await comeBack()
  // The count below is read without polling, so the new Token is awaited first.
  await expect.poll(async () => (await storedUser(page)).Token).not.toBe(Token)
  expect(await count('user/login')).toBe(signIns + 2)

  // The service has lost the member's record, and a new sign-in doesn't bring it.
  await sandbox.fault('partymeber/memberguid', { reply: { StateCode: 200 } })
  await comeBack()
  await expect.poll(() => count('user/login')).toBe(signIns + 3)
  // The count has reached three already, and three more returns must leave it there: a record that
  // stays missing doesn't start a sign-in at each return.
  for (let times = 0; times < 3; times++) await comeBack()
  expect(await count('user/login')).toBe(signIns + 3)
})

// The rows differ in the status, in the words shown to the user and in the return: ten minutes
// after 12:00 on the same day, or the next morning.
for (const [status, refusal, time] of [
  [403, '您没有权限查看', '2026-12-26T12:10'],
  [400, SYSTEM_ERROR, '2026-12-27T08:30'],
] as const)
  test(`a sign-in whose end the service tells by HTTP ${status} is made anew once, and what was refused is there`, async ({
    page,
    signIn,
    sandbox,
    advance,
    setTime,
  }) => {
    await signIn(MEMBER)
    await settled(sandbox, advance)
    const ended: string[] = []
    // The list is empty at first, so everything passes until endSignIn adds the stored Token. From
    // then on a request with that Token in its address or body gets the bare status, while one
    // with a newer Token goes through.
    await page.route('**/sandbox/party-branch*/**', (route, request) => {
      const sent = request.url() + request.postData()
      return ended.some((token) => sent.includes(token)) ? route.fulfill({ status }) : route.fallback()
    })
    const endSignIn = async () => ended.push((await storedUser(page)).Token)
    const count = counting(sandbox)
    const before = await count('user/login')

    await endSignIn()
    await toTab(page, '党务')
    await expect(page.getByText('推荐年度优秀党员')).toBeVisible()
    await expect.poll(() => count('partymeber/memberguid')).toBe(3)
    await setTime('2026-12-26T12:00')
    // The first end was mended while the tab opened. This one shows its refusal until the app is
    // put away and taken up again, which makes two sign-ins in all.
    await endSignIn()
    await tap(page, '三会一课')
    const meetings = shown(page, 'kivo/party/shyk/party_first_parent')
    await expect(meetings.getByText(refusal)).toBeVisible()
    await putAway(page, true)
    await setTime(time)
    await putAway(page, false)
    await expect(listItem(meetings, '临江村党群服务中心').first()).toBeVisible()
    expect(await count('user/login')).toBe(before + 2)

    // A service that is down tells nothing of the sign-in; one that refuses the record to any is believed.
    for (const [code, signIns] of [
      [500, 2],
      [status, 3],
    ] as const) {
      await sandbox.fault('partymeber/memberguid', { status: code })
      for (let times = 0; times < 3; times++) await comeBackSoon(page, sandbox, setTime)
      await expect.poll(() => count('user/login')).toBe(before + signIns)
    }
  })

test('who comes back to a browser that has lost its database is signed in again all the same', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(MEMBER)
  await settled(sandbox, advance)
  const { Token } = await storedUser(page)
  await putAway(page, true)
  // The replacement lives in the running page, so it is made after the start, when the app has
  // already worked with a whole database.
  await page.evaluate(() => {
    IDBDatabase.prototype.transaction = () => {
      throw new DOMException('Connection to Indexed Database server lost', 'UnknownError')
    }
  })
  await setTime('2026-12-27T08:30')
  await putAway(page, false)
  await expect.poll(async () => (await storedUser(page)).Token).not.toBe(Token)
})

test('a name that is changed while the user is signed in again stays', async ({
  page,
  signIn,
  sandbox,
  advance,
  setTime,
}) => {
  await signIn(MEMBER)
  await settled(sandbox, advance)
  await toTab(page, '我')
  await shown(page, 'owner/owner_index').getByText('李明辉').click()
  await putAway(page, true)
  await setTime('2026-12-27T08:30')
  const data = { LoginName: MEMBER, PassWord: 'sandbox1' }
  // The test signs in by itself before the name is changed, so the reply that it holds back
  // carries the old name. Released after the change, it must bring its Token but not undo the
  // name.
  const answer = await page.request.post('/sandbox/user-centre/moru/v1/put/user/login', { data })
  const reply = await answer.json()
  const release = await holdAnswer(sandbox, 'user/login', reply)
  await putAway(page, false)
  await shown(page, 'personal_center').getByText('姓名').click()
  await page.getByPlaceholder('请输入你要修改的姓名').fill('李明')
  await tap(page, '确定')
  await toasted(page, '修改成功')
  await release()
  await expect
    .poll(() => storedUser(page))
    .toMatchObject({ Token: reply.Token, EntityT: { TrueName: '李明' } })
})
