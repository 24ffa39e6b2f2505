/*
 * Serves the app under an https address by routing its requests to the local server, and plays
 * hosts that refuse, keep silent or answer with something else. `openOnHttps` sets this up,
 * including a forwarder that fetches files for the app. The first journey follows pictures and a
 * film through the editor, the draft, the clipboard, publishing and reading, and checks at each
 * station that they load while the stored or copied text keeps the original addresses. The second
 * does the same kind of check for whole sites shown in a frame.
 */
import type { Page } from '@playwright/test'
import { pasteMarkup } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR } from './people'
import { noted } from './phone'
import { button, listItem, shown, site, tap } from './screen'
import { html, lastSent } from './services'

// The app as users meet it: on https, while a part of the platform speaks only http.

const APP = 'https://app.example'
/**
 * One pixel wide, so a `naturalWidth` of 1 shows that an image was really loaded and decoded.
 */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

/** Opens a page on https, with the records that the phone has on http. */
async function openOnHttps(page: Page, path: string, extras: object = {}) {
  // Only the app's own origin is exchanged; any other address passes through as it is.
  const own = (address: string) => address.replace(APP, new URL(process.env.JOURNEYS_URL!).origin)
  // Playwright asks the route added last first. This general one must therefore be added before
  // those for the settings and the forwarder, or it would answer their requests too.
  await page.route(`${APP}/**`, async (route) =>
    route.fulfill({ response: await route.fetch({ url: own(route.request().url()) }) }),
  )
  await page.route(`${APP}/settings.json`, async (route) => {
    const answer = await route.fetch({ url: own(`${APP}/settings.json`) })
    await route.fulfill({ json: { ...(await answer.json()), forwarder: `${APP}/forward/` } })
  })
  await page.route(`${APP}/forward/**`, async (route) => {
    const address = decodeURIComponent(route.request().url().replace(`${APP}/forward/`, ''))
    if (address.endsWith('/photo.png')) return route.fulfill({ contentType: 'image/png', body: PICTURE })
    if (address.endsWith('/film.mp4')) return route.fulfill({ path: 'sandbox/pictures/lesson.mp4' })
    if (address.includes('.example/gone')) return route.fulfill({ status: 404 })
    return route.fulfill({ response: await route.fetch({ url: own(address) }) })
  })
  // Storage belongs to an origin, so a sign-in made on http would be missing on https. The
  // protocol is checked first because an empty page has no storage to read.
  const records = await page.evaluate(() => (location.protocol === 'http:' ? { ...localStorage } : {}))
  await page.addInitScript((records) => {
    // Embedded sites get no records, and storage that already holds something is left alone;
    // otherwise each later load would undo what the app has written since.
    if (self === top && !localStorage.length) Object.assign(localStorage, records)
  }, records)
  await page.goto(`${APP}/?${new URLSearchParams({ page: path, extras: JSON.stringify(extras) })}`)
}

const clipboard = (page: Page) =>
  page.evaluate(async () => {
    const [item] = await navigator.clipboard.read()
    // Reads the HTML form of the copied content, since plain text would not show the addresses of
    // the files.
    return (await item!.getType('text/html')).text()
  })

// The app may still be asking for a file when a journey ends.
test.afterEach(({ page }) => page.unrouteAll({ behavior: 'ignoreErrors' }))

