const NOTHING = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA='

/** For `error` events: a picture that can't be fetched leaves its place empty, in place of the browser's sign. */
export function blankPicture({ target }: Event) {
  if (target instanceof HTMLImageElement && target.src !== NOTHING) target.src = NOTHING
}
