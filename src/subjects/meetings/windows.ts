import { isPartyAdmin } from '@/core/roles'
import { local } from '@/runtime/stores'
import type { PageWindow } from '@/runtime/window'

/** The lists of meetings: a branch administrator has other ones than everybody else. */
export function openMeetings(win: PageWindow) {
  if (isPartyAdmin()) return win.open('kivo/party/shyk/first_parent')
  const flowBranchId = local.get('user_cache_passparty_orgid')
  return win.open('kivo/party/shyk/party_first_parent', { flowBranchId })
}
