/*
 * Walks through the party tab and the pages behind it as users with different rights, and checks
 * that each section loads, fails and empties by itself. A test usually signs in, sets up replies
 * in the sandbox and only then opens the tab, because opening it sends the requests. Changes made
 * on a detail page or on another phone must then show in the home without a restart. The helpers
 * home and block limit a search to the tab or to one of its sections, as the same words occur
 * elsewhere.
 */
import type { Page } from '@playwright/test'
import { enterPassword, field } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, REGISTERED } from './people'
import { pauseClock, putAway, store, storedUser } from './phone'
import { answer, button, dialog, drag, leave, listItem, sheet, shown, tap, toTab, toasted } from './screen'
import { holdAnswer, neverSet, refuseOnce, sent } from './services'

const MEETINGS = 'shyk/v1/get/notice/list'

const home = (page: Page) => shown(page, 'wsdzb')
const block = (page: Page, title: string) =>
  home(page).locator('section', { has: page.getByRole('heading', { name: title }) })

/** Holds the replies in the browser. Requests held by the sandbox would take all connections, and no code could load. */
async function holdAllAnswers(page: Page) {
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  // Once released, this lets later requests through without delay. Fallback passes them to routes
  // registered earlier, so a test that fakes replies itself must do so before it calls this.
  await page.route('**/sandbox/**', (route) => answered.then(() => route.fallback()))
  return answer
}

// The field meetings names the page that a tap on "三会一课" leads to; empty, it means a message
// instead. The field own tells whether content of the user's branch is shown.
for (const { who, phone, meetings, own } of [
  { who: 'somebody signed out', phone: '', meetings: 'login', own: false },
  { who: 'a registered user', phone: REGISTERED, meetings: '', own: false },
  { who: 'a member', phone: MEMBER, meetings: 'kivo/party/shyk/party_first_parent', own: true },
  {
    who: 'a branch administrator',
    phone: ADMINISTRATOR,
    meetings: 'kivo/party/shyk/first_parent',
    own: true,
  },
])
  test(`the party tab shows ${who} what is theirs and lets them as far as they may go`, async ({
    page,
    openPage,
    signIn,
  }) => {
    if (phone) await signIn(phone)
    else await openPage('index')
    await toTab(page, '党务')

    const badge = home(page).getByRole('button', { name: '通知公告' }).locator('.badge')
    await expect(
      block(page, '党务公开').getByText(own ? '第四季度党费收缴情况公示' : '沙湾社区'),
    ).toBeVisible()
    await expect(block(page, '文件学习').getByRole('button')).toHaveCount(3)
    await expect(home(page).getByRole('button', { name: 'AR展厅', exact: true })).toBeVisible()
    if (own) {
      await expect(badge).toHaveText('3')
      await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
      await expect(block(page, '党员积分')).toContainText('87.50')
      await expect(block(page, '网上投票箱')).toContainText('进行中')
      await expect(block(page, '组织活动')).toContainText('志愿服务')
    } else {
      await expect(badge).toHaveCount(0)
      await expect(block(page, '党员积分')).not.toContainText('基础分')
      // Both kinds of outsider see the same four sections closed, but only somebody signed out is
      // told to sign in.
      for (const title of ['三会一课', '党员积分', '网上投票箱', '组织活动'])
        await expect(block(page, title)).toContainText(phone ? '仅党员可查看' : '登录后查看')
    }

    await block(page, '三会一课').getByRole('heading').click()
    if (meetings) await expect(shown(page, meetings)).toBeVisible()
    else await expect(page.getByText('该模块只对党员开放')).toBeVisible()
  })

test('services that fail or never answer hold up no other section, and a pull brings the rest', async ({
  page,
  sandbox,
  signIn,
  advance,
}) => {
  await signIn(MEMBER)
  await sandbox.fault('unReadCount', { never: true })
  await sandbox.fault(MEETINGS, { status: 500 })
  await toTab(page, '党务')
  // The count of unread messages is still without an answer at this point, so the last section
  // can't have waited for it.
  await expect(block(page, '组织活动')).toContainText('志愿服务')
  await expect(block(page, '三会一课')).toContainText('服务器异常')

  await sandbox.clearFaults()
  // Set after clearing, which would remove it too. The votes now fail during the pull, and those
  // loaded before must stay.
  await sandbox.fault('get/vote/list', { status: 500 })
  const { x, y, width } = (await home(page).boundingBox())!
  await page.mouse.move(x + width / 2, y + 20)
  await page.mouse.down()
  // Pulls down by 300 pixels in five moves, so that the page sees a finger on its way and not a
  // single jump.
  await page.mouse.move(x + width / 2, y + 320, { steps: 5 })
  await page.mouse.up()
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  await expect(home(page).getByRole('button', { name: '通知公告' })).toContainText('3')
  await expect(block(page, '网上投票箱')).toContainText('推荐年度优秀党员')
  await advance(1500)
})

