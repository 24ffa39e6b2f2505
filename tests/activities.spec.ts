import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, pickTime, pickPlace } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, MEMBER, REGISTERED } from './people'
import { button, pressBack, sent, shown, tap, toasted } from './screen'
import { IN_TOWN } from './town'

const view = (page: Page, name: string) => shown(page, `party/activities/${name}`)
const footer = (page: Page) => view(page, 'activity_detail').locator('footer .button')
const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true })
const draft = (page: Page) => page.evaluate(() => localStorage.getItem('cache:user_cache_activity_content'))

async function write(page: Page, link: string, text: string) {
  await tap(page, link)
  await page.getByPlaceholder('说点什么吧...').fill(text)
  await tap(page, '确认')
  await expect(view(page, 'activity_discuss')).toHaveCount(0)
}

test.use(IN_TOWN)

test.beforeEach(async ({ page, sandbox }) => {
  const now = Date.parse('2027-07-10T09:00')
  await sandbox.reset({ now })
  await page.clock.setSystemTime(now)
})

test('an activity is published with place, category and poster, and both lists show it', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/activities/activities_list_main')
  await tap(page, '本支部活动')
  await tap(page, '发活动')
  await page.getByLabel('活动主题').fill('丢掉的标题')
  await page.getByRole('textbox', { name: '活动描述' }).fill('带上手套😀')
  await pressBack(page)
  // The title is in no draft.
  await tap(page, '确定')
  await expect(view(page, 'party_zzhd_fabu')).toHaveCount(0)

  await tap(page, '发活动')
  await expect(page.getByRole('textbox', { name: '活动描述' })).toHaveValue('带上手套😀')
  // The first category of templates is empty.
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /poster-1/)
  await tap(page, '发布')
  await toasted(page, '活动主题不能为空且不能含有特殊字符')
  await page.getByLabel('活动主题').fill('河滩清洁')
  await pickTime(page, '结束时间', '11日')
  await pickTime(page, '开始时间', '11日')
  await toasted(page, '开始时间必须小于结束时间！')
  await pickTime(page, '开始时间', '09日')
  await pickPlace(page, '活动地点')
  await expect(page.getByRole('button', { name: /^活动地点/ })).toContainText('云江省 安澜市 清河县')
  await tap(page, '发布')
  await toasted(page, '活动类型不能为空')
  await page.getByRole('button', { name: /^活动类型/ }).click()
  await tap(page, '环境整治')

  await tap(page, '添加海报')
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '从手机相册选取')
  await (await chooser).setFiles('sandbox/pictures/room-2.jpg')
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /uploads/)
  await tap(page, '添加海报')
  await tap(page, '海报模板库')
  await tap(page, '志愿公益海报2')
  await expect(page.getByRole('dialog')).toBeVisible()
  await pressBack(page)
  await tap(page, '确认添加海报')
  await expect(view(page, 'select_poster_page')).toHaveCount(0)
  await addPhoto(page)
  await tap(page, '发布')
  await toasted(page, '发布成功!')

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
  expect(await draft(page)).toBeNull()
  for (const list of ['activities_branch_list_sub', 'activities_list_sub'])
    await expect(view(page, list).locator('li').first()).toContainText('河滩清洁')

  await view(page, 'activities_branch_list_sub').getByText('河滩清洁').click()
  await expect(footer(page)).toHaveText(['我要报名', '终止报名'])
  await tap(page, '终止报名')
  await expect(footer(page)).toHaveText(['报名已终止'])
  await tap(page, '菜单')
  await tap(page, '删除')
  await page.getByRole('alertdialog').getByRole('button', { name: '删除' }).click()
  await toasted(page, '删除成功')
  await expect(page.getByText('河滩清洁')).toHaveCount(0)
})

test('of two members who want the last place one gets it, and the other sees why not', async ({
  page,
  signIn,
  openPage,
  otherPhone,
  sandbox,
}) => {
  await signIn(MEMBER)
  await openPage('party/activities/activities_list_main')
  await tap(page, '本支部活动')
  await view(page, 'activities_branch_list_sub').getByText('重走红军小道').click()
  await expect(button(page, '发活动')).toHaveCount(0)
  const other = await otherPhone(COLLECTOR, 'party/activities/activity_detail', {
    guid: guid('activity 重走红军小道'),
  })
  await expect(footer(other)).toHaveText(['我要报名'])

  const asked = (await sandbox.requests('activity/list')).length
  await tap(page, '我要报名')
  await expect(footer(page)).toHaveText(['我已报名'])
  await expect(section(page, '已报名')).toContainText(/\(2\).*李明辉/)
  await expect.poll(async () => (await sandbox.requests('activity/list')).length).toBe(asked + 2)

  await tap(other, '我要报名')
  await toasted(other, '报名人数已满')
  await expect(footer(other)).toHaveText(['报名已满'])

  // A second request would take the like back.
  await button(page, '点赞').dblclick()
  await expect(button(page, '点赞')).toHaveText('7')
  await tap(page, '3人想去')
  await expect(button(page, '4人想去')).toBeDisabled()
  expect(await sandbox.requests('activity/likes')).toHaveLength(1)
})

