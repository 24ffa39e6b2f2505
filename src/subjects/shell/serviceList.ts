import type { Address } from '@/runtime/address'
import { request } from '@/runtime/request'
import { local } from '@/runtime/stores'
import { type StateReply, entityOf } from '@/core/replies'
import { SYSTEM_URL_LIST, type SystemUrlList } from '@/core/services'
import { settings } from '@/core/settings'

/**
 * Fetches and stores the addresses of the services, for pages that open later. Without an answer it stores the
 * built-in ones.
 */
export async function refreshServiceList(
  address: Address<StateReply<SystemUrlList>>,
): Promise<SystemUrlList> {
  const { tokens, SYSTEM_GUID } = settings()
  const query = { Token: tokens.USER_CENTER_TOKEN, SystemGuid: SYSTEM_GUID }
  const answer = await request(address, { wrapped: true, query })
  const list = answer.ok ? entityOf(answer.body) : undefined
  return list?.appapiurl ? store(list) : setDefaultSystemUrl()
}

export function setDefaultSystemUrl() {
  const { SYSTEM_GUID, PROVINCE_REGION_ID, services } = settings()
  return store({ Id: 20, Guid: SYSTEM_GUID, RegionID: PROVINCE_REGION_ID, ...services })
}

function store(list: SystemUrlList) {
  local.set(SYSTEM_URL_LIST, JSON.stringify(list))
  return list
}