test('a refused section says why and keeps its items, and what is gone leaves the home', async ({
  page,
  signIn,
  sandbox,
}) => {
  await signIn(MEMBER)
  await sandbox.fault(MEETINGS, { reply: { StateCode: 500, StateInfo: '数据库忙' } })
  // Code 1001 means an empty result here, not a failure, so the section shows "待评" and offers no
  // error text. Code 500 brings the reply's own text to the screen.
  await sandbox.fault('integral', { reply: { StateCode: 1001, StateInfo: '没有数据' } })
  await toTab(page, '党务')
  await expect(block(page, '党员积分')).toContainText('待评')
  await expect(block(page, '三会一课')).toContainText('数据库忙')
  await sandbox.clearFaults()
  await tap(block(page, '三会一课'), '重新加载')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  await expect(block(page, '网上投票箱')).toContainText('进行中')

  await sandbox.fault(MEETINGS, { reply: { StateCode: 500, StateInfo: '数据库忙' } })
  // Now both cases meet sections that are already filled: an empty result clears the items, while
  // the refused meetings keep their three and the reason appears as a toast.
  for (const path of ['get/vote/list', 'get/document'])
    await sandbox.fault(path, { reply: { StateCode: 1001, StateInfo: '没有数据' } })
  await drag(home(page), { y: 300 })
  for (const title of ['网上投票箱', '文件学习'])
    await expect(block(page, title)).toContainText('暂时没有内容')
  await toasted(page, '数据库忙')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
})

test('what was published counts as published, also while a section of the party home fails to load', async ({
  page,
  signIn,
  sandbox,
  advance,
}) => {
  const toast = page.locator('.toast').last()
  await signIn(ADMINISTRATOR)
  await toTab(page, '党务')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  await block(page, '党务公开').getByRole('heading').click()
  await tap(page, '发布')
  await page.getByLabel('标题').fill('十二月党费决算')
  await field(page, '内容').fill('收支平衡')
  await pauseClock(page)
  // Keeps the refusal back until failed is called, so that it arrives while the message of success
  // is still on screen.
  const failed = await holdAnswer(sandbox, MEETINGS, { StateCode: 500, StateInfo: '数据库忙' })
  await button(page, '发布').last().tap()
  await expect(toast).toHaveText('发布成功!')
  await expect(home(page).getByText('十二月党费决算')).toHaveCount(1)
  // Set up before the reply is released, or it could pass unnoticed.
  const answered = page.waitForResponse(`**/*${MEETINGS}*`)
  await failed()
  await (await answered).finished()
  await advance(1500)
  // With the clock paused, the messages take turns at known times: 1500 ms after the refusal the
  // success still stands, and at 3000 ms the refusal has followed it. Showing the refusal at once
  // would have hidden that the item was published.
  await expect(toast).toHaveText('发布成功!')
  await advance(1500)
  await expect(toast).toHaveText('数据库忙')
})

test('with an ended sign-in the party home asks for a new one, and then fills by itself', async ({
  page,
  signIn,
  sandbox,
}) => {
  await signIn(MEMBER)
  await sandbox.fault('*', { reply: { StateCode: 401, StateInfo: '令牌无效' } })
  await toTab(page, '党务')
  await expect(home(page).getByText('登录已失效，请重新登录')).toHaveCount(6)
  // Must come before the new sign-in, which the rule for all paths would refuse as well.
  await sandbox.clearFaults()
  await tap(block(page, '党员积分'), '马上登录')
  await enterPassword(page, MEMBER)
  // Nothing is pulled or reloaded after the password; the sign-in alone has to fill the sections.
  await expect(block(page, '党员积分')).toContainText('87.50')
  await expect(home(page).getByText('登录已失效')).toHaveCount(0)
})

