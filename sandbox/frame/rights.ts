import { isMember, personByToken, type MemberPerson, type Person } from '../seed/people'
import { Refusal, type Call } from './call'
import { settings } from './settings'

/** The user who sent the call, by the token in one of these fields or in the header. */
export function caller(call: Call): Person | undefined {
  const token =
    call.text('Token') || call.text('token') || call.text('LoginToken') || call.headers.authorization
  return personByToken(call.world, token ?? '')
}

type TokenName = keyof typeof settings.tokens

/** Accepts the named public tokens and the token of any user. */
export function allow(call: Call, ...names: TokenName[]) {
  const sent = call.text('Token') || call.headers.access_token
  if (!names.some((name) => settings.tokens[name] === sent) && !caller(call))
    throw new Refusal('令牌无效', 401)
}

export function signedIn(call: Call): Person {
  const person = caller(call)
  if (!person) throw new Refusal('登录已失效，请重新登录', 401)
  return person
}

export function signedInMember(call: Call): MemberPerson {
  const person = signedIn(call)
  if (!isMember(person)) throw new Refusal('您不是党员，无权访问', 403)
  return person
}

export function signedInAdministrator(call: Call): MemberPerson {
  const person = signedInMember(call)
  if (!person.member.administrator) throw new Refusal('您不是支部管理员，无权操作', 403)
  return person
}

export function signedInCollector(call: Call) {
  const me = signedInMember(call)
  if (!me.member.collector) throw new Refusal('您不是党费收缴员，无权操作', 403)
  return me
}

/** The collector or an administrator. */
export function signedInBookkeeper(call: Call) {
  const me = signedInMember(call)
  return me.member.administrator ? me : signedInCollector(call)
}

export function signedInClerk(call: Call) {
  const me = signedIn(call)
  if (me.platformRole !== 2) throw new Refusal('您不是代办员，无权操作', 403)
  return me
}

/** Refuses what belongs to another branch. */
export function ownBranch(person: MemberPerson, branchId: number) {
  if (person.member.branch.OrganizID !== branchId) throw new Refusal('无权访问其他支部的数据', 403)
}
