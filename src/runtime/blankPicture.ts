/** Shows nothing and needs no request. */
export const BLANK_PICTURE = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA='

/** For `error` events: a picture that can't be fetched leaves its place empty, in place of the browser's sign. */
export function blankPicture({ target }: Event) {
  if (target instanceof HTMLImageElement && target.src !== BLANK_PICTURE) target.src = BLANK_PICTURE
}
