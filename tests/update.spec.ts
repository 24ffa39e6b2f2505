/*
 * Installs update packages through the app's own dialogs and checks which build runs afterwards. A
 * journey opens the app, resets the sandbox to one kind of package, such as altered, good or
 * broken, and accepts the offer. The version in the settings button tells which build is running,
 * and the browser's caches tell which ones are stored. A package takes effect only at a later
 * start, so the app is opened again before the new version is expected.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { copyOnly, onMobileData } from './phone'
import { button, dialog, shown, tap, toTab } from './screen'

// Only these journeys install packages, and with them the worker that serves the app from then on.
test.use({ serviceWorkers: 'allow' })

const version = (page: Page) => button(page, /^检查更新/)

const INSTALLED = /检查更新\s*1\.0\.0/
const OFFERED = /检查更新\s*1\.0\.1/

/**
 * Needs the settings window open and a package on offer. It returns when the installing message
 * has gone, which says only that the attempt is over, so callers check the version or the caches
 * themselves.
 */
async function install(page: Page) {
  await version(page).click()
  await expect(page.getByText('学习专题上新，文章阅读更流畅')).toBeVisible()
  await tap(dialog(page), '立即更新')
  await expect(page.getByText('正在安装...')).toBeVisible()
  // A package is the whole build: more than a thousand files to check and store, on a machine that may be busy.
  test.slow()
  // The check needs a limit of its own, because test.slow() stretches the test's time and not that
  // of a single expectation.
  await expect(page.getByText('正在安装...')).toBeHidden({ timeout: 150_000 })
}

test('on mobile data the main screen asks twice, and an altered package is refused', async ({
  page,
  sandbox,
  openPage,
  advance,
}) => {
  await onMobileData(page)
  await openPage('owner/owner_about')
  await sandbox.reset({ update: 'altered' })
  // Stops at the second question, so the journey can refuse it the first time and accept it the
  // second.
  const offered = async () => {
    await openPage('index')
    await expect(page.getByRole('button', { name: '更多栏目' })).toBeVisible()
    await expect(async () => {
      await advance(6000)
      await expect(page.getByText('版本升级')).toBeVisible({ timeout: 500 })
    }).toPass()
    await tap(dialog(page), '立即更新')
    await expect(page.getByText('检测到你正在使用数据流量，是否继续更新？')).toBeVisible()
  }
  await offered()
  await tap(dialog(page), '取消')
  await expect(dialog(page)).toBeHidden()
  expect(await sandbox.requests('packages/')).toEqual([])

  await offered()
  await tap(dialog(page), '立即更新')
  await expect(page.getByText('应用更新失败！')).toContainText('安装包内容与签名不符')
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(INSTALLED)
})

test('a good package runs from the next start on, also without a network', async ({
  page,
  context,
  sandbox,
  openPage,
}) => {
  await openPage('owner/owner_setting')
  await sandbox.reset({ update: 'good' })
  await install(page)
  // The running page keeps its old code after the installation, so it still shows 1.0.0, while the
  // next check already counts the stored 1.0.1 as the newest.
  await expect(version(page)).toHaveText(INSTALLED)
  await version(page).click()
  await expect(page.getByText('已经是最新版本')).toBeVisible()

  const served: string[] = []
  page.on('response', (answer) => {
    if (answer.fromServiceWorker()) served.push(new URL(answer.url()).pathname)
  })
  // Waiting starts before the navigation, since the response could otherwise be missed; the
  // promise is awaited further down.
  const start = page.waitForResponse('**/?page=*')
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(OFFERED)
  expect((await start).headers()['x-frame-options']).toBe('DENY')
  await version(page).click()
  await expect(page.getByText('已经是最新版本')).toBeVisible()
  expect(served).toContain('/')
  // Settings and service calls have to come from the network; an answer from the worker could be
  // out of date.
  expect(served.filter((path) => path === '/settings.json' || path.startsWith('/sandbox'))).toEqual([])

  await context.setOffline(true)
  await page.goto('/')
  await expect(shown(page, 'entry')).toBeVisible()
  await openPage('owner/owner_setting')
  await page.getByRole('button', { name: '关于' }).click()
  await expect(page.getByText('V1.0.1.20181109KIVO')).toBeVisible()
})

test('a signed package whose code fails gives way within the same start', async ({
  page,
  sandbox,
  openPage,
}) => {
  await openPage('owner/owner_setting')
  await sandbox.reset({ update: 'broken' })
  await install(page)
  // The package is meant to throw an error, which would otherwise fail the journey.
  page.removeAllListeners('pageerror')
  const failed = page.waitForEvent('pageerror')
  await page.evaluate(() => location.reload())
  expect((await failed).message).toContain('startApp')
  await expect(version(page)).toHaveText(INSTALLED)
  // The cache of the failed package has to go as well, or a later start could pick it up again.
  expect(await page.evaluate(() => caches.keys())).not.toContain('1000001')
})

