/*
 * Puts the app's browser storage under strain: a full localStorage, a full or silent IndexedDB,
 * blocked storage, a shifted clock and several tabs. Most obstacles are built in the page itself,
 * either by filling the store or by an init script that replaces a browser function before the app
 * loads. The helpers at the top fill the store, decrypt the last sign-in and sign out, so the
 * tests can compare what is stored with what is shown.
 */
import type { Page } from '@playwright/test'
import { enterPassword, handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, WITHOUT_PASSWORD } from './people'
import { allStored, store, storedKeys, timeOf } from './phone'
import { button, dialog, leave, shown, tap, toasted } from './screen'

const FORM = 'party/party_dwgk_fabu'
const text = (page: Page) => page.locator('[contenteditable]')

/** Fills the store to its last byte, under keys with this prefix. */
const fillStore = (page: Page, prefix: string) =>
  page.evaluate((prefix) => {
    // Starts with values of 4,194,304 characters and halves the size at each failure: 2,097,152,
    // then 1,048,576 and so on. When even one character no longer fits, the size becomes 0.5 and
    // the loop ends.
    for (let size = 2 ** 22, count = 0; size >= 1;)
      try {
        // count goes up before setItem can throw, so a failed attempt uses up its number and no
        // key is written twice.
        localStorage.setItem(prefix + count++, 'x'.repeat(size))
      } catch {
        size /= 2
      }
  }, prefix)

/** The last sign-in as anybody can read it in the console: with the key that lies beside it. */
const lastSignIn = (page: Page) =>
  page.evaluate(async () => {
    // Resolves on success only; a request that fails leaves the promise open until the test times
    // out.
    const result = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => (request.onsuccess = () => resolve(request.result)))
    const database = await result(indexedDB.open('credentials'))
    const key = await result<CryptoKey>(database.transaction('keys').objectStore('keys').get('key'))
    // The stored text is base64. Its first 12 bytes are the AES-GCM nonce and the rest is the
    // ciphertext, which decrypts to JSON.
    const sealed = Uint8Array.from(atob(localStorage['secret:LoginedUser'] as string), (c) => c.charCodeAt(0))
    const cipher = { name: 'AES-GCM', iv: sealed.slice(0, 12) }
    return JSON.parse(
      new TextDecoder().decode(await crypto.subtle.decrypt(cipher, key, sealed.slice(12))),
    ) as object
  })

async function signOut(page: Page) {
  // Goes by address, which loads the app anew, so this works from whatever window the tab had
  // open.
  await page.goto('/?page=owner/owner_setting')
  await tap(page, '退出登录')
  await tap(page, '确定')
  await expect(shown(page, 'index')).toBeVisible()
}

