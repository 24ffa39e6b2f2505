import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'

/** Who the user is to the message centre, and a read in their name. */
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
