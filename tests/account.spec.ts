/*
 * Drives the pages around a user's account in a browser against the sandbox: signing in by code,
 * setting and changing passwords, changing the phone, editing the profile and proving the
 * identity. The tests act through visible texts, then compare what the service was sent and what
 * the phone has stored. Faults are planted just before the tap that should meet them, so their
 * order matters. Where a page waits for a timer, the test moves the clock itself.
 */
import type { Page } from '@playwright/test'
import { identityNumber } from '../sandbox/seed/identifiers'
import { enterPassword, field, handOver } from './forms'
import { expect, test } from './journey'
import { COLLECTOR, MEMBER, WITHOUT_PASSWORD } from './people'
import { putAway, settled, store, stored, storedUser, timeOf } from './phone'
import { answer, drag, shown, tap, tapTwice, toTab, toasted } from './screen'
import { SYSTEM_ERROR, type Sandbox, failOnce, lastSent, loseAnswer, refuseOnce, sent } from './services'

// Each test here begins signed in and at the question whether to set a password, since
// `beforeEach` goes that far. On the way it proves that signing in is refused until the privacy
// policy is ticked.
test.describe('signing in by code without a password yet', () => {
  test.beforeEach(async ({ page, sandbox, openPage }) => {
    await openPage('login/login_valicode')
    await page.getByPlaceholder('请输入手机号码').fill(WITHOUT_PASSWORD)
    await tap(page, '获取验证码')
    await toasted(page, '获取成功')
    await page.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(WITHOUT_PASSWORD))
    await tap(page, '登录')
    await toasted(page, '请阅读并同意相关隐私政策')
    await page.getByRole('checkbox').check()
    await tap(page, '登录')
    await expect(page.getByText('是否马上去设置登录密码？')).toBeVisible()
  })

  /** Starts the app again, and answers with the fields by which it signs in. */
  const nextSignIn = async (page: Page, sandbox: Sandbox) => {
    // Counted before the restart, so that the wait below ends only with a new sign-in and
    // `lastSent` can't return the former one.
    const before = (await sent(sandbox, 'put/user/login')).length
    await page.goto('/')
    await expect.poll(() => sent(sandbox, 'put/user/login')).toHaveLength(before + 1)
    return lastSent(sandbox, 'put/user/login')
  }

  test('put off, the next launch shows the token of the last sign-in', async ({ page, sandbox }) => {
    await tap(page, '稍后设置')
    await expect(shown(page, 'index')).toBeVisible()
    const again = await nextSignIn(page, sandbox)
    // Without a password the sign-in must carry the former token instead: type 2 with `PassWord`
    // empty. Once a password is set, the last test of this group expects type 0 with that
    // password.
    expect(again).toMatchObject({ LoginName: WITHOUT_PASSWORD, PassWord: '', LoginType: '2' })
    expect(again.LoginedToken).toBeTruthy()
  })

  // Returns are placed in minutes after `begun`. Round 1 comes back at 50 and 70, round 2 at 120
  // and 140: first 50 minutes after the last renewal, which is too early, then 70 minutes after
  // it, which renews.
  test('put off, its token is renewed at returns after an hour, twelve times a day', async ({
    page,
    sandbox,
    advance,
    setTime,
  }) => {
    await tap(page, '稍后设置')
    await settled(sandbox, advance)
    const begun = await timeOf(page)
    const token = async () => (await storedUser(page)).Token
    // The time moves while the app is in the background, so the app meets the new time only on its
    // return.
    async function comeBack(minutes: number) {
      await putAway(page, true)
      await setTime(new Date(begun + minutes * 60_000).toISOString())
      await putAway(page, false)
    }
    for (let times = 1; times <= 12; times++) {
      const former = await token()
      await comeBack(times * 70 - 20)
      await comeBack(times * 70)
      await expect.poll(token).not.toBe(former)
      // The count is exact: the sign-in by code plus one renewal a round. An additional request at
      // the early return would show here.
      expect(await sent(sandbox, 'put/user/login')).toHaveLength(times + 1)
    }
    // These returns are at 910 and 980 minutes, more than an hour after the last renewal at 840.
    // Twelve renewals have been made, so the count must stay at 13.
    await comeBack(13 * 70)
    await comeBack(14 * 70)
    await toTab(page, '党务')
    await expect(page.getByText('推荐年度优秀党员')).toBeVisible()
    expect(await sent(sandbox, 'put/user/login')).toHaveLength(13)

    // Once the service no longer knows the token, only a new code helps.
    await sandbox.fault('put/user/login', { reply: { StateCode: 401 } })
    // Return 25 is at 1750 minutes, more than a day after `begun`, so renewing is allowed again.
    // It is tried once and answered with 401; returns 26 and 27 must not try again, which leaves
    // 14 requests.
    for (const times of [25, 26, 27]) {
      const looks = (await sandbox.requests('partymeber/memberguid')).length
      await comeBack(times * 70)
      // This request comes with a return to the app. Waiting for it shows that the return has been
      // dealt with before the next one starts.
      await expect.poll(() => sandbox.requests('partymeber/memberguid')).not.toHaveLength(looks)
    }
    expect(await sent(sandbox, 'put/user/login')).toHaveLength(14)
  })

  test('set at once, the next launch signs in with it', async ({ page, sandbox }) => {
    await tap(page, '马上设置')
    await page.getByPlaceholder('请设置你的登录密码').fill('spring26')
    await page.getByPlaceholder('请再次输入密码').fill('spring27')
    await tap(page, '完成')
    await toasted(page, '两次输入的密码不一致')
    // The mismatch is found on the phone, so nothing may have been sent yet.
    expect(await sandbox.requests('post/user/password')).toHaveLength(0)
    await page.getByPlaceholder('请再次输入密码').fill('spring26')
    await tap(page, '完成')
    await toasted(page, '设置成功')
    await expect(shown(page, 'index')).toBeVisible()
    expect(await nextSignIn(page, sandbox)).toMatchObject({ PassWord: 'spring26', LoginType: '0' })
  })
})

