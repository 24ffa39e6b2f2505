/*
 * Plays the monthly scoring of party members through the app's pages, from the self-evaluation
 * over mutual, first and final evaluation to publicity, ranking and the standard behind the
 * scores. Most steps go the same way: open a stage, pick a member, score categories in a picker,
 * save the form. The results are then read both from the lists and from the requests that reached
 * the sandbox. Several tests use a second tab or phone, because what one user saves changes what
 * another may still do. The order of steps matters there: a page has to be open before the other
 * one saves.
 */
import type { Page } from '@playwright/test'
import { choose } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, DEBTOR, MEMBER, SECRETARY } from './people'
import { endApp, putAway } from './phone'
import {
  answer,
  button,
  dialog,
  leave,
  listItem,
  pressBack,
  sheet,
  shown,
  tab,
  tap,
  toTab,
  toasted,
} from './screen'
import { failOnce, holdAnswer, loseAnswer, refuseOnce, sent } from './services'

const S = 'party/party_v2/score'

const panel = (page: Page) => shown(page, 'pannel_content')
const form = (page: Page) => shown(page, `${S}/pannel/score_apply_fabu`)
const items = (page: Page) => shown(page, `${S}/pannel/pannel_standard`)
const members = (page: Page) => shown(page, 'pannel_score_list')
/**
 * Looks only in the list of a stage, so the same name on another page doesn't count.
 */
const member = (page: Page, name: string) => listItem(members(page), name)

/** Opens a category of the form, gives its first item a score if one is named, and confirms. */
async function score(page: Page, category: string, total: string, option?: string) {
  await form(page).getByRole('button', { name: category }).click()
  // Without an option the items keep the scores they open with, and `total` states what these add
  // up to.
  if (option) {
    await items(page).getByRole('listitem').first().getByRole('button').click()
    await choose(page, option)
  }
  await expect(items(page).locator('.bar-bottom b')).toHaveText(total)
  await tap(items(page), '确定')
  // The picker has to be gone before the next step, which uses the form beneath it.
  await expect(items(page)).toHaveCount(0)
}

/**
 * For forms that are expected to be accepted: the form closes only then. Tests of a refusal tap
 * the button themselves and wait for the message.
 */
async function save(page: Page) {
  await tap(form(page), '确定')
  await expect(form(page)).toHaveCount(0)
}

async function openStage(page: Page, name: string) {
  await panel(page).getByRole('button', { name }).click()
}

// It is May 2018 in these tests, so April is the month that already has its final scores. The last
// group sets its own time.
test.use({ startsAt: '2018-05-20T09:00' })

