// The service worker that serves an installed package. It stands alone: no imports, no exports.
// Each package lies in a cache of its own, named by its version code; one with a start page is whole.
{
  interface Fetching extends Event {
    request: Request
    respondWith(answer: Promise<Response>): void
  }
  interface Told extends MessageEvent<{ started: number }> {
    waitUntil(work: Promise<unknown>): void
  }
  const worker = self as unknown as EventTarget & {
    skipWaiting(): Promise<void>
    registration: ServiceWorkerRegistration
  }

  const STATE = '/package-state'
  const ANY = { ignoreVary: true, ignoreSearch: true }

  const newestFirst = async () => (await caches.keys()).sort((one, other) => Number(other) - Number(one))

  /** A new package gets one start to prove itself; one that never said it had started is given up. */
  async function startPage(request: Request) {
    for (const name of await newestFirst()) {
      const kept = await caches.open(name)
      const page = await kept.match('/', ANY)
      if (!page) continue
      const state = await (await kept.match(STATE))?.text()
      if (state === 'tried') {
        await caches.delete(name)
        continue
      }
      if (!state) await kept.put(STATE, new Response('tried'))
      return page
    }
    await worker.registration.unregister()
    return fetch(request)
  }

  async function file(request: Request) {
    for (const name of await newestFirst()) {
      const found = await caches.match(request, { cacheName: name, ...ANY })
      if (found) return found
    }
    return fetch(request)
  }

  async function keepProven(code: number) {
    if (!(await caches.has(String(code)))) return
    await (await caches.open(String(code))).put(STATE, new Response('proven'))
    for (const name of await newestFirst()) if (Number(name) < code) await caches.delete(name)
  }

  worker.addEventListener('install', () => void worker.skipWaiting())
  worker.addEventListener('message', (event) => {
    const told = event as Told
    told.waitUntil(keepProven(told.data.started))
  })
  worker.addEventListener('fetch', (event) => {
    const fetching = event as Fetching
    const { request } = fetching
    const { origin, pathname, search } = new URL(request.url)
    if (request.method !== 'GET' || origin !== location.origin) return
    if (request.mode === 'navigate') {
      if (pathname === '/') fetching.respondWith(startPage(request))
    } else if (!search && pathname !== '/settings.json' && !pathname.startsWith('/sandbox/'))
      fetching.respondWith(file(request))
  })
}
