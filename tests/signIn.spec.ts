/*
 * Signs in through the form and checks what the user is told, which windows remain and what is
 * stored. The long journey goes from missing consent through a refusal to success, and the table
 * after it covers failures of the sign-in request itself. After a failure traces must find no
 * record, so a sign-in leaves either all three or none.
 */
import type { Page } from '@playwright/test'
import { enterPassword } from './forms'
import { expect, test } from './journey'
import { MEMBER } from './people'
import { store } from './phone'
import { button, dialog, shown, skipLaunch, tap, toTab } from './screen'
import { refuseOnce } from './services'

/** The records of whoever is signed in or could be signed in again. */
const traces = (page: Page) =>
  page.evaluate(() =>
    ['secret:LoginedUser', 'local:UserLoginResposeStr', 'local:PartyMemberInfo'].filter((key) =>
      localStorage.getItem(key),
    ),
  )

test('a member signs in from deep in the app', async ({ page, sandbox, advance }) => {
  await page.goto('/')
  // localStorage belongs to the site, so a page must be open before storing; the reload then
  // starts the app with the value in place.
  await store(page, 'cache:ajax_cache_gotoIndexType', '1')
  await page.reload()
  await skipLaunch(page)
  await toTab(page, '我')
  await tap(page, '点击登录')
  await expect(page.locator('main > section')).toHaveCount(3)
  await expect(button(page, '返回')).toBeVisible()

  await page.getByPlaceholder('请输入手机号码').pressSequentially('138 0000 0001')
  await page.getByPlaceholder('密码').fill('sandbox1')
  await tap(page, '登录')
  await expect(page.getByText('请阅读并同意相关隐私政策')).toBeVisible()
  // Without consent the form must stop before anything reaches the service.
  expect(await sandbox.requests('user/login')).toEqual([])

  await page.getByRole('checkbox').check()
  const refusal = '支部正在整理党员资料，请稍后登录'
  // Refuses a request other than user/login, so the sign-in fails at a later step and must still
  // leave no trace.
  await refuseOnce(sandbox, 'partymeber/memberguid', refusal, 500)
  await tap(page, '登录')
  await expect(dialog(page)).toContainText(refusal)
  expect(await traces(page)).toEqual([])
  await tap(page, '确定')

  await page.getByPlaceholder('密码').fill('sandbox1')
  await tap(page, '登录')
  await expect(page.getByText('登录成功')).toBeVisible()
  await expect(shown(page, 'index')).toBeVisible()
  expect(await traces(page)).toHaveLength(3)
  await advance(1000)
  await expect(page.locator('main > section')).toHaveCount(1)

  await advance(3000)
  await expect.poll(() => sandbox.requests('partymeber/list')).toHaveLength(1)
  const party = await sandbox.requests('/party-branch')
  // Filters for requests outside the own branch's path; the expected result is none.
  expect(party.filter(({ path }) => !path.startsWith('/party-branch-own/'))).toEqual([])
})

// Covers a reason replaced by the app's own advice, a reason shown as it came, a null reason that
// gets a general text, and an HTTP error reported as a connection problem.
for (const [name, fault, text] of [
  [
    'a phone no branch has entered',
    { reply: { StateCode: 400, StateInfo: '未找到，请拨打8001234咨询' } },
    '党员信息未入库，请联系本支部书记录入党员信息！',
  ],
  ['a refusal', { reply: { StateCode: 400, StateInfo: '用户名或密码错误' } }, '用户名或密码错误'],
  ['a refusal without a reason', { reply: { StateCode: 400, StateInfo: null } }, '操作失败，请稍后重试'],
  ['a service that is down', { status: 502 }, '无法连接到服务器,请检查你的网络或稍后重试'],
] as const)
  test(`sign-in tells about ${name}`, async ({ page, sandbox, openPage }) => {
    await sandbox.fault('user/login', fault)
    await openPage('login', { backKeyType: 1 })
    await enterPassword(page, MEMBER)
    await expect(dialog(page)).toContainText(text)
    expect(await traces(page)).toEqual([])
  })
