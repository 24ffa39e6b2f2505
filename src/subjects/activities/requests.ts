import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'

/** Sends a request to the activity service as the signed-in user. */
export function useAsk() {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  return <Body>(address: Address<Body>, fields: Fields = {}) =>
    getWrapped(address, { format: 'json', Token, ...fields })
}