test('a forgotten password is set anew, and refusals keep what was typed', async ({
  page,
  sandbox,
  openPage,
  advance,
}) => {
  await openPage('login')
  await tap(page, '忘记密码')
  const first = shown(page, 'login/forget_password')
  const phone = first.getByPlaceholder('请输入手机号码')
  const code = first.getByPlaceholder('请输入验证码')
  // This number belongs to no recorded member, so no code is sent. The answer comes as a dialog,
  // and the number must still be in its field afterwards.
  await phone.fill('13711112222')
  await tap(page, '获取验证码')
  await answer(page, '党员信息未入库，请联系本支部书记录入党员信息！')
  await expect(phone).toHaveValue('13711112222')

  await phone.fill(MEMBER)
  await tap(page, '获取验证码')
  await toasted(page, '获取成功')
  await expect(first.getByRole('button', { name: /秒后重发/ })).toBeDisabled()
  // The button counts down for a minute before another code can be asked for; the clock is moved
  // instead of waiting.
  await advance(60_000)
  await expect(first.getByRole('button', { name: '获取验证码' })).toBeEnabled()
  await first.getByRole('checkbox').check()
  await code.fill('000000')
  await tap(page, '下一步')
  await answer(page, '验证码错误')
  await expect(code).toHaveValue('000000')
  await code.fill(await sandbox.smsCode(MEMBER))
  await tap(page, '下一步')

  await page.getByPlaceholder('请输入新密码').fill('spring26')
  await page.getByPlaceholder('请再次输入新密码').fill('spring26')
  // The first tap meets a failing service. The second sends the same fields without typing them
  // again, which works only if the page has kept them.
  await failOnce(sandbox, 'forgot/password')
  await tap(page, '确定')
  await answer(page, SYSTEM_ERROR)
  await tap(page, '确定')
  await toasted(page, '密码设置成功，请使用新密码登录')
  // The window closes some time after the toast. The selector matches by the start of the name, so
  // the first step has to be gone as well as the second.
  await advance(1000)
  await expect(page.locator('[data-page^="login/forget"]')).toHaveCount(0)

  await enterPassword(page, MEMBER, 'spring26')
  await expect(shown(page, 'index')).toBeVisible()
})

