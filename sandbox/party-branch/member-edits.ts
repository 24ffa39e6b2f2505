/*
 * Lets an administrator add, change and remove the members of a branch, and supplies the choices
 * that such forms need. Changes find their target with managed, check the identity number with
 * refuseKnownNumber and write with enter, in place on the stored person. The checks come before
 * the writes, so a refused request leaves the records as they were. People floating in are kept in
 * a separate list with its own removal.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, many, one, pageOrNoMore } from '../frame/replies'
import { allow, ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { monthAt } from '../frame/times'
import { makeAll } from '../seed/all'
import { lastPaid } from '../seed/dues'
import { NATIONS, POLITICAL_FACES, particulars, useParticulars } from '../seed/particulars'
import {
  NO_POSTS,
  addPerson,
  allMembers,
  leaveBranch,
  memberId,
  membersOf,
  type MemberPerson,
} from '../seed/people'
import { agreeingHolder } from '../user-centre/phone-check'
import { memberRecord } from './member-record'
import { floatingIn, useFloating } from './members'

const REASONS = ['组织关系转出', '死亡', '出党', '停止党籍', '重复录入', '其他']
const POSITIONS = ['支部书记', '支部副书记', '组织委员', '宣传委员', '纪检委员']

/**
 * Identifiers are positions counted from 1, so putting a name in the middle of a list renumbers
 * those after it. Here they are numbers, in classes they are text.
 */
const named = (names: string[]) => many(names.map((Name, at) => ({ ID: at + 1, Name })))
const classes = (names: string[]) =>
  many(names.map((ClassName, at) => ({ ClassID: String(at + 1), ClassName })))

/** A member of the calling administrator's branch whom the call changes, by identifier or key. */
export function managed(call: Call, field: string) {
  const { OrganizID } = signedInAdministrator(call).member.branch
  makeAll(call.world)
  const id = call.text(field)
  // The search stays inside the administrator's branch, so a member of another branch is reported
  // as not existing.
  return found(
    membersOf(call.world, OrganizID).find((one) => one.guid === id || String(memberId(one)) === id),
    '党员不存在',
  )
}

/**
 * On an edit, except is the person being edited, who would otherwise be refused for keeping their
 * own number. Adding someone leaves it out, so the whole membership is compared.
 */
function refuseKnownNumber(call: Call, except?: object) {
  call.need('PartyMemberName', 'IdCard')
  const known = allMembers(call.world)
  if (known.some((one) => one !== except && one.identityNumber === call.text('IdCard')))
    throw new Refusal('该身份证号已存在')
}

/**
 * The person must already have a member object, since the joining date is written into it.
 * GenderCode '2' means female and any other value male, matching what memberRecord sends. The
 * particulars are replaced as a whole, so without IsFlowMember an earlier inflow branch is
 * dropped.
 */
function enter(call: Call, person: MemberPerson) {
  person.name = call.text('PartyMemberName')
  person.identityNumber = call.text('IdCard')
  person.female = call.text('GenderCode') === '2'
  person.member.joined = call.text('JoinPartyDate')
  const flown = call.number('IsFlowMember') ? call.text('InflowOganizName') : undefined
  useParticulars(call.world).set(
    person.guid,
    particulars(call.number('NationCode'), call.number('PoliticalID'), flown),
  )
}

export const routes: Routes = {
  '/moru/v1/get/type/dictionary/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    // An unknown dictionary type gives an empty list instead of a refusal.
    return classes(call.text('DictionType') === 'nationcodes' ? NATIONS : [])
  },
  '/moru/v1/get/politicalstatus/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    return named(POLITICAL_FACES)
  },
  '/moru/v1/get/position/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    return named(POSITIONS)
  },
  '/moru/gudo/older/get/depletion/of/numbers/reason/list/v1': (call) => {
    allow(call, 'COMMON_TOKEN')
    return classes(REASONS)
  },
  '/moru/v1/get/partymeber/memberguid': (call) => {
    const { OrganizID } = signedInMember(call).member.branch
    // Includes people floating in, so their records can be opened from this branch too.
    const person = [...membersOf(call.world, OrganizID), ...floatingIn(call.world, OrganizID)].find(
      ({ guid }) => guid === call.text('Guid'),
    )
    if (!person) throw new Refusal('党员不存在', 404)
    return one({ ...memberRecord(call.world, person), JoinWorkDated: '', Position: '' })
  },
  '/moru/v1/put/partymember': (call) => {
    const person = managed(call, 'PartyMemberID')
    refuseKnownNumber(call, person)
    enter(call, person)
    return done
  },
  '/moru/v2/put/addto/partymember': (call) => {
    const { branch } = signedInAdministrator(call).member
    const owner = agreeingHolder(call)
    // A holder of the number without a membership is not refused; that person becomes the member
    // below, instead of a second one being created.
    if (owner?.member) throw new Refusal(`该手机号的用户已是${owner.member.branch.OrganizShortName}的党员`)
    refuseKnownNumber(call)
    makeAll(call.world)
    // Comes after the refusals, so a rejected number does not leave a half-made person behind.
    const person = owner ?? addPerson(call.world, call.text('Mobile'))
    const paidThrough = lastPaid(call.world, person, monthAt(call.world.now()))
    const member = { branch, joined: '', post: '党员', ...NO_POSTS, paidThrough }
    // The membership is attached before enter runs, because arguments are evaluated first. enter
    // then fills in the empty joining date.
    enter(call, Object.assign(person, { member }))
    return done
  },
  '/moru/v1/put/partymember/modify/mobilephone': (call) => {
    const person = managed(call, 'MemberGuid')
    const owner = agreeingHolder(call)
    // The earlier holder loses the number before it is given out, so two people never share it.
    // The order also matters when both are the same person: clearing last would wipe the new
    // number.
    if (owner) owner.mobile = ''
    person.mobile = call.text('Mobile')
    return done
  },
  '/moru/v1/delete/partymember/infor/guid': (call) => {
    const person = managed(call, 'Guid')
    call.need('ReasonId')
    // A secretary or collector has to hand the post over first, or the branch would lose its
    // holder along with the member.
    if (person.member.secretary || person.member.collector) throw new Refusal('请先移交该党员的支部职务')
    leaveBranch(person)
    return done
  },
  '/moru/v1/get/partyfloatingmember/list': (call) => {
    const me = signedInAdministrator(call)
    ownBranch(me, call.number('OrganizCode'))
    const rows = floatingIn(call.world, me.member.branch.OrganizID)
    return pageOrNoMore(
      call,
      rows.map((one) => ({ ...memberRecord(call.world, one), RoleName: one.member.post })),
    )
  },
  '/moru/v1/delete/partyfloatingmember': (call) => {
    const { OrganizID } = signedInAdministrator(call).member.branch
    const floating = useFloating(call.world)
    // Both the person and the branch must match, so someone floating into another branch cannot be
    // removed from here.
    const place = floating.findIndex(
      ({ guid, branchId }) => guid === call.text('UserGuid') && branchId === OrganizID,
    )
    if (place < 0) throw new Refusal('该流动党员不存在', 404)
    floating.splice(place, 1)
    return done
  },
}
