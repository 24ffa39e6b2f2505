/** Starts the service worker that serves the app from the phone. Fails in a browser without service workers. */
export async function startWorker() {
  await navigator.serviceWorker.register('/package-worker.js')
  return (await navigator.serviceWorker.ready).active
}

/** How long the first pages wait for the worker: they still come before the launch picture goes. */
const PATIENCE = 1500

/**
 * Safari, and Chromium before 2026, never ask again for code that a page has seen lost, so the worker, which does, must
 * stand in between before the first pages are loaded.
 */
export async function standInForLosses() {
  const { serviceWorker } = navigator
  if (import.meta.env.DEV || !serviceWorker || serviceWorker.controller) return
  await new Promise<unknown>((go) => {
    serviceWorker.oncontrollerchange = go
    startWorker().catch(startWorker).catch(go)
    // A page that is reloaded while the worker starts never gets it.
    setTimeout(go, PATIENCE)
  })
}

let isUnfinished = false

async function askForCopy(message: 'copy' | 'go on') {
  const worker = await startWorker()
  navigator.serviceWorker.onmessage = () => (isUnfinished = false)
  worker?.postMessage(message)
}

/** Has the whole app copied in the background, so that every page opens without a network. Not while developing. */
export function keepAppOnPhone() {
  if (import.meta.env.DEV) return
  isUnfinished = true
  addEventListener('online', goOnCopying)
  askForCopy('copy').catch(() => {})
}

/** For when the network was away for long, or the browser has stopped the worker. */
export function goOnCopying() {
  if (isUnfinished) askForCopy('go on').catch(() => {})
}
