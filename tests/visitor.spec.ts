/*
 * Takes a visitor through registration in two forms, and then through signing in, changing the
 * password and deleting the account. The forms are tried first with input they must refuse, one
 * problem after another, before the last attempt goes through. The sandbox's request log shows
 * what was really sent.
 */
import { identityNumber } from '../sandbox/seed/identifiers'
import { enterPassword } from './forms'
import { expect, test } from './journey'
import { VISITOR } from './people'
import { shown, tap, toasted } from './screen'
import { SYSTEM_ERROR, lastSent } from './services'

const NEW_VISITOR = '13900000002'

test('a visitor registers and is signed in', async ({ page, sandbox, openPage }) => {
  await openPage('login')
  await tap(page, '游客登录')
  await tap(page, '注册')
  const name = page.getByPlaceholder('请填写姓名')
  const card = page.getByPlaceholder('请填身份证号')
  const phone = page.getByPlaceholder('请填写手机号码')
  // Has to end in X, so that the small x typed later tests the change to a capital.
  const number = identityNumber('2001-03-09', 79)
  // The order matters: each mend removes the problem just shown and leaves the next one. The
  // ten-digit phone number, for instance, is no longer empty but still incorrect.
  const steps: [problem: string, mend: () => Promise<void>][] = [
    ['用户姓名不能为空', () => name.fill(' 江小鱼 ')],
    ['用户手机号不能为空', () => phone.fill('1390000000')],
    ['用户身份证号码不能为空', () => card.fill(`${number.slice(0, 17)}1`)],
    ['手机号码不正确', () => phone.fill(VISITOR)],
    ['身份证号码不正确', () => card.fill(number.replace('X', 'x'))],
    ['请阅读并同意相关隐私政策', () => page.locator('[data-window="guest/guest_reg"] .tick').check()],
  ]
  for (const [problem, mend] of steps) {
    await tap(page, '下一步')
    await toasted(page, problem)
    await mend()
  }
  await expect(card).toHaveValue(number)
  await page.getByText('性别').click()
  await page.getByText('女', { exact: true }).click()
  await tap(page, '确定')
  await tap(page, '下一步')

  const passwords = ['请设置你的登录密码', '请再次输入密码'].map((hint) => page.getByPlaceholder(hint))
  // The last pair passes the form's own checks and is refused because VISITOR is already
  // registered.
  for (const [first, second, problem] of [
    ['', '', '请设置你的密码'],
    ['1', '', '请再次输入密码'],
    ['1', '2', '两次输入的密码不一致'],
    ['abc12', 'abc12', '密码至少为6位'],
    ['123456', '123456', '密码不能为纯数字'],
    ['abc123', 'abc123', '该手机号已注册，请联系管理员处理'],
  ] as const) {
    await passwords[0]!.fill(first)
    await passwords[1]!.fill(second)
    await tap(page, '完成')
    await toasted(page, problem)
  }
  await tap(shown(page, 'guest/guest_set_pwd'), '返回')
  // Only the phone number is entered again, so the first form must have kept the rest.
  await phone.fill(NEW_VISITOR)
  await tap(page, '下一步')
  for (const password of passwords) await password.fill('abc123')
  await tap(page, '完成')
  await toasted(page, '注册成功')

  await page.getByText('我', { exact: true }).click()
  await expect(shown(page, 'owner/owner_index')).toContainText('江小鱼')
  await expect(page.getByText('我的支部')).toHaveCount(0)
  // Spaces around the name are cut off, the phone number serves as the user name, and 女 is sent as
  // 0.
  const sent = await lastSent(sandbox, 'user/save')
  expect(sent).toMatchObject({
    userName: NEW_VISITOR,
    realName: '江小鱼',
    sex: '0',
    userType: '99',
    idcard: number,
  })
})

test('a visitor signs in, changes the password and deletes the account', async ({
  page,
  sandbox,
  openPage,
  advance,
}) => {
  const signIn = async (password: string) => {
    await openPage('guest/guest_login')
    await enterPassword(page, VISITOR, password)
  }
  const proveIn = async (entry: string, password: string) => {
    await openPage('owner/owner_setting')
    await tap(page, entry)
    if (entry === '用户注销') await tap(page, '确认')
    await page.getByPlaceholder('请输入登录密码').fill(password)
    await tap(page, '确定')
  }
  await signIn('sandbox2')
  await toasted(page, '用户名或密码错误')
  await expect(page.getByPlaceholder('密码')).toHaveValue('sandbox2')
  await sandbox.fault('user/login', { never: true, times: 1 })
  await signIn('sandbox1')
  // Waits until the second request is out, or the 30 seconds could pass before its time limit
  // starts to run.
  await expect.poll(() => sandbox.requests('user/login')).toHaveLength(2)
  await advance(30_000)
  await toasted(page, SYSTEM_ERROR)
  await signIn('sandbox1')
  await toasted(page, '登录成功')

  await proveIn('修改密码', 'sandbox1')
  await page.getByPlaceholder('请输入新密码').fill('spring26')
  await page.getByPlaceholder('请再次输入新密码').fill('spring26')
  await tap(page, '修改')
  await toasted(page, '修改成功，请使用新密码登录')
  const offered = shown(page, 'guest/guest_login').getByPlaceholder('请输入手机号码')
  await expect(offered).toHaveValue(VISITOR)

  await signIn('spring26')
  await toasted(page, '登录成功')
  await proveIn('用户注销', 'spring26')
  await toasted(page, '注销成功')
  // The password is right, so only the missing account can explain the refusal.
  await signIn('spring26')
  await toasted(page, '用户名或密码错误')
  expect(await sandbox.requests('user/delete')).toHaveLength(1)
})
