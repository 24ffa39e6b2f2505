declare const reply: unique symbol

/** A service address that knows the type of its reply. */
export type Address<Reply = unknown> = string & { readonly [reply]?: Reply }

/** Puts a path behind a service's base address. Without a base that is no web address, and a request for it fails. */
export const at = <Reply = unknown>(base: string, path: string): Address<Reply> => base + path

/** Whether a text is an absolute http(s) address. The app opens no others, and sends no requests to them. */
export const isWebAddress = (address: string) => /^https?:\/\/[^/]/i.test(address)

/** The parts of an absolute address; nothing for any other text. */
export function parseAddress(address: string) {
  try {
    return new URL(address)
  } catch {
    return undefined
  }
}

/** Whether an address lies at or below a base, as the browser will read both: a text may begin alike and lead elsewhere. */
export function liesUnder(address: string, base: string) {
  const [url, root] = [parseAddress(address), parseAddress(base)]
  return (
    !!root && url?.origin === root.origin && `${url.pathname}/`.startsWith(root.pathname.replace(/\/?$/, '/'))
  )
}

export const isAppOrigin = (address: string) => parseAddress(address)?.origin === location.origin
