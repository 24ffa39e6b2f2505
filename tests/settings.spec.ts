/*
 * Drives the settings window and what opens from it in a browser: clearing the cache, signing out,
 * changing the password, deleting the account, feedback and frequent questions. The storage tests
 * list the stored names before and after a step and compare the two lists, so only names that
 * vanished count, not changed values. Tests that care about what was sent read the requests the
 * sandbox has recorded. A fault has to be set before the tap that is to meet it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { MEMBER, REGISTERED, WITHOUT_PASSWORD } from './people'
import { APPLE_PHONE, store, storedUser } from './phone'
import { dialog, pressBack, shown, tap } from './screen'
import { holdAnswer, sent } from './services'

/** The keys of all that is stored and not empty. */
const kept = (page: Page) =>
  page.evaluate(() =>
    Object.entries(localStorage)
      .filter(([, text]) => !['', '""'].includes(String(text)))
      .map(([name]) => name.replace(/^\w+:/, '')),
  )
/**
 * Names go under the cache: prefix, which kept strips again, so both work with bare names. The
 * value must not be empty, or kept would leave the entry out.
 */
const keep = (page: Page, names: string[]) =>
  page.evaluate((all) => all.forEach((name) => localStorage.setItem(`cache:${name}`, '1')), names)

/**
 * Looks one way only: names that are new in after go unnoticed. The sort is by character code, so
 * expected lists put capitals before small letters.
 */
const without = (before: string[], after: string[]) => before.filter((name) => !after.includes(name)).sort()

test('clearing the cache takes the caches only; a reading size is chosen', async ({ page, openPage }) => {
  await openPage('owner/owner_setting')
  // A locator is looked up anew at each use, so entries.nth(1) below shows the text after the
  // choice, not the one from here.
  const entries = shown(page, 'owner/owner_setting').locator('.window-body button')
  await expect(entries).toHaveText(['清除缓存', '字体设置中', /^检查更新\s*[\d.]+$/, '隐私政策', '关于'])

  await entries.nth(1).click()
  await expect(page.getByRole('radio', { name: '中号字' })).toBeChecked()
  await page.getByText('特大号字').click()
  await tap(page, '确定')
  await expect(entries.nth(1)).toHaveText('字体设置特大')

  // All four lie under the same prefix, but user_cache_draft is missing from the list expected
  // below: a draft has to survive the clearing.
  await keep(page, ['filePathCache_1', 'ajax_cache_columnStatus', 'lauchTag', 'user_cache_draft'])
  const before = await kept(page)
  await tap(page, '清除缓存')
  await tap(dialog(page), '确定')
  await expect(page.getByText('清理完成')).toBeVisible()
  expect(without(before, await kept(page))).toEqual([
    'ajax_cache_columnStatus',
    'filePathCache_1',
    'lauchTag',
  ])
})

test('a double tap on sign-out asks once; then what belongs to the user is gone', async ({
  page,
  signIn,
  openPage,
  advance,
}) => {
  await signIn(MEMBER)
  await openPage('owner/owner_setting')
  await tap(page, '关于')
  await expect(page.getByText(/^V[\d.]+\.20181109KIVO$/)).toBeVisible()
  // The value is more than an empty text, so kept counts the entry and its loss can be seen.
  await store(page, 'local:ACCESS_LOG', '[{}]')
  // fontSize and lauchTag are planted to show what sign-out must leave alone; the exact list at
  // the end would fail if either vanished.
  await keep(page, ['user_cache_draft', 'ytx_group_info', 'fontSize', 'lauchTag'])
  const before = await kept(page)

  const signOut = page.locator('button', { hasText: '退出登录' })
  // Both clicks run within one evaluate, with no wait between them. Two Playwright clicks would
  // each wait until the button can be hit, which a dialog on top prevents.
  await signOut.evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(dialog(page)).toHaveCount(1)
  await tap(dialog(page), '确定')
  await expect(shown(page, 'index')).toBeVisible()
  await advance(1000)
  // Counts only outermost windows, as windows can be nested. The clock is moved on first because
  // the windows beneath the main screen close with a delay.
  await expect(page.locator('[data-window]:not([data-window] *)')).toHaveCount(1)
  expect(without(before, await kept(page))).toEqual([
    'ACCESS_LOG',
    'PartyMemberInfo',
    'UserLoginResposeStr',
    'user_cache_UserLoginResposeStr',
    'user_cache_draft',
    'ytx_group_info',
  ])
})

