/*
 * Goes through the windows for bank cards: binding with a code, unbinding, lists of payments, and
 * what is stored on the phone. Each test opens a window as a certain person, fills in the forms
 * and then reads from the sandbox which fields were sent. The steps build on one another, since a
 * card has to be bound before it can be opened and unbound.
 */
import { identityNumber } from '../sandbox/seed/identifiers'
import { expect, test } from './journey'
import { COLLECTOR, DEBTOR, MEMBER } from './people'
import { allStored } from './phone'
import { button, fromMenu, listItem, pressBack, shown, tap, toasted } from './screen'
import { refuseOnce, sent } from './services'

const OVERVIEW = 'owner/bankcard/owner_bankcard_bind_list'
const CARD = '9900123456789012345'

test('a member binds a card with the bank’s code and unbinds it again', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  const identity = identityNumber('1990-06-18', 3)
  await openAs(MEMBER, OVERVIEW)
  await tap(page, '中国银行党员缴费卡')
  const identityField = page.getByPlaceholder('请输入身份证')
  await expect(identityField).toHaveValue(identity)
  // Typed in groups, as on the card itself. The request checked at the end has to carry the same
  // digits without spaces.
  await page.getByPlaceholder('请输入个人中国银行卡号').fill('9900 1234 5678 9012 345')
  // Changes only the last of the 18 characters, which is the check character: a 0 becomes 1,
  // anything else becomes 0. Length and birth date stay right, so nothing but the check can notice
  // it.
  await identityField.fill(identity.slice(0, 17) + (identity.endsWith('0') ? '1' : '0'))
  await tap(page, '获取验证码')
  await toasted(page, '身份证有误，请重填')
  // The form itself turns the number down, and nothing has been sent.
  expect(await sent(sandbox, 'binding/query')).toEqual([])

  await identityField.fill(identity)
  await tap(page, '获取验证码')
  const counting = button(page, /^重发 \( \d+ \)$/)
  await expect(counting).toBeDisabled()
  await page.getByPlaceholder('请输入验证码').fill('000000')
  await tap(page, '绑定')
  await toasted(page, '验证码错误')
  await advance(10_000)
  await expect(button(page, '获取验证码')).toBeEnabled()
  await page.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(MEMBER))
  await tap(page, '绑定')
  await shown(page, OVERVIEW).getByText('9900***********2345 李明辉').click()

  await fromMenu(page, '更多', '解除绑定')
  await expect(button(page, '解绑')).toBeVisible()
  await pressBack(page)
  await fromMenu(page, '更多', '解除绑定')
  await expect(page.getByPlaceholder('请输入卡号')).toHaveValue('9900***********2345')
  await tap(page, '解绑')
  await toasted(page, '身份证号与持卡人不符')
  await identityField.fill(identity)
  await tap(page, '解绑')
  await expect(button(page, '中国银行党员缴费卡')).toBeVisible()
  // The form shows the number with stars, but the service has to be given all its digits. The last
  // request counts, whatever an earlier attempt has sent.
  expect((await sent(sandbox, 'unbinding/card')).at(-1)).toMatchObject({
    BankCard: CARD,
    CardholderName: '李明辉',
  })
  expect((await sent(sandbox, 'bankcard/info')).map(({ DataTypeID }) => DataTypeID)).not.toContain('0')
})

test('the collector changes the collection card for a public account; the code’s pause outlasts the form', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(COLLECTOR, OVERVIEW)
  await page.getByText('中国银行党费收缴归集专用借记卡').click()
  await fromMenu(page, '更多', '流水')
  await expect(page.getByText('青石镇党委 上缴党费')).toBeVisible()
  await pressBack(page)
  await fromMenu(page, '更多', '解除绑定')
  await page.getByPlaceholder('请输入身份证').fill(identityNumber('1985-08-21', 14))
  await tap(page, '解绑')

  await tap(page, '中国银行支部归集卡')
  await page.getByPlaceholder('请输入归集卡号').fill(CARD)
  await tap(page, '获取验证码')
  await toasted(page, '验证码获取成功！')
  // The form is opened afresh, so the pause can't be kept in the form alone.
  await openPage('owner/bankcard/owner_bankcard_add_grk')
  await expect(button(page, /^重发/)).toBeDisabled()

  await openPage(OVERVIEW)
  await tap(page, '中国银行支部归集卡')
  await page.getByRole('radio', { name: '对公帐号' }).check()
  // Without exact the text would also match the field for the account's name, whose placeholder
  // begins with the same words.
  await page.getByPlaceholder('请输入对公帐号', { exact: true }).fill('990055551234')
  await tap(page, '绑定')
  await toasted(page, '对公帐号名称不能为空，请重填')
  await page.getByPlaceholder('请输入对公帐号名称').fill('临江村党费专户')
  await tap(page, '绑定')
  await page.getByText('9900***********1234').click()
  await fromMenu(page, '更多', '解除绑定')
  await tap(page, '解绑')
  await expect(button(page, '中国银行支部归集卡')).toBeVisible()
  const [unbinding] = await sent(sandbox, 'unbinding/public')
  expect(unbinding).toMatchObject({ PublicAccount: '990055551234' })
  // The field has to be absent, not empty: this request is about an account and not about a
  // person.
  expect(unbinding).not.toHaveProperty('IDCard')
})

test('the number of a listed card is stored protected, and is gone for the next user', async ({
  page,
  openAs,
  signIn,
  sandbox,
}) => {
  await refuseOnce(sandbox, 'bankcard/info', '系统繁忙')
  await openAs(DEBTOR, OVERVIEW)
  await expect(page.getByText('系统繁忙')).toBeVisible()
  // A refused query doesn't mean that there is no card, so binding one must not be offered yet.
  await expect(button(page, '中国银行党员缴费卡')).toHaveCount(0)
  await tap(page, '重新加载')
  await page.getByText('中国银行缴费借记卡').click()
  await fromMenu(page, '更多', '流水')
  await expect(listItem(page, '备注：缴纳:徐大勇')).toContainText('￥10.00成功')
  // The full number is taken from a request, as the list doesn't have to show it.
  const number = String((await sent(sandbox, 'amount/list'))[0]?.CardNumber)
  // The entry has to exist first; with nothing stored the next check would prove nothing.
  expect(await allStored(page)).toContain('bankcard')
  expect(await allStored(page)).not.toContain(number)
  await signIn(MEMBER)
  expect(await allStored(page)).not.toContain('bankcard')
})

test('only a debit whose record says so has failed', async ({ page, openAs, sandbox }) => {
  const row = (PaymentAmount: string, IsSuccess?: number) => ({ PaymentAmount, IsSuccess })
  // 0 stands for success and 1 for failure. In the third row the field is undefined and drops out
  // of the JSON, so the text has to end with the amount.
  const EntityListT = [row('10.00', 0), row('20.00', 1), row('30.00')]
  await sandbox.fault('amount/list', { reply: { StateCode: 200, EntityListT } })
  await openAs(DEBTOR, 'owner/bankcard/payment_list')
  await expect(page.getByRole('listitem')).toHaveText([/￥10.00成功$/, /￥20.00失败$/, /￥30.00$/])
})