test('an app that was left open over the new year shows which votes are over, and new messages', async ({
  page,
  signIn,
  sandbox,
  setTime,
}) => {
  await signIn(MEMBER)
  await toTab(page, '党务')
  await expect(block(page, '网上投票箱')).toContainText('进行中')
  const notices = home(page).getByRole('button', { name: '通知公告' })
  await expect(notices).toContainText('3')
  await putAway(page, true)
  await setTime('2027-01-20T08:00')
  // Prepared while the app is in the background, since its return is what fetches the new count.
  await sandbox.fault('unReadCount', { reply: { StateCode: '00000000', Data: 5 } })
  await putAway(page, false)
  await expect(notices).toContainText('5')
  await expect(block(page, '网上投票箱')).toContainText('已结束')
})

/**
 * Expects the administrator's phone to show the list of the branch's members. It returns only
 * after the success message, so callers can rely on the member being out by then.
 */
async function takeOutMember(administrator: Page) {
  await listItem(administrator, '李明辉').click()
  await tap(administrator, '删除该党员')
  await administrator.getByText('组织关系转出').click()
  await tap(administrator, '确定删除')
  await answer(administrator, '确定要删除该党员吗?')
  await toasted(administrator, '删除成功')
}

test('a new administrator manages the branch without a restart, and who has left no longer reads its home', async ({
  page,
  signIn,
  otherPhone,
  advance,
}) => {
  await signIn(MEMBER)
  await toTab(page, '党务')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  const other = await otherPhone(ADMINISTRATOR, 'owner/my_branch/selector_admin_party_member_content')
  await other.getByRole('switch', { name: '李明辉' }).click()
  await toasted(other, '设置成功')
  await toTab(page, '我')
  await page.getByText('我的支部').click()
  // The rights were given on the other phone during this session. The member gets the button
  // without signing in again.
  await expect(button(page, '管理')).toBeVisible()
  await leave(shown(page, 'owner/my_branch/owner_my_branch'))
  await toTab(page, '党务')

  await other.goto('/?page=owner/my_branch/owner_my_branch')
  await takeOutMember(other)
  await putAway(page, true)
  // Six minutes away, and then no pull and no tap: coming back must be enough for the app to
  // notice that the member has left.
  await advance(6 * 60_000)
  await putAway(page, false)
  for (const title of ['三会一课', '党员积分', '网上投票箱', '组织活动'])
    await expect(block(page, title)).toContainText('仅党员可查看')
  // The closed section has a single button. Items left behind would raise the count, even with the
  // hint shown.
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(1)
})

test('whoever a branch has just taken in is turned away only once', async ({ page, signIn, sandbox }) => {
  await signIn(MEMBER)
  // What the phone knows is from before.
  const user = await storedUser(page)
  // Rewrites the stored user as one without membership and empties the stored member record, while
  // the services already know the member. The phone must find that out by asking.
  const former = { ...user, EntityT: { ...user.EntityT, Roles: '11' } }
  await store(page, 'local:UserLoginResposeStr', JSON.stringify(former))
  await store(page, 'local:PartyMemberInfo', '')
  await toTab(page, '党务')
  await expect(block(page, '党员积分')).toContainText('仅党员可查看')
  // With this reply held back, the taps that follow meet an app that is still asking who the user
  // is.
  const release = await holdAnswer(sandbox, 'user/login')
  for (let count = 0; count < 3; count++) {
    await home(page).getByRole('button', { name: '党务公开' }).first().click()
    await toasted(page, '该模块只对党员开放')
  }
  await release()
  await expect(block(page, '党员积分')).toContainText('87.50')
  // One more than the sign-in at the start: three taps during the wait share a single request.
  expect(await sent(sandbox, 'user/login')).toHaveLength(2)
  await home(page).getByRole('button', { name: '党务公开' }).first().click()
  await expect(shown(page, 'party/dwgk_list')).toBeVisible()
})

test('who learns in "我的支部" that they have left finds nothing of the branch in its home either', async ({
  page,
  signIn,
  otherPhone,
}) => {
  await signIn(MEMBER)
  await toTab(page, '党务')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  // The home was filled before this and isn't told. Only the visit to "我的支部" reveals the change,
  // and the home has to take over what was learned there.
  await takeOutMember(await otherPhone(ADMINISTRATOR, 'owner/my_branch/owner_my_branch'))
  await toTab(page, '我')
  await page.getByText('我的支部').click()
  await expect(page.getByText('您没有权限查看')).toBeVisible()
  await leave(shown(page, 'owner/my_branch/owner_my_branch'))
  await toTab(page, '党务')
  await expect(block(page, '三会一课')).toContainText('仅党员可查看')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(1)
})

