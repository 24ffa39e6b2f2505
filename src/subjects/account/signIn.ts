import { CANNOT_CONNECT } from '@/core/messages'
import type { PartyMemberInfo, UserEntity } from '@/core/records'
import { isAnswered, succeeded } from '@/core/replies'
import { hasMemberRole } from '@/core/roles'
import { local } from '@/runtime/stores'
import type { Answer } from '@/runtime/request'
import type { PageWindow } from '@/runtime/window'
import { fetchOwnRecord } from '@/subjects/members/ownRecord'
import type { LoginedUser } from './credential'
import { alertRefusal } from './hotline'
import type { SignInReply } from './records'
import { FIRST_LOGIN, NOT_STORED, storeSignIn } from './session'

const NO_MEMBER = '您的党员信息异常，请联系支部书记编辑保存党员信息后重新登录'

/** The user in a good sign-in reply: the whole reply is the record. */
export const signedInUser = (answer: Answer<SignInReply>): UserEntity | undefined =>
  answer.ok && succeeded(answer.body) && answer.body.EntityT
    ? { ...answer.body, Token: answer.body.Token ?? '', EntityT: answer.body.EntityT }
    : undefined

export type MemberAnswer = { ok: true; member?: PartyMemberInfo } | { ok: false; text: string }

/** Fetches a party member's own record, which is stored together with the user's. Other users have none. */
export async function memberOf(user: UserEntity): Promise<MemberAnswer> {
  if (!hasMemberRole(user)) return { ok: true }
  const answer = await fetchOwnRecord(user, { asGiven: true })
  if (!answer) return { ok: false, text: NO_MEMBER }
  // Only what got no answer has no text.
  if (!answer.ok) return { ok: false, text: isAnswered(answer) ? CANNOT_CONNECT : '' }
  const { StateInfo, EntityT } = answer.body
  if (!succeeded(answer.body)) return { ok: false, text: StateInfo || CANNOT_CONNECT }
  return EntityT ? { ok: true, member: EntityT } : { ok: false, text: NO_MEMBER }
}

/** Completes a sign-in: stores everything, or stores nothing and tells the user what is wrong. */
export async function finishSignIn(
  win: PageWindow,
  answer: Answer<SignInReply>,
  credential: LoginedUser,
): Promise<UserEntity | undefined> {
  const fail = (text: string) => {
    win.doneWaiting()
    void win.alert(text || CANNOT_CONNECT, '提示')
    return undefined
  }
  const user = signedInUser(answer)
  if (!user) {
    if (!answer.ok || succeeded(answer.body)) return fail('')
    win.doneWaiting()
    void alertRefusal(win, answer.body.StateInfo)
    return undefined
  }
  const found = await win.whileOpen(memberOf(user))
  if (!found.ok) return fail(found.text)
  const stored = await win.whileOpen(
    storeSignIn({ user, member: found.member, credential: { ...credential, User_Token: user.Token } }),
  )
  if (!stored) return fail(NOT_STORED)
  if (found.member) noteFirstLogin()
  win.doneWaiting()
  return user
}

function noteFirstLogin() {
  const noted = local.get(FIRST_LOGIN)
  if (!noted) local.set(FIRST_LOGIN, 'true')
  else if (noted === 'true') local.set(FIRST_LOGIN, 'false')
}
