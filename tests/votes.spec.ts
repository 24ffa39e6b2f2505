/*
 * Publishes, casts and deletes votes in the online vote windows. The journeys act as an
 * administrator, who publishes and deletes, or as a member, who votes, and check the page as well
 * as the requests that reach the sandbox. Some failures are placed around the casting of a vote,
 * where the page has to work out whether the vote counted.
 */
import type { Page } from '@playwright/test'
import { handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { button, dialog, fromMenu, shownIn, tap, toasted } from './screen'
import { failOnce, neverSet, refuseOnce, sent } from './services'

const BOX = 'party/party_v2/online_vote/online_vote_main'

/**
 * Holds the common start of the window names, so callers pass only the ending.
 */
const named = shownIn('party/party_v2/online_vote/online_vote_')
const votes = (page: Page) => named(page, 'sub').getByRole('listitem')

test('a vote with several choices, from publishing to the names behind a bar', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, BOX)
  await tap(page, '发布')
  const form = named(page, 'publish')
  const publish = button(form, '发布')
  await form.getByLabel('投票标题').fill('七一 活动😀')
  await form.getByRole('switch', { name: '多选投票' }).check()
  await form.getByRole('slider').fill('3')
  // The form starts with two options, too few for a choice of up to three.
  await publish.click()
  await toasted(page, '投票选项个数不能少于最多可选个数')

  await form.getByRole('slider').fill('2')
  await tap(page, '新建投票选项')
  await tap(page, '新建投票选项')
  for (const [place, text] of ['参观', '多余', '座谈', ' 植树'].entries())
    await form.getByPlaceholder('请输入选项').nth(place).fill(text)
  // Removes 多余 from the middle, so the three options left have to keep their order.
  await tap(page, '删除选项2')
  await form.getByPlaceholder('请输入投票描述').fill('请选两项')
  await publish.click()
  await toasted(page, '截止日期不能为空')

  await form.getByRole('button', { name: '截止日期' }).click()
  await tap(page, '确定')
  await tap(page, '更换图片')
  await handOver(page, '从手机相册选取')
  await expect(named(page, 'theme_pic')).toHaveCount(0)
  await publish.click()
  await expect(votes(page).first()).toContainText('进行中七一活动😀')
  // The title loses its space and its emoji becomes a numeric entity, while the option keeps its
  // leading space. The list turns the entity back into the emoji.
  expect(await sent(sandbox, 'post/vote')).toMatchObject([
    {
      VoteTitle: '七一活动&#128512;',
      VoteThemUrl: expect.stringMatching(/^\/uploads\/[\w-]+\.jpg$/),
      VoteType: 1,
      MaxItem: 2,
      IsLimitSign: 1,
      IsTrueName: 1,
      VoteItemEntityList: ['参观', '座谈', ' 植树'].map((VoteItemTitle) => ({ VoteItemTitle })),
    },
  ])

  await neverSet(page, 'get/vote/id', 'TicketNumber')
  await openAs(MEMBER, BOX)
  await votes(page).first().click()
  await expect(named(page, 'detail')).toContainText('投票选项(记名投票,多选,最多可选2项)')
  await expect(button(page, '更多')).toHaveCount(0)
  await tap(page, '我要投票')
  await toasted(page, '请先选择投票项!')
  await page.getByLabel('参观').check()
  await page.getByLabel('座谈').check()
  // Two of two choices are taken, so the third box is locked until one of them is given up.
  await expect(page.getByLabel('植树')).toBeDisabled()
  await page.getByLabel('座谈').uncheck()
  await page.getByLabel('植树').check()
  await tap(page, '我要投票')
  await expect(named(page, 'detail')).toContainText(/参与人: 1人.*参观1票座谈0票 ?植树1票/)
  expect((await sent(sandbox, 'post/vote/id'))[0]?.VoteItemEntityList).toMatchObject([
    { TicketNumber: 1 },
    { TicketNumber: 1 },
  ])

  await page.getByRole('button', { name: '植树' }).click()
  await expect(named(page, 'voted_list_sub').getByRole('listitem')).toHaveText([/李明辉/])
})

test('a failed vote silently keeps its ticks; one that counted is not offered again when its results fail', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, BOX)
  await votes(page).first().click()
  await page.getByLabel('马春花').check()
  await failOnce(sandbox, 'post/vote/id')
  await tap(page, '我要投票')
  // The second fetch of the vote comes after the failed cast. Waiting for it first matters, since
  // the count below looks only once.
  await expect.poll(() => sent(sandbox, 'get/vote/id')).toHaveLength(2)
  expect(await page.locator('.toast').count()).toBe(0)
  await expect(page.getByLabel('马春花')).toBeChecked()

  // Now the vote itself succeeds and only the fetch of its results fails. After the reload it
  // counts as the eleventh, and voting again is not possible.
  await failOnce(sandbox, 'get/vote/id')
  await tap(page, '我要投票')
  await tap(page, '重新加载')
  await expect(named(page, 'detail')).toContainText('参与人: 11人')
  await expect(button(page, '我要投票')).toHaveCount(0)
})

test('a vote cast after the deadline shows what was decided, and why it does not count', async ({
  page,
  openAs,
  sandbox,
  setTime,
}) => {
  await openAs(MEMBER, BOX)
  await votes(page).first().click()
  await page.getByLabel('马春花').check()
  // The deadline passes while the box is already ticked, so the page still offers to vote.
  await setTime('2027-01-10T10:00')
  await refuseOnce(sandbox, 'post/vote/id', '已过截止时间')
  await tap(page, '我要投票')
  await toasted(page, '已过截止时间')
  await expect(named(page, 'detail')).toContainText(/已结束.*参与人: 10人.*马春花\d+票/)
  await expect(button(page, '我要投票')).toHaveCount(0)
})

test('an anonymous vote that has ended shows bars without names, until it is deleted', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, BOX)
  await votes(page).last().click()
  await expect(page.getByRole('button', { name: '学党章守党规' })).toBeDisabled()
  await expect(button(page, '我要投票')).toHaveCount(0)

  async function remove() {
    await fromMenu(page, '更多', '删除')
    await tap(dialog(page), '删除')
  }
  await refuseOnce(sandbox, 'delete/vote', '无权删除', 403)
  await remove()
  await toasted(page, '无权删除')
  // The refused deletion leaves the window open, so the same steps work a second time.
  await remove()
  await expect(votes(page)).toHaveCount(2)
})
