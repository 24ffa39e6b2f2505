declare const reply: unique symbol

/** A service address that knows the type of its reply. */
export type Address<Reply = unknown> = string & { readonly [reply]?: Reply }

/** Joins a base and a path as they are; an empty base leaves the bare path, which reaches no service. */
export const at = <Reply = unknown>(base: string, path: string): Address<Reply> => base + path

/** Whether it is absolute http(s): nothing else is opened or asked. */
export const isWebAddress = (address: string) => /^https?:\/\/[^/]/i.test(address)

/** The parts of an absolute address; nothing for any other text. */
export function parseAddress(address: string) {
  try {
    return new URL(address)
  } catch {
    return undefined
  }
}

export const isAppOrigin = (address: string) => parseAddress(address)?.origin === location.origin