test('a month goes from the self-evaluation over all stages to publicity and ranking', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Triples the time limit, since this test walks through all the stages with two users.
  test.slow()
  await openAs(MEMBER, `${S}/score_index`)
  await expect(panel(page)).toContainText('4月终评87.50分')
  await openStage(page, '自评')
  // The form turns down the months in the list.
  await expect(shown(page, `${S}/pannel/myapply_score_list`)).toContainText('2018年4月')
  await tap(page, '新增自评')
  // The categories don't open before a month is chosen.
  await form(page).getByRole('button', { name: '基础分' }).click()
  await toasted(page, '请选择自评时间')
  await form(page).getByRole('button', { name: '时间' }).click()
  // April already has a self-evaluation, so the form refuses it at once. The choice after that
  // ends at May, as `ApplyTime` shows below.
  await choose(page, '04月')
  await toasted(page, '你已完成当前月份积分自评')
  await form(page).getByRole('button', { name: '时间' }).click()
  await choose(page)
  // The four categories make up the sum checked below: 58.5 + 30 + 2.5 - 2 = 89.
  await score(page, '基础分', '58.5分', '18.5分')
  await score(page, '履职分', '30分')
  await score(page, '加分', '2.5分', '2.5分')
  await score(page, '扣分', '-2分', '-2分')
  await expect(form(page)).toContainText('积分合计89分')
  // The text goes out without its outer spaces and with the emoji as a character reference,
  // `&#128512;`. The administrator's form further down must show the emoji again.
  await page.getByLabel('工作情况', { exact: true }).fill(' 走访群众😀 ')
  // A bonus and a deduction each need a reason. The form asks for one at a time, the bonus first,
  // and stays open until both are there.
  await tap(form(page), '确定')
  await toasted(page, '请填写加分理由')
  await page.getByLabel('加分理由').fill('镇级表彰')
  await tap(form(page), '确定')
  await toasted(page, '请填写扣分理由')
  await page.getByLabel('扣分理由').fill('缺席一次')
  await save(page)

  const [own] = await sent(sandbox, 'self/apply')
  expect(own).toMatchObject({
    Guid: '',
    ApplyTime: '2018-05',
    ScoreCount: 89,
    MinusScore: 2,
    Jobdesc: '走访群众&#128512;',
  })
  const records = own!.RecordList as { IntegralScore: number }[]
  // The item scored first on the screen comes last of its category here: 18.5 is the third of the
  // basic scores, 2.5 the second bonus. Deductions are sent as positive numbers, so -2 on the
  // screen is 2 in the record.
  expect(records.map(({ IntegralScore }) => IntegralScore)).toEqual([25, 15, 18.5, 20, 10, 0, 2.5, 0, 2])
  await expect(shown(page, 'myapply_score_list').getByRole('listitem').first()).toHaveText(
    /2018年5月\s*89.00\s*编辑/,
  )
  await leave(shown(page, `${S}/pannel/myapply_score_index`))
  await expect(panel(page)).toContainText('5月自评89.00分')

  await openAs(ADMINISTRATOR, `${S}/score_index`)
  await openStage(page, '互评')
  await member(page, '李明辉').click()
  await expect(member(page, '王秀兰')).toHaveCount(0)
  await expect(page.getByLabel('工作情况', { exact: true })).toHaveValue('走访群众😀')
  // One point less than the member gave themselves: 89 becomes 88, and the list shows both numbers
  // side by side.
  await score(page, '履职分', '29分', '19分')
  await save(page)
  await expect(member(page, '李明辉')).toHaveText(/89.00\s*88.00/)
  // An evaluation that has been given in this stage opens for reading only, without a button to
  // confirm.
  await member(page, '李明辉').click()
  await expect(form(page)).toContainText('积分合计88分')
  await expect(button(form(page), '确定')).toHaveCount(0)
  await leave(form(page))
  await leave(members(page))

  await openStage(page, '初评')
  await member(page, '李明辉').click()
  // The first evaluation starts from the member's own scores and not from the mutual ones. Without
  // the deduction of 2, 89 becomes 91; from 88 it would be 90.
  await score(page, '扣分', '0分', '0分')
  await expect(page.getByLabel('初评意见')).toHaveValue(
    /经支委会核实，初评李明辉同志2018年05月的党员积分为91分。$/,
  )
  await save(page)
  await leave(members(page))

  await openStage(page, '终评')
  // A member without a self-evaluation can't get a final one. The form doesn't open, and the next
  // member is picked from the same list.
  await member(page, '张国强').click()
  await toasted(page, '该用户还未完成自评，无法进行终评')
  await member(page, '李明辉').click()
  await expect(page.getByLabel('终评意见')).toHaveValue(/的党员积分为91分，无一票否决项。$/)
  await save(page)
  await leave(members(page))

  await toTab(page, '积分公示')
  // The row gives the scores in the order self, first, final and mutual evaluation, hence 88 at
  // the end.
  await expect(shown(page, 'publish_score_list').getByRole('listitem').first()).toHaveText(
    /李明辉\s*89.00\s*91.00\s*91.00\s*88.00/,
  )
  await toTab(page, '积分排行')
  const ranked = shown(page, 'rank_score_list').getByRole('listitem')
  await expect(ranked.first()).toHaveText('1李明辉91.00好')
  // Whoever has no final score yet is ranked with dashes, and no digit may appear in the row.
  await expect(ranked.nth(1)).toHaveText(/^--\D+----$/)
  await shown(page, 'rank/rank_index').getByRole('button', { name: '2018年05月' }).click()
  await choose(page, '04月')
  await expect(ranked.filter({ hasText: '李明辉' })).toContainText('87.50')
  // Back leads from another tab to the first one before it leaves the page.
  await pressBack(page)
  await expect(tab(page, '积分首页')).toHaveAttribute('aria-selected', 'true')
})

