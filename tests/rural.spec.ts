/*
 * Playwright journeys through the village markets under `service/` (products, supply and demand,
 * travel, labour) as a guest, a member and a clerk. The page is driven like a user would, while
 * `sandbox` makes chosen services fail or stay silent and keeps their requests, so that the tests
 * can compare what was sent with what is shown. A fault has to be set before the step that sends
 * the request, and request counts add up over a whole test. The local helpers for publishing
 * return before the outcome is known, so each caller waits for its own sign of it.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { handOver } from './forms'
import { expect, test } from './journey'
import { CLERK, MEMBER } from './people'
import { stored } from './phone'
import {
  answer,
  button,
  dialog,
  drag,
  fromMenu,
  pressBack,
  shownIn,
  tab,
  tap,
  toTab,
  toasted,
} from './screen'
import { SYSTEM_ERROR, type Sandbox, failOnce, lastSent, sent } from './services'

const CLERK_ID = guid('platform user 2')

/**
 * Paths given to `at` leave out the `service/` prefix, while `openPage` needs it.
 */
const at = shownIn('service/')
/**
 * The form travels as JSON text in the field `data` of the last matching request. Call it after
 * the outcome is on the screen, or it may read an earlier attempt.
 */
const published = async (sandbox: Sandbox, path: string) =>
  JSON.parse(String((await lastSent(sandbox, path)).data)) as Record<string, string>

/**
 * A string name matches any part of a label, so each key has to fit exactly one text box. `fill`
 * replaces the old text, which lets a test correct a single field and leave the others.
 */
async function fill(page: Page, entries: Record<string, string>) {
  for (const [name, text] of Object.entries(entries)) await page.getByRole('textbox', { name }).fill(text)
}

/**
 * Doesn't wait for the upload; callers look for the toast or count the requests.
 */
async function shoot(page: Page, opener: string, picture: number) {
  await page.getByRole('button', { name: opener }).click()
  await handOver(page, '拍照', `sandbox/pictures/goods-${picture}.jpg`)
}

/**
 * For refusals that come before the app asks for confirmation, as nothing here answers a question.
 * The bottom bar limits the search because other names may contain 发布 too.
 */
async function refused(page: Page, text: string) {
  await page.locator('.bar-bottom').getByRole('button', { name: '发布' }).click()
  await toasted(page, text)
}

/**
 * The button's name grows with the choice, so only its beginning is matched. Waiting for the full
 * path makes sure that the choice has reached the form before the next step.
 */
async function chooseOranges(page: Page) {
  await page.locator('.form').getByRole('button', { name: /^分类/ }).click()
  await tap(page, '脐橙')
  await expect(page.getByRole('button', { name: '分类 水果/柑橘类/脐橙' })).toBeVisible()
}

async function publish(page: Page) {
  await page.locator('.bar-bottom').getByRole('button', { name: '发布' }).click()
  await tap(page, '是')
}

test('village products are found by category, also after the categories failed; a guest may not call', async ({
  page,
  openPage,
  sandbox,
}) => {
  // Both failures are used up by the first opening: the list of requests below has `catList.do`
  // twice, and the products are still asked for. The second opening therefore gets its categories.
  await sandbox.fault('catList', { status: 500, times: 2 })
  await openPage('service/ovop/ovop_main')
  await expect(at(page, 'ovop/ovop_sub').getByText('￥4元/斤').first()).toBeVisible()
  expect((await sandbox.requests('/rural/v2')).map(({ path }) => path.split('/').at(-1))).toEqual([
    'catList.do',
    'ycyTargetList.do',
    'catList.do',
    'villageProductList.do',
  ])
  await expect(button(page, '分类')).toHaveCount(0)

  await openPage('service/ovop/ovop_main')
  await expect(at(page, 'ovop/ovop_sub').getByText('￥4元/斤').first()).toBeVisible()
  await tap(page, '分类')
  await tap(page, '脐橙')
  const list = at(page, 'ovop/ovop_list_sub')
  await list.getByText('临江生态脐橙').first().click()
  // 脐橙 has the id 111, which comes back as `typeid` when oranges are offered. Form values arrive
  // as text, hence the quotes around numbers.
  expect(await lastSent(sandbox, 'villageProductList')).toMatchObject({ catId: '111', pageIndex: '1' })
  await tap(page, '138****5678')
  await toasted(page, '登录后才能拨打此号码!')
  await expect(at(page, 'ovop/ovop_detail').locator('.article [style]')).toHaveCount(0)

  await pressBack(page)
  await list.getByRole('button', { name: '脐橙' }).click()
  await toTab(list, '蔬菜')
  await tap(page, '茄果类')
  await expect(list.getByText('番茄').first()).toBeVisible()
})

