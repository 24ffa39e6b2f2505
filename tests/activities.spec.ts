/*
 * Drives the activity pages in a browser against the sandbox: publishing, signing up, liking,
 * commenting, reviewing, and choosing by category. Several tests open a second phone with another
 * user, so that one page holds an outdated state while the other changes it. Assertions pair what
 * the pages show with the requests that the sandbox has recorded. Answers are held, refused or
 * replaced before the step that should meet them.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, handOver, pick, pickPlace } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, COMMITTEE, MEMBER, REGISTERED } from './people'
import { IN_TOWN, noted, willHear } from './phone'
import { answer, button, dialog, fromMenu, pressBack, section, sheet, shownIn, tap, toasted } from './screen'
import { holdAnswer, lastSent, neverSet, refuseOnce, sent } from './services'

const view = shownIn('party/activities/')
/**
 * The footer's buttons tell the state of signing up, so the tests compare their full list of
 * texts.
 */
const footer = (page: Page) => view(page, 'activity_detail').locator('footer .button')

/**
 * Serves for comments and reviews alike, as both are written on the same page. It returns only
 * once that page has closed, which means that the text was accepted.
 */
async function write(page: Page, link: string, text: string) {
  await tap(page, link)
  await page.getByPlaceholder('说点什么吧...').fill(text)
  await tap(page, '确认')
  await expect(view(page, 'activity_discuss')).toHaveCount(0)
}

test.use(IN_TOWN)

// The publishing test picks days by their number and expects dates in July 2027, so the clock has
// to start in that month.
test.use({ startsAt: '2027-07-10T09:00' })

test('an activity is published with place, category and poster, and both lists show it', async ({
  page,
  openAs,
  sandbox,
}) => {
  // The branch's list is opened on top of the general one, so that both exist while the activity
  // is published and each has to take it in.
  await openAs(ADMINISTRATOR, 'party/activities/activities_list_main')
  await tap(page, '本支部活动')
  await tap(page, '发活动')
  await page.getByLabel('活动主题').fill('丢掉的标题')
  await page.getByRole('textbox', { name: '活动描述' }).fill('带上手套😀')
  await pressBack(page)
  // The draft keeps all but the title, so the app asks before it drops that.
  await tap(page, '确定')
  await expect(view(page, 'party_zzhd_fabu')).toHaveCount(0)

  await tap(page, '发活动')
  // The description comes back from the draft, while the title given up above does not; the next
  // attempt to publish fails for want of a title.
  await expect(page.getByRole('textbox', { name: '活动描述' })).toHaveValue('带上手套😀')
  // The first category of posters is empty, so the poster comes from the second.
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /poster-1/)
  await tap(page, '发布')
  await toasted(page, '活动主题不能为空且不能含有特殊字符')
  await page.getByLabel('活动主题').fill('河滩清洁')
  // The end is set first. Picking the 11th as the start as well would make both 07-11 09:05, and
  // an equal start is refused; the 9th is then accepted.
  await pick(page, '结束时间', '11日')
  await pick(page, '开始时间', '11日')
  await toasted(page, '开始时间必须小于结束时间！')
  await pick(page, '开始时间', '09日')
  await pickPlace(page, '活动地点')
  await expect(button(page, /^活动地点/)).toContainText('云江省 安澜市 清河县')
  await tap(page, '发布')
  await toasted(page, '活动类型不能为空')
  await tap(page, /^活动类型/)
  await tap(page, '环境整治')

  await tap(page, '添加海报')
  await handOver(page, '从手机相册选取', 'sandbox/pictures/room-2.jpg')
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /uploads/)
  // The poster from the phone is now replaced by one from the library. Going back closes only the
  // sheet and keeps the choice, which is then confirmed; the request has to name the library's
  // picture.
  await tap(page, '添加海报')
  await tap(page, '海报模板库')
  await tap(page, '志愿公益海报2')
  await expect(sheet(page)).toBeVisible()
  await pressBack(page)
  await tap(page, '确认添加海报')
  await expect(view(page, 'select_poster_page')).toHaveCount(0)
  await addPhoto(page)
  await tap(page, '发布')
  await toasted(page, '发布成功!')

  // Matching against a list of one also proves that the refused attempts sent nothing. The emoji
  // travels as the entity of its code point, 128512.
  expect(await sent(sandbox, 'activity/publish')).toMatchObject([
    {
      CategoryGuid: guid('activity kind 环境整治'),
      ActivityThemUrl: '/pictures/poster-7.jpg',
      ActivityDesc: '带上手套&#128512;',
      StartTime: '2027-07-09 09:05',
      EndTime: '2027-07-11 09:05',
      ActivityPlace: expect.stringMatching(/^青石镇/),
      Longitude: expect.any(Number),
      PeopleNumber: 1,
      IsLimitSign: 1,
      FileEntityList: [{ FileType: 'jpg' }],
      District: '清河县',
    },
  ])
  // Publishing has to remove the draft, or the next new activity would open with this one's text.
  expect(await noted(page, 'activity_content')).toBeNull()
  await expect(view(page, 'activities_branch_list_sub').locator('li').first()).toContainText('河滩清洁')
  await pressBack(page)
  const all = view(page, 'activities_list_sub')
  await expect(all.locator('li').first()).toContainText('河滩清洁')

  await neverSet(page, 'activity/detail/guid', 'SignUpUsers', 'Guid')
  await all.getByText('河滩清洁').click()
  // The publisher may sign up and also end the signing up. Ending it must not undo the publisher's
  // own place.
  await expect(footer(page)).toHaveText(['我要报名', '终止报名'])
  await tap(page, '我要报名')
  await expect(section(page, '已报名')).toContainText('(1)')
  await tap(page, '终止报名')
  await expect(footer(page)).toHaveText(['我已报名', '报名已终止'])
  await fromMenu(page, '更多', '删除')
  await tap(dialog(page), '删除')
  await toasted(page, '删除成功')
  await expect(page.getByText('河滩清洁')).toHaveCount(0)
})