test('who has left their branch keeps nothing of its home, even while no new sign-in works', async ({
  page,
  signIn,
  sandbox,
  otherPhone,
}) => {
  await signIn(MEMBER)
  await toTab(page, '党务')
  await expect(block(page, '三会一课').getByRole('button')).toHaveCount(3)
  await takeOutMember(await otherPhone(ADMINISTRATOR, 'owner/my_branch/owner_my_branch'))
  // The app can't renew the sign-in to learn the user's new rights, so the refusal of the
  // section's own request has to be enough to clear it.
  await sandbox.fault('user/login', { status: 500 })
  await drag(home(page), { y: 300 })
  await expect(block(page, '三会一课').getByRole('paragraph')).toHaveText('您没有权限查看')
})

test('sections say that they load or have failed, and their late replies move nothing', async ({
  page,
  signIn,
}) => {
  await signIn(MEMBER)
  let failing = true
  // The flag is read at each request, so changing it later switches from failure to real replies
  // without another route. It is registered before holdAllAnswers, whose fallback leads here.
  await page.route('**/sandbox/**', (route) => (failing ? route.fulfill({ status: 500 }) : route.continue()))
  const answer = await holdAllAnswers(page)
  await toTab(page, '党务')
  const points = block(page, '党员积分')
  const lowest = async () => (await block(page, '组织活动').boundingBox())!.y
  await expect(points).toContainText('加载中...')
  const place = await lowest()

  answer()
  await expect(button(home(page), '重新加载')).toHaveCount(6)
  await expect(points).not.toContainText('待评')
  // A precision of -0.5 allows a difference of about 1.6 pixels, half of 10 to the power of 0.5.
  // That forgives rounding but not a line of text.
  expect(await lowest()).toBeCloseTo(place, -0.5)

  failing = false
  await tap(block(page, '三会一课'), '重新加载')
  // Only the button of the meetings was tapped, yet the points load too: one retry brings back all
  // that failed.
  await expect(points).toContainText('87.50')
  // The pattern matches both "加载中..." and "重新加载", so nothing is loading and nothing has failed.
  await expect(home(page).getByText(/加载/)).toHaveCount(0)
  expect(await lowest()).toBeCloseTo(place, -0.5)
})

test('sections that turn out empty keep the ones below them in place', async ({ page, signIn, sandbox }) => {
  await signIn(MEMBER)
  await sandbox.fault('*', { reply: { StateCode: 200, EntityListT: [] } })
  const answer = await holdAllAnswers(page)
  await toTab(page, '党务')
  const lowest = block(page, '组织活动')
  await expect(lowest).toContainText('加载中...')
  // Places are measured from the top of the visible area. With the lowest section scrolled into
  // view, a change of height above it would move what the user is looking at.
  await lowest.getByRole('heading').scrollIntoViewIfNeeded()
  const places = () => Promise.all([block(page, '党员积分'), lowest].map((one) => one.boundingBox()))
  const before = await places()

  answer()
  await expect(home(page).getByText('加载中...')).toHaveCount(0)
  for (const [index, now] of (await places()).entries()) expect(now!.y).toBeCloseTo(before[index]!.y, -0.5)
})

test('openness: a member reads the news of the branch among those of the province', async ({
  page,
  openAs,
}) => {
  await openAs(MEMBER, 'party/dwgk_list')
  const rows = shown(page, 'party/dwgk_list_content').getByRole('listitem')
  await expect(rows).toHaveCount(20)
  // The second row, so the branch's item stands between those of the province and not in a group
  // of its own.
  await expect(rows.nth(1)).toContainText('第四季度党费收缴情况公示')
  await expect(button(page, '发布')).toHaveCount(0)

  await rows.nth(1).click()
  const detail = shown(page, 'party/news_content')
  await expect(detail).toContainText('临江村党支部')
  await detail.locator('img').first().click()
  await expect(sheet(page)).toBeVisible()
  await page.goBack()
  await tap(detail, '更多')
  // A list of texts has to match in number and order, which also rules out buttons for changing or
  // deleting.
  await expect(sheet(page).getByRole('button')).toHaveText(['字体设置', '取消'])
})

