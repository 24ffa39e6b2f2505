/** A transparent pixel that needs no request. */
export const BLANK_PICTURE = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA='

/** Handles a picture's `error` event: its place stays empty, without the browser's sign for a missing picture. */
export function blankPicture({ target }: Event) {
  if (target instanceof HTMLImageElement && target.src !== BLANK_PICTURE) target.src = BLANK_PICTURE
}
