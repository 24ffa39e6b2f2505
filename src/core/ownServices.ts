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

/** Where a list's row says that its detail is asked for. Empty, and so a failure, when it can't be read. */
export function contentAddress<Reply>(ContentUrl = ''): Address<Reply> {
  try {
    return `${decodeURIComponent(ContentUrl)}?format=json`
  } catch {
    return ''
  }
}

/**
 * A user's token for a `contentAddress`. A stranger is asked without it, and so is an address that brings fields of its
 * own: with them it could ask for something else in the user's name.
 */
export const tokenFor = (address: string, token?: string) =>
  isOwnSite(address) && parseAddress(address)?.search === '?format=json' ? token : undefined

/** An address as it may leave the app: another browser keeps it in its history, and shares it. */
export function withoutToken(address: string) {
  const token = getUserEntity()?.Token
  return token ? address.replaceAll(token, '').replaceAll(encodeURIComponent(token), '') : address
}