test('pictures and films of hosts without https come through the forwarder, whose address nobody learns', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  await page.route('https://old.example/**', (route) => route.abort('connectionrefused'))
  // A handler that does nothing leaves the request hanging, which differs from the refusal above.
  // The third host does answer, but with a page where a picture is wanted.
  await page.route('https://silent.example/**', () => {})
  await page.route('https://other.example/**', (route) => route.fulfill(html('<h1>Another site</h1>')))
  // Signing in happens on http first, so that there are records to carry over.
  await openAs(ADMINISTRATOR, 'owner/owner_about')
  await openOnHttps(page, 'party/party_dwgk_fabu')

  const files = ['<img src="http://old.example/photo.png">', '<img src="http://silent.example/photo.png">']
  const film = '<video src="http://old.example/film.mp4" poster="http://other.example/photo.png"></video>'
  const markup = `<p>公示</p>${files.join('')}<img src="http://old.example/gone.png">${film}<p>以上</p>`
  const all = (selector: string) => page.locator(`.window :is(${selector})`)
  // Files of the refusing host must come without the clock being moved. For the silent host the
  // app has to give up waiting first, hence the three seconds before its picture is checked.
  const cameAll = async () => {
    await expect(all('[src*="old.example/photo"]')).toHaveJSProperty('naturalWidth', 1)
    await expect(all('video')).toHaveJSProperty('duration', 120)
    await expect(all('video')).toHaveAttribute('poster', /forward/)
    await advance(3000)
    await expect(all('[src*=silent]')).toHaveJSProperty('naturalWidth', 1)
  }

  const form = shown(page, 'party/party_dwgk_fabu')
  await form.getByRole('textbox', { name: '标题' }).fill('账目')
  await form.getByRole('textbox', { name: '内容' }).click()
  await pasteMarkup(page, markup)
  await cameAll()
  await page.keyboard.type('完')
  // Waiting for the typed character makes sure that the draft was saved after the files had been
  // exchanged; an earlier draft would prove nothing about the forwarder.
  await expect.poll(() => noted(page, 'dwgk_content')).toContain('完')
  expect(await noted(page, 'dwgk_content')).not.toContain('forward')
  await page.keyboard.press('ControlOrMeta+A')
  await page.keyboard.press('ControlOrMeta+X')
  await expect(all('img, video')).toHaveCount(0)
  expect(await clipboard(page)).toContain('src="http://old.example/film.mp4"')
  expect(await clipboard(page)).not.toContain('forward')
  // Undoing the cut brings the markup back into the editor, and the files must load anew, just as
  // after the cut and paste that follow.
  await page.keyboard.press('ControlOrMeta+Z')
  await cameAll()
  await page.keyboard.press('ControlOrMeta+A')
  await page.keyboard.press('ControlOrMeta+X')
  await page.keyboard.press('ControlOrMeta+V')
  await cameAll()
  await button(form, '发布').click()
  await expect.poll(() => sandbox.requests('post/news')).toHaveLength(1)
  const { NewsContent } = await lastSent(sandbox, 'post/news')
  // What is published has the addresses as they were pasted, even that of the silent host.
  for (const file of [...files, 'src="http://old.example/film.mp4"']) expect(NewsContent).toContain(file)
  expect(NewsContent).not.toContain('forward')

  await page.goto(`${APP}/?page=party/dwgk_list`)
  await listItem(page, '账目').first().click()
  await cameAll()
  // Only the picture answered with 404 is reported as failed; those that came through the
  // forwarder are not.
  await expect(page.getByText('图片加载失败')).toHaveCount(1)
  await all('.article-body').evaluate((article) => getSelection()!.selectAllChildren(article))
  await page.keyboard.press('ControlOrMeta+C')
  expect(await clipboard(page)).toContain('http://old.example/film.mp4')
  expect(await clipboard(page)).not.toContain('forward')
})

test('a site that is named with http is shown by https, or opens outside', async ({ page, context }) => {
  await context.route('https://both.example/**', (route) => route.fulfill(html('<h1>大厅</h1>')))
  await openOnHttps(page, 'public/webview', { myurl: 'http://both.example:80/hall' })
  await expect(site(page).getByRole('heading')).toHaveText('大厅')

  await context.route('https://old.example/**', (route) => route.abort('connectionrefused'))
  // Routes on the context also hold for pages opened later, so the new tab gets its answer from
  // here.
  await context.route('http://old.example/**', (route) => route.fulfill(html('<h1>旧厅</h1>')))
  await openOnHttps(page, 'public/webview', { myurl: 'http://old.example/hall' })
  // The wait starts before the tap, or the new page could open unnoticed.
  const opened = context.waitForEvent('page')
  await tap(page.getByRole('alert'), '在浏览器中打开')
  await expect(await opened).toHaveURL('http://old.example/hall')

  // By https this is the app itself, whose storage no site may read.
  await openOnHttps(page, 'public/webview', { myurl: `${APP.replace('https', 'http')}/hall` })
  await expect(page.locator('iframe')).not.toHaveAttribute('sandbox', /allow-same-origin/)
})