test('a full store gives up its caches for a draft, and tells when that is not enough', async ({
  page,
  signIn,
  openPage,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage(FORM)
  // The filling lies under the prefix of a cache, which the app may throw away to make room for
  // the draft of 100 characters.
  await fillStore(page, 'cache:ajax_cache_')
  await text(page).fill('账目'.repeat(50))
  await openPage(FORM)
  await expect(text(page)).toHaveText('账目'.repeat(50))

  // Keys that begin with other are no cache of the app, so nothing can be given up for the 1000
  // characters and the user has to be told.
  await fillStore(page, 'other')
  await text(page).fill('账目'.repeat(500))
  await toasted(page, '手机存储空间不足')
})

test('with a full store a tap still opens the article that was tapped', async ({ page, openPage }) => {
  await openPage('goverment/goverment_xxgk_main')
  const rows = shown(page, 'goverment/goverment_xxgk').locator('.part > li')
  const article = shown(page, 'goverment/goverment_xxgk_detail')
  await rows.first().click()
  await leave(article)
  // Has to come before the filling, as there is no room afterwards. It leaves an outdated, empty
  // entry that a larger one cannot replace.
  await store(page, 'cache:zwdtEntity', '{}')
  await fillStore(page, 'other')
  await rows.nth(1).click()
  const title = article.getByRole('heading')
  // Waits for a title first: an empty text is contained in every row, so the comparison below
  // would pass without proving anything.
  await expect(title).not.toBeEmpty()
  await expect(rows.nth(1)).toContainText((await title.textContent())!)
})

test('on a full disk a photo takes the room of attachments that were read', async ({ page, openAs }) => {
  // An init script runs before the scripts of the page, so the app meets the replaced put and
  // delete from its first access on.
  await page.addInitScript(() => {
    const { put, delete: remove } = IDBObjectStore.prototype
    let isFull = true
    // The first deletion counts as making room. From then on put works, so the photo can be stored
    // only if the app deletes something and tries again.
    IDBObjectStore.prototype.delete = function (key) {
      isFull = false
      return remove.call(this, key)
    }
    IDBObjectStore.prototype.put = function (value: object, key) {
      // Chromium's word for it; over the quota it says another.
      if (isFull && 'content' in value) throw new DOMException('', 'DataError')
      // The built-in method needs the object store as this, hence call.
      return put.call(this, value, key)
    }
  })
  await openAs(ADMINISTRATOR, FORM)
  await tap(page, '添加图片')
  await handOver(page, '拍照')
  await expect(button(page, /^查看图片/)).toBeVisible()
})

test('a browser that stores nothing for the app is the reason given for no start', async ({ page }) => {
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      // Throws at the mere access to localStorage, before any method of it could be called.
      get() {
        throw new DOMException('', 'SecurityError')
      },
    }),
  )
  await page.goto('/')
  await expect(page.getByRole('alert')).toContainText('请在浏览器设置中允许 Cookie')
})

test('a sign-in that finds no room is no success', async ({ page, openPage }) => {
  await openPage('login')
  await expect(button(page, '登录')).toBeVisible()
  // The store is filled once the form stands, so the app has started normally and only the sign-in
  // lacks room.
  await fillStore(page, 'other')
  await enterPassword(page, MEMBER)
  await expect(dialog(page)).toContainText('登录信息无法保存')
  await expect(page.getByText('登录成功')).toHaveCount(0)
  await expect(shown(page, 'index')).toHaveCount(0)
})

test('two tabs keep their own drafts, and a sign-out in one ends the other', async ({
  page,
  signIn,
  openPage,
  otherTab,
}) => {
  await signIn(ADMINISTRATOR)
  await openPage(FORM)
  await text(page).fill('第一篇')
  const other = await otherTab(FORM)
  await text(other).fill('第二篇')
  // Each tab must have a key of its own. Polling waits until both drafts are stored, since the
  // reloads below would lose one that is not.
  await expect.poll(async () => await storedKeys(page, 'dwgk')).toHaveLength(2)
  await openPage(FORM)
  await other.reload()
  await expect(text(page)).toHaveText('第一篇')
  await expect(text(other)).toHaveText('第二篇')

  await signOut(page)
  // Nothing is done in the other tab; it has to empty its form because of the sign-out alone.
  await expect(text(other)).toHaveText('')
  expect(await storedKeys(page, 'dwgk')).toEqual([])
})

test("sign-out takes the user's secrets, photos and attachments along", async ({
  page,
  signIn,
  openPage,
}) => {
  const files = () =>
    page.evaluate(
      () =>
        new Promise<string[]>((answer) => {
          const opening = indexedDB.open('files')
          opening.onsuccess = () => {
            const asked = opening.result.transaction('files').objectStore('files').getAllKeys()
            asked.onsuccess = () => answer(asked.result.map(String))
          }
        }),
    )
  await signIn(MEMBER)
  await store(page, 'secret:user_cache_card', 'sealed')
  await openPage('owner/owner_personal_center')
  await page.getByText('头像').click()
  // The bytes are no image, so reading fails, yet the file is stored and counted below; sign-out
  // must remove it too.
  await handOver(page, '相册', { name: 'me.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') })
  await expect(dialog(page)).toContainText('无法读取这张图片')
  await openPage('home/home_news_lists', { classid: 2258 })
  await page.getByRole('listitem').nth(2).click()
  await tap(page, '冬季学习安排.pdf')
  await expect(shown(page, 'viewer')).toBeVisible()
  const left = async () => (await files()).filter((path) => /me\.jpg|\.pdf/.test(path))
  // Shows that the photo and the attachment are there before sign-out; otherwise the empty list
  // afterwards would prove nothing.
  expect(await left()).toHaveLength(2)
  expect(await lastSignIn(page)).toHaveProperty('PassWord', 'sandbox1')

  await signOut(page)
  await expect.poll(left).toEqual([])
  expect(await allStored(page)).not.toContain('冬季学习安排.pdf')
  expect(await storedKeys(page, /^secret:/)).toEqual(['secret:LoginedUser'])
  // The record itself stays for the next sign-in, but only with the login name and type; the
  // password is gone.
  expect(await lastSignIn(page)).toEqual({ LoginName: MEMBER, LoginType: 0 })
})

