import { type Address, parseAddress } from '@/runtime/address'
import { getSystemUrlEntityList, tokensRead } from './records'
import { getSystemUrl } from './services'
import { settings } from './settings'

const originOf = (address: unknown) =>
  typeof address === 'string' ? parseAddress(address)?.origin : undefined

function isAmong(address: string, lists: (object | null | undefined)[]) {
  const origin = originOf(address)
  return (
    !!origin && lists.flatMap((list) => Object.values(list ?? {})).some((own) => originOf(own) === origin)
  )
}

/** Whether the address belongs to one of the services that the stored records name. */
const isOwnService = (address: string) => isAmong(address, [getSystemUrl(), getSystemUrlEntityList()])

/** Whether a site is the platform's own: only those may ask where the phone is. */
export const isOwnSite = (address: string) => isOwnService(address) || isAmong(address, [settings().hosts])

/** The address of a row's detail, from the row's `ContentUrl`. Empty when that can't be read: the request then fails. */
export function contentAddress<Reply>(ContentUrl = ''): Address<Reply> {
  try {
    return `${decodeURIComponent(ContentUrl)}?format=json`
  } catch {
    return ''
  }
}

/** What a server may read as another path: encoded ASCII, `..;`, and a script that isn't the last part. */
const AMBIGUOUS = /%[0-7]|;|\.as[hmp]x\//i

/** Any path that only reads. Those of a few actions have `/get/` in them, too, as `/get/themeparty/plan/add`. */
export const READING = /\/get\/(?!(?:.*\/)?(?:add|edite?|del|delete|thumbup)\b[^/]*\/*$)./i

/**
 * Whether the user's token may go to an address from outside, such as a row's, a column's or a scanned one. Each use
 * names the path that it is for: at any other, or with fields of its own, the address could do something in the
 * user's name.
 */
export function mayHaveToken(address: string, path: RegExp, isOwn = isOwnService) {
  const url = parseAddress(address)
  if (!url || !isOwn(address) || AMBIGUOUS.test(url.pathname)) return false
  return path.test(url.pathname) && ['', '?format=json'].includes(url.search)
}

/** An address without any token that the app has had since its start: another browser would keep it in its history. */
export const withoutToken = (address: string) =>
  [...tokensRead.keys()]
    .flatMap((token) => [token, encodeURIComponent(token)])
    .reduce((rest, token) => rest.replaceAll(token, ''), address)
