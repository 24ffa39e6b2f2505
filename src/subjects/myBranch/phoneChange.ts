/*
 * Submits a change of phone and finishes it on the user's side. `confirmChange` posts the pending
 * verification, and after a success the caller runs `changed`, which clears the stored case,
 * informs the detail window and closes up. Both must come from the same call of `usePhoneChange`,
 * because the new number passes between them in a local variable.
 */
import { parseJson } from '@/core/json'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { MemberEntity } from '@/subjects/members/records'
import { onChangeCheckTips, onChangeMobile } from './events'
import { PHONE_CHANGE, type PendingPhoneVerification, removeCachePartyMemberByMobile } from './pendingPhones'
import { MEMBER_DETAIL, PHONE_INPUT } from './windows'

/** The last step of a change of phone, with or without a code. */
export function usePhoneChange(MemberData: string | undefined, oldMobile: string) {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { MODIFY_PARTYMEMBER_MOBILE_API } = useMemberEndpoints()
  const member = parseJson<MemberEntity>(MemberData)

  // Set by `confirmChange` and read by `changed`; it is empty until a request has been made.
  let Mobile = ''

  // Without an SMS code, both the typed code and `ValidateCodeToken` go out as empty strings.
  function confirmChange(pending: PendingPhoneVerification, ValidateCode = '') {
    Mobile = pending.NewMobile
    return postJson(MODIFY_PARTYMEMBER_MOBILE_API, {
      Token,
      Mobile,
      RegionId: pending.RegionId,
      OrganizCode: pending.OrganizCode,
      MemberGuid: member?.PartyMemberGUID,
      ValidateMobileToken: pending.ValidateMobileToken,
      ValidateCodeToken: pending.ValidateCodeToken ?? '',
      ValidateCode,
      ValidateMemberGuid: pending.ValidateMemberGuid,
    })
  }

  /** Tells the user, and returns to the member list, or to what else was being changed of the member. */
  async function changed() {
    // Cases are stored under the present phone, so the old number is the key here, not the new
    // one.
    await removeCachePartyMemberByMobile(oldMobile, PHONE_CHANGE)
    win.toast('修改成功')
    win.fire(MEMBER_DETAIL, onChangeCheckTips)
    win.fire(MEMBER_DETAIL, onChangeMobile, Mobile)
    win.close(PHONE_INPUT)
    win.close()
  }

  return { member, confirmChange, changed }
}
