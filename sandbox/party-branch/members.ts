/*
 * Answers calls about a branch's members: listing them, counting and naming administrators,
 * editing one's own record and admitting somebody from another branch. Each handler first resolves
 * the caller with signedInMember or signedInAdministrator, then reads or changes the world's
 * people in place. Guests are kept apart from membership, as pairs of a member's guid and a branch
 * id in useFloating, so admitting one leaves their own branch as it was. floatingIn turns those
 * pairs back into people.
 */
import { Refusal, type Routes } from '../frame/call'
import { decipher } from '../frame/cipher'
import { done, many, paged } from '../frame/replies'
import { ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import { seed, type World } from '../frame/world'
import { makeAll } from '../seed/all'
import { RIVER } from '../seed/branches'
import { allMembers, memberId, membersOf, usePeople } from '../seed/people'
import { memberRecord } from './member-record'

/** Members of other branches who take part in a branch's life. */
export const useFloating = seed((world) =>
  usePeople(world)
    .filter(({ name }) => name === '曾慧敏')
    .map(({ guid }) => ({ guid, branchId: RIVER })),
)

/**
 * A pair that names the member's own branch is ignored, so nobody counts as a guest at home.
 */
export const floatingIn = (world: World, branchId: number) =>
  allMembers(world).filter(
    ({ guid, member }) =>
      member.branch.OrganizID !== branchId &&
      useFloating(world).some((one) => one.guid === guid && one.branchId === branchId),
  )

export const routes: Routes = {
  '/moru/v1/get/partymeber/list': (call) => {
    const me = signedInMember(call)
    const word = call.text('KeyWord')
    const rows = membersOf(call.world, me.member.branch.OrganizID).filter(({ name, mobile }) =>
      `${name}${mobile}`.includes(word),
    )
    const records = rows.map((one) => ({
      ...memberRecord(call.world, one),
      HeadPhotoUrl: pictureUrl(call, one.headPhoto),
    }))
    return paged(call, records)
  },
  '/moru/v1/get/verification/login/partymeber/organiz/manager/secretary': (call) => {
    const me = signedInMember(call)
    // Any DataType other than 'secretary' counts administrators.
    const post = call.text('DataType') === 'secretary' ? 'secretary' : 'administrator'
    const rows = membersOf(call.world, me.member.branch.OrganizID).filter(({ member }) => member[post])
    return many([], rows.length)
  },
  '/moru/v1/post/organiz/manage': (call) => {
    const me = signedInMember(call)
    ownBranch(me, call.number('OrganizID'))
    const members = membersOf(call.world, me.member.branch.OrganizID)
    // In a branch without an administrator, any member may name one.
    if (!me.member.administrator && members.some(({ member }) => member.administrator)) {
      throw new Refusal('您不是支部管理员，无权操作', 403)
    }
    const chosen = found(
      members.find(({ guid }) => guid === call.text('PartyMemberGUID')),
      '党员不存在',
    )
    // Zero names an administrator; any other number takes the post away.
    const named = call.number('DataTypeID') === 0
    // The limit of two leaves out secretaries and those marked general. It also leaves out the
    // chosen member, so naming someone again passes: with A and B as administrators, naming C
    // finds two others and is refused, while naming B finds only A.
    const others = members.filter(
      (one) => one !== chosen && one.member.administrator && !one.member.secretary && !one.member.general,
    )
    if (named && others.length >= 2) throw new Refusal('基层支部只能设置2名支部管理员')
    chosen.member.administrator = named
    return done
  },
  '/moru/v1/put/modify/login/partymember/infor': (call) => {
    const me = signedInMember(call)
    if (call.number('PartyMemberID') !== memberId(me)) throw new Refusal('只能修改本人的信息', 403)
    call.need('PartyMemberName', 'Mobile', 'BirthDay', 'GenderCode')
    const mobile = call.text('Mobile')
    if (!/^1\d{10}$/.test(mobile)) throw new Refusal('手机号格式不正确')
    // The caller is skipped, or keeping one's own number would be refused as taken.
    if (usePeople(call.world).some((one) => one !== me && one.mobile === mobile))
      throw new Refusal('手机号已被使用')
    // The identity number only confirms who is calling; it is not among the fields changed below.
    if (decipher(call.text('IdCard')) !== me.identityNumber) throw new Refusal('身份证号码不正确')
    // useFloating picks its person by name, so this has to run before the name changes: a seed
    // first built afterwards would not find them.
    makeAll(call.world)
    // The same object is edited rather than replaced, because other handlers compare people by
    // identity, as in `one !== me`.
    Object.assign(me, {
      name: call.text('PartyMemberName'),
      mobile,
      birthday: call.text('BirthDay'),
      female: call.text('GenderCode') === '2',
    })
    return done
  },
  '/moru/v1/post/partyfloatingmember': (call) => {
    const { branch } = signedInAdministrator(call).member
    const number = decipher(call.text('IdCard'))
    // The guid and the identity number must belong to the same person; one of them alone finds
    // nobody.
    const guest = usePeople(call.world).find(
      (one) => one.guid === call.text('UserGuid') && one.identityNumber === number,
    )
    if (!guest?.member) throw new Refusal('未找到该党员')
    const floating = useFloating(call.world)
    // Covers both the guest's own branch and an earlier admission, so a pair isn't added twice.
    const known =
      guest.member.branch === branch ||
      floating.some((one) => one.guid === guest.guid && one.branchId === branch.OrganizID)
    if (known) throw new Refusal('该党员已在本支部')
    floating.push({ guid: guest.guid, branchId: branch.OrganizID })
    return done
  },
}