test('a signed package that never starts gives way to the version before it', async ({
  page,
  sandbox,
  openPage,
}) => {
  await openPage('owner/owner_setting')
  await sandbox.reset({ update: 'blank' })
  await install(page)
  // A blank start raises no page error that would give it away at once. Three starts stay empty,
  // and the fourth brings back 1.0.0.
  for (let trial = 0; trial < 3; trial++) {
    await openPage('owner/owner_setting')
    await expect(page.locator('#app')).toBeEmpty()
  }
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(INSTALLED)
})

test('a first start that is cut short keeps the package, and a newer build on the server takes over from it', async ({
  page,
  context,
  sandbox,
  openPage,
}) => {
  await openPage('owner/owner_setting')
  await sandbox.reset({ update: 'good' })
  await install(page)
  // Leaves the app while it is still waiting for its settings.
  await page.evaluate(() => localStorage.removeItem('kept:settings'))
  // The handler neither answers nor passes the request on, so the start hangs at this point until
  // the page is left.
  await context.route('**/settings.json', () => {})
  await page.goto('/', { waitUntil: 'domcontentloaded' })
  await expect(page.locator('meta[name=version]')).toHaveAttribute('content', '1.0.1')
  await page.goto('about:blank')
  await context.unroute('**/settings.json')
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(OFFERED)

  await copyOnly(page, [])
  await context.route(
    ({ pathname }) => pathname === '/',
    async (route) => {
      // The server's page gets 1.0.2 in place of 1.0.0, which makes it newer than the installed
      // 1.0.1.
      const page = await (await route.fetch()).text()
      await route.fulfill({
        contentType: 'text/html',
        body: page.replace('content="1.0.0"', 'content="1.0.2"'),
      })
    },
  )
  await openPage('index')
  await expect(page.locator('meta[name=version]')).toHaveAttribute('content', '1.0.2')
  const packageState = async () => (await caches.match('/package-state', { cacheName: '1000001' }))?.text()
  await expect.poll(() => page.evaluate(packageState)).toBe('replaced')

  // With the network cut off, 1.0.2 can only come from storage, and the single cache left shows
  // that the replaced package was cleared away.
  await context.route('**', (route) => route.abort())
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(/检查更新\s*1\.0\.2/)
  expect(await page.evaluate(() => caches.keys())).toHaveLength(1)
})

test('a second try at a package is neither offered again meanwhile nor lost to the copy of the build', async ({
  page,
  context,
  sandbox,
  openPage,
  advance,
}) => {
  await openPage('owner/owner_about')
  await sandbox.reset({ update: 'good' })
  // The empty cache that an interrupted installation leaves.
  await page.evaluate(() => void caches.open('1000001'))
  await copyOnly(page, [])
  // Holds back files.json until goOn is called, so the copy of the build can finish only after the
  // package is installed.
  let goOn = () => {}
  const installed = new Promise<void>((resolve) => (goOn = resolve))
  await context.route('**/files.json', (route) => installed.then(() => route.fallback()))
  await sandbox.fault('checkUpdate', { held: true, times: 1 })
  await openPage('index')
  await expect(async () => {
    await advance(3000)
    expect(await sandbox.requests('checkUpdate')).toHaveLength(1)
  }).toPass()
  await toTab(page, '我')
  await tap(page, '系统设置')
  // From here both the automatic check and the download are held. The release below lets them go
  // on together, so the check's answer arrives during the installation, where it must not open a
  // second offer.
  await sandbox.fault('packages/', { held: true })
  await version(page).click()
  await tap(dialog(page), '立即更新')
  await expect.poll(() => sandbox.requests('packages/')).toHaveLength(1)
  await sandbox.release()
  await expect(page.getByText('正在安装...')).toBeVisible()
  await expect(dialog(page)).toHaveCount(0)
  test.slow()
  await expect(page.getByText('正在安装...')).toBeHidden({ timeout: 150_000 })

  goOn()
  // Yields undefined as long as no cache has a name starting with build-, so the poll goes on
  // until the copy is there and marked.
  const copyState = async () => {
    const cacheName = (await caches.keys()).find((name) => name.startsWith('build-'))
    return cacheName && (await caches.match('/package-state', { cacheName }))?.text()
  }
  await expect.poll(() => page.evaluate(copyState)).toBe('proven')
  await openPage('owner/owner_setting')
  await expect(version(page)).toHaveText(OFFERED)
})

test('a download that is too large for a package is given up', async ({ page, openPage, sandbox }) => {
  await openPage('owner/owner_setting')
  await sandbox.reset({ update: 'huge' })
  await version(page).click()
  await tap(dialog(page), '立即更新')
  await expect(page.getByText('应用更新失败！请稍后重试...')).toBeVisible()
})