test('a veto clears a month, is published, and can be lifted', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, `${S}/score_index`)
  await toTab(page, '积分公示')
  await shown(page, 'publish/publish_index').getByRole('button', { name: '2018年04月' }).click()
  await choose(page, '05月')
  await expect(shown(page, 'publish_score_list')).toContainText('--')
  await toTab(page, '积分首页')
  await openStage(page, '终评')
  await member(page, '马春花').click()
  await form(page).getByRole('button', { name: '一票否决' }).click()
  await tap(shown(page, `${S}/pannel/pannel_vote`), '确定')
  await expect(form(page)).toContainText('积分合计0分')
  // After a veto the categories are locked, so that no score can be added to the zero.
  await form(page).getByRole('button', { name: '基础分' }).click()
  await toasted(page, '已一票否决')
  await save(page)
  const [vetoed] = await sent(sandbox, 'final/apply')
  // The veto is sent as a mark together with zeros, so the scores entered earlier don't count in
  // the total.
  expect(vetoed).toMatchObject({ NoPass: 1, ScoreCount: 0, ApplyScore: 0, PlusScore: 0 })
  expect(vetoed!.Reason).toMatch(/评定马春花同志2018年05月的党员积分实行一票否决项，党员积分清零。$/)
  await leave(members(page))
  await toTab(page, '积分公示')
  await expect(shown(page, 'publish_score_list')).toContainText('已否决')

  await toTab(page, '积分首页')
  await openStage(page, '终评')
  await member(page, '马春花').click()
  // Picking a vetoed member brings up a question instead of the form. Confirming it lifts the
  // veto, and the member waits for an evaluation again.
  await tap(dialog(page), '确定')
  await toasted(page, '处理成功')
  await expect(member(page, '马春花')).toContainText('待评')
  await member(page, '马春花').click()
  // The proposed opinion has to follow too: it no longer speaks of a veto. The form is left
  // without saving, so only the lifting itself changes the publicity list.
  await expect(page.getByLabel('终评意见')).toHaveValue(/无一票否决项。$/)
  await leave(form(page))
  await leave(members(page))
  await toTab(page, '积分公示')
  await expect(shown(page, 'publish_score_list')).not.toContainText('已否决')
})

test('a self-evaluation comes back with its month and scores, unless that month was evaluated meanwhile', async ({
  page,
  openAs,
  otherTab,
  otherPhone,
}) => {
  const work = (tab: Page) => tab.getByLabel('工作情况', { exact: true })
  async function begin(tab: Page) {
    await openStage(tab, '自评')
    await tap(tab, '新增自评')
    await expect(work(tab)).toBeVisible()
  }
  async function scoreMay(tab: Page) {
    await begin(tab)
    await form(tab).getByRole('button', { name: '时间' }).click()
    await choose(tab)
    await score(tab, '基础分', '58.5分', '18.5分')
    await work(tab).fill('走访群众')
  }
  await openAs(MEMBER, `${S}/score_index`)
  // Opened before anything is saved, so that this phone can later hand in May while the first one
  // still keeps a draft of it.
  const other = await otherPhone(MEMBER, `${S}/score_index`)
  await scoreMay(page)
  // The app gets no chance to save at its end, so the draft must have been stored while it was
  // being written.
  await endApp(page)

  const next = await otherTab(`${S}/score_index`)
  await begin(next)
  await expect(work(next)).toHaveValue('走访群众')
  await expect(form(next)).toContainText('2018年05月')
  await expect(form(next)).toContainText('积分合计58.5分')
  // Ended without saving again, which leaves the draft in place for the last start.
  await endApp(next)

  await scoreMay(other)
  await score(other, '履职分', '30分')
  await save(other)

  const last = await otherTab(`${S}/score_index`)
  await begin(last)
  // The next check would also pass on a field that just hasn't been filled yet, so an answer from
  // the browser's lock manager is awaited first. `void` keeps that answer out of the result.
  await last.evaluate(async () => void (await navigator.locks.query()))
  await expect(work(last)).toHaveValue('')
})