test('openness: who belongs to no branch reads the province alone', async ({ page, openPage }) => {
  await openPage('index')
  await openPage('party/dwgk_list')
  const rows = shown(page, 'party/dwgk_list_content').getByRole('listitem')
  await expect(rows).toHaveCount(10)
  // The count before this shows that the list has loaded; an empty page would pass this check as
  // well.
  await expect(rows.filter({ hasText: '党费收缴情况' })).toHaveCount(0)
  await rows.first().click()
  await expect(shown(page, 'party/news_content').locator('article')).toContainText('沙湾社区')
})

test('an administrator changes an item and deletes it, and the list and the party home follow', async ({
  page,
  signIn,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await toTab(page, '党务')
  await block(page, '党务公开').getByRole('heading').click()
  const list = shown(page, 'party/dwgk_list_content')
  const detail = shown(page, 'party/news_content')
  // The sheet closes with each choice, so it is opened anew every time.
  const choose = async (name: string) => {
    await tap(detail, '更多')
    await sheet(page).getByRole('button', { name }).click()
  }
  // What the whole province reads isn't a branch's to change.
  await list.getByRole('listitem').first().click()
  await tap(detail, '更多')
  await expect(sheet(page).getByRole('button')).toHaveText(['字体设置', '取消'])
  await tap(sheet(page), '取消')
  await leave(detail)

  await neverSet(page, 'get/news/guid', 'Guid')
  await list.getByText('第四季度党费收缴情况公示').click()
  await expect(detail).toContainText('附件:')

  await choose('修改')
  await page.getByPlaceholder('请输入标题').fill('  党费收缴情况更正  ')
  await button(page, '发布').last().click()
  await expect(page.getByText('修改成功!')).toBeVisible()
  await expect(detail.getByRole('heading', { name: '党费收缴情况更正' })).toBeVisible()
  await expect(home(page).getByText('党费收缴情况更正')).toHaveCount(1)
  const [first] = await sent(sandbox, 'post/news/edite')
  // The title arrives without the spaces typed around it. Lists must match in length, so the two
  // pictures and the attachment, which nobody touched, have to be sent along again or the change
  // would drop them.
  expect(first).toMatchObject({
    NewsTitle: '党费收缴情况更正',
    Identifer: 'news_1002',
    IsPublic: '0',
    FileEntityList: [expect.anything(), expect.anything()],
    AttachEntityList: [{ FileName: '冬季学习安排.pdf' }],
  })

  // The first deletion is refused. The detail page must stay open with its menu working, so that
  // the second attempt can start from there.
  await refuseOnce(sandbox, 'delete/information', '暂时不能删除')
  await choose('删除')
  await tap(dialog(page), '删除')
  await expect(page.getByText('暂时不能删除')).toBeVisible()
  await choose('删除')
  await tap(dialog(page), '删除')
  await expect(detail).toHaveCount(0)
  // A row has to be visible first, or the next check would also pass on a list that is still
  // loading.
  await expect(list.getByRole('listitem').first()).toBeVisible()
  await expect(list.getByText('党费收缴情况更正')).toHaveCount(0)
  await expect(home(page).getByText('党费收缴情况更正')).toHaveCount(0)
})

test('a meeting that is deleted leaves the party home', async ({ page, signIn }) => {
  await signIn(ADMINISTRATOR)
  await page.getByRole('tab', { name: '党务' }).click()
  const newest = block(page, '三会一课').locator('.row-main').first()
  const title = await newest.innerText()
  await newest.click()
  await shown(page, 'kivo/party/shyk/shyk_detail').getByRole('button', { name: '删除' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click()
  // The locator is resolved anew and finds whichever meeting is first by now. The title was read
  // before the deletion, so a different text means that the deleted one is gone.
  await expect(newest).not.toHaveText(title)
})

test('the party home fills by itself when the network is back', async ({
  page,
  context,
  signIn,
  sandbox,
}) => {
  await signIn(MEMBER)
  await sandbox.fault('*', { status: 500 })
  await page.getByRole('tab', { name: '党务' }).click()
  await expect(home(page).getByRole('button', { name: '重新加载' })).toHaveCount(6)
  // Cleared before the network changes, so that the requests sent on its return succeed.
  await sandbox.clearFaults()
  await context.setOffline(true)
  // Going offline and back makes the browser report the network's return. Nothing is tapped, so
  // this event alone has to start the loading.
  await context.setOffline(false)
  await expect(block(page, '党员积分')).toContainText('87.50')
  await expect(home(page).getByText(/加载/)).toHaveCount(0)
})
