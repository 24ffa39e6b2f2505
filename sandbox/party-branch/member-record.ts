/*
 * Flattens a member into one record, drawing on the person, the branch, the payment accounts and
 * the particulars. The route sends it for the signed-in member.
 */
import type { Routes } from '../frame/call'
import { encipher } from '../frame/cipher'
import { flag, one } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { monthAt } from '../frame/times'
import type { World } from '../frame/world'
import { useAccounts } from '../seed/dues'
import { particularsOf } from '../seed/particulars'
import { globalId, memberId, type MemberPerson } from '../seed/people'

/**
 * Months are counted as year times 12 plus a month from 0. A paidThrough of 24293 is 2024 with
 * remainder 5, shown as 2024年06月. If the current month is 24295, PaymentMonth is 2; for someone
 * who has paid ahead it stays at 0. The identity number leaves enciphered.
 */
export function memberRecord(world: World, person: MemberPerson) {
  const { member } = person
  // Takes parentId out so that spreading the branch does not send it along.
  const { parentId, ...branch } = member.branch
  return {
    PartyMemberGUID: person.guid,
    PartyMemberID: memberId(person),
    MemberGloabId: globalId(person),
    TrueName: person.name,
    Mobile: person.mobile,
    Gender: person.female ? '女' : '男',
    GenderCode: person.female ? '2' : '1',
    IDCard: encipher(person.identityNumber),
    BirthDated: person.birthday,
    JoinPartyDated: member.joined,
    ...branch,
    RoleID: member.administrator ? 6 : 0,
    RoleIdentity: member.administrator ? 'partymgr' : '',
    IsSecretary: flag(member.secretary),
    Tollkeeper: flag(member.collector),
    IsBindTollkeeper: flag(member.collector),
    IsBindBankCard: flag(useAccounts(world).payment.has(person.guid)),
    PositionName: member.post,
    ...particularsOf(world, person),
    PaymentMonth: Math.max(0, monthAt(world.now()) - member.paidThrough),
    WSJFAmount: '10.00',
    WSJFEndTime: `${Math.floor(member.paidThrough / 12)}年${String((member.paidThrough % 12) + 1).padStart(2, '0')}月`,
  }
}

export const routes: Routes = {
  '/moru/v1/get/login/partymeber/memberguid': (call) => one(memberRecord(call.world, signedInMember(call))),
}
