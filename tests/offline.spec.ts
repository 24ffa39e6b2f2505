/*
 * Checks that the app starts, and stays in one piece, when files, settings or the network let it
 * down. The first group lets the service worker copy the app to the phone and then breaks single
 * files through routes on the context, which also catch the worker's own requests. Its tests wait
 * until the copy is complete, or hold it back with copyOnly, before they break anything. The tests
 * after that group are about settings.json: when the stored settings may stand in for it, and what
 * happens when there are none.
 */
import { readdirSync } from 'node:fs'
import type { APIResponse, Page, Route } from '@playwright/test'
import { expect, test } from './journey'
import { MEMBER } from './people'
import { copyOnly, pauseClock, store, stored } from './phone'
import { button, readCode, shown, skipLaunch, tap, toTab } from './screen'
import { html } from './services'

/**
 * Fetches the real file, for a reply that is made from it.
 */
type Original = (route: Route) => Promise<APIResponse>

/** What comes in place of a script while a deployment is under way, or through a bad network. */
const BAD_FILES: Record<string, (route: Route, original: Original) => unknown> = {
  missing: (route) => route.fulfill({ status: 404 }),
  '503': (route) => route.fulfill({ status: 503 }),
  "a portal's page": (route) => route.fulfill(html('<h1>请登录</h1>')),
  'half of it': async (route, original) => {
    // Status and headers are those of the good file, so only the contents can show that the script
    // is cut off after 200 characters.
    const response = await original(route)
    await route.fulfill({ response, body: (await response.text()).slice(0, 200) })
  },
  'no connection': (route) => route.abort(),
  'no reply': () => {},
}

