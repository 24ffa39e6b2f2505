/*
 * Covers older pages outside the homes and meetings: feedback with pictures, registration, a new
 * password, the guide, a tab of columns, and pages that only need to open by their address. The
 * journeys with forms go through a refusal first and then repeat the step, to see that the user
 * can carry on from there. Codes sent by text message are read from the sandbox, so each must have
 * been asked for on the page before.
 */
import { handOver } from './forms'
import { expect, test } from './journey'
import { MEMBER } from './people'
import { button, dialog, pressBack, shown, tap } from './screen'
import { SYSTEM_ERROR, refuseOnce } from './services'

test('a post stays until the service has taken it, pictures and all', async ({ page, openPage, sandbox }) => {
  await openPage('public/send_article')
  await page.getByLabel('内容').fill('图片打不开')
  // The two contents differ in length, 3 and 7 bytes, so the sizes checked at the end prove that
  // both files arrive unshrunk and in the order of adding.
  for (const buffer of [Buffer.from('one'), Buffer.from('another')]) {
    await tap(page, '添加图片')
    await handOver(page, '拍照', { name: 'image.jpg', mimeType: 'image/jpeg', buffer })
    // The button's return shows that the picture has been taken in; only then is the next one
    // added.
    await expect(button(page, '添加图片')).toBeVisible()
  }
  await expect(button(page, '删除图片2')).toBeVisible()

  // The request itself succeeds and only its content reports an error, which the page must not
  // take for success. The second attempt is answered normally.
  await sandbox.fault('feedback/post', { times: 1, reply: { ret: 1, desc: 'Error' } })
  await tap(page, '发送')
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  await expect(page.getByLabel('内容')).toHaveValue('图片打不开')
  await tap(page, '发送')
  await expect(dialog(page)).toContainText('感谢反馈，点击确定关闭')
  const posts = await sandbox.requests('feedback/post')
  // The comparison is exact: the text is the only field, and the pictures travel as files beside
  // it.
  expect(posts.at(-1)?.fields).toEqual([['content', '图片打不开']])
  expect(posts.at(-1)?.files.map(({ size }) => size)).toEqual([3, 7])

  await tap(page, '确定')
  await expect(shown(page, 'entry')).toBeVisible()
})

test('a new account gets a password and is signed in; a known phone is shown other ways', async ({
  page,
  openPage,
  sandbox,
}) => {
  const register = async (phone: string) => {
    await openPage('login/reg')
    await page.getByPlaceholder('请输入手机号').fill(phone)
    await tap(page, '获取验证码')
  }
  // `MEMBER` is the phone number of an existing account, so this attempt already ends when the
  // code is asked for.
  await register(MEMBER)
  await expect(page.getByText('手机号已注册')).toBeVisible()

  const phone = '13700000001'
  await register(phone)
  await expect(page.getByText('获取成功')).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(phone))
  // Here the number was still free when the code was sent, and is refused only at the next step.
  // The dialog must then offer the other ways.
  await refuseOnce(sandbox, 'user/register', '手机号已注册', 1002)
  await tap(page, '下一步')
  await expect(dialog(page)).toContainText('该手机号已经注册过了')
  await pressBack(page)

  // After going back, the code is read and filled in again before the step is repeated.
  await page.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(phone))
  await tap(page, '下一步')
  await page.getByPlaceholder('请设置你的登录密码').fill('first-1')
  await page.getByPlaceholder('请再次输入密码').fill('first-1')
  await tap(page, '完成注册')
  await expect(shown(page, 'index')).toBeVisible()
  expect((await sandbox.requests('post/user/password')).at(-1)?.fields).toContainEqual([
    'PassWord',
    'first-1',
  ])
})

test('only the code sent to the signed-in phone leads to a new password', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, 'login/rebuild_password', { userName: MEMBER })
  await page.getByPlaceholder('验证码').fill('1')
  await tap(page, '下一步')
  await expect(page.getByText('请先获取验证码')).toBeVisible()
  await tap(page, '获取验证码')
  await expect(page.getByText('获取成功')).toBeVisible()
  // The `1` from before is still in the field. Now that a code has been sent, the complaint
  // changes from a missing code to a wrong one.
  await tap(page, '下一步')
  await expect(page.getByText('验证码错误')).toBeVisible()
  await page.getByPlaceholder('验证码').fill(await sandbox.smsCode(MEMBER))
  await tap(page, '下一步')
  await expect(shown(page, 'login/rebuild_password2')).toBeVisible()
})

test('the guide ends at the main screen', async ({ page, openPage, advance }) => {
  await openPage('guide')
  await expect(page.getByText('时时学习').first()).toBeInViewport()
  // The guide moves on by itself as the clock advances; nothing is swiped. After two such steps
  // the button that ends it can be pressed.
  await advance(3100)
  await expect(page.getByText('支部在身边')).toBeInViewport()
  await advance(3100)
  await button(page, '开启全新体验').last().click()
  await expect(shown(page, 'index')).toBeVisible()
})

test('the columns of an older tab ask for the roles they need', async ({ page, openAs, openPage }) => {
  // The same column is tapped twice: signed out it leads to the login, and as a member to the
  // list.
  await openPage('public/index_more', { tabId: 'party/party_index_box' })
  await tap(page, '文件学习')
  await expect(shown(page, 'login')).toBeVisible()
  await openAs(MEMBER, 'public/index_more', { tabId: 'party/party_index_box' })
  await tap(page, '文件学习')
  await expect(shown(page, 'party/gwyd_list')).toBeVisible()
})

// Makes one test per address. Headings may repeat, as `联系人` does, but paths may not: they form the
// titles, and Playwright refuses two tests with the same title in a file.
for (const [path, text] of [
  ['public/barcode_scan', '扫一扫'],
  ['im/im_index', '交流通讯'],
  ['im/im_index_contacts', '联系人'],
  ['im/im_index_message', '消息'],
  ['im/im_team_addAnnoucement', '群公告'],
  ['im/im_team_info', '联系人'],
  ['party/im/im_index', '交流通讯'],
  ['party/im/im_interfaceTest', '首页'],
  ['owner/lddy_or_code', '流动党员二维码'],
  ['owner/message_err', '信息报错'],
] as const)
  test(`${path} opens by its address`, async ({ page, openPage }) => {
    await openPage(path)
    await expect(page.getByRole('heading', { name: text, exact: true })).toBeVisible()
  })
