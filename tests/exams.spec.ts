/*
 * Takes exams as members do, in practice and as the formal test, and checks that an attempt
 * survives interruptions without being doubled or mixed up with another. The helpers read and tick
 * the options on the screen, while the requests recorded by the sandbox prove how often questions
 * were loaded and what was handed in. Ranking, refusals and lost pictures are covered as well.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { expect, test } from './journey'
import { MEMBER, TEACHER } from './people'
import { putAway, storedKeys } from './phone'
import { button, dialog, pressBack, shown, tap, toTab, toasted } from './screen'
import { lastSent, loseAnswer, refuseOnce, sent } from './services'

const FOLDER = 'party/party_v2/micro_party_wcs'
const [PAPER, OTHER_PAPER] = [guid('paper 0'), guid('paper 1')]
const HAND_IN = 'post/microexam/question'

const option = (page: Page, text: string) => page.locator('.option', { hasText: text })
const ticked = (page: Page) => page.locator('.option[aria-checked=true]')
/**
 * Works for any number of parts: 1:15 gives 1, then 1 * 60 + 15 = 75.
 */
const seconds = async (page: Page) =>
  (await page.getByRole('timer').innerText()).split(':').reduce((sum, part) => sum * 60 + Number(part), 0)

/**
 * Starts at the question in view and goes one further for each later list. An empty list leaves
 * its question as it is, so three lists move two questions on. A second click on an option of a
 * multiple choice takes the tick away.
 */
async function tick(page: Page, ...questions: string[][]) {
  for (const [place, options] of questions.entries()) {
    if (place) await tap(page, '下一题')
    for (const text of options) await option(page, text).first().click()
  }
}

test('an absence or a lost answer begins no other attempt', async ({ page, openAs, sandbox, advance }) => {
  await openAs(MEMBER, `${FOLDER}/wcs_detail`, { guid: PAPER })
  await tap(page, '进入正式测试')
  await tap(page, '确定')
  await tick(page, ['半年'])
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await loseAnswer(page, HAND_IN)
  // The first try loses its answer, so the app points to the test records. The second reaches the
  // service, which already has the attempt and says that only one is allowed.
  for (const outcome of ['请先到测试记录查看', '正式测试只能测一次']) {
    await tap(page, '交卷')
    await tap(page, '确定')
    await expect(page.getByText(outcome)).toBeVisible()
    if (outcome.startsWith('请')) await tap(dialog(page), '确定')
  }
  const [first, second] = await sent(sandbox, HAND_IN)
  // The same attempt was handed in twice, and the questions were asked for just once, despite six
  // minutes away and the lost answer.
  expect(second!.UserExamGuid).toBe(first!.UserExamGuid)
  expect(await sandbox.requests('question/list')).toHaveLength(1)
})

test('a formal test is interrupted, refused, handed in and looked at again', async ({
  page,
  openAs,
  openPage,
  sandbox,
  advance,
}) => {
  await openAs(MEMBER, `${FOLDER}/wcs_list_main`)
  await expect(page.getByText('进行中')).toHaveCount(3)
  await page.getByText('党务知识应知应会测试').click()
  await tap(page, '进入正式测试')
  await expect(page.getByText('正式测试只能测一次,是否进入正式测试?')).toBeVisible()
  await tap(page, '确定')
  // In the first question the second option replaces the first. In the third, 工作例会 is clicked
  // twice and so ends unticked, which leaves two ticks.
  await tick(page, ['半年', '一年'], ['每季度'], ['村民代表会议', '工作例会', '党课', '工作例会'])
  await advance(75_000)

  // Loads the page anew, as if the app had been closed.
  await openPage(`${FOLDER}/wcs_detail`, { guid: PAPER })
  await tap(page, '进入正式测试')
  await tap(page, '确定')
  await expect(page.getByText('共5题 (满分100分), 你正在回答第3题')).toBeVisible()
  await expect(ticked(page)).toHaveText([/村民代表会议/, /党课/])
  expect(await seconds(page)).toBeGreaterThanOrEqual(75)
  // Goes on from question 3, where the attempt was resumed, to question 5. Question 4 is passed
  // without an answer, which the warning about unfinished questions below needs.
  await tick(page, [], [], ['执行党的决定', '遵守党的纪律', '密切联系群众'])
  await expect(button(page, '下一题')).toBeDisabled()

  await refuseOnce(sandbox, HAND_IN, '系统正在维护', 200)
  await tap(page, '交卷')
  await expect(page.getByText('还有试题未完成，是否交卷?')).toBeVisible()
  await tap(page, '确定')
  await toasted(page, '系统正在维护')
  await expect(ticked(page)).toHaveCount(3)
  await tap(page, '交卷')
  await tap(page, '确定')

  const result = shown(page, `${FOLDER}/test_over`)
  await expect(result.getByRole('figure', { name: '正确得分 60%' })).toContainText('60分')
  await expect(shown(page, `${FOLDER}/exam_test`)).toHaveCount(0)
  const body = await lastSent(sandbox, HAND_IN)
  // One entry for each ticked option: 1 + 1 + 2 for the first three questions, none for the fourth
  // and 3 for the fifth make 7.
  expect(body).toMatchObject({ ExamGuid: PAPER, IsTest: 0, MyExamList: { length: 7 } })
  // The 75 seconds passed before the reload, so the time used must have been kept with the
  // attempt.
  expect(body.UseTime).toBeGreaterThanOrEqual(75)
  // Each load is another attempt: the refusal has led to none.
  expect(await sandbox.requests('get/microexam/question')).toHaveLength(2)
  await advance(2000)
  // Once handed in, the formal attempt must leave nothing in storage that could be resumed.
  expect(await storedKeys(page, '_official')).toEqual([])

  await tap(page, '错题回顾')
  await expect(page.getByText('共2题 , 你正在查看第1题')).toBeVisible()
  // The wrong ones are the third question, with BD instead of AD, and the unanswered fourth.
  await expect(shown(page, `${FOLDER}/exam_errors`).getByRole('listitem')).toHaveText([
    'BD你的答案',
    'AD正确答案',
  ])
  await tap(page, '下一题')
  await expect(page.getByText('未作答')).toBeVisible()
  await pressBack(page)
  await tap(page, '完成')
  await expect(button(page, '已交卷')).toBeDisabled()

  await tap(page, '测试记录')
  await expect(shown(page, 'mncs')).toContainText('暂时没有内容')
  await toTab(page, '正式测试')
  await shown(page, 'zscs').getByText('60分').click()
  await expect(shown(page, `${FOLDER}/exam_history`).getByRole('listitem')).toHaveText([
    'B你的答案',
    'B正确答案',
    '5总题数',
    '3答对题数',
    '2答错题数',
    '1/5当前题号',
  ])
})