test.describe('with the app kept on the phone', () => {
  // Routes have to be set on the context in this group, as a route on the page doesn't see what a
  // worker fetches.
  test.use({ serviceWorkers: 'allow' })
  // The time for copying the whole app: more than a thousand files, on a machine that may be busy.
  const WHOLE_COPY = 150_000
  test.slow()

  // Waits for the state that the worker leaves in the cache. Until there is an entry the result is
  // undefined, and the polling simply goes on.
  const copied = (page: Page) =>
    expect
      .poll(() => page.evaluate(async () => (await caches.match('/package-state'))?.text()), {
        timeout: WHOLE_COPY,
      })
      .toBe('proven')

  /** Has the phone keep what a start needs, and no more. */
  async function keepStart(page: Page, openPage: (path: 'index') => Promise<void>) {
    // The limit has to be set before the page opens, because opening it starts the copying.
    await copyOnly(page, [])
    await openPage('index')
    await copied(page)
  }

  test('after one start the electronic ID, sign-out and all code are there without a network', async ({
    page,
    context,
    signIn,
    openPage,
  }) => {
    await signIn(MEMBER)
    // The copy must be complete before the network goes, or the test would find files missing that
    // were merely on their way.
    await copied(page)
    // Playwright turns the browser's own cache off while there is a route.
    await context.route('**', (route) => route.abort())
    await context.setOffline(true)
    // Collects scripts and other assets that a page asked for in vain; it must still be empty
    // after the ID and the sign-out.
    const missing: string[] = []
    page.on('requestfailed', (request) => {
      // The browser itself ends what a page still loads when it is left.
      const isLeft = request.failure()?.errorText === 'net::ERR_ABORTED'
      if (request.url().includes('/assets/') && !isLeft) missing.push(request.url())
    })

    await page.goto('/')
    await skipLaunch(page)
    await toTab(page, '我')
    await tap(page, '党员电子身份')
    expect(await readCode(page.getByRole('img', { name: '党员电子身份二维码' }))).toContain('LDDYQRCODEPR')

    await openPage('owner/owner_setting')
    await tap(page, '退出登录')
    await tap(page, '确定')
    await expect(shown(page, 'index')).toBeVisible()
    // Signing out must clear the login on the phone even though no server can be told.
    expect(await stored(page, 'local:UserLoginResposeStr')).toBeFalsy()
    expect(missing).toEqual([])

    const assets = readdirSync(`${process.env.SANDBOX_BUILD}/assets`)
    // Guards against an empty or wrong folder, with which the comparison below would prove little.
    expect(assets.length).toBeGreaterThan(100)
    // Seen from /assets/ this is /licences.txt. Added last, it also comes last among the files
    // that are lacking.
    assets.push('../licences.txt')
    const lacking = await page.evaluate(async (names) => {
      const lacking: string[] = []
      // A fetch fails here only if neither the copy nor the network has the file. Asking for one
      // after the other keeps the order of the names.
      for (const name of names) await fetch(`/assets/${name}`).catch(() => lacking.push(name))
      return lacking
    }, assets)
    // Nobody can send a photo without a network, and no phone needs the licences.
    expect(lacking).toEqual([expect.stringMatching(/^libheif-.*\.wasm$/), '../licences.txt'])
  })

  test("a copy that was cut short goes on at the next start; a server's excuse is neither kept nor hides it", async ({
    page,
    context,
    openPage,
  }) => {
    const needed: string[] = []
    page.on('request', (request) => needed.push(new URL(request.url()).pathname))
    await copyOnly(page, needed)
    await openPage('owner/owner_about')
    await expect(page.getByText(/KIVO$/)).toBeVisible()

    // The built name carries a changing part, so it is looked up among the requests; the js at the
    // end leaves out a stylesheet of the same page.
    const code = needed.find((path) => /owner_about-.*js$/.test(path))!
    await context.route(`**${code}`, (route) => route.fulfill({ json: { message: 'busy' } }))
    // Waiting for the bad reply makes sure that the copying has met it before the route is taken
    // away.
    const asked = context.waitForEvent('response', (reply) => reply.url().endsWith(code))
    await openPage('index')
    await asked
    await context.unroute(`**${code}`)
    // Had the JSON been kept in place of the script, this page could not open. The start after it
    // then completes the copy.
    await openPage('owner/owner_about')
    await expect(page.getByText(/KIVO$/)).toBeVisible()
    await openPage('index')
    await copied(page)

    const excuse = (route: Route) => route.fulfill(html('<h1>系统维护中</h1>'))
    // Now every request is answered with a maintenance page. The kept files have to be used in
    // spite of that answer.
    await context.route('**', excuse)
    await openPage('owner/owner_about')
    await expect(page.getByText(/^V[\d.]+\.20181109KIVO$/)).toBeVisible()
  })

  test('a lost file is asked for again, and a copy goes on at the next page when the browser has stopped its worker', async ({
    page,
    context,
    openPage,
  }) => {
    const assets = readdirSync(`${process.env.SANDBOX_BUILD}/assets`)
    const code = `/assets/${assets.find((name) => /^owner_about-.*js$/.test(name))}`
    await copyOnly(page, [code])
    let tries = 0
    // The first request is cut off; later ones are neither answered nor passed on. The copy
    // therefore hangs at its second try when the worker is stopped.
    await context.route(`**${code}`, (route) => (tries++ ? undefined : route.abort('connectionreset')))
    await openPage('index')
    await expect.poll(() => tries).toBe(2)

    const tools = await context.newCDPSession(page)
    await tools.send('ServiceWorker.enable')
    await tools.send('ServiceWorker.stopAllWorkers')
    // Without the route the file can be had again, and opening another page must be enough to make
    // the copying go on.
    await context.unroute(`**${code}`)
    await toTab(page, '我')
    await tap(page, '系统设置')
    await copied(page)
  })

  test('a page never sees that a file of the app got lost; nothing else is asked for twice', async ({
    page,
    context,
    openPage,
  }) => {
    await keepStart(page, openPage)
    // The copy holds only what a start needs, so this file still has to come over the network.
    const code = readdirSync(`${process.env.SANDBOX_BUILD}/assets`).find((name) => /^owner_about-/.test(name))
    /** Whether the page gets an answer although the first try is lost on the way. */
    async function arrives(path: string) {
      // One loss only: whoever asks a second time gets through. The result thus tells whether the
      // worker repeated the request on behalf of the page.
      await context.route(`**${path}`, (route) => route.abort('connectionreset'), { times: 1 })
      return page.evaluate(async (path) => (await fetch(path)).ok, path).catch(() => false)
    }
    expect(await arrives(`/assets/${code}`)).toBe(true)
    expect(await arrives('/app-2.0.0.zip')).toBe(false)
    // A forwarded request may do something at its destination, here a payment, and repeating it
    // could do that twice. The page must see the loss itself.
    expect(await arrives('/forward/https%3A%2F%2Fapi.example%2Fpay%3Fsum%3D5')).toBe(false)
  })

  test('at the very first start settings and code that get lost are asked for again, and the sign-in opens', async ({
    page,
    context,
    advance,
  }) => {
    // Many browsers never ask again for code that the page itself has seen lost.
    const seen: string[] = []
    page.on('requestfailed', (request) => seen.push(request.url()))
    const lose = (route: Route) => route.abort('connectionreset')
    for (const file of ['settings.json', 'package-worker.js'])
      await context.route(`**/${file}`, lose, { times: 1 })
    // Resolves once the sign-in's code has been cut off, which shows that the start got that far
    // without settings at first.
    const lost = new Promise<void>((tell) => {
      void context.route('**/assets/login-*.js', (route) => lose(route).then(tell), { times: 1 })
    })
    // The first pages wait for the worker, but not for ever.
    await pauseClock(page)
    await page.goto('/')
    await lost
    await advance(3000)
    await expect(button(page, '登录')).toBeVisible()
    // The page may notice the loss of the settings, but not that of the sign-in's code.
    expect(seen).toEqual([expect.stringContaining('/settings.json')])
  })

  test('a new start page is taken only with the files that it names; until then the kept version starts', async ({
    page,
    context,
    openPage,
  }) => {
    await keepStart(page, openPage)

    // Matches the path of the start script up to .js and keeps the part before the hyphen:
    // /assets/index-Ab1.js becomes /assets/index-new.js.
    const named = /(?<=src=")(\/assets\/index)-.*?(?=\.js)/
    let code = ''
    await context.route(
      ({ pathname }) => pathname === '/',
      async (route) => {
        // The new start page is the real one with a mark on its html element and a script name
        // that the server doesn't know. What that name yields is thus up to the route of each
        // step.
        const start = await (await route.fetch()).text()
        code = named.exec(start)![0]
        await route.fulfill(html(start.replace('<html', '<html data-new').replace(named, '$1-new')))
      },
    )
    const isNew = page.locator('html[data-new]')
    // Gets the real script by its true name, which code holds once the start page has been asked
    // for.
    const original = (route: Route) => route.fetch({ url: new URL(`${code}.js`, page.url()).href })

    for (const [name, reply] of Object.entries(BAD_FILES))
      await test.step(name, async () => {
        await context.route('**/assets/index-new.js', (route) => reply(route, original))
        // The kept version must open although a newer start page is offered, because the script
        // that this one names can't be had.
        await openPage('login')
        await expect(button(page, '登录')).toBeVisible()
        await expect(isNew).toHaveCount(0)
        await context.unroute('**/assets/index-new.js')
      })

    let loads = 0
    await context.route('**/assets/index-new.js', async (route) => {
      loads++
      await route.fulfill({ response: await original(route) })
    })
    // On a busy machine even good files may come too late.
    await expect(async () => {
      // Reset at every attempt, so that loads counts a single start. One load is right: the file
      // fetched to check the new version must also serve the page.
      loads = 0
      await openPage('login')
      await expect(button(page, '登录')).toBeVisible()
      expect([await isNew.count(), loads]).toEqual([1, 1])
    }).toPass()
  })

  test('a start page that has moved is found, although the app is kept', async ({
    page,
    context,
    openPage,
  }) => {
    await keepStart(page, openPage)
    // The kept start page could be shown at once, but the redirect has to win, or phones with a
    // copy would never reach the new address.
    await context.route(
      ({ pathname }) => pathname === '/',
      (route) => route.fulfill({ status: 301, headers: { Location: '/moved' } }),
    )
    await context.route('**/moved', (route) => route.fulfill(html('<h1>新址</h1>')))
    await page.goto('/')
    await expect(page.getByRole('heading')).toHaveText('新址')
  })
})

/**
 * Replies that must not pass for settings, even where they are valid JSON or come with status 200.
 * The last leaves the request open for good.
 */
const BAD_SETTINGS: Record<string, (route: Route) => unknown> = {
  '503 with a body': (route) => route.fulfill({ status: 503, json: { message: 'busy' } }),
  'other JSON': (route) => route.fulfill({ json: { message: 'busy' } }),
  'a page': (route) => route.fulfill({ contentType: 'text/html', body: '<html>' }),
  'no reply': () => {},
}

test('bad settings neither replace the good ones nor hold up the start', async ({
  page,
  openPage,
  advance,
}) => {
  await openPage('login')
  await expect(shown(page, 'login')).toBeVisible()
  // The first start has stored these. Compared as text after each bad reply, they show that
  // nothing was written over them.
  const good = await stored(page, 'kept:settings')
  for (const [name, reply] of Object.entries(BAD_SETTINGS))
    await test.step(name, async () => {
      await page.route('**/settings.json', reply)
      // Doesn't wait for the load event, which a request without a reply could hold up. Two
      // seconds on the clock must then be enough for the start to fall back on the stored
      // settings.
      await page.goto('/?page=login', { waitUntil: 'domcontentloaded' })
      await advance(2000)
      await expect(button(page, '登录')).toBeVisible()
      expect(await stored(page, 'kept:settings')).toBe(good)
    })
})

test('stored settings that lack a part do not stand in for those that are late', async ({
  page,
  openPage,
  advance,
}) => {
  await openPage('login')
  await expect(shown(page, 'login')).toBeVisible()
  // JSON.stringify drops a key whose value is undefined, so lifeServices is missing altogether.
  const incomplete = JSON.stringify({
    ...JSON.parse((await stored(page, 'kept:settings'))!),
    lifeServices: undefined,
  })
  await store(page, 'kept:settings', incomplete)
  // Holds the request unanswered and hands over its route, so that the test decides when the
  // settings arrive.
  const asked = new Promise<Route>((hold) => void page.route('**/settings.json', hold))
  await page.goto('/?page=service/v2/jiaoguan_content', { waitUntil: 'domcontentloaded' })
  // More time than a start with complete stored settings gets in the test above. This one must
  // keep waiting, and show its pictures once the real settings are let through.
  await advance(5000)
  await (await asked).continue()
  await expect(page.locator('.window img').first()).toBeVisible()
})

test('a first start without settings says so, and starts when they are back', async ({ page, openPage }) => {
  // Nothing has been stored yet, so there is nothing to fall back on and the start has to stop
  // with a message. The route goes before the reload, which then succeeds.
  await page.route('**/settings.json', (route) => route.abort())
  await openPage('login')
  await expect(page.getByRole('alert')).toContainText('暂时无法启动')
  await page.unroute('**/settings.json')
  await tap(page, '重新加载')
  await expect(button(page, '登录')).toBeVisible()
})
