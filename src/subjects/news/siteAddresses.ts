import { isWebAddress } from '@/runtime/address'

/** The app's own site names its files relative to its web server; whole addresses stay as they are. */
export const onHost = (host: string, address = '') =>
  !address || isWebAddress(address) ? address : host + address

/** Makes the addresses of pictures absolute, and removes all their other attributes. */
export function replaceImgRelativeUrl(host: string, markup: string) {
  // Unlike an element's `innerHTML`, a parsed document loads no pictures and runs no scripts.
  const { body } = new DOMParser().parseFromString(markup, 'text/html')
  for (const picture of body.querySelectorAll('img')) {
    const address = onHost(host, picture.getAttribute('src') ?? '')
    for (const name of picture.getAttributeNames()) picture.removeAttribute(name)
    picture.setAttribute('src', address)
  }
  return body.innerHTML
}
