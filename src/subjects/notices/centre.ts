import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'

/** The user's identifiers in the message centre, and `read` requests that carry them. */
export function useCentre() {
  const { commonAjaxGet } = useRequests()
  const member = getPartyMemberInfo()
  const userId = member?.MemberGloabId ?? ''
  return {
    userId,
    organizCode: member?.OrganizCode ?? '',
    read: <Body>(address: Address<Body>, fields: Fields) => commonAjaxGet(address, { userId, ...fields }),
  }
}