test('a changed password ends the sign-in; a refused one does not', async ({
  page,
  sandbox,
  signIn,
  openPage,
}) => {
  await signIn(MEMBER)
  await openPage('login/rebuild_password2')
  const first = page.getByPlaceholder('请输入新密码')
  const second = page.getByPlaceholder('请再次输入新密码')
  const button = page.getByRole('button', { name: '修改', exact: true })
  // The first text is long enough but has a blank; the second has five characters, one fewer than
  // allowed.
  for (const [text, problem] of [
    ['spring 26', '密码不能包含空格'],
    ['sprin', '密码不少于6位'],
  ] as const) {
    await first.fill(text)
    // The check runs when the field loses the focus, so the focus is moved before the toast is
    // expected.
    await second.focus()
    await toasted(page, problem)
    await expect(button).toBeDisabled()
  }
  await first.fill('spring26')
  await second.fill('spring26')
  // Comes before the successful attempt on purpose: after a refusal the fields and the stored user
  // must both still be there.
  await refuseOnce(sandbox, 'modify/password', '新密码过于简单')
  await button.click()
  await answer(page, '新密码过于简单')
  await expect(second).toHaveValue('spring26')
  const user = () => stored(page, 'local:UserLoginResposeStr')
  expect(await user()).toBeTruthy()

  // A chat sign-in is planted, since this test opens no chat. Ending the sign-in must remove it
  // along with the user.
  await store(page, 'local:ImLoginInfo', '{"token":"of the chat"}')
  await button.click()
  await toasted(page, '修改成功，请使用新密码登录')
  await expect(shown(page, 'login')).toBeVisible()
  // The sign-in page must be the bottom one: a way back would lead into pages of the user who has
  // just been signed out.
  await expect(page.getByRole('button', { name: '返回' })).toHaveCount(0)
  await expect(page.getByPlaceholder('请输入手机号码')).toHaveValue(MEMBER)
  expect(await user()).toBeFalsy()
  expect(await stored(page, 'local:ImLoginInfo')).toBeFalsy()
  // The test never types the old password on this page, yet the request has to contain it.
  expect(await lastSent(sandbox, 'modify/password')).toMatchObject({
    OldPassWord: 'sandbox1',
    NewPassWord: 'spring26',
  })
})

test('a dues collector with bound cards can not change the phone', async ({ page, signIn, openPage }) => {
  await signIn(COLLECTOR)
  await openPage('owner/user_center/user_change_phone')
  await expect(page.getByRole('button', { name: '更换手机号' })).toBeDisabled()
  // A list of patterns requires exactly three hints, in this order.
  await expect(page.locator('.hint')).toHaveText([/党费归集员权限/, /党费归集卡绑定/, /党费缴费卡绑定/])
})

test('a new phone is proved by a code, and the next sign-in uses it', async ({
  page,
  sandbox,
  signIn,
  openPage,
  advance,
}) => {
  await signIn(MEMBER)
  await openPage('owner/user_center/user_change_phone')
  await expect(page.getByText('138******0001')).toBeVisible()
  // A wrong password leaves the page open for another try; the right one leads on to the page for
  // the new number.
  for (const [password, outcome] of [
    ['sandbox2', '你输入的密码不正确！'],
    ['sandbox1', '更换手机号码后，下次将使用新的手机号登录'],
  ] as const) {
    await tap(page, '更换手机号')
    await page.getByPlaceholder('请输入登录密码').fill(password)
    await tap(page, '确定')
    await expect(page.getByText(outcome)).toBeVisible()
  }
  await advance(1500)
  await expect(shown(page, 'owner/user_center/user_change_phone')).toHaveCount(0)

  const phone = page.getByPlaceholder('请输入新的手机号')
  const code = field(page, '请输入短信验证码')
  await tap(page, '获取验证码')
  await toasted(page, '手机号不能为空')
  // This number belongs to another user of the sandbox, so it is refused before any code is sent.
  await phone.fill(COLLECTOR)
  await tap(page, '获取验证码')
  await toasted(page, '手机号已注册')
  // Typed with blanks, as numbers are often written. Further down the field has to hold the bare
  // digits, and the code is looked up under them.
  await phone.fill('139 0000 9999')
  // The next request gets no answer at all, so the page has to give up by itself after 30 seconds.
  await sandbox.fault('get/sms/validatecode', { never: true, times: 1 })
  await tap(page, '获取验证码')
  // The request must be under way before the clock moves, or its time limit would not have started
  // yet.
  await expect.poll(() => sandbox.requests('get/sms/validatecode')).toHaveLength(2)
  await advance(30_000)
  await toasted(page, SYSTEM_ERROR)
  await tap(page, '获取验证码')
  await toasted(page, '短信验证码获取成功')
  await code.fill('000000')
  await tap(page, '确定')
  await toasted(page, '验证码错误')
  await code.fill(await sandbox.smsCode('13900009999'))
  await refuseOnce(sandbox, 'partymember/infor', '手机号已被使用')
  await tap(page, '确定')
  await toasted(page, '手机号已被使用')
  await expect(phone).toHaveValue('13900009999')

  // The answer to this request is lost on the way, and the change must still be reported as done.
  // Signing in with the new number at the end proves that the service has taken it.
  await loseAnswer(page, 'login/partymeber/memberguid')
  await tap(page, '确定')
  await toasted(page, '修改成功')
  await expect(shown(page, 'login')).toBeVisible()
  await signIn('13900009999')
})

