/*
 * Confirms a member's identity in two steps: the first offers two mixed lists of people, the
 * second checks whom the member picked from them. Both steps begin by matching name and identity
 * number. The offer is not remembered, so the second step judges the picks against the current
 * branch records.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { decipher } from '../frame/cipher'
import { done, one } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { allMembers, memberId, type MemberPerson } from '../seed/people'

const choice = (person: MemberPerson) => ({ PartyMemberID: memberId(person), TrueName: person.name })

/** The calling member. Refused unless name and identity number match the record. */
function verifiedMember(call: Call) {
  const me = signedInMember(call)
  const matches =
    decipher(call.text('IDCard')) === me.identityNumber && call.text('PartyMemberName') === me.name
  if (!matches) throw new Refusal('身份信息与党员资料不一致')
  return me
}

export const routes: Routes = {
  '/moru/v1/get/validate/information/list': (call) => {
    const me = verifiedMember(call)
    const members = allMembers(call.world)
    // The order of the two values decides the names: true collects the caller's branch, false
    // everyone else.
    const [own, strangers] = [true, false].map((same) =>
      members.filter((one) => (one.member.branch === me.member.branch) === same),
    )
    const secretary = own?.filter((one) => one.member.secretary) ?? []
    const comrade = own?.filter((one) => one !== me && !one.member.secretary).slice(0, 1) ?? []
    // The slices of strangers do not overlap, so nobody is offered twice: 0 to 2 go with the
    // secretary, 3 to 5 surround the comrade.
    return one({
      ManageMemberEntityList: [...(strangers ?? []).slice(0, 3), ...secretary].map(choice),
      MemberEntityList: [...(strangers ?? []).slice(3, 5), ...comrade, ...(strangers ?? []).slice(5, 6)].map(
        choice,
      ),
    })
  },
  '/moru/v1/post/validate/information': (call) => {
    const me = verifiedMember(call)
    const own = allMembers(call.world).filter((one) => one.member.branch === me.member.branch)
    // Searches the caller's branch alone, so picking a stranger finds nobody and is refused.
    const chosen = (field: string) => own.find((one) => memberId(one) === call.number(field))
    const right = chosen('CheckBranchSecretaryID')?.member.secretary && chosen('CheckPartyMemberID')
    if (!right || call.number('CheckOrganizID') !== me.member.branch.OrganizID)
      throw new Refusal('答案不正确')
    return done
  },
}
