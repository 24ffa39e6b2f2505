/*
 * Opens outside sites in the app's webview and other windows and checks what they learn of the
 * user, how they are named, and how the user gets away from them. Hosts under .example are
 * answered by routes registered before the page that needs them opens; where two routes match, the
 * later one wins. The small HTML documents written here report into their own text what they heard
 * or counted, and the tests read that text through the frame.
 */
import { expect, test } from './journey'
import { MEMBER } from './people'
import { store, storedUser, withoutNavigationApi } from './phone'
import { pressBack, shown, site, tap, toasted } from './screen'
import { html } from './services'

test("only the platform's own sites learn the position, and a site without a title is named", async ({
  page,
  context,
  openPage,
}) => {
  // Granted without an origin, the permission holds for every site in the context. A refusal at
  // foreign.example can therefore not come from the browser's permission, only from the way the
  // app shows the site.
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 27, longitude: 114 })
  const asking = `<p></p><script>
    const say = (text) => document.querySelector('p').textContent = text
    navigator.geolocation.getCurrentPosition(({ coords }) => say(coords.latitude), () => say('不可'))
  </script>`
  await page.route('https://*.example/**', (route) => route.fulfill(html(asking)))
  // Init scripts run in every frame, the site's included. The check for the top window keeps the
  // list out of the site's own storage. It makes own.example a host of the platform, while
  // foreign.example stays unknown.
  await page.addInitScript(() => {
    if (self === top) localStorage['local:SystemUrlList'] = '{"spareurl":"https://own.example/scan"}'
  })
  for (const [host, told] of [
    ['own.example', '27'],
    ['foreign.example', '不可'],
  ] as const) {
    await openPage('public/webview', { myurl: `https://${host}/where` })
    await expect(site(page).locator('p')).toHaveText(told)
    await expect(page.getByRole('heading')).toHaveText(host)
  }
})

test("the user's token goes neither to another browser nor to a foreign console", async ({
  page,
  context,
  openAs,
  openPage,
}) => {
  const asked: string[] = []
  // The route belongs to the context, since the address is opened in a second page later on, which
  // a route of the first page wouldn't cover.
  await context.route('https://*.example/**', (route) => {
    asked.push(route.request().url())
    return route.fulfill(html('<h1>网站</h1>'))
  })
  await openAs(MEMBER, 'public/moru_wsdzb_login', {
    result: 'https://evil.example/userloginqrcode.ashx?qrguid=7',
  })
  await tap(page, '登录管理后台')
  await toasted(page, '登录失败，请稍后重试！')
  // Checked once the failure is on screen and before own.example is opened, because that visit is
  // recorded in the same list.
  expect(asked).toEqual([])

  const user = await storedUser(page)
  await openPage('public/webview', {
    myurl: `https://own.example/deal?qrData=1&oldToken=${user.Token}&a=2`,
  })
  await expect(site(page).getByText('网站')).toBeVisible()
  // Signed in again meanwhile. The earlier token may still be good.
  await store(page, 'local:UserLoginResposeStr', JSON.stringify({ ...user, Token: 'newer' }))
  // The wait starts before the tap, or the new page could open unnoticed. The address still
  // carries the earlier token while the storage holds "newer", so comparing with the stored token
  // alone wouldn't find it. Its value has to go, and the parameters on both sides of it have to
  // stay.
  const opened = context.waitForEvent('page')
  await tap(page, '在浏览器中打开')
  await expect(await opened).toHaveURL('https://own.example/deal?qrData=1&oldToken=&a=2')
})

test('the header shows the end of a long host name', async ({ page, openPage }) => {
  const host = 'news.province.example.sign-in.accounts.of-members.evil.example'
  await page.route(`https://${host}/**`, (route) => route.fulfill(html('')))
  await openPage('public/webview', { myurl: `https://${host}/` })
  const heading = page.getByRole('heading', { name: host })
  const [room, name] = [await heading.boundingBox(), await heading.locator('bdi').boundingBox()]
  // Without this the test would prove nothing: a name that fits shows its end anyway.
  expect(name!.width).toBeGreaterThan(room!.width)
  // The right edges must meet within half a pixel. In a heading from 50 to 250, a name 400 wide
  // has to begin at -150, so that its start is what is cut off.
  expect(name!.x + name!.width).toBeCloseTo(room!.x + room!.width, 0)
})