test('something is offered with photos, found and asked about by another user, pinned and deleted', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  test.slow()
  await signIn(CLERK)
  // The offer is sent with this identifier as `userid`, so the test waits until it is stored
  // before it opens the market.
  await expect.poll(() => stored(page, 'local:RUTZUser')).toContain(CLERK_ID)
  await openPage('service/supply/supply_main')
  await expect(at(page, 'supply/supply_sub').locator('.card').first()).toBeVisible()
  await fromMenu(page, '发布', '发布供应')
  await chooseOranges(page)
  // Two entries are chosen for their effect: the price 0 is refused, and the `<` in the title
  // shows how markup is handled. The price is checked before the photos, which are missing at this
  // point as well.
  await fill(page, { 标题: 'A<B', 描述: '现摘现发', 数量: '500', 价格: '0' })
  await refused(page, '请填写正确的价格')
  await fill(page, { 价格: '2' })
  await refused(page, '请上传图片')
  for (const count of [1, 2, 3]) {
    await shoot(page, '添加图片', count)
    // Each upload carries all photos chosen so far, so the last request holds 1, 2 and then 3
    // files. Waiting for it keeps the uploads from overlapping.
    await expect.poll(async () => (await sandbox.requests('uploadImges')).at(-1)?.files.length).toBe(count)
  }
  await tap(page, '删除图片2')
  await publish(page)
  await toasted(page, '发布成功')
  const record = await published(sandbox, 'goodsInfo.do')
  // The title is sent escaped, as `A&lt;B`, yet has to read `A<B` in the list further down.
  expect(record).toMatchObject({
    goodsname: 'A&lt;B',
    markettime: '1,12',
    userid: CLERK_ID,
    typeid: '111',
    uint: '斤',
  })
  // Deleting the second of three photos leaves two names in the record and causes no fourth
  // upload.
  expect(record.uploadimgs!.split(',')).toHaveLength(2)
  expect(await sandbox.requests('uploadImges')).toHaveLength(3)
  await expect(at(page, 'supply/supply_sub').getByText('A<B')).toBeVisible()

  await signIn(MEMBER)
  await openPage('service/supply/supply_main')
  await tap(page, '水果')
  await at(page, 'supply/supply_list_sub').getByText('A<B').click()
  await expect(button(page, CLERK)).toBeVisible()
  // The failure is told only by the state code in the reply's body. It happens once, so the same
  // message goes through at the second try.
  await sandbox.fault('sendmsgCommit', { reply: { StateCode: 500 }, times: 1 })
  await tap(page, '留言')
  await page.getByPlaceholder('请输入留言内容').fill(' <b>包邮吗</b> ')
  await tap(page, '确定')
  await toasted(page, '服务器忙，请稍后重试！')
  // The text typed before the failure is still in the field.
  await tap(page, '留言')
  await tap(page, '确定')
  await expect(tab(page, '留言累计(1)')).toBeVisible()
  await expect(page.getByText('<b>包邮吗</b>')).toBeVisible()

  await signIn(CLERK)
  await expect.poll(() => stored(page, 'local:RUTZUser')).toContain(CLERK_ID)
  await openPage('service/supply/supply_main')
  await fromMenu(page, '发布', '我的发布')
  const own = at(page, 'supply/supply_mylist_sub').locator('li', { hasText: 'A<B' })
  // The order matters: the second pin has to meet the daily limit set off by the first, and
  // deleting takes away the entry that the other steps need.
  for (const [action, outcome] of [
    ['置顶', '置顶成功'],
    ['置顶', '每条信息每天只能置顶一次'],
    ['删除', '删除成功'],
  ] as const) {
    await own.getByRole('button', { name: action }).click()
    await tap(page, '是')
    await toasted(page, outcome)
  }
  await expect(own).toHaveCount(0)
  await pressBack(page)
  await expect(page.getByText('A<B')).toHaveCount(0)
})

