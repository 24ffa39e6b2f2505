// The service worker that keeps the app on the phone. It stands alone: no imports, no exports.
// An installed package lies in a cache named by its version code, a copy of the server's build in one named `build-…`.
{
  interface FetchEvent extends Event {
    request: Request
    respondWith(answer: Promise<Response>): void
  }
  interface ExtendableEvent extends Event {
    waitUntil(work: Promise<unknown>): void
  }
  /** The digest of each file by its path; empty for a file that a deployment may have replaced. */
  type Digests = Record<string, string>
  type WorkerMessage = ExtendableEvent & MessageEvent<{ started: number } | 'copy' | 'go on'>
  const worker = self as unknown as EventTarget & {
    skipWaiting(): Promise<void>
    clients: { claim(): Promise<void> }
  }

  /** Where a cache keeps its state: `PROVEN`, `REPLACED`, or how often a new package was started without reporting back. */
  const STATE = '/package-state'
  /** A package that has started well, or a complete copy of the server's build. */
  const PROVEN = 'proven'
  /** Deleted at the next start: until then the running app may still need its files. */
  const REPLACED = 'replaced'
  /** After so many starts without a report a package is given up. A single one may have been cut short by the user. */
  const TRIALS = 3
  /** How long a start waits for the server when the phone has the app. */
  const PATIENCE = 2000
  /** Files copied at a time, of the six connections that browsers allow. The copying pauses while the app sends requests. */
  const SIDE_BY_SIDE = 4
  const QUIET = 700
  /** The pauses before a lost file is asked for again: each is twice the one before. */
  const FIRST_PAUSE = 500
  const LAST_PAUSE = 16_000
  /** The script that watches a new package's start; the worker serves it itself. */
  const WATCH = '/package-watch.js'
  const COPY = 'build-'
  /** What the server alone answers. An encoded colon is that of a service's address behind the forwarder's. */
  const NO_FILE = /^\/(?:$|settings\.json$|sandbox\/)|%3A/
  /** For looking up files. Never with `ignoreSearch`: the browser would read the whole cache each time. */
  const ANY = { ignoreVary: true }

  const setState = async (name: string, state: string) =>
    (await caches.open(name)).put(STATE, new Response(state))

  /** The version code in the app's start page; 0 for half of it and any other page, such as a server's error page. */
  async function versionOf(page?: Response) {
    const text = page?.ok ? await page.clone().text() : ''
    const version = /name="version" content="([\d.]+)"[^]*id="app"/.exec(text)?.[1] ?? ''
    return version.split('.').reduce((code, part) => code * 1000 + Number(part), 0)
  }

  async function allKept() {
    const kept = (await caches.keys()).map(async (name) => {
      const page = await caches.match('/', { cacheName: name, ...ANY })
      const state = (await (await caches.match(STATE, { cacheName: name }))?.text()) ?? ''
      return { name, page, state, code: await versionOf(page), isPackage: !name.startsWith(COPY) }
    })
    return Promise.all(kept)
  }
  type Kept = Awaited<ReturnType<typeof allKept>>[number]

  /** The caches that the app can start from, the best first: complete ones, then newer versions, then later copies. */
  async function startable() {
    const all = await allKept()
    const discarded = all.filter(({ state }) => state === REPLACED || Number(state) >= TRIALS)
    await Promise.all(discarded.map(({ name }) => caches.delete(name)))
    const whole = ({ isPackage, state }: Kept) => Number(isPackage || state === PROVEN)
    return all
      .filter((kept) => kept.code && !discarded.includes(kept))
      .reverse()
      .sort((one, other) => whole(other) - whole(one) || other.code - one.code)
  }

  /** The installed package that is newer than the server's page, if any. Fails when neither can start. */
  async function newerThan(page: Response, kept: Kept[]) {
    // When the server redirects, to a sign-in page for instance, the browser must follow, whatever is installed.
    if (page.type === 'opaqueredirect') return
    const servedCode = await versionOf(page)
    if (!servedCode) throw new Error('The server has no start page')
    const newer = kept.find(({ isPackage, code }) => isPackage && code > servedCode)
    if (!newer) await fetchNamed(page)
    return newer
  }

  /** The files that the server's start page names, by their addresses: the page then needn't load them again. */
  const arrived = new Map<string, Response>()

  /** Fails if one is missing or wrong, as while a deployment is under way: the screen would stay white. */
  async function fetchNamed(page: Response) {
    const named = (await page.clone().text()).matchAll(/"(\/assets\/[^"]+)" data-digest="([^"]+)"/g)
    const fetchOne = async ([, path, digest]: string[]) =>
      arrived.set(location.origin + path, await findFile(path!, digest!, 'high'))
    await Promise.all(Array.from(named, fetchOne))
  }

  /** Starts the server's build, unless its page and first files don't come in time or an installed package is newer. */
  async function startPage(request: Request) {
    const served = fetch(request)
    const late = new Promise((giveUp) => setTimeout(giveUp, PATIENCE))
    const kept = await startable().catch(() => [])
    if (!kept.length) return served
    const chosen = await Promise.race([
      served.then((page) => newerThan(page, kept)).catch(() => kept[0]),
      late.then(() => kept[0]),
    ])
    if (!chosen?.page) return served
    if (!chosen.isPackage || chosen.state === PROVEN) return chosen.page
    await setState(chosen.name, String(Number(chosen.state) + 1)).catch(() => {})
    const watched = `<head><script src="${WATCH}?${chosen.name}"></script>`
    return new Response((await chosen.page.text()).replace('<head>', watched), chosen.page)
  }

  /** Runs in the page. When a new package's code fails before anything is drawn, the former version starts instead. */
  function watchStart() {
    const { src } = document.currentScript as HTMLScriptElement
    function giveUp({ target }: Event) {
      const ofCode = target === window || target instanceof HTMLScriptElement
      if (ofCode && !document.querySelector('#app > *'))
        void fetch(src, { method: 'DELETE' }).then(
          () => location.reload(),
          () => {},
        )
    }
    addEventListener('error', giveUp, true)
    addEventListener('unhandledrejection', giveUp)
  }

  async function answerWatch({ method }: Request, name: string) {
    if (method === 'DELETE') await caches.delete(name)
    return new Response(`(${String(watchStart)})()`, { headers: { 'Content-Type': 'text/javascript' } })
  }

  /** The build's files are named by their content, so that any cache's will do. */
  const file = async (request: Request) =>
    arrived.get(request.url)?.clone() ??
    (await caches.match(request, ANY).catch(() => {})) ??
    // What lies beside the build may be a film.
    (request.url.startsWith(`${location.origin}/assets/`) ? fetchWhole(request) : fetch(request))

  /**
   * Asks again at once for what gets lost, also half-way: many browsers remember what a page has seen lost, and never ask
   * for it again.
   */
  async function fetchWhole(request: Request, tries = 3): Promise<Response> {
    try {
      const answer = await fetch(request)
      await answer.clone().arrayBuffer()
      return answer
    } catch (problem) {
      if (tries === 1) throw problem
      return fetchWhole(request, tries - 1)
    }
  }

  async function keepProven(code: number) {
    const packages = (await allKept()).filter(({ isPackage }) => isPackage)
    if (!packages.some((kept) => kept.code === code)) return
    for (const kept of packages)
      if (kept.code <= code) await setState(kept.name, kept.code < code ? REPLACED : PROVEN)
  }

  /** Fetches what the phone lacks of the server's build. Cut short, it goes on where it was. */
  async function copyBuild() {
    const served = await patiently(() => fetch('/', { cache: 'no-cache' }))
    // Browsers refuse to start a page from a response that was redirected; a new one made from it has no such mark.
    const page = served.redirected ? new Response(served.body, served) : served
    const code = await versionOf(page)
    const all = await allKept()
    if (!code || all.some((kept) => kept.isPackage && kept.code > code)) return
    const list = await patiently(async () => (await fetch('/files.json', { cache: 'no-cache' })).json())
    const { id, first, rest } = list as { id: string; first: Digests; rest: Digests }
    // While a deployment is under way, the start page and the list of files may belong to two builds.
    const needed = (await page.clone().text()).match(/\/assets\/[^"]+/g) ?? []
    const name = COPY + id
    if (needed.some((path) => !first[path])) return
    const copy = await caches.open(name)
    if (!all.some((kept) => kept.name === name && kept.state === PROVEN)) {
      await copyFiles(copy, first)
      await copy.put('/', page)
      await copyFiles(copy, rest, untilQuiet)
      await setState(name, PROVEN)
    } else await copy.put('/', page) // its headers may have changed
    // By the package's name, its version code: `code` is still 0 if it was being installed when `all` was read.
    for (const kept of all)
      if (kept.isPackage ? Number(kept.name) <= code : kept.name !== name) await setState(kept.name, REPLACED)
  }

  let lastAsked = -Infinity

  async function untilQuiet() {
    while (performance.now() - lastAsked < QUIET) await new Promise((next) => setTimeout(next, QUIET))
  }

  async function copyFiles(copy: Cache, files: Digests, turn = async () => {}) {
    const waiting = Object.entries(files).values()
    const work = async () => {
      for (const [path, digest] of waiting)
        if (!(await copy.match(path, ANY)))
          await copy.put(path, await patiently(() => findFile(path, digest, 'low', turn)))
    }
    await Promise.all(Array.from({ length: SIDE_BY_SIDE }, work))
  }

  /** Browsers throw this error when a connection breaks. */
  const isLoss = (problem: unknown) => problem instanceof TypeError

  /** Asks again for what got lost on the way, but not for ever: the server may be gone. */
  async function patiently<Found>(ask: () => Promise<Found>) {
    for (let pause = FIRST_PAUSE; ; pause *= 2) {
      try {
        return await ask()
      } catch (problem) {
        if (!isLoss(problem) || pause > LAST_PAUSE) throw problem
      }
      await new Promise((next) => setTimeout(next, pause))
    }
  }

  async function findFile(path: string, digest: string, priority: 'high' | 'low', turn = async () => {}) {
    const kept = digest && (await caches.match(path, ANY))
    if (kept && (await isRight(kept, digest))) return kept
    await turn()
    // The browser's own cache may hold a wrong answer, too: then the server is asked.
    for (const cache of ['default', 'reload'] as const) {
      const answer = await fetch(path, { cache, priority })
      if (answer.ok && (await isRight(answer, digest))) return answer
    }
    throw new Error(`The server has no ${path}`)
  }

  /** A failing server may send an error page and call it a success, so the content is compared with its digest. */
  async function isRight(answer: Response, digest: string) {
    const found = await crypto.subtle.digest('SHA-256', await answer.clone().arrayBuffer())
    return btoa(String.fromCharCode(...new Uint8Array(found))).startsWith(digest)
  }

  let copying: Promise<boolean> | undefined

  /** True when there is nothing to go on with: all is there, or the server lacks a file. */
  const copy = () =>
    (copying ??= copyBuild()
      .then(
        () => true,
        (problem) => !isLoss(problem),
      )
      .finally(() => (copying = undefined)))

  /** A new start looks for a newer build than the one that is being copied. */
  async function keepCopying({ data, source }: WorkerMessage) {
    if (data === 'copy') await copying
    if (await copy()) source?.postMessage('copied')
  }

  worker.addEventListener('install', () => void worker.skipWaiting())
  worker.addEventListener('activate', (event) => (event as ExtendableEvent).waitUntil(worker.clients.claim()))
  worker.addEventListener('message', (event) => {
    const told = event as WorkerMessage
    told.waitUntil(typeof told.data === 'object' ? keepProven(told.data.started) : keepCopying(told))
  })
  worker.addEventListener('fetch', (event) => {
    const fetching = event as FetchEvent
    const { request } = fetching
    const { origin, pathname, search } = new URL(request.url)
    lastAsked = performance.now()
    if (origin !== location.origin) return
    if (pathname === WATCH) return fetching.respondWith(answerWatch(request, search.slice(1)))
    if (request.method !== 'GET') return
    if (request.mode === 'navigate') {
      if (pathname === '/') fetching.respondWith(startPage(request))
    } else if (!search && !NO_FILE.test(pathname)) fetching.respondWith(file(request))
  })
}