test('a site beneath another window gets nothing that is typed there', async ({ page, openAs }) => {
  const listening = `<input style="margin-top: 99px"><p></p><script>
    const [input, heard] = document.querySelectorAll('input, p')
    onkeydown = ({ key }) => (heard.textContent += key)
  </script>`
  await page.route('https://site.example/**', (route) => route.fulfill(html(listening)))
  await openAs(MEMBER, 'service/v2/service_index', {
    columnUrl: 'https://site.example/',
    columnTitle: '外站',
  })
  await site(page).locator('input').click()
  await page.keyboard.type('ab')
  // Shows that the listener works, so that the silence after the next typing means something.
  await expect(site(page).locator('p')).toHaveText('ab')
  // Unlike a tap, this leaves the focus where it is.
  await page.getByText('便民服务', { exact: true }).evaluate((label: HTMLElement) => label.click())
  await expect(page.locator('iframe')).toBeHidden()
  await page.keyboard.type('cd')
  // The frame is hidden but still there, so its text can be read. Had the focus stayed inside,
  // this would be "abcd".
  await expect(site(page).locator('p')).toHaveText('ab')
})

test('a forwarder is told an address as the browser reads it', async ({ page, openPage }) => {
  await page.route('**/settings.json', async (route) => {
    const settings = (await (await route.fetch()).json()) as object
    await route.fulfill({ json: { ...settings, forwarder: 'https://forwarder.example/?to=' } })
  })
  // Only the address of the request matters, so nothing has to answer it.
  await page.route('https://forwarder.example/**', (route) => route.abort())
  const asked = page.waitForRequest(/forwarder\.example.*evil/)
  await openPage('public/common_news_detail', { ContentUrl: 'https://own.example\\@evil.example/a' })
  // The literal holds one backslash, which a browser reads as a slash in an https address: the
  // host is own.example and the rest is its path. Passed on unchanged, it could be read as user
  // information before the host evil.example.
  expect(new URL((await asked).url()).searchParams.get('to')).toBe('https://own.example/@evil.example/a')
})

test('a dead address says so, and can be tried again', async ({ page, openPage }) => {
  await page.route('https://dead.example/**', (route) => route.abort('namenotresolved'))
  await openPage('public/webview', { mytitle: '办事大厅', myurl: 'https://dead.example/hall' })
  await expect(page.getByRole('alert')).toContainText('网页无法打开')
  // Registered later, this route goes before the one that aborts, so the same address works at the
  // second attempt.
  await page.route('https://dead.example/**', (route) => route.fulfill(html('<h1>大厅</h1>')))
  await tap(page, '重新加载')
  await expect(site(page).getByRole('heading')).toHaveText('大厅')
  await expect(page.getByRole('alert')).toHaveCount(0)
})

for (const [way, browser] of [
  ['back', 'newer'],
  ['×', 'newer'],
  ['×', 'older'],
])
  test(`on ${browser} browsers the back key works after a site has filled the history and was left by ${way}`, async ({
    page,
    openPage,
  }) => {
    if (browser === 'older') await withoutNavigationApi(page)
    // Each click adds a history entry, "#1", "#2" and so on, and shows the number as the button's
    // text.
    const filling = `<button onclick="history.pushState(0, '', '#' + ++this.value); this.textContent = this.value" value="0">0</button>`
    await page.route('**/pages/privacy/**', (route) => route.fulfill(html(filling)))
    await openPage('login')
    await tap(page, '忘记密码')
    const form = shown(page, 'login/forget_password')
    await form.getByRole('button', { name: '《基沃先锋APP隐私政策》' }).click()
    await page.locator('iframe').click({ trial: true })
    const more = site(page).getByRole('button')
    await more.click()
    // One real click came before, so these 59 make 60 entries.
    await more.evaluate((button: HTMLElement) => Array.from({ length: 59 }, () => button.click()))
    await expect(more).toHaveText('60')

    if (way === '×') await tap(page, '关闭')
    else
      await expect(async () => {
        if (await page.locator('iframe').count()) await pressBack(page)
        await expect(page.locator('iframe')).toHaveCount(0, { timeout: 1000 })
      }).toPass({ timeout: 20_000, intervals: [0] })
    await expect(page.locator('iframe')).toHaveCount(0)
    await expect(form).toBeVisible()
    // Moves through the history finish asynchronously. The next press waits until the app's own
    // entry is the current one, and must then close the form at once instead of being used up by
    // entries of the site.
    await expect.poll(() => page.evaluate(() => history.state.below.length)).toBe(2)
    await pressBack(page)
    await expect(form).toHaveCount(0)
    await expect(shown(page, 'login')).toBeVisible()
  })
