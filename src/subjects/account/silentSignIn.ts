import { following } from '@/components/catchUp'
import { request } from '@/runtime/request'
import { local } from '@/runtime/stores'
import { KIVO_SITE_ID } from '@/core/constants'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { UNKNOWN_CALLER, codeOf, entityOf, isAnswered } from '@/core/replies'
import { readBases } from '@/core/services'
import {
  type LoginedUser,
  LOGIN_AS_VISITOR,
  LOGIN_BY_PASSWORD,
  LOGIN_BY_SMS,
  getLoginedUser,
} from './credential'
import { accountEndpoints } from './endpoints'
import { memberOf, signedInUser } from './signIn'
import { FIRST_LOGIN, HAS_LOGOUT, type SignIn, storeAgain, visitorSignIn } from './session'

const PASSWORD_ENDED = 1009
/** Of sign-ins by code: the service no longer knows them, so they aren't sent again. */
const endedTokens = new Set<string>()

const storedRecords = () => ({ user: getUserEntity()?.EntityT, member: getPartyMemberInfo() })

/** The record as the service has told it, but for what has changed on the phone meanwhile: a name, or dues just paid. */
const withChanges = <Record extends object>(told: Record, before: object = {}, now: object = {}): Record => ({
  ...told,
  ...following(now, [], before).changes(),
})

/**
 * Signs in again, to update the user's records at launch and after a longer absence, and when the token has ended. A
 * failure changes nothing and isn't shown. False when no answer came: another try may help.
 */
export async function signInSilently() {
  // A password that is no longer valid is asked for at the next start. Tried again and again, it could lock the account.
  if (local.get(HAS_LOGOUT) === '1') return true
  const before = storedRecords()
  const credential = await getLoginedUser()
  if (!before.user || !credential) return true
  local.set(FIRST_LOGIN, 'false')
  const outcome = await repeat(credential)
  // The user may have signed out, or in again, while this request ran: then its answer is dropped.
  const present = JSON.stringify(await getLoginedUser())
  const now = storedRecords()
  if (now.user?.Guid !== before.user?.Guid || present !== JSON.stringify(credential)) return true
  if (outcome === PASSWORD_ENDED) local.set(HAS_LOGOUT, '1')
  // The phone number may have passed to somebody else who has the same password.
  else if (outcome && outcome.user.EntityT.Guid === now.user?.Guid) {
    const { user, member } = outcome
    await storeAgain({
      ...outcome,
      user: { ...user, EntityT: withChanges(user.EntityT, before.user, now.user) },
      member: member && withChanges(member, before.member, now.member),
    })
  }
  return outcome !== false
}

async function repeat(credential: LoginedUser) {
  const { LOGIN_URL, KIVO_LOGIN_API } = accountEndpoints(readBases())
  const { Token, LoginName, PassWord = '', LoginType, User_Token = '' } = credential
  if (LoginType === LOGIN_AS_VISITOR) {
    const answer = await request(KIVO_LOGIN_API, {
      asGiven: true,
      again: true,
      form: { mobile: LoginName, password: PassWord, siteId: KIVO_SITE_ID },
    })
    if (!isAnswered(answer)) return false
    const account = answer.ok && entityOf(answer.body)
    return account ? visitorSignIn(account, PassWord) : undefined
  }
  const kinds = {
    [LOGIN_BY_PASSWORD]: { PassWord, VreCode: '', LoginType: 0 },
    // A code works only once, so the last token takes its place.
    [LOGIN_BY_SMS]: { PassWord: '', VreCode: '', LoginType: 2, LoginedToken: User_Token },
  }
  const query = kinds[LoginType]
  const isByCode = LoginType === LOGIN_BY_SMS
  if (!query || (isByCode && endedTokens.has(User_Token))) return
  const answer = await request(LOGIN_URL, {
    asGiven: true,
    again: true,
    wrapped: true,
    query: { Token, LoginName, ...query },
  })
  if (!isAnswered(answer)) return false
  if (answer.ok && LoginType === LOGIN_BY_PASSWORD && Number(answer.body.StateCode) === PASSWORD_ENDED)
    return PASSWORD_ENDED
  if (isByCode && codeOf(answer) === UNKNOWN_CALLER) endedTokens.add(User_Token)
  const user = signedInUser(answer)
  if (!user?.EntityT.SystemUrlEntityList) return
  const found = await memberOf(user)
  // Without a text there was no answer.
  if (!found.ok) return found.text ? undefined : false
  const renewed: LoginedUser = { ...credential, User_Token: user.Token }
  return { user, member: found.member, credential: renewed } satisfies SignIn
}
