/** Starts the service worker that serves the app from the phone. Fails in a browser without service workers. */
export async function startWorker() {
  await navigator.serviceWorker.register('/package-worker.js')
  return (await navigator.serviceWorker.ready).active
}

/**
 * Safari's engine never asks again for code that a page has seen lost, so the worker, which does, must stand in between
 * before the first pages are loaded.
 */
export async function standInForLosses() {
  const { serviceWorker, vendor } = navigator
  if (import.meta.env.DEV || !vendor.startsWith('Apple') || !serviceWorker || serviceWorker.controller) return
  const inCharge = new Promise((go) => (serviceWorker.oncontrollerchange = go))
  await startWorker().then(
    () => inCharge,
    () => {},
  )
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