test('a photo that can not be shrunk is not told as sent', async ({ page, openAs, advance }) => {
  await openAs(CLERK, 'service/supply/supply_publish')
  await shoot(page, '添加图片', 1)
  await toasted(page, '图片上传成功')
  // Lets the first toast run out. Otherwise the check at the end couldn't tell it from one for the
  // second photo.
  await advance(5000)
  await expect(page.getByText('图片上传成功')).toHaveCount(0)
  await tap(page, '添加图片')
  // Named and typed as a JPEG, but the bytes are no image, so the browser can't draw it.
  await handOver(page, '拍照', { name: 'photo.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('none') })
  await dialog(page).getByText('未知错误！').waitFor()
  // Without waiting: the toast would soon disappear by itself.
  expect(await page.getByText('图片上传成功').count()).toBe(0)
})

test('a demand keeps its entries through refusals and a time-out; only a clerk may send it', async ({
  page,
  signIn,
  openPage,
  sandbox,
  advance,
}) => {
  await openPage('service/supply/demand_publish')
  // The form is still empty here, so the permission is checked before the entries.
  await refused(page, '没有权限！')

  await signIn(CLERK)
  await openPage('service/supply/supply_main')
  await expect(at(page, 'supply/supply_sub').locator('.card').first()).toBeVisible()
  await fromMenu(page, '发布', '发布求购')
  await fill(page, { 标题: '<收>脐橙' })
  // This refusal comes as a dialog that must be confirmed, not as a toast, so `refused` doesn't
  // fit.
  await page.locator('.bar-bottom').getByRole('button').click()
  await expect(page.getByText('标题中请勿输入敏感字符如：<>等')).toBeVisible()
  await tap(page, '确定')
  await chooseOranges(page)
  await fill(page, { 标题: '求购脐橙', 描述: '果径七十五以上', 数量: '800', 最高价: '9', 最低价: '10' })
  await refused(page, '最低价不能大于最高价')
  await fill(page, { 最高价: '10', 最低价: '9' })

  await sandbox.fault('buyinfo.do', { never: true, times: 1 })
  await publish(page)
  // The clock may only be moved once the request is under way; moved earlier, the 30 seconds would
  // pass before the time-out had begun to count.
  await expect.poll(() => sent(sandbox, 'post/buyinfo.do')).toHaveLength(1)
  await advance(30_000)
  await answer(page, '可能已经提交')
  // Nothing is filled in again: this attempt succeeds only if the form kept its entries through
  // the time-out.
  await publish(page)
  await toasted(page, '求购信息发布成功')

  await tap(page, '水果')
  await tap(page, '全部')
  await tap(page, '求购')
  const list = at(page, 'supply/supply_list_sub')
  await list.getByText('求购脐橙').click()
  expect(await lastSent(sandbox, 'buyInfoList')).toMatchObject({ typeId: '1', supplyOrBuy: '2' })
  const detail = at(page, 'supply/demand_detail')
  await expect(detail.getByText('¥9-10元/斤')).toBeVisible()
  await toTab(page, '留言累计')
  // The same drag has two meanings: from the second tab it leads to the first, and from the first
  // it leaves the page.
  await drag(detail, { x: 150 })
  await expect(tab(page, '商品详情')).toHaveAttribute('aria-selected', 'true')
  await drag(detail, { x: 150 })
  await expect(detail).toHaveCount(0)
})

test('a clerk publishes under their own identifier, also when it was missing before', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Without `times` the fault lasts until `clearFaults`, so the identifier is missing both in the
  // user's own list and at the first two attempts to publish.
  await sandbox.fault('get/user/id', { status: 500 })
  await openAs(CLERK, 'service/supply/supply_main')
  await expect(at(page, 'supply/supply_sub').locator('.card').first()).toBeVisible()
  await fromMenu(page, '发布', '我的发布')
  await expect(at(page, 'supply/supply_mylist_sub')).toContainText('服务器异常')
  await pressBack(page)
  await fromMenu(page, '发布', '发布求购')
  await chooseOranges(page)
  await fill(page, { 标题: '求购脐橙', 描述: '果径七十五以上', 数量: '800', 最高价: '10', 最低价: '9' })
  await publish(page)
  await answer(page, '暂时无法确认您的发布身份', '以后再发布')
  // Putting it off must send nothing. Going on regardless sends exactly one request, which is made
  // to fail so that the form stays open for the third attempt.
  expect(await sandbox.requests('post/buyinfo.do')).toEqual([])
  await failOnce(sandbox, 'post/buyinfo.do')
  await publish(page)
  await answer(page, '暂时无法确认您的发布身份', '继续发布')
  await toasted(page, '发布失败')
  expect(await sandbox.requests('post/buyinfo.do')).toHaveLength(1)

  await sandbox.clearFaults()
  await publish(page)
  await toasted(page, '求购信息发布成功')
  // No question about the identity came up this time, and the record carries the identifier that
  // was missing before.
  expect(await published(sandbox, 'buyinfo.do')).toMatchObject({ userid: CLERK_ID })
  await fromMenu(page, '发布', '我的发布')
  await expect(at(page, 'supply/supply_mylist_sub')).toContainText('求购脐橙')
})

test('a travel offer appears under its type; cached types are not asked for again', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(CLERK)
  await openPage('service/travel/travel_main')
  await expect(button(page, '农家乐')).toBeVisible()
  // The second opening has to take the types from the cache, which the single request below
  // proves.
  await openPage('service/travel/travel_main')
  await fromMenu(page, '发布', '发布旅游')
  expect(await sandbox.requests('dsTravelTypeList')).toHaveLength(1)
  await tap(page, /^类型/)
  await tap(page, '确定')
  await fill(page, {
    名称: '老樟树农庄',
    交通情况: '班车直达',
    住宿情况: '客房八间',
    旅游简介: '采摘与垂钓',
    联系人: '周&李',
  })
  await failOnce(sandbox, 'uploadImges')
  await shoot(page, '添加图片', 1)
  await toasted(page, '图片上传失败')
  // The photo failed when it was chosen, and publishing tries it again. As that fails too, the
  // offer itself must not be sent; only the next attempt uploads the photo and then posts.
  await failOnce(sandbox, 'uploadImges')
  await publish(page)
  await toasted(page, '图片上传失败')
  await expect.poll(() => sandbox.requests('uploadImges')).toHaveLength(2)
  expect(await sandbox.requests('post/dsTravel')).toEqual([])
  await publish(page)
  await toasted(page, '发布旅游成功！')
  expect(await published(sandbox, 'post/dsTravel')).toMatchObject({
    type: '1',
    audit: '10',
    name: '周&amp;李',
  })

  await tap(page, '美食')
  const list = at(page, 'travel/travel_list_sub')
  await list.getByRole('button', { name: '美食' }).click()
  await list.getByRole('button', { name: '农家乐' }).click()
  await list.getByText('老樟树农庄').click()
  await expect(at(page, 'travel/travel_detail').getByText('周&李')).toBeVisible()
})