test('name, birthday and head photo change and show in the tab "我"', async ({ page, sandbox, signIn }) => {
  await signIn(MEMBER)
  const tab = shown(page, 'owner/owner_index')
  const centre = shown(page, 'personal_center')
  await page.getByText('我', { exact: true }).click()
  await tab.getByText('李明辉').click()

  const rename = async (name: string) => {
    await centre.getByText('姓名').click()
    await page.getByPlaceholder('请输入你要修改的姓名').fill(name)
    await tap(page, '确定')
  }
  // A name of one character is refused; two characters with blanks around them pass.
  await rename('李')
  await toasted(page, '姓名不正确，请重填！')
  await rename(' 李明 ')
  await toasted(page, '修改成功')
  await centre.getByText('生日').click()
  // Only the year is moved on the wheel, so the month and the day of the stored birthday have to
  // stay.
  await page.getByText('1992年').click()
  await tap(page, '确定')
  await expect(centre.getByText('1992-06-18')).toBeVisible()

  // A second tap must not close the menu that the first has opened.
  await tapTwice(centre.getByText('头像'))
  await handOver(page, '相册', 'sandbox/pictures/landscape-3.jpg')
  await failOnce(sandbox, 'headphoto')
  await drag(page.locator('.crop'), { x: -80 })
  await tap(page, '使用')
  await toasted(page, '头像修改失败')
  // The failed upload leaves the crop open, so the same section can be sent again without choosing
  // the picture anew.
  await tap(page, '使用')
  await toasted(page, '头像修改成功')
  // The first request is the one that failed, so the second is looked at.
  const [, upload] = await sent(sandbox, 'headphoto')
  // A PNG has its name in bytes 1 to 3, its width at byte 16 and its height at byte 20. The
  // picture sent must be 300 by 300 whatever the size of the photo.
  const png = Buffer.from(String(upload!.Base64Str), 'base64')
  expect([png.toString('latin1', 1, 4), png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([
    'PNG',
    300,
    300,
  ])
  // Polled because this request may come after the toast.
  await expect.poll(() => sent(sandbox, 'portrait_set')).toHaveLength(1)

  await centre.getByRole('button', { name: '返回' }).click()
  await expect(tab.getByText('李明', { exact: true })).toBeVisible()
  const [portrait] = await sent(sandbox, 'portrait_set')
  const item = (portrait!.ProfileItem as { Value: string }[])[0]!
  // The tab has to show the very address that was sent in `portrait_set`, with a number added as
  // its query.
  await expect(tab.getByAltText('头像')).toHaveAttribute('src', new RegExp(`^${item.Value}\\?\\d+$`))
  await tap(tab, '党员电子身份')
  await expect(page.getByRole('heading', { name: '李明', exact: true })).toBeVisible()
})

test('a head photo that the database does not take is sent all the same', async ({ page, openAs }) => {
  // Runs before the page's own scripts, so every write to the database fails from the start.
  // Keeping the picture on the phone must not be a condition for uploading it.
  await page.addInitScript(() => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('', 'UnknownError')
    }
  })
  await openAs(MEMBER, 'owner/owner_personal_center')
  await page.getByText('头像').click()
  await handOver(page, '相册')
  await tap(page, '使用')
  await toasted(page, '头像修改成功')
})

test('a member proves the identity by the end of the number and two questions about the branch', async ({
  page,
  sandbox,
  signIn,
  openPage,
}) => {
  const lastFour = identityNumber('1990-06-18', 3).slice(-4)
  // Hides the imported `answer` within this test. It goes through the questions, and between the
  // two it taps on with the second still open, which must be refused.
  const answer = async (secretary: string) => {
    await page.getByLabel('身份证后四位').fill(lastFour)
    await tap(page, '下一步')
    await page.getByText(secretary).click()
    await tap(page, '下一步')
    await toasted(page, '请完善选择答案后继续')
    await page.getByText('王秀兰').click()
    await tap(page, '下一步')
  }
  await signIn(MEMBER)
  await openPage('login/partner_discern')
  // Three digits instead of four are refused before any question is shown.
  await page.getByLabel('身份证后四位').fill(lastFour.slice(1))
  await tap(page, '下一步')
  await toasted(page, '输入号码不完整')
  await answer('何俊峰')
  await tap(page, '重新认证')

  // A wrong answer and a failing service both end in the offer to start again. The same correct
  // answers therefore fail once here and pass the next time.
  await failOnce(sandbox, 'user/oauth')
  await answer('张国强')
  await tap(page, '重新认证')
  await answer('张国强')
  await tap(page, '返回首页')
  await expect(shown(page, 'index')).toBeVisible()
})
