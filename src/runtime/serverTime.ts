/** After that the request counts as unanswered. */
const PATIENCE = 5000

/**
 * The present time by the clock of the app's own server; undefined when it doesn't tell. No copy of the app answers
 * this: the service worker takes no HEAD requests, and no cache knows an address with a query that is new each time.
 */
export function serverTime() {
  const told = fetch(`/?${Date.now()}`, { method: 'HEAD', cache: 'no-store' }).then(
    // eslint-disable-next-line house/phone-time -- the header names its time zone
    ({ headers }) => Date.parse(headers.get('Date') ?? '') + Number(headers.get('Age')) * 1000 || undefined,
    () => undefined,
  )
  return Promise.race([told, new Promise<undefined>((giveUp) => setTimeout(giveUp, PATIENCE))])
}
