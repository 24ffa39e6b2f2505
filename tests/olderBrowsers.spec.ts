/*
 * Runs the photo flows in a browser that has had functions removed or replaced before the app's
 * own scripts start. Each entry of the table is a function that runs inside the browser; `playIn`
 * plants it in pages and workers, and the loop makes one journey per entry. `photoOf` supplies the
 * picture, whose known size lets the journey check both turning and shrinking. The last test
 * changes the stylesheets instead of the scripts.
 */
import type { Page } from '@playwright/test'
import encodeQR from 'qr'
import { handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR } from './people'
import { drag, shown, site, tap, toasted } from './screen'
import { sent } from './services'

// Photos in browsers that lack some functions of the one that plays the journeys.

const browsers = {
  'Safari 15.4': () => {
    Reflect.deleteProperty(self, 'OffscreenCanvas')
    // The same function also runs in workers, which have no document and no `HTMLInputElement`;
    // without this return the next lines would throw there.
    if (!self.document) return
    Reflect.deleteProperty(HTMLInputElement.prototype, 'showPicker')
    // By the time of an answer it has forgotten the tap.
    navigator.permissions.query = () => new Promise(() => {})
  },
  'Chrome 96': () => {
    // The real function is kept before it is replaced, since the replacement calls it. A call with
    // `imageOrientation` rejects; with any other options it succeeds, but the options are dropped.
    const { createImageBitmap } = self
    self.createImageBitmap = (source: ImageBitmapSource, options?: ImageBitmapOptions) =>
      options?.imageOrientation ? Promise.reject(new TypeError()) : createImageBitmap(source)
  },
  'a private window of Safari': () => {
    if (!self.document) return
    const { put } = IDBObjectStore.prototype
    IDBObjectStore.prototype.put = function (value: object, key) {
      // Only the direct values of a record are looked at, so a Blob nested deeper would still be
      // stored.
      if (Object.values(value).some((part) => part instanceof Blob))
        throw new DOMException('', 'DataCloneError')
      return put.call(this, value, key)
    }
    // `vendor` is a getter on the prototype, so a plain assignment would not change it; an own
    // property hides it.
    Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' })
    // This browser opens a file chooser by `click` only while the tap is being handled.
    let tapped = false
    addEventListener('click', () => (tapped = true), true)
    // The message arrives as a task of its own after the click has been dispatched. So `tapped`
    // stays true for the page's click handlers and is false again for code that waited for a timer
    // or an answer.
    const { port1, port2 } = new MessageChannel()
    addEventListener('click', () => port2.postMessage(''), true)
    port1.onmessage = () => (tapped = false)
    const { click } = HTMLInputElement.prototype
    HTMLInputElement.prototype.click = function () {
      if (tapped || this.type !== 'file') click.call(this)
    }
  },
}

/** Makes the browser behave like an older one from the next page load on, in workers too. */
async function playIn(page: Page, browser: () => void) {
  // Init scripts do not run in workers, so the worker's file gets the function's source put in
  // front of its own. As the function travels as text, it must not use anything declared outside
  // itself.
  await page.addInitScript(browser)
  await page.route('**/*.worker-*.js', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: `(${browser.toString()})();${await response.text()}` })
  })
}

/** A screenshot as a photo with a note that it must be turned by a quarter: then it is 844 pixels wide and 390 high. */
async function photoOf(page: Page) {
  const plain = await page.screenshot({ type: 'jpeg' })
  const note = Buffer.from('ffe100224578696600004d4d002a00000008000101120003000000010006000000000000', 'hex')
  // The note goes in directly after the first two bytes, the marker that opens a JPEG; the
  // picture's own data follows unchanged.
  const buffer = Buffer.concat([plain.subarray(0, 2), note, plain.subarray(2)])
  return { name: 'photo.jpg', mimeType: 'image/jpeg', buffer }
}

for (const [name, browser] of Object.entries(browsers))
  test(`in ${name} photos are sent small and upright`, async ({ page, openAs, openPage }) => {
    // This has to come before the app is opened, or the first page would still have the newer
    // functions.
    await playIn(page, browser)
    await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
    const photo = await photoOf(page)
    const thumbnails = shown(page, 'party/party_dwgk_fabu').getByRole('button', { name: /^查看图片/ })
    await tap(page, '添加图片')
    await handOver(page, '拍照', photo)
    await expect(thumbnails).toHaveCount(1)
    await tap(page, '添加图片')
    await handOver(page, '相册', photo)
    await tap(page, '完成 1/5')
    await expect(thumbnails).toHaveCount(2)
    // `all()` does not wait, so the count of two above must be settled first. The upright photo of
    // 844 by 390 is brought down to a width of 600: 390 × 600 / 844 = 277.1, hence 277. A photo
    // left unturned would be higher than wide.
    for (const thumbnail of await thumbnails.locator('img').all())
      await expect
        .poll(() => thumbnail.evaluate((one: HTMLImageElement) => [one.naturalWidth, one.naturalHeight]))
        .toEqual([600, 277])

    await openPage('owner/owner_personal_center')
    await page.getByText('头像').click()
    await handOver(page, '相册', photo)
    await tap(page, '使用')
    await toasted(page, '头像修改成功')

    await openPage('index')
    await tap(page, '扫一扫、拍照')
    // The wait begins before the photo is handed over, so that a quick download is not missed.
    const download = page.waitForEvent('download')
    await handOver(page, '拍照', photo)
    expect((await download).suggestedFilename()).toBe(photo.name)
    await toasted(page, '已交给浏览器下载')

    await openPage('public/scan_scan')
    const code = Buffer.from(encodeQR('临江村', 'gif', { scale: 8 }))
    await handOver(page, /相册/, { name: 'code.gif', mimeType: 'image/gif', buffer: code })
    await expect(site(page).getByText('临江村')).toBeVisible()
  })

test('without container units a head photo can be cut; one whose cut has no size is refused', async ({
  page,
  openAs,
  sandbox,
}) => {
  // A declaration with an unknown unit is invalid and gets dropped by the browser, which is how
  // one without `cqmin` would treat it. The route must stand before the page asks for its
  // stylesheets.
  await page.route('**/*.css', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replaceAll('cqmin', 'unknown') })
  })
  await openAs(ADMINISTRATOR, 'owner/owner_personal_center')
  await page.getByText('头像').click()
  await handOver(page, '相册')
  const frame = page.locator('.frame')
  await expect.poll(() => frame.boundingBox()).toMatchObject({ width: 358, height: 358 })

  await frame.evaluate((element) => (element.style.width = '0'))
  await drag(page.locator('.crop'), { x: 40 })
  await tap(page, '使用')
  await toasted(page, '头像修改失败')
  // The failure comes before anything is uploaded: the service has received no head photo.
  expect(await sent(sandbox, 'headphoto')).toEqual([])
})
