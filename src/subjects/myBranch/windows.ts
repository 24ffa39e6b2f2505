import { isPartyAdmin } from '@/core/roles'
import type { PageWindow } from '@/runtime/window'
import { updatePartyInfo } from '@/subjects/members/ownRecord'
import { onBack, ownRecordRenewed } from './events'

export const MEMBER_LIST = 'owner/my_branch/owner_my_branch_content'
export const MEMBER_DETAIL = 'owner/my_branch/owner_my_branch_detail'
export const PHONE_INPUT = 'owner/my_branch/member_input_phone'
export const PHONE_CHECK = 'owner/my_branch/member_check_phone'
export const INFLOW_LIST = 'owner/my_branch/owner_my_branch_move'
export const HUB = 'owner/my_branch/owner_my_branch_edit'

/** Fetches the signed-in member's record and tells the windows that depend on it, also after `win` has closed. */
export async function renewOwnRecord(win: PageWindow, { wrapped = true } = {}) {
  await updatePartyInfo(wrapped)
  win.fire(MEMBER_LIST, ownRecordRenewed)
  if (!isPartyAdmin()) win.fire(HUB, onBack)
}