test('an elderly member skips the stages and is scored against the standard itself', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, `${S}/score_index`)
  await openStage(page, '互评')
  // Mutual evaluation is refused for this member, while the final one opens although no earlier
  // stage has been done.
  await member(page, '韩德贵').click()
  await toasted(page, '该用户是老年党员，不需要进行互评')
  await leave(members(page))

  await openStage(page, '终评')
  await member(page, '韩德贵').click()
  await page.getByLabel('工作情况', { exact: true }).fill('在家学习')
  await expect(form(page)).not.toContainText('初评意见')
  // No self-evaluation stands behind these scores, so they begin at the full values of the
  // standard: 60 + 30 = 90.
  await score(page, '基础分', '60分')
  await score(page, '履职分', '30分')
  await save(page)
  // The evaluation takes a request of its own, `admin/forced`, where the usual final one is sent
  // as `final/apply`.
  const [forced] = await sent(sandbox, 'admin/forced')
  expect(forced).toMatchObject({ UserName: '韩德贵(老年党员)', ScoreCount: 90, Guid: '' })
  expect(forced!.Reason).toContain('评定韩德贵同志2018年05月的党员积分为90分')
  await expect(member(page, '韩德贵')).toContainText('90.00')
})

test('the standard changes in the middle of a month only once the month is cleared', async ({
  page,
  signIn,
  sandbox,
}) => {
  await signIn(ADMINISTRATOR)
  await toTab(page, '党务')
  await tap(page, /去评分/)
  // Counts the loads of the party home by one of its requests. The number is taken before the
  // clearing, which must add exactly one.
  const homeAsked = async () => (await sandbox.requests('vote/list')).length
  const before = await homeAsked()
  await toTab(page, '积分标准')
  await tap(page, '制定标准')
  await tap(dialog(page), '制定标准')
  await expect(shown(page, `${S}/standard/month_score`)).toContainText(/5月份积分.*徐大勇\s*\d+.00分/)
  await tap(page, '一键清除')
  await tap(dialog(page), '确定')
  await toasted(page, '清除成功')
  await expect.poll(homeAsked, 'the party home loads anew').toBe(before + 1)
  const base = shown(page, 'standard_score_list.base')
  await button(base, '删除').last().click()
  await tap(page, '确认删除')
  // The new 45 returns near the end of this test, where a self-evaluation by the changed standard
  // opens with 45 basic points.
  await expect(base).toContainText('基础分45分,总分85分')

  await toTab(page, '扣分')
  const deductions = shown(page, 'standard_score_list.deduct')
  await deductions.getByRole('button', { name: '添加' }).click()
  // Straight quotation marks are typed on purpose. The list and the request must both have them as
  // Chinese ones.
  await page.getByLabel('考核项目').fill(`不做'笔记'或"心得"`)
  await tap(page, '保存')
  await toasted(page, '请选择分值')
  await page.getByRole('button', { name: '项目分值' }).click()
  await choose(page, '-2分')
  await tap(page, '保存')
  await expect(deductions.getByRole('listitem').last()).toHaveText('不做“笔记”或“心得” (-2分)')
  // The item goes out as a positive 2 of type 3, while the list shows it as -2.
  expect(await sent(sandbox, 'template/add')).toEqual([
    {
      Token: expect.any(String),
      Integralno: 2,
      Integraldesc: '不做“笔记”或“心得”',
      IntegralType: 3,
      format: 'json',
    },
  ])

  // A category may lose all its items.
  await toTab(page, '表彰加分')
  const bonuses = shown(page, 'standard_score_list.commend')
  // `left` is the number of items after each deletion. Waiting for it keeps the second round from
  // hitting the item that is just being removed.
  for (const left of [1, 0]) {
    await button(bonuses, '删除').last().click()
    await tap(page, '确认删除')
    await expect(bonuses.getByRole('listitem')).toHaveCount(left)
  }
  await expect(bonuses).toContainText('暂时没有内容')

  // Once somebody has evaluated themselves by the new standard, it can't be changed.
  await toTab(page, '积分首页')
  await openStage(page, '自评')
  await tap(page, '新增自评')
  await form(page).getByRole('button', { name: '时间' }).click()
  await choose(page)
  await page.getByLabel('工作情况', { exact: true }).fill('组织学习')
  await score(page, '基础分', '45分')
  await score(page, '履职分', '30分')
  await save(page)
  await expect(deductions.locator('.publish')).toHaveCount(0)

  // Deleting the only self-evaluation of May takes the panel back to April's final score.
  await shown(page, 'myapply_score_list').getByText('编辑').click()
  await tap(page, '删除')
  await toasted(page, '删除成功')
  await expect(panel(page)).toContainText('4月终评')
})