test('the password is changed only after it was entered', async ({ page, signIn, openPage }) => {
  await signIn(MEMBER)
  await openPage('owner/owner_setting')
  for (const wrong of ['', 'sandbox2']) {
    await tap(page, '修改密码')
    await page.getByPlaceholder('请输入登录密码').fill(wrong)
    await tap(page, '确定')
    // The message of the first round may still be on the screen in the second, and a locator with
    // two matches would fail; last() takes the newest.
    await expect(page.getByText('你输入的密码不正确！').last()).toBeVisible()
  }
  await tap(page, '修改密码')
  await page.getByPlaceholder('请输入登录密码').fill('sandbox1')
  await tap(page, '确定')
  await expect(shown(page, 'login/rebuild_password2')).toBeVisible()
})

test('without a password on record a code proves the account, for ten minutes and one phone the same', async ({
  page,
  sandbox,
  signIn,
  openPage,
  advance,
}) => {
  await signIn(MEMBER)
  // Removes the stored sign-in with its password but leaves the session, so the user stays signed
  // in and has to prove the account by a code.
  await page.evaluate(() => localStorage.removeItem('secret:LoginedUser'))
  await openPage('owner/owner_setting')
  const codesSent = async () => (await sandbox.requests('get/sms/validatecode')).length
  // The success message is expected even when an earlier code still holds and nothing is sent.
  // Only codesSent tells the two cases apart.
  const askForCode = async () => {
    await tap(page, '修改密码')
    await expect(dialog(page)).toContainText('修改密码前需要验证你当前的手机号')
    await tap(page, '获取验证码')
    await expect(page.getByText('短信验证码获取成功')).toBeVisible()
  }
  const enter = async (code: string) => {
    await page.getByPlaceholder('请输入短信验证码').fill(code)
    await tap(page, '确定')
  }

  await askForCode()
  await enter('')
  await expect(page.getByText('请输入短信验证码！')).toBeVisible()

  // Nine minutes after the first request the code still holds, so asking again leaves the count at
  // 1.
  await advance(9 * 60_000)
  await askForCode()
  await enter('000000')
  await expect(page.getByText('验证码错误')).toBeVisible()
  expect(await codesSent()).toBe(1)

  // Now 9 + 2 = 11 minutes have passed since the code was sent, which is beyond the ten, so a
  // second request goes out.
  await advance(2 * 60_000)
  await askForCode()
  expect(await codesSent()).toBe(2)

  const user = await storedUser(page)
  // The second code is fresh, so the other phone number is the one reason left for a new code. The
  // window is opened again after the stored user has changed.
  user.EntityT.Mobile = WITHOUT_PASSWORD
  await store(page, 'local:UserLoginResposeStr', JSON.stringify(user))
  await openPage('owner/owner_setting')
  await askForCode()
  await enter(await sandbox.smsCode(WITHOUT_PASSWORD))
  await expect(shown(page, 'login/rebuild_password2')).toBeVisible()
})