test('of two members who want the last place one gets it, and the other sees why not', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(MEMBER, 'party/activities/activities_list_main')
  await tap(page, '本支部活动')
  await view(page, 'activities_branch_list_sub').getByText('重走红军小道').click()
  await expect(button(page, '发活动')).toHaveCount(0)
  // Opened while a place is still free, so this phone goes on offering it after the first member
  // has taken it.
  const other = await otherPhone(COLLECTOR, 'party/activities/activity_detail', {
    guid: guid('activity 重走红军小道'),
  })
  await expect(footer(other)).toHaveText(['我要报名'])

  await tap(page, '我要报名')
  await expect(footer(page)).toHaveText(['我已报名'])
  await expect(section(page, '已报名')).toContainText(/\(2\).*李明辉/)

  // The button is outdated by now, and only the service can refuse. The page then has to replace
  // it with the true state.
  await tap(other, '我要报名')
  await toasted(other, '报名人数已满')
  await expect(footer(other)).toHaveText(['报名已满'])

  // A second request would take the like back.
  await button(page, '点赞').dblclick()
  // The double tap above must count as one like, which the number of requests confirms further
  // down.
  await expect(button(page, '点赞')).toHaveText('7')
  await tap(page, '3人想去')
  await expect(button(page, '4人想去')).toBeDisabled()
  expect(await sandbox.requests('activity/likes')).toHaveLength(1)

  // Counted before going back: returning to the list has to load it exactly once more, since the
  // sign-up has changed it.
  const asked = (await sandbox.requests('activity/list')).length
  await pressBack(page)
  await expect.poll(() => sent(sandbox, 'activity/list')).toHaveLength(asked + 1)
})

test('members comment and delete their own comments; an administrator replaces the review', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  const extras = { guid: guid('activity 冬至送温暖') }
  await openAs(MEMBER, 'party/activities/activity_detail', extras)
  await expect(footer(page)).toHaveText(['已结束'])
  await expect(button(page, '重新发布')).toHaveCount(0)
  await tap(page, '我要点评')
  // A wide blank, a plain blank, a tag and an emoji in one text. Both blanks are dropped, the tag
  // has to appear as plain text, and the emoji is sent as an entity.
  await page.getByPlaceholder('说点什么吧...').fill('很　好 <b>😀')
  // Leaving with text unsaved asks first; after 取消 the text must still be there to be sent.
  await pressBack(page)
  await tap(page, '取消')
  await tap(page, '确认')
  await expect(section(page, '点评').getByRole('listitem').first()).toContainText('很好<b>😀')
  expect(await sent(sandbox, 'post/activity/discuss')).toMatchObject([{ DiscussDesc: '很好<b>&#128512;' }])
  await tap(page, '删除')
  await tap(page, '确认删除')
  // The member's own comment is gone, and the two by others remain.
  await expect(section(page, '点评').getByRole('listitem')).toHaveCount(2)
  await tap(page, '展开更多')
  await expect(view(page, 'activity_applied_list_sub').getByRole('listitem')).toHaveCount(8)

  const other = await otherPhone(ADMINISTRATOR, 'party/activities/activity_detail', extras)
  await write(other, '重新发布', '圆满结束')
  await expect(section(other, '精彩回顾')).toContainText('圆满结束')
  // The new text replaces the review's words, while its two pictures stay.
  await expect(section(other, '精彩回顾').locator('img')).toHaveCount(2)
})