test('the standard isn’t changed once a member has evaluated themselves during its editing', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, `${S}/standard/standard_index`)
  await tap(page, '制定标准')
  await answer(page, '制定标准后本月自评的党员积分将失效', '制定标准')
  await tap(page, '一键清除')
  await tap(dialog(page), '确定')
  // A locator searches anew at each use, so the same constant serves for the deletion and, at the
  // end, for the check that the button has gone.
  const remove = button(page, '删除').first()
  await expect(remove).toBeVisible()

  const other = await otherPhone(MEMBER, `${S}/pannel/myapply_score_index`)
  await tap(other, '新增自评')
  await form(other).getByRole('button', { name: '时间' }).click()
  await choose(other)
  await other.getByLabel('工作情况', { exact: true }).fill('走访群众')
  await score(other, '基础分', '60分')
  await score(other, '履职分', '30分')
  await save(other)

  // Adding, deleting and changing an item are tried in turn. Each must run into the question about
  // the scores of this month, because a member has handed one in since the clearing.
  await tap(page, '添加')
  await page.getByLabel('考核项目').fill('按时参加组织生活')
  await page.getByRole('button', { name: '项目分值' }).click()
  await choose(page, '2分')
  await tap(page, '保存')
  await answer(page, '制定标准后本月自评的党员积分将失效', '取消')
  await pressBack(page)
  await tap(dialog(page), '确定')
  await remove.click()
  await tap(page, '确认删除')
  await answer(page, '制定标准后本月自评的党员积分将失效', '取消')
  await listItem(page, '分)').first().click()
  await answer(page, '制定标准后本月自评的党员积分将失效', '取消')
  // Declining has to end the editing as well: neither a button to delete nor the form of an item
  // may be left.
  await expect(remove.or(shown(page, `${S}/standard/standard_fabu`))).toHaveCount(0)
  for (const change of ['add', 'edite', 'delete'])
    expect(await sent(sandbox, `template/${change}`)).toEqual([])
})

test('a standard that is edited in one tab is only read in the other', async ({ page, openAs, otherTab }) => {
  await openAs(ADMINISTRATOR, `${S}/score_index`)
  const other = await otherTab(`${S}/standard/standard_index`)
  await tap(other, '制定标准')
  await answer(other, '制定标准后本月自评的党员积分将失效', '制定标准')
  await tap(other, '一键清除')
  await tap(dialog(other), '确定')
  await expect(button(other, '删除').first()).toBeVisible()
  // The other tab is in the middle of editing. This one must still offer to begin, and show no
  // buttons to delete.
  await toTab(page, '积分标准')
  await expect(button(page, '制定标准')).toBeVisible()
  await expect(button(page, '删除')).toHaveCount(0)

  // Reloading this tab must not end the editing in the other one either.
  await page.reload()
  await expect(panel(page)).toBeVisible()
  await toTab(other, '履职分')
  await expect(button(shown(other, 'standard_score_list.resume'), '删除').first()).toBeVisible()
})

test('failures take nothing from a form, and back asks before it drops what was typed', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, `${S}/pannel/pannel_score`, { ScoreType: 3 })
  await member(page, '韩德贵').click()
  const work = page.getByLabel('工作情况', { exact: true })
  await work.fill('学习😀')
  await score(page, '基础分', '60分')
  await failOnce(sandbox, 'privatepackage')
  await form(page).getByRole('button', { name: '履职分' }).click()
  await expect(button(page, '重新加载')).toBeVisible()
  // Confirming a picker whose items couldn't be loaded enters no score. It can be opened again,
  // and then has the full 30.
  await tap(items(page), '确定')
  await score(page, '履职分', '30分')

  await form(page).getByRole('button', { name: '基础分' }).click()
  await items(page).getByRole('listitem').first().getByRole('button').click()
  await choose(page, '19分')
  // The 19 was chosen but not confirmed, so back asks before dropping it. The sum below stays at
  // 60 + 30 = 90.
  await pressBack(page)
  await tap(dialog(page), '确定')
  await expect(items(page)).toHaveCount(0)

  // The sandbox answers here, but with a refusal. The form must show its message and keep the
  // text, emoji included, as it was typed.
  await sandbox.fault('admin/forced', { reply: { StateCode: 400, StateInfo: '本月已封存' } })
  await tap(form(page), '确定')
  await toasted(page, '本月已封存')
  await expect(work).toHaveValue('学习😀')
  await pressBack(page)
  // Cancelling returns to the form with its scores, and only the second time is the form dropped.
  await tap(dialog(page), '取消')
  await expect(form(page)).toContainText('积分合计90分')
  await pressBack(page)
  await tap(dialog(page), '确定')
  await expect(form(page)).toHaveCount(0)
})