test.describe('deleting the account', () => {
  const accounts = [
    { who: 'a party member', phone: MEMBER, path: 'user/logoff/v1', fields: ['Token', 'DeviceInfo'] },
    { who: 'anyone else', phone: REGISTERED, path: 'user/delete', fields: ['guid', 'password'] },
  ]
  // Makes one test for each kind of account, as the two use different addresses and send different
  // fields.
  for (const { who, phone, path, fields } of accounts)
    test(`${who} stays signed in until the service agrees`, async ({ page, sandbox, signIn, openPage }) => {
      await signIn(phone)
      await openPage('owner/owner_index')
      await tap(page, '系统设置')
      const deleteAccount = async () => {
        await tap(page, '用户注销')
        await expect(dialog(page)).toContainText('一旦确定注销')
        await tap(page, '确认')
        await page.getByPlaceholder('请输入登录密码').fill('sandbox1')
        await tap(page, '确定')
      }
      // Without times the refusal stays in force until clearFaults. The account must still be
      // signed in after it.
      await sandbox.fault(path, { reply: { StateCode: 500, StateInfo: '暂时不能注销' } })
      await deleteAccount()
      await expect(page.getByText('暂时不能注销')).toBeVisible()
      expect(await kept(page)).toContain('UserLoginResposeStr')

      await sandbox.clearFaults()
      const release = await holdAnswer(sandbox, path)
      await deleteAccount()
      // One request was refused and one is now held. Back may be pressed only once the second has
      // arrived, or it would not meet a deletion under way.
      await expect.poll(() => sent(sandbox, path)).toHaveLength(2)
      await pressBack(page)
      await release()
      await expect(page.getByText('注销成功')).toBeVisible()
      await expect(shown(page, 'index')).toBeVisible()
      expect(await kept(page)).not.toContain('UserLoginResposeStr')
      // The names are compared in the order they were sent, leaving out format. If there was no
      // request, the empty list fails the comparison.
      const last = (await sandbox.requests(path)).at(-1)?.fields ?? []
      expect(last.map(([name]) => name).filter((name) => name !== 'format')).toEqual(fields)
    })
})

test.describe('on an iPhone', () => {
  test.use(APPLE_PHONE)

  test('there is no update check, and questions end with the confirming button', async ({
    page,
    signIn,
    openPage,
  }) => {
    await signIn(MEMBER)
    await openPage('owner/owner_setting')
    await tap(page, '退出登录')
    await expect(dialog(page).getByRole('button')).toHaveText(['取消', '确定'])
    // Absence is checked after the dialog has appeared; on a page still loading, a count of 0
    // would pass at once.
    await expect(page.getByText('检查更新')).toHaveCount(0)
    await tap(dialog(page), '取消')
    await expect(shown(page, 'owner/owner_setting')).toBeVisible()
  })
})

test('feedback is checked, freed of blanks and sent at once', async ({ page, sandbox, openPage }) => {
  await openPage('owner/owner_user_reback')
  const [name, phone, text] = ['请输入姓名', '请输入电话号码', '请输入反馈内容...'].map((hint) =>
    page.getByPlaceholder(hint),
  )
  const refused = async (reason: string) => {
    await tap(page, '提交')
    await expect(page.getByText(reason, { exact: true })).toBeVisible()
  }
  // Each step fills just one more field and so reaches the next complaint: name, missing phone,
  // malformed phone, content.
  await refused('请输入反馈人姓名')
  await name!.fill('李 明')
  await refused('请输入手机号')
  await phone!.fill('23800000004')
  await refused('请输入正确的手机号')
  await phone!.fill(MEMBER)
  await refused('请输入反馈内容')
  await text!.fill('很好 用\n😀')
  await expect(page.getByText('还可输入495字')).toBeVisible()

  await tap(page, '提交')
  await expect(page.getByText('发布成功!')).toBeVisible()
  // Takes the first request, so one sent by a refused attempt would show up here. The blank and
  // the line break are gone, and the emoji U+1F600 travels as its decimal reference, 128512.
  expect((await sandbox.requests('feedback/save'))[0]?.fields).toEqual([
    ['siteId', '10764'],
    ['userName', '李明'],
    ['phone', MEMBER],
    ['newsId', ''],
    ['content', '很好用&#128512;'],
  ])
})

test('a frequent question opens with the pictures of its service', async ({ page, sandbox, openPage }) => {
  await openPage('owner/owner_user_help')
  await tap(page, '如何参加会议签到？')
  await expect(page.locator('[data-window] img')).toHaveAttribute(
    'src',
    /\/sandbox\/app-faq\/webeditor\/\/poster-3\.jpg$/,
  )
  // An answer that succeeds with an empty list has to give a notice, not a blank window. The fault
  // must stand before the window is opened again.
  await sandbox.fault('getfaqlist', { reply: { StateCode: 200, DataEntity: [] } })
  await openPage('owner/owner_user_help')
  await expect(page.getByText('暂时没有内容')).toBeVisible()
})