test('the categories choose the list, and a late answer stays out of it', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, 'party/activities/activities_cate_list_main')
  const titles = view(page, 'activities_cate_list_sub').locator('h3')
  await expect(titles).toHaveText(['重走红军小道', '参观革命旧址'])
  // The answer for 学习交流 is kept back until another category has been chosen and shown.
  const release = await holdAnswer(sandbox, 'activity/list')
  // Waiting begins before the tap, so the response can't be missed. The category's identifier in
  // the address tells it from the other lists.
  const late = page.waitForResponse(new RegExp(guid('activity kind 学习交流')))
  await tap(page, '学习交流')
  await tap(page, '主题教育')
  await page.getByRole('menuitem', { name: '文体活动' }).click()
  await expect(titles).toHaveText(['迎新春健步走'])
  await release()
  // The late answer must have arrived in full, or the checks below would pass simply because it
  // was still on its way.
  await (await late).finished()
  await expect(button(page, '文体活动')).toBeVisible()
  // The click demands exactly one title, so it would fail if the late rows had been added.
  await titles.click()
  await button(page, '点赞').click()
  await expect(button(page, '点赞')).toBeDisabled()
  const asked = (await sandbox.requests('activitycategory/list')).length
  await pressBack(page)
  // Going back loads the categories anew, and the chosen one has to survive that.
  await expect.poll(() => sandbox.requests('activitycategory/list')).toHaveLength(asked + 1)
  await expect(button(page, '文体活动')).toBeVisible()
  await expect(titles).toHaveText(['迎新春健步走'])
  await tap(page, '文艺汇演')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
})

test('a category that the service has not filled in is empty, and does not load for good', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Both the identifier and the list of subcategories are null, so there is nothing to ask
  // activities for. The page must end its loading all the same.
  const bare = { Guid: null, CategoryName: '主题教育', CategorySonList: null }
  await sandbox.fault('activitycategory/list', { reply: { StateCode: 200, EntityListT: [bare] } })
  await openAs(MEMBER, 'party/activities/activities_cate_list_main')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
})

test('nothing is asked for somebody who is no member', async ({ page, signIn, openPage, sandbox }) => {
  await signIn(REGISTERED)
  // Taken after signing in, so that only requests made by this page count. The message is awaited
  // before the comparison.
  const asked = await sandbox.requests('activity/list')
  await openPage('party/activities/activities_list_main')
  await expect(page.getByText('您没有权限查看')).toBeVisible()
  expect(await sandbox.requests('activity/list')).toHaveLength(asked.length)
})

test('a venue becomes an activity', async ({ page, openAs, openPage, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/activities/activities_recommend_main')
  await page.getByText('青石镇党群服务中心').click()
  // For a venue a second tap takes the like back, so the number rises to 6 and returns to 5.
  for (const likes of ['6', '5']) {
    await tap(page, '点赞')
    await expect(button(page, '点赞')).toHaveText(likes)
  }
  await write(page, '我要点评', '教室很宽敞')
  await expect(section(page, '点评')).toContainText('教室很宽敞')
  expect(await sandbox.requests('activity/recommen')).toHaveLength(1)

  await tap(page, '创建活动')
  // The venue's text is brought along as the description, but the times are not, so publishing
  // fails until both are picked.
  await expect(page.getByPlaceholder('请输入活动描述')).toHaveValue(/^设有多功能教室/)
  await tap(page, '发布')
  await toasted(page, '开始时间或结束时间有误')
  await pick(page, '开始时间', '12日')
  await pick(page, '结束时间', '12日')
  await page.getByRole('slider').fill('30')
  await page.getByRole('switch').uncheck()
  // The line break has to reach the service as `<br>`.
  await page.getByPlaceholder('请输入活动描述').fill('上午党课\n下午座谈')
  await tap(page, '发布')
  await toasted(page, '发布成功!')
  // The title was never typed: it comes from the venue. Switching off the limit sends
  // `IsLimitSign` as 0, with the slider's 30 still in the request.
  expect(await sent(sandbox, 'activity/publish')).toMatchObject([
    {
      ActivityTitle: '青石镇党群服务中心',
      ActivityThemUrl: expect.stringMatching(/^\/sandbox\/files/),
      ActivityDesc: '上午党课<br>下午座谈',
      PeopleNumber: 30,
      IsLimitSign: 0,
    },
  ])
  await openPage('party/activities/activities_list_main')
  await expect(page.getByRole('listitem').first()).toContainText('青石镇党群服务中心')
})

test('a poster comes from the camera, and a forbidden camera says so', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/activities/party_zzhd_fabu')
  await tap(page, '添加海报')
  // A permission that isn't in this list is denied.
  await page.context().clearPermissions()
  await page.context().grantPermissions([])
  await tap(page, '拍照')
  await expect(dialog(page)).toContainText('你禁止了拍照权限')
  // The dialog has a single button, and it must be closed before the camera can be tried again.
  await dialog(page).getByRole('button').click()

  await page.context().grantPermissions(['camera'])
  await handOver(page, '拍照', 'sandbox/pictures/room-2.jpg')
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /uploads/)
})

