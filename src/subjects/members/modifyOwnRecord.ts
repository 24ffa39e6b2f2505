import { decryptByAES } from '@/core/cipher'
import { type PartyMemberInfo, getPartyMemberInfo, getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useMemberEndpoints } from './endpoints'

type Changes = Partial<Pick<PartyMemberInfo, 'TrueName' | 'BirthDated' | 'GenderCode' | 'Mobile'>>

/** Has the party-branch service change the signed-in member's record; what doesn't change is sent as it is. */
export function useOwnRecordChange() {
  const { MODIFY_USER_INFO_URL } = useMemberEndpoints()
  const { postJson } = useRequests()

  return (changes: Changes) => {
    const member = { ...getPartyMemberInfo(), ...changes }
    return postJson(MODIFY_USER_INFO_URL, {
      format: 'json',
      Token: getUserEntity()?.Token,
      PartyMemberID: member.PartyMemberID,
      PartyMemberName: member.TrueName,
      IdCard: decryptByAES(member.IDCard ?? ''),
      Mobile: member.Mobile,
      BirthDay: member.BirthDated,
      GenderCode: member.GenderCode,
    })
  }
}
