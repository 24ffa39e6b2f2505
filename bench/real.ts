import '../src/theme/theme.css'
import '../src/theme/dialogs.css'
import { SETTINGS_PARTS, settings } from '@/core/settings'
import { type PageModule, setPages } from '@/runtime/pages'
import { loadSettings } from '@/runtime/settings'
import { startPhone } from '@/runtime/start'
import { setDefaultSystemUrl } from '@/subjects/shell/serviceList'

/** Answers what was asked before from memory: the time of the services isn't the app's. */
function rememberReplies() {
  const replies = new Map<string, Promise<[ArrayBuffer, ResponseInit]>>()
  const ask = fetch
  window.fetch = async (address, init) => {
    const question = `${address} ${init?.body}`
    if (!replies.has(question))
      replies.set(
        question,
        ask(address, init).then(async (reply) => [await reply.arrayBuffer(), reply]),
      )
    return new Response(...(await replies.get(question)!))
  }
}

/** Does the same for the phone's position. */
function rememberPosition() {
  const ask = navigator.geolocation.getCurrentPosition.bind(navigator.geolocation)
  let position: Promise<GeolocationPosition> | undefined
  navigator.geolocation.getCurrentPosition = (found) => void (position ??= new Promise(ask)).then(found)
}

// The app's own pages beside the bench's list, so that both open in one document under the same styles.
async function start() {
  setPages(import.meta.glob<PageModule>('./pages/{list,opener}.vue'), () => import('../src/allPages'))
  await loadSettings(SETTINGS_PARTS)
  // A deployment's tiles are photos to the browser. The sandbox's are drawings, which the page's thread would lay out.
  settings().map.tiles = '/sandbox/files/pictures/landscape-1.jpg?{z}/{x}/{y}'
  setDefaultSystemUrl()
  rememberReplies()
  rememberPosition()
  const asked = new URLSearchParams(location.search)
  await startPhone('opener', asked.get('page') ?? 'opener', JSON.parse(asked.get('extras') ?? '{}') as object)
}

void start()
