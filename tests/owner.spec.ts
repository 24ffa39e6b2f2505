/*
 * Edits a member's own record and head photo in the personal centre while answers fail, get lost,
 * come late or lack a value. The tests compare what the page shows or stores with what reached the
 * sandbox, since an answer can be lost after the change has arrived.
 */
import type { Route } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { choiceRow, choose, field, handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER } from './people'
import { storedUser } from './phone'
import { tap, toasted } from './screen'
import { failOnce, loseAnswer, sent } from './services'

test('a change of the own record leaves a new phone as it is, and is not sent without the present record', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  const gender = choiceRow(page, '性别')
  await expect(gender).toContainText('男')
  // This changes the same record after the first page has loaded it, so that page now holds an
  // outdated number.
  const other = await otherPhone(ADMINISTRATOR, 'owner/my_branch/owner_my_branch_detail', {
    guid: guid('person 1'),
  })
  await choiceRow(other, '手机号').click()
  await field(other, '新手机号').fill('13700000022')
  await tap(other, '确定')
  await toasted(other, '修改成功')

  const change = async () => {
    await gender.click()
    await choose(page, '女')
  }
  await failOnce(sandbox, 'login/partymeber/memberguid')
  await change()
  await toasted(page, '服务器异常')
  // The record is fetched again before a change is sent. When that fails, nothing goes out.
  expect(await sent(sandbox, 'partymember/infor')).toEqual([])

  await loseAnswer(page, 'partymember/infor')
  await change()
  await toasted(page, '没有收到答复')
  await expect(gender).toContainText('女')
  // The list has one entry, from the second attempt. It carries the number set on the other phone,
  // so it was built from the fresh record and not from the one on display.
  expect(await sent(sandbox, 'partymember/infor')).toMatchObject([{ GenderCode: '2', Mobile: '13700000022' }])
})

test('a name that was just changed stays when the record asked for before comes late', async ({
  page,
  openAs,
  sandbox,
}) => {
  const RECORD = 'login/partymeber/memberguid'
  let answer = () => {}
  const late = new Promise<void>((resolve) => (answer = resolve))
  // Fetches at once but hands over later, so the reply still has the old name when it arrives
  // after the change.
  const delay = async (route: Route) => {
    const response = await route.fetch()
    await late
    await route.fulfill({ response })
  }
  await page.route(`**/*${RECORD}*`, delay, { times: 1 })
  await openAs(MEMBER, 'owner/owner_personal_center')
  await choiceRow(page, '姓名').click()
  await page.getByPlaceholder('请输入你要修改的姓名').fill('李明')
  await tap(page, '确定')
  await toasted(page, '修改成功')
  const asked = async () => (await sandbox.requests(RECORD)).length
  const before = await asked()
  answer()
  // The outdated reply makes the app ask once more. Waiting for that request ensures that the late
  // reply has been handled before the name is checked.
  await expect.poll(asked).toBe(before + 1)
  await expect(choiceRow(page, '姓名')).toHaveText(/李明$/)
})

test('a head photo that comes back without an address is no success, and the one before stays', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, 'owner/owner_personal_center')
  const before = (await storedUser(page))!.EntityT.HeadPhotoUrl
  await page.getByText('头像').click()
  await handOver(page, '相册')
  // The code and the text both report success, but the reply has no address to store.
  await sandbox.fault('headphoto', { reply: { StateCode: 200, StateInfo: '成功' }, times: 1 })
  await tap(page, '使用')
  await toasted(page, '头像修改失败')
  expect((await storedUser(page))!.EntityT.HeadPhotoUrl).toBe(before)
  await loseAnswer(page, 'headphoto')
  await tap(page, '使用')
  await toasted(page, '没有收到答复')
})