test('a worker is published with the photo that is shown, listed, and deleted', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(CLERK)
  await failOnce(sandbox, 'labourCategoryList')
  await openPage('service/labor_employment/labor_employment_main')
  const home = at(page, 'labor_employment/labor_employment_sub')
  await expect(home.locator('.dots i')).toHaveCount(4)
  await fromMenu(page, '发布', '发布劳务')
  await fill(page, { 姓名: '王' })
  await refused(page, '姓名长度不符合要求')
  for (const [field, choice] of Object.entries({
    民族: '畲族',
    政治面貌: '团员',
    文化程度: '高中',
    从事工种: '电工',
  })) {
    await page.getByRole('button', { name: field }).click()
    await at(page, 'labor_employment/select_info_page').getByRole('button', { name: choice }).click()
  }
  // This number has 17 characters and is refused. With a final x it has 18, and the next complaint
  // is about the photo. No sex is entered anywhere, yet the record says 男, which agrees with the
  // odd 17th digit, 1.
  await fill(page, {
    姓名: '蓝大勇',
    身份证号: '36079919900618001',
    从业年限: '6',
    技能特长: '布线',
    工作简历: '供电所',
  })
  await refused(page, '身份证信息不合法，请核对')
  await fill(page, { 身份证号: '36079919900618001x' })
  await refused(page, '请上传头像')

  await shoot(page, '点击上传头像', 1)
  await toasted(page, '图片上传成功')
  const photo = at(page, 'labor_employment/labor_publish').getByAltText('头像')
  const first = await photo.getAttribute('src')
  // This fault stays for the rest of the test. Publishing still succeeds, so it relies on the
  // first photo, which is already uploaded and still shown, and sends no new one.
  await sandbox.fault('uploadImges', { status: 500 })
  await shoot(page, '点击上传头像', 2)
  await toasted(page, '图片上传失败')
  await expect(photo).toHaveAttribute('src', first!)
  expect((await sandbox.requests('uploadImges'))[0]).toMatchObject({ files: [{ field: 'supply_img' }] })
  await publish(page)
  await expect(home.getByText('蓝大勇')).toBeVisible()
  expect(await published(sandbox, 'post/workInfo')).toMatchObject({
    workNation: '畲族',
    classId: '3',
    workSex: '男',
  })

  await fromMenu(page, '发布', '我的发布')
  const own = at(page, 'labor_employment/labor_history_sub').locator('li', { hasText: '蓝大勇' })
  // The first deletion fails and must leave the entry in place, since the second round presses the
  // button of the same entry.
  await failOnce(sandbox, 'delete/workInfo')
  for (const outcome of ['删除失败', '删除成功']) {
    await tap(own, '删除')
    await tap(page, '是')
    await toasted(page, outcome)
  }
  await expect(own).toHaveCount(0)
  await pressBack(page)
  await expect(page.getByText('蓝大勇')).toHaveCount(0)
})