test('a review is replaced as it is now, or not at all', async ({ page, openAs, otherPhone, sandbox }) => {
  await willHear(page, '送去棉被')
  const extras = { guid: guid('activity 冬至送温暖') }
  // Even the first load is refused, so the page has to show the reason and offer to load again.
  await refuseOnce(sandbox, 'activity/detail', '系统正在维护')
  await openAs(ADMINISTRATOR, 'party/activities/activity_detail', extras)
  await expect(view(page, 'activity_detail')).toContainText('系统正在维护')
  await tap(page, '重新加载')
  await expect(section(page, '精彩回顾')).toContainText('重新发布')

  // From here on the first phone shows an outdated review, because the other one has replaced it.
  const other = await otherPhone(ADMINISTRATOR, 'party/activities/activity_detail', extras)
  await write(other, '重新发布', '走访二十户老人')
  await expect(section(other, '精彩回顾')).toContainText('走访二十户老人')

  // The present text is fetched before the editor opens. If that fails, the editor must stay
  // closed, or an outdated or empty text could replace the review.
  await sandbox.fault('discuss/list', { status: 500, times: 1 })
  await tap(page, '重新发布')
  await toasted(page, '服务器异常')
  await expect(view(page, 'activity_discuss')).toHaveCount(0)
  await tap(page, '重新发布')
  // The editor has to hold what the other phone has written, not what this page still shows.
  await expect(page.getByPlaceholder('说点什么吧...')).toHaveValue('走访二十户老人')
  await pressBack(page)

  // Written on a computer, and longer than the phone's limit.
  const names = '张大爷、李奶奶、'.repeat(40)
  // Eight characters repeated forty times make 320. The paragraphs have to become lines, and the
  // text must not be cut when it is opened.
  const DiscussDesc = `<p>走访 20 户</p><p>${names}</p>`
  await sandbox.fault('discuss/list', { reply: { StateCode: 200, EntityListT: [{ DiscussDesc }] } })
  await tap(page, '重新发布')
  await expect(page.getByPlaceholder('说点什么吧...')).toHaveValue(`走访 20 户\n${names}`)
  // The text leaves no room for dictation, so the button has to spring back and the text has to
  // stay as it was.
  await tap(page, '语音输入')
  await expect(page.getByRole('button', { name: '语音输入', pressed: false })).toBeVisible()
  await expect(page.getByPlaceholder('说点什么吧...')).toHaveValue(`走访 20 户\n${names}`)
  await page.getByPlaceholder('说点什么吧...').fill('走访 21 户\n送去棉被')
  await tap(page, '确认')
  await toasted(page, '信息发布成功!')
  // A review is sent with plain line breaks, unlike the description of an activity, which gets
  // `<br>`.
  expect(await lastSent(sandbox, 'activity/review')).toMatchObject({ DiscussDesc: '走访 21 户\n送去棉被' })
})

// Both writers open the editor while there is no review yet, so neither can know of the other's
// text beforehand.
test('of two first reviews the second replaces the other only if its writer agrees', async ({
  page,
  openAs,
  otherPhone,
}) => {
  const extras = { guid: guid('activity 重走红军小道') }
  await openAs(ADMINISTRATOR, 'party/activities/activity_detail', extras)
  await tap(page, '我要回顾')
  const text = page.getByPlaceholder('说点什么吧...')
  await text.fill('走完了全程')
  const other = await otherPhone(COMMITTEE, 'party/activities/activity_detail', extras)
  await write(other, '我要回顾', '重走长征路')
  await tap(page, '确认')
  // The other review has appeared in the meantime. Declining must neither send this text nor lose
  // it.
  await answer(page, '精彩回顾已经发布，确定要替换吗？', '取消')
  await expect(text).toHaveValue('走完了全程')
  await pressBack(page)
  // Leaving asks again because the text is unsaved. Afterwards the page has to show the other
  // writer's review.
  await tap(dialog(page), '确定')
  await expect(section(page, '精彩回顾')).toContainText('重走长征路')
})