test('a database that never answers holds up no sign-in for good', async ({ page, openPage, advance }) => {
  await page.addInitScript(() => {
    indexedDB.open = (name) => {
      document.documentElement.dataset[name] = 'asked'
      // No event ever fires on this object, so whoever waits for the database waits for good. The
      // mark on the root element shows which database was asked for.
      return {} as IDBOpenDBRequest
    }
  })
  await openPage('login')
  await enterPassword(page, MEMBER)
  // The clock may move only after the app has asked for credentials; otherwise the ten seconds
  // could pass before its wait begins.
  await expect(page.locator('[data-credentials]')).toHaveCount(1)
  await advance(10_000)
  await expect(shown(page, 'index')).toBeVisible()
})

test('a clock set back stretches no countdown', async ({ page, openPage, advance }) => {
  await openPage('login/login_valicode')
  await page.getByPlaceholder('请输入手机号码').fill(WITHOUT_PASSWORD)
  // The label changes between a request for a code and a countdown, so the pattern has to match
  // both for the locator to keep finding the button.
  const ask = button(page, /验证码|秒|\ds/)
  await ask.click()
  await expect(ask).toContainText(/\d/)
  // Sets the time back by one hour without running timers. A countdown to a fixed time of day
  // would now last an hour longer, while 61 seconds must end it.
  await page.clock.setSystemTime((await timeOf(page)) - 3_600_000)
  await advance(61_000)
  await expect(ask).not.toContainText(/\d/)
  await expect(ask).toBeEnabled()
})

test('a code noted before the clock was set back is sent anew', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  await page.evaluate((phone) => {
    // Without a stored password the user proves the account by a code.
    localStorage.removeItem('secret:LoginedUser')
    const key = `cache:user_cache_change_phone_old_time_${phone}`
    // Notes the code as sent a day ahead, as after a clock was set back. Its age is negative and
    // so below any limit, and a plain check would take it for fresh.
    localStorage.setItem(key, String(Date.now() + 86_400_000))
  }, MEMBER)
  await openPage('owner/user_center/user_change_phone')
  await tap(page, '更换手机号')
  await tap(page, '获取验证码')
  await expect.poll(() => sandbox.smsCode(MEMBER)).not.toBe('')
})

test('a tab left open with one person renames nobody once another has signed in elsewhere', async ({
  page,
  signIn,
  openPage,
  otherTab,
}) => {
  await signIn(ADMINISTRATOR)
  const other = await otherTab('owner/owner_personal_center')
  await other.getByText('王秀兰').click()
  // The new name is typed but not confirmed, so a dialog of the first person is open when the
  // account changes in the other tab.
  await dialog(other).getByRole('textbox').fill('王秀英')

  await signOut(page)
  await signIn(MEMBER)
  await expect(other.getByText('李明辉')).toBeVisible()
  // The dialog has to go with its person; confirmed later, it would give the name to the wrong
  // account.
  await expect(dialog(other)).toHaveCount(0)
  await other.getByText('李明辉').click()
  await dialog(other).getByRole('textbox').fill('李明')
  await tap(other, '确定')
  await toasted(other, '修改成功')

  await signOut(page)
  await signIn(ADMINISTRATOR)
  await openPage('owner/owner_personal_center')
  // The renaming in the other tab must have reached the second account only, so the first still
  // has its old name.
  await expect(page.getByText('王秀兰')).toBeVisible()
})