test('back asks before it drops what was entered', async ({ page, signIn, openPage }) => {
  await signIn(CLERK)
  await openPage('service/labor_employment/labor_employment_main')
  const form = at(page, 'labor_employment/labor_publish')
  await expect(at(page, 'labor_employment/labor_employment_sub').locator('.card').first()).toBeVisible()
  await fromMenu(page, '发布', '发布劳务')
  await fill(page, { 姓名: '蓝大勇' })
  await pressBack(page)
  await tap(page, '取消')
  await expect(page.getByRole('textbox', { name: '姓名' })).toHaveValue('蓝大勇')
  // The page's own back button has to ask in the same way as the browser's.
  await tap(form, '返回')
  await tap(page, '确定')
  await expect(form).toHaveCount(0)
})

test('a description keeps its lines, and messages that failed to load can be asked for again', async ({
  page,
  openPage,
  sandbox,
}) => {
  // Without an upper price a single amount is shown, ¥3元, where 9 and 10 elsewhere give ¥9-10元/斤.
  // The one line break in the text must become one `br`.
  const post = { good_name: '求购脐橙', price_min: 3, price_max: null, ext_commit: '现货\n自提' }
  await sandbox.fault('get/goods/', { reply: { StateCode: 200, EntityListT: [post] } })
  await sandbox.fault('msgCommitAndreplyList', { reply: { StateCode: 200, EntityListT: [] } })
  // Set after the lasting reply so that it answers first; the retry then gets the empty list.
  await failOnce(sandbox, 'msgCommitAndreplyList')
  await openPage('service/supply/demand_detail', { goodsId: '1' })
  await expect(page.locator('.price')).toHaveText('¥3元')
  await expect(page.locator('.article br')).toHaveCount(1)
  await toTab(page, '留言累计')
  await tap(page, '加载失败，点击重试')
  await expect(page.getByText('暂无留言')).toBeVisible()
})

test('what the cloud lists is shown, whatever its state code says', async ({ page, openPage, sandbox }) => {
  // Entries are shown whether the state code is absent or 0. Only an empty list makes the code
  // count: without one it means no content, with 500 an error.
  const EntityListT = [{ type: 'ycyp', guid: 'tea', pname: '高山云雾茶' }]
  for (const [reply, text] of [
    [{ EntityListT }, '高山云雾茶'],
    [{ StateCode: 0, EntityListT }, '高山云雾茶'],
    [{ EntityListT: [] }, '暂时没有内容'],
    [{ StateCode: 500, EntityListT: [] }, SYSTEM_ERROR],
  ] as const) {
    await sandbox.fault('recommendList', { reply })
    await openPage('service/service_index_main')
    await expect(at(page, 'service_index')).toContainText(text)
  }
})

test("the hub's recommendations open the detail of their own market", async ({ page, openPage }) => {
  await openPage('service/service_index_main')
  for (const [place, detail] of [
    [0, 'ovop/ovop_detail'],
    [2, 'travel/travel_detail'],
    [4, 'labor_employment/labor_detail'],
  ] as const) {
    await at(page, 'service_index').locator('li.card').nth(place).click()
    // The pattern fits a masked number such as 138****5678, which shows that the detail has loaded
    // its entry.
    await expect(button(at(page, detail), /^138\*{4}\d{4}$/)).toBeVisible()
    await pressBack(page)
  }
})
