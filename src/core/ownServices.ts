import { type Address, parseAddress } from '@/runtime/address'
import { getSystemUrlEntityList, getUserEntity } from './records'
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

/** Whether the address belongs to one of the services that the stored records name: only those get a user's token. */
export const isOwnService = (address: string) => isAmong(address, [getSystemUrl(), getSystemUrlEntityList()])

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

/**
 * The token to send to a `contentAddress`. Other sites get none, and neither does an address with fields of its own:
 * they could make it do something in the user's name.
 */
export const tokenFor = (address: string, token?: string) =>
  isOwnSite(address) && parseAddress(address)?.search === '?format=json' ? token : undefined

/** An address without the user's token: another browser would keep that in its history. */
export function withoutToken(address: string) {
  const token = getUserEntity()?.Token
  return token ? address.replaceAll(token, '').replaceAll(encodeURIComponent(token), '') : address
}