test('scores stay in their category, whatever is being scored in another tab', async ({
  page,
  openAs,
  otherTab,
}) => {
  const list = `${S}/pannel/myapply_score_index` as const
  await openAs(MEMBER, list)
  const other = await otherTab(list)
  // Both pickers are open, each with another category, before one is confirmed. If the tabs shared
  // what is being scored, the deductions could end up among the basic scores.
  for (const [tab, category] of [
    [page, '基础分'],
    [other, '扣分'],
  ] as const) {
    await tap(tab, '新增自评')
    await form(tab).getByRole('button', { name: '时间' }).click()
    await choose(tab)
    await form(tab).getByRole('button', { name: category }).click()
    await expect(items(tab).getByRole('listitem').first()).toBeVisible()
  }
  await tap(items(page), '确定')
  await expect(form(page)).toContainText(/基础分60分.*扣分0分积分合计60分/)
})

test('readers see what each stage has decided, and nothing where nobody has decided yet', async ({
  page,
  openAs,
}) => {
  await openAs(MEMBER, `${S}/score_index`)
  await openStage(page, '初评')
  await member(page, '徐大勇').click()
  // The `$` matters: after the word for "none" nothing may follow, so an open stage can't show a
  // proposed opinion to a reader.
  await expect(form(page)).toContainText(/工作情况.*积分合计待评初评意见无$/)
  await leave(form(page))
  await leave(members(page))

  await openStage(page, '终评')
  await member(page, '马春花').click()
  await expect(form(page)).toContainText(
    /积分合计待评初评意见经支委会核实，情况属实。终评意见无一票否决待评$/,
  )
  await leave(form(page))
  await shown(page, `${S}/pannel/pannel_score`).getByRole('button', { name: '2018年05月' }).click()
  await choose(page, '04月')
  await member(page, '马春花').click()
  await form(page).getByRole('button', { name: '加分' }).click()
  // In a finished month the items show the score together with the stage that gave it.
  await expect(items(page)).toContainText(/0.00分终评.*2.00分终评/)
})

test('an evaluation that was given is changed as a whole, under its own identifier', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, `${S}/pannel/pannel_score`, { ScoreType: 2 })
  // Without what was written, the form doesn't begin.
  await refuseOnce(sandbox, 'first/comment/detail', '系统繁忙', 500)
  // The form is loaded three times: the first answer is a refusal, the second attempt fails, and
  // the third brings the evaluation.
  await member(page, '马春花').click()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await failOnce(sandbox, 'first/comment/detail')
  await tap(form(page), '重新加载')
  await expect(button(form(page), '重新加载')).toBeVisible()
  await tap(form(page), '重新加载')

  // A picker begins at the present score.
  await form(page).getByRole('button', { name: '基础分' }).click()
  await expect(items(page).locator('.bar-bottom b')).toHaveText('28分')
  await items(page).getByRole('listitem').first().getByRole('button').click()
  // Choosing without naming an option must leave the 28 as it was, which shows that the picker
  // stood at the present score.
  await choose(page)
  await expect(items(page).locator('.bar-bottom b')).toHaveText('28分')
  // Nothing has changed, so back closes the picker without a question.
  await pressBack(page)
  await expect(items(page)).toHaveCount(0)
  await score(page, '履职分', '29分', '19分')
  await save(page)
  const [asked] = await sent(sandbox, 'first/comment/detail')
  // The update carries the identifier under which the evaluation was loaded, and the whole sum: 28
  // basic points, 29 for duties and 2 from the categories that weren't touched.
  expect(await sent(sandbox, 'first/update')).toMatchObject([
    { Guid: asked!.Guid, TaskScore: 29, ScoreCount: 59 },
  ])
  await expect(member(page, '马春花')).toContainText('59.00')
})

