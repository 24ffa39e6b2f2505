import { getPartyMemberInfo } from '@/core/records'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'

/** Who the user is to the message centre, and a read that leaves the window free meanwhile. */
export function useCentre() {
  const win = useWindow()
  const { COMMON_HEADER_GET: headers } = useServices()
  const member = getPartyMemberInfo()
  const userId = member?.MemberGloabId ?? ''
  return {
    userId,
    organizCode: member?.OrganizCode ?? '',
    read: <Body>(address: Address<Body>, fields: Fields) =>
      win.request(address, { query: { userId, ...fields }, headers }),
  }
}