test('an attempt belongs to one kind, one paper and one user', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  // The timer shows that the attempt is open. Without this wait, a check for no ticks would pass
  // before the questions are there.
  const open = async (guid: string, isTest: number) => {
    await openPage(`${FOLDER}/exam_test`, { guid, isTest })
    await expect(page.getByRole('timer')).toBeVisible()
  }
  await signIn(MEMBER)
  await open(PAPER, 1)
  await tick(page, ['两年'])
  await open(PAPER, 0)
  await expect(ticked(page)).toHaveCount(0)

  await open(OTHER_PAPER, 1)
  await expect(ticked(page)).toHaveCount(0)
  await tick(page, ['一年'], ['每月'], ['党课'], ['党员和群众'], ['密切联系群众'])
  await tap(page, '交卷')
  await expect(page.getByText('是否现在交卷?')).toBeVisible()
  await tap(page, '确定')
  await expect(page.getByText('40分')).toBeVisible()
  const [handIn] = await sent(sandbox, HAND_IN)
  expect(handIn).toMatchObject({
    ExamGuid: OTHER_PAPER,
    IsTest: 1,
    MyExamList: { length: 5 },
  })

  // Handing in the other paper has not touched the practice attempt at this one.
  await open(PAPER, 1)
  await expect(ticked(page)).toHaveText([/两年/])
  await signIn(TEACHER)
  // Signing in as someone else has cleared the stored attempts, so the next user starts without
  // ticks.
  expect(await storedKeys(page, /exam|cacheLists|duration/)).toEqual([])
  await open(PAPER, 1)
  await expect(ticked(page)).toHaveCount(0)
})

test('the ranking counts its places across pages and shows the own one', async ({
  page,
  openAs,
  openPage,
  sandbox,
  advance,
}) => {
  await openAs(MEMBER, `${FOLDER}/ranking`, { guid: PAPER })
  const own = page.getByRole('region', { name: '我的排名' })
  const rows = page.locator('li.row')
  await expect(rows.first()).toContainText('100')
  await expect(own).toContainText('暂无数据')
  await button(page, '上拉加载更多').dispatchEvent('click')
  await expect(rows).toHaveCount(13)
  // Index 10 is the eleventh row, which lies on a later page; places that started again there
  // would show a smaller number.
  await expect(rows.nth(10).locator('span').first()).toHaveText('11')
  // Only what is in sight loads again after an absence.
  await rows.last().scrollIntoViewIfNeeded()
  // Counted before the absence, so that the poll below waits for a request made after the return.
  const asked = (await sandbox.requests('toplist')).length
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect.poll(() => sandbox.requests('toplist')).not.toHaveLength(asked)
  await advance(1000)
  await expect(rows.nth(10).locator('span').first()).toHaveText('11')

  const row = { UserName: '李明辉', ExamScore: 80, UseTime: 3725, OrderNum: 7 }
  await sandbox.fault('toplist', { reply: { StateCode: 200, EntityT: row, EntityListT: [row] }, times: 1 })
  await openPage(`${FOLDER}/ranking`, { guid: PAPER })
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds, shown without leading zeros.
  await expect(own.getByRole('listitem')).toHaveText(['第7名李明辉', '80总分', "1:2'5″用时"])
})

test('a refused test says why, and a lost picture of a question can be asked for again', async ({
  page,
  openAs,
  sandbox,
}) => {
  await refuseOnce(sandbox, 'get/microexam/question', '测试已停用')
  await page.route('**/pictures/*', (route) => route.abort())
  await openAs(MEMBER, `${FOLDER}/exam_test`, { guid: PAPER, isTest: 1 })
  await expect(page.locator('.load-state')).toContainText('测试已停用')
  await tap(page, '重新加载')
  // Four empty lists go three questions on, to the fourth, whose picture was cut off by the route
  // above.
  await tick(page, [], [], [], [])
  await expect(button(page, '图片加载失败，点击重试')).toBeVisible()
  // The route has to go before the retry, or the picture would fail again.
  await page.unrouteAll()
  await tap(page, '图片加载失败，点击重试')
  // The width stays 0 until the picture has really loaded, while its element alone would prove
  // nothing.
  await expect
    .poll(() => page.getByAltText('题目图片').evaluate((picture: HTMLImageElement) => picture.naturalWidth))
    .toBeGreaterThan(0)
})