test('what a colleague has just evaluated is changed, and no longer open to the member', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  const first = [`${S}/pannel/pannel_score`, { ScoreType: 2 }] as const
  await openAs(ADMINISTRATOR, ...first)
  // This list is loaded before the colleague saves and still says that the evaluation is open.
  // Picking the member must nevertheless bring the colleague's opinion, and saving must send an
  // update.
  await expect(member(page, '徐大勇')).toContainText('待评')
  const own = await otherPhone(DEBTOR, `${S}/pannel/myapply_score_index`)
  await listItem(own, '2018年5月').getByText('编辑').click()
  // The member begins to edit while it is still allowed. The form stays open during the
  // colleague's evaluation, so the refusal can come only on saving.
  await own.getByLabel('工作情况', { exact: true }).fill('走访群众')
  const colleague = await otherPhone(ADMINISTRATOR, ...first)
  await member(colleague, '徐大勇').click()
  await colleague.getByLabel('初评意见').fill('同意')
  await save(colleague)

  await member(page, '徐大勇').click()
  await expect(page.getByLabel('初评意见')).toHaveValue('同意')
  await page.getByLabel('初评意见').fill('同意，继续努力')
  await save(page)
  expect(await sent(sandbox, 'first/update')).toMatchObject([{ Reason: '同意，继续努力' }])

  // Nobody has changed the self-evaluation itself.
  await tap(form(own), '确定')
  await toasted(own, '该月已完成评定，不能修改自评')
  await pressBack(own)
  await tap(dialog(own), '确定')
  await listItem(own, '2018年5月').click()
  // After the refusal the same entry opens for reading, with neither confirm nor delete.
  await expect(form(own)).toContainText('工作情况')
  await expect(button(form(own), /确定|删除/)).toHaveCount(0)
})

test('a member reads the urgent notice, and the standard without a way to change it', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(SECRETARY, `${S}/score_index`)
  await expect(sheet(page)).toContainText('本月28日前')
  await tap(page, '我知道了')
  const touched = await sent(sandbox, 'template/list')
  // Each of the four categories is asked for exactly once. Sorting makes the order of the requests
  // irrelevant.
  expect(touched.map(({ IntegralType }) => IntegralType).sort()).toEqual([0, 1, 2, 3])

  await toTab(page, '积分标准')
  await page.getByText('每月按时足额交纳党费').click()
  // An item can be opened by a reader, but its score is disabled and its text isn't in an input
  // field.
  await expect(page.getByRole('button', { name: '项目分值' })).toBeDisabled()
  await expect(page.locator('.publish, textarea')).toHaveCount(0)
  await expect(page.getByText(/制定标准|保存/)).toHaveCount(0)
})

test('an open evaluation follows what a colleague has changed, but never over what is being typed', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
  advance,
}) => {
  const list = [`${S}/pannel/pannel_score`, { ScoreType: 2 }] as const
  const opinion = (phone: Page) => phone.getByLabel('初评意见')
  async function writeOpinion(phone: Page, text: string) {
    await member(phone, '马春花').click()
    await opinion(phone).fill(text)
    await save(phone)
  }
  // Six minutes pass in the background before the page is visible again, and the open form then
  // takes over what has been changed elsewhere.
  async function comeBack() {
    await putAway(page, true)
    await advance(6 * 60_000)
    await putAway(page, false)
  }
  await openAs(ADMINISTRATOR, ...list)
  await member(page, '马春花').click()
  await expect(opinion(page)).toHaveValue(/情况属实/)

  const other = await otherPhone(ADMINISTRATOR, ...list)
  await writeOpinion(other, '同意')
  await comeBack()
  await expect(opinion(page)).toHaveValue('同意')

  await writeOpinion(other, '不同意')
  // The answer to the renewed request is held back until something has been typed. When it arrives
  // late, it must not replace the typed text.
  const release = await holdAnswer(sandbox, 'first/comment/detail')
  await comeBack()
  await opinion(page).fill('再议')
  await release()
  // Gives the released answer time to take effect, since the check would otherwise pass before it
  // arrived.
  await advance(1000)
  await expect(opinion(page)).toHaveValue('再议')

  const saved = async () => (await sent(sandbox, 'first/update')).map(({ Reason }) => Reason)
  await tap(form(page), '确定')
  // The opinion has become another one since the form was loaded, so saving asks before it
  // replaces the colleague's. After cancelling, the sandbox must have received nothing new.
  await answer(page, '确定要替换吗？', '取消')
  expect(await saved()).toEqual(['同意', '不同意'])
  await tap(form(page), '确定')
  // The request arrives but its answer is lost, so the app can only say that the content may have
  // been submitted, and the form stays open.
  await loseAnswer(page, 'first/update')
  await answer(page, '确定要替换吗？')
  await answer(page, '内容可能已经提交')
  // What stands there now is the user's own.
  await tap(form(page), '确定')
  await expect(form(page)).toHaveCount(0)
  // The repeated save sends the same opinion once more, this time without asking about a
  // replacement.
  expect(await saved()).toEqual(['同意', '不同意', '再议', '再议'])
})

