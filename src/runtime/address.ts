declare const reply: unique symbol

/** A service address that knows the type of its reply. */
export type Address<Reply = unknown> = string & { readonly [reply]?: Reply }

/** Joins a base and a path as they are; an empty base leaves the bare path, which reaches no service. */
export const at = <Reply = unknown>(base: string, path: string): Address<Reply> => base + path
