/*
 * Holds the app's content security policy and its manifest to what a browser really sees. The
 * served policy has to stand word for word in the deployment guide, and has to work without the
 * server's header too. The manifest is read through the browser's devtools protocol, and its first
 * icon is then fetched.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from './journey'
import { shown } from './screen'

test('the built app is served with the policy that a deployment is told to send', async ({ request }) => {
  const policy = (await request.get('/')).headers()['content-security-policy']
  expect(policy).toContain("frame-ancestors 'none'")
  expect(readFileSync('docs/deployment.md', 'utf8')).toContain(`Content-Security-Policy: ${policy}\n`)
})

test('markup that got into the app runs no script, even where the server forgets the header', async ({
  page,
  openPage,
}) => {
  // Passes on only type and body, so the server's policy header is gone and just what the markup
  // itself carries can block the handler.
  await page.route('**/?page=*', async (route) =>
    route.fulfill({ contentType: 'text/html', body: await (await route.fetch()).text() }),
  )
  await openPage('login')
  await expect(shown(page, 'login')).toBeVisible()
  const outcome = await page.evaluate(
    () =>
      new Promise((tell) => {
        Object.assign(window, { tell })
        addEventListener('securitypolicyviolation', () => tell('blocked'))
        // The empty picture fails to load, so its handler would run; the first call of `tell`
        // settles the promise.
        document.body.insertAdjacentHTML('beforeend', `<img src="data:," onerror="tell('ran')">`)
      }),
  )
  expect(outcome).toBe('blocked')
})

test('the app can be put on the home screen, with its name and icon', async ({ page, openPage }) => {
  await openPage('login')
  const tools = await page.context().newCDPSession(page)
  const { data, errors } = await tools.send('Page.getAppManifest')
  expect(errors).toEqual([])
  const { name, display, icons } = JSON.parse(data ?? '{}')
  expect({ name, display }).toEqual({ name: await page.title(), display: 'standalone' })
  expect((await page.request.get(icons[0].src)).headers()['content-type']).toBe(icons[0].type)
})