test('whoever evaluates hears that the scores before them have changed meanwhile', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, `${S}/pannel/pannel_score`, { ScoreType: 2 })
  await member(page, '徐大勇').click()
  await page.getByLabel('初评意见').fill('同意自评')
  const own = await otherPhone(DEBTOR, `${S}/pannel/myapply_score_index`)
  await listItem(own, '2018年5月').getByText('编辑').click()
  await own.getByLabel('工作情况', { exact: true }).fill('走访群众')
  // The self-evaluation changes under the open form of the first evaluation, whose text is already
  // typed. Saving must ask first, and cancelling must keep that text.
  await save(own)
  await tap(form(page), '确定')
  await answer(page, '自评已有新的修改，确定仍要提交吗？', '取消')
  await expect(page.getByLabel('初评意见')).toHaveValue('同意自评')
  await tap(form(page), '确定')
  await answer(page, '确定仍要提交吗？')
  await expect(form(page)).toHaveCount(0)
  expect(await sent(sandbox, 'first/apply')).toMatchObject([{ Reason: '同意自评' }])

  // Leaves the app, so that the next stage starts on a fresh page and not on top of the one
  // before.
  await page.goto('about:blank')
  await openAs(ADMINISTRATOR, `${S}/pannel/pannel_score`, { ScoreType: 3 })
  await member(page, '马春花').click()
  // The parent element is taken because the number stands beside the label, not within it.
  const total = form(page).getByText('积分合计').locator('..')
  const before = await total.innerText()
  const colleague = await otherPhone(ADMINISTRATOR, `${S}/pannel/pannel_score`, { ScoreType: 2 })
  await member(colleague, '马春花').click()
  await score(colleague, '履职分', '29分', '19分')
  await save(colleague)
  await tap(form(page), '确定')
  await answer(page, '初评已有新的修改，确定仍要提交吗？', '取消')
  // Nothing was entered, so the form begins with the new scores.
  await expect(total).not.toHaveText(before)
  // The second save needs no question any more: the form now holds the colleague's scores, 29 for
  // duties and 59 in all.
  await save(page)
  expect(await sent(sandbox, 'final/apply')).toMatchObject([{ TaskScore: 29, ScoreCount: 59 }])
})

test.describe('at the end of a year', () => {
  test.use({ startsAt: '2018-12-31T23:00' })

  test("December's evaluation stands in the list, even when its answer is lost", async ({
    page,
    openAs,
    setTime,
  }) => {
    await openAs(MEMBER, `${S}/pannel/myapply_score_index`)
    await tap(page, '新增自评')
    await form(page).getByRole('button', { name: '时间' }).click()
    await choose(page)
    await page.getByLabel('工作情况', { exact: true }).fill('走访群众')
    await score(page, '基础分', '60分')
    await score(page, '履职分', '30分')
    // The year changes between filling in and saving. The evaluation still has to be stored for
    // December 2018, the month chosen in the form.
    await setTime('2019-01-01T08:00')
    await loseAnswer(page, 'self/apply')
    await tap(form(page), '确定')
    // The answer was lost, so the form can't tell whether the evaluation was stored. Once the form
    // is left, the list must show it with 60 + 30 = 90.
    await tap(dialog(page), '确定')
    await pressBack(page)
    await expect(shown(page, 'myapply_score_list').getByRole('listitem').first()).toHaveText(
      /2018年12月\s*90.00/,
    )
  })
})
