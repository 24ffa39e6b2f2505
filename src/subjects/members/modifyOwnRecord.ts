import { decryptByAES } from '@/core/cipher'
import { reasonOf } from '@/core/messages'
import { type PartyMemberInfo, getUserEntity, savePartyMemberInfo } from '@/core/records'
import { UNKNOWN_CALLER, codeOf, entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from './endpoints'

type Changes = Partial<Pick<PartyMemberInfo, 'TrueName' | 'BirthDated' | 'GenderCode' | 'Mobile'>>

/**
 * Has the party-branch service change the signed-in member's record. What doesn't change is sent as the service has it
 * now: the stored record may be old, and its phone would become the one to sign in with again.
 */
export function useOwnRecordChange() {
  const win = useWindow()
  const { MEMBER_INFO_API, MODIFY_USER_INFO_URL } = useMemberEndpoints()
  const { postJson } = useRequests()
  const { postJson: ask } = useRequests({ again: true })

  return async (changes: Changes) => {
    const Token = getUserEntity()?.Token
    const answer = await ask(MEMBER_INFO_API, { Token })
    if (codeOf(answer) === UNKNOWN_CALLER) return answer
    const record = answer.ok ? entityOf(answer.body) : undefined
    if (!record?.PartyMemberGUID) return void win.toast(reasonOf(answer))
    savePartyMemberInfo(record)
    const member = { ...record, ...changes }
    return postJson(MODIFY_USER_INFO_URL, {
      format: 'json',
      Token,
      PartyMemberID: member.PartyMemberID,
      PartyMemberName: member.TrueName,
      IdCard: decryptByAES(member.IDCard ?? ''),
      Mobile: member.Mobile,
      BirthDay: member.BirthDated,
      GenderCode: member.GenderCode,
    })
  }
}
