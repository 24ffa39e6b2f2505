/** The worker that serves the app from the phone. Fails where the browser has none. */
export async function startWorker() {
  await navigator.serviceWorker.register('/package-worker.js')
  return (await navigator.serviceWorker.ready).active
}

/** Has all of the app fetched in the background, so that every page opens without a network. Not while developing. */
export function keepAppOnPhone() {
  if (import.meta.env.DEV) return
  startWorker().then(
    (worker) => worker?.postMessage('copy'),
    () => {},
  )
}
