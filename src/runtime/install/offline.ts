/** Starts the service worker that serves the app from the phone. Fails in a browser without service workers. */
export async function startWorker() {
  await navigator.serviceWorker.register('/package-worker.js')
  return (await navigator.serviceWorker.ready).active
}

/** Has the whole app copied in the background, so that every page opens without a network. Not while developing. */
export function keepAppOnPhone() {
  if (import.meta.env.DEV) return
  startWorker().then(
    (worker) => worker?.postMessage('copy'),
    () => {},
  )
}
