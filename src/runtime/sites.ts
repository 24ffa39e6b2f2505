/**
 * Compares parsed origins; an address that can't be parsed, even a relative one, gives false.
 */
export function isAppOrigin(address: string) {
  return URL.parse(address)?.origin === location.origin
}