test('members comment and delete their own comments; an administrator replaces the review', async ({
  page,
  signIn,
  openPage,
  otherPhone,
  sandbox,
}) => {
  const extras = { guid: guid('activity 冬至送温暖') }
  await signIn(MEMBER)
  await openPage('party/activities/activity_detail', extras)
  await expect(footer(page)).toHaveText(['已结束'])
  await expect(button(page, '重新发布')).toHaveCount(0)
  await tap(page, '我要点评')
  await page.getByPlaceholder('说点什么吧...').fill('很　好 <b>😀')
  await pressBack(page)
  await tap(page, '取消')
  await tap(page, '确认')
  await expect(section(page, '点评').getByRole('listitem').first()).toContainText('很好<b>😀')
  expect(await sent(sandbox, 'post/activity/discuss')).toMatchObject([{ DiscussDesc: '很好<b>&#128512;' }])
  await tap(page, '删除')
  await tap(page, '确认删除')
  await expect(section(page, '点评').getByRole('listitem')).toHaveCount(2)
  await tap(page, '展开更多')
  await expect(view(page, 'activity_applied_list_sub').getByRole('listitem')).toHaveCount(8)

  const other = await otherPhone(ADMINISTRATOR, 'party/activities/activity_detail', extras)
  await write(other, '重新发布', '圆满结束')
  await expect(section(other, '精彩回顾')).toContainText('圆满结束')
  await expect(section(other, '精彩回顾').locator('img')).toHaveCount(2)
})

test('the categories choose the list, and a late answer stays out of it', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  await openPage('party/activities/activities_cate_list_main')
  const titles = view(page, 'activities_cate_list_sub').locator('h3')
  await expect(titles).toHaveText(['重走红军小道', '参观革命旧址'])
  await sandbox.fault('activity/list', { delay: 700, times: 1 })
  const late = page.waitForResponse(new RegExp(guid('activity kind 学习交流')))
  await tap(page, '学习交流')
  await tap(page, '主题教育')
  await page.getByRole('menuitem', { name: '文体活动' }).click()
  await late
  await expect(button(page, '文体活动')).toBeVisible()
  await expect(titles).toHaveText(['迎新春健步走'])
  await tap(page, '文艺汇演')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
})

test('nothing is asked for somebody who is no member', async ({ page, signIn, openPage, sandbox }) => {
  await signIn(REGISTERED)
  const asked = await sandbox.requests('activity/list')
  await openPage('party/activities/activities_list_main')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
  expect(await sandbox.requests('activity/list')).toHaveLength(asked.length)
})

test('a venue becomes an activity', async ({ page, signIn, openPage, sandbox }) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/activities/activities_recommend_main')
  await page.getByText('青石镇党群服务中心').click()
  for (const likes of ['6', '5']) {
    await tap(page, '点赞')
    await expect(button(page, '点赞')).toHaveText(likes)
  }
  await write(page, '我要点评', '教室很宽敞')
  await expect(section(page, '点评')).toContainText('教室很宽敞')
  expect(await sandbox.requests('activity/recommen')).toHaveLength(1)

  await tap(page, '创建活动')
  await expect(page.getByPlaceholder('请输入活动描述')).toHaveValue(/^设有多功能教室/)
  await tap(page, '发布')
  await toasted(page, '开始时间或结束时间有误')
  await pickTime(page, '开始时间', '12日')
  await pickTime(page, '结束时间', '12日')
  await page.getByRole('slider').fill('30')
  await page.getByRole('switch').uncheck()
  await page.getByPlaceholder('请输入活动描述').fill('上午党课\n下午座谈')
  await tap(page, '发布')
  await toasted(page, '发布成功!')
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

test('a poster comes from the camera, and a forbidden camera says so', async ({ page, signIn, openPage }) => {
  await signIn(ADMINISTRATOR)
  await openPage('party/activities/party_zzhd_fabu')
  await tap(page, '添加海报')
  // Whatever isn't named is refused.
  await page.context().clearPermissions()
  await page.context().grantPermissions([])
  await tap(page, '拍照')
  await expect(page.getByRole('alertdialog')).toContainText('你禁止了拍照权限')
  await page.getByRole('alertdialog').getByRole('button').click()

  await page.context().grantPermissions(['camera'])
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '拍照')
  await (await chooser).setFiles('sandbox/pictures/room-2.jpg')
  await expect(page.getByAltText('海报')).toHaveAttribute('src', /uploads/)
})
