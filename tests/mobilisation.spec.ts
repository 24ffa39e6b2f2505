/*
 * Plays the short-message page for an administrator writing to a branch and for a clerk writing to
 * a contact group. Both tests work the page, wait for its toasts, and then compare the request
 * recorded by the sandbox.
 */
import { expect, test } from './journey'
import { ADMINISTRATOR, CLERK } from './people'
import { shown, tap, toasted } from './screen'
import { failOnce, lastSent, sent } from './services'

/**
 * The index serves as ID and is added to the first mobile number, so two calls with the same
 * length agree. The test relies on this to rebuild the expected recipients.
 */
const members = (length: number) => ({
  StateCode: 200,
  EntityListT: Array.from({ length }, (_, at) => ({
    PartyMemberID: at,
    Mobile: `${13800001000 + at}`,
    TrueName: '党员',
  })),
})

test('an administrator writes to a branch of at most a hundred', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/party_dxdy')
  // 100 comes last because the rest of the test writes to the list it leaves loaded.
  for (const [count, refusal] of [
    [0, '暂无党员'],
    [101, '支部人数过超过100人，请到网上党支部进行发送'],
    [100, ''],
  ] as const) {
    await sandbox.fault('partymeber/list', { reply: members(count) })
    await page.getByText('临江村支部委员会').click()
    if (refusal) await toasted(page, refusal)
  }

  const box = page.getByLabel('短信内容')
  await failOnce(sandbox, 'partymobilize')
  // The second text has 117 characters, but a line break is sent as <br/>: 115 + 5 + 1 = 121, over
  // the limit.
  for (const [text, outcome] of [
    [' \n ', '内容不能为空'],
    [`${'会'.repeat(115)}\n议`, '最多输入120字'],
    ['<b>今晚\n开会', '发布异常！'],
  ] as const) {
    await box.fill(text)
    await tap(page, '发送')
    await toasted(page, outcome)
  }
  await tap(page, '发送')
  await toasted(page, '发送成功!')
  await expect(shown(page, 'party/dxdy_send').locator('li p')).toHaveText([
    '欢迎来到短信动员',
    '<b>今晚\n开会',
  ])
  await expect(box).toHaveValue('')
  const sent = await lastSent(sandbox, 'partymobilize')
  expect(sent).toMatchObject({ OrganizID: 101, UserID: 5, SMSContent: '<b>今晚<br/>开会' })
  expect(sent.SendMsgEntityList).toEqual(
    members(100).EntityListT.map(({ PartyMemberID, Mobile }) => ({ PartyMemberID, Mobile })),
  )
})

test('a clerk writes to a contact group that has members', async ({ page, openAs, sandbox }) => {
  await openAs(CLERK, 'party/party_dxdy')
  await tap(page, '私有通讯录')
  await page.getByText('新建分组').click()
  await toasted(page, '该组下无成员!')
  await page.getByText('结对帮扶户').click()
  await page.getByLabel('短信内容').fill('明天降温')
  await tap(page, '发送')
  await toasted(page, '发送成功!')
  const [first] = await sent(sandbox, 'group/sms')
  expect(first).toMatchObject({
    GroupID: 21,
    SendPeopleCount: 6,
    SMSContent: '明天降温',
  })
})
