import { parseJson } from '@/core/json'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { MemberEntity } from '@/subjects/members/records'
import { onChangeMobile } from './events'
import { PHONE_CHANGE, type PendingPhoneVerification, removeCachePartyMemberByMobile } from './pendingPhones'
import { MEMBER_DETAIL, MEMBER_LIST, PHONE_INPUT } from './windows'

/** The last step of a change of phone, with or without a code. */
export function usePhoneChange(MemberData: string | undefined, oldMobile: string) {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { MODIFY_PARTYMEMBER_MOBILE_API } = useMemberEndpoints()
  const member = parseJson<MemberEntity>(MemberData)

  const confirmChange = (pending: PendingPhoneVerification, ValidateCode = '') =>
    postJson(MODIFY_PARTYMEMBER_MOBILE_API, {
      Token,
      Mobile: pending.NewMobile,
      RegionId: pending.RegionId,
      OrganizCode: pending.OrganizCode,
      MemberGuid: member?.PartyMemberGUID,
      ValidateMobileToken: pending.ValidateMobileToken,
      ValidateCodeToken: pending.ValidateCodeToken ?? '',
      ValidateCode,
      ValidateMemberGuid: pending.ValidateMemberGuid,
    })

  /** Tells the user, and returns to the member list. */
  async function changed() {
    await removeCachePartyMemberByMobile(oldMobile, PHONE_CHANGE)
    win.toast('修改成功')
    win.fire(MEMBER_LIST, 'refreshData')
    win.fire(MEMBER_DETAIL, onChangeMobile)
    win.close(PHONE_INPUT)
    win.close()
  }

  return { member, confirmChange, changed }
}
