import type { Routes } from '../frame/call'
import { encipher } from '../frame/cipher'
import { one } from '../frame/replies'
import { signedInMember, type MemberPerson } from '../frame/rights'
import type { World } from '../frame/world'

const flag = (value: boolean) => (value ? 1 : 0)

export function memberRecord(world: World, { member, ...person }: MemberPerson) {
  const { parentId, ...branch } = member.branch
  const paidTo = new Date(world.now())
  paidTo.setMonth(paidTo.getMonth() - member.unpaid, 1)
  return {
    PartyMemberGUID: person.guid,
    PartyMemberID: 5000 + person.id,
    MemberGloabId: `M${5000 + person.id}`,
    TrueName: person.name,
    Mobile: person.mobile,
    Gender: person.female ? '女' : '男',
    GenderCode: person.female ? '2' : '1',
    IDCard: encipher(person.identityNumber),
    BirthDated: person.birthday,
    JoinPartyDated: member.joined,
    ...branch,
    RoleIdentity: member.administrator ? 'partymgr' : '',
    IsSecretary: flag(member.secretary),
    Tollkeeper: flag(member.collector),
    IsBindTollkeeper: flag(member.collector),
    IsBindBankCard: flag(member.bankCard),
    PositionName: member.post,
    PoliticalFace: '正式党员',
    PaymentMonth: member.unpaid,
    WSJFAmount: (member.unpaid * 10).toFixed(2),
    WSJFEndTime: `${paidTo.getFullYear()}年${String(paidTo.getMonth() + 1).padStart(2, '0')}月`,
  }
}

export const routes: Routes = {
  '/moru/v1/get/login/partymeber/memberguid': (call) => one(memberRecord(call.world, signedInMember(call))),
}
