import { unlessRefused } from '@/components/failure'
import { pageOf } from '@/components/pagedList'
import { type StateReply, entityOf, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useRoomEndpoints } from './endpoints'

export const PageSize = 10

export function useRoomRequests() {
  const { getWrapped, postJson } = useRequests()
  const { LOGIN_TOKEN } = useServices()
  const api = useRoomEndpoints()

  const getPage = async <Row>(
    address: Address<StateReply<unknown, Row>>,
    fields: Fields,
    PageIndex: number,
  ) => pageOf(await getWrapped(address, { ...fields, PageIndex, PageSize }), PageSize)

  /** `fields` hold the room's `Guid` and the `EnterStatus`: 1 for those who have joined, 0 for applicants. */
  async function getMembers(fields: Fields, PageIndex: number) {
    const answer = unlessRefused(
      await getWrapped(api.GET_WORK_ROOM_MEMBERLIST_API, { ...fields, PageIndex, PageSize }),
    )
    if (!answer.ok) return answer
    const { EnterList, Right } = entityOf(answer.body) ?? {}
    const rows = listed(EnterList)
    // NaN when the service tells none.
    return { rows, ends: rows.length < PageSize, Right: parseInt(String(Right)) }
  }

  return {
    api,
    Token: LOGIN_TOKEN,
    /** The token for what everybody may do: a party member's own, or else the public one. */
    openToken: isPartyer() ? LOGIN_TOKEN : settings().tokens.COMMON_TOKEN,
    getWrapped,
    postJson,
    getPage,
    getMembers,
  }
}
