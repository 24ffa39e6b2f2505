import { KIVO_SITE_ID } from '@/core/constants'
import {
  ACCESS_LOG,
  GROUP_INFO,
  PDF_PATH,
  PDF_TITLE,
  type PartyMemberInfo,
  TAG_USER_CACHE,
  TRAIN_USER_INFO,
  type UserEntity,
  getPartyMemberInfo,
  saveIMUser,
  savePartyMemberInfo,
  saveRUTZUser,
  saveUCUserInfo,
} from '@/core/records'
import { settings } from '@/core/settings'
import { userSecrets } from '@/core/userSecrets'
import { removeUserFiles } from '@/runtime/files'
import { cache, kept, local } from '@/runtime/stores'
import { type LoginedUser, LOGIN_AS_VISITOR, forgetPassword, saveLoginedUser } from './credential'
import type { VisitorAccount } from './records'

/** Why the next launch asks for a sign-in: "1" the password has changed, "2" a sign-in by code has expired. */
export const HAS_LOGOUT = 'user_has_logout'
export const FIRST_LOGIN = 'firstLoginApp'
const LAST_GUID = 'last_user_guid'

/** The user has to sign in again. What they were typing stays: it goes when somebody else signs in. */
export function clearRecords() {
  saveUCUserInfo()
  savePartyMemberInfo()
  saveRUTZUser()
  saveIMUser()
  local.set(HAS_LOGOUT, '0')
}

/** Signs the user out on this phone. */
export function endSession() {
  clearUserInfo()
  void forgetPassword()
}

/** Deletes all that belongs to one user, but for the credential: that may be the next user's already. */
function clearUserInfo() {
  clearRecords()
  cache.removeByPrefix([TAG_USER_CACHE])
  local.removeByPrefix([TAG_USER_CACHE, TRAIN_USER_INFO, PDF_TITLE, PDF_PATH])
  local.set(ACCESS_LOG, '')
  cache.set(GROUP_INFO, '')
  userSecrets.clear()
  removeUserFiles()
}

/** All that a successful sign-in brings. It is stored as a whole or not at all. */
export interface SignIn {
  user: UserEntity
  /** Only a party member has one. */
  member?: PartyMemberInfo
  credential: LoginedUser
}

export const NOT_STORED = '登录信息无法保存，请清理手机存储空间后重试'

/** False when the phone has no room for it. */
export async function storeSignIn({ user, member, credential }: SignIn) {
  await saveLoginedUser(credential)
  return storeRecords(user, member)
}

/** The same for the user who is signed in already: the credential is only replaced once the records are stored. */
export async function storeAgain({ user, member, credential }: SignIn) {
  if (storeRecords(user, member)) await saveLoginedUser(credential)
}

/** Without `member` a stored member record is deleted, so that nobody keeps a member's rights. */
function storeRecords(user: UserEntity, member?: PartyMemberInfo) {
  const { Guid } = user.EntityT
  const last = kept.get(LAST_GUID)
  // Drafts and the chat signature outlast a change of password or phone, but must not go to another user.
  if (last && last !== Guid) clearUserInfo()
  const former = getPartyMemberInfo()
  // The user's record is stored last, because other tabs restart when it names another user.
  if (kept.set(LAST_GUID, Guid) && savePartyMemberInfo(member) && saveUCUserInfo(user)) {
    local.set(HAS_LOGOUT, '0')
    return true
  }
  savePartyMemberInfo(former)
  return false
}

/** Builds the user record of a visitor, whose service returns none: with the public token and no rights. */
export function visitorSignIn(account: VisitorAccount, password: string): SignIn {
  const token = settings().tokens.PUBLIC_TOKEN
  const user: UserEntity = {
    Token: token,
    EntityT: {
      Id: account.UserId,
      Guid: account.Guid,
      LoginName: account.UserName,
      TrueName: account.RealName,
      Mobile: account.Mobile,
      Roles: 0,
      HeadPhotoUrl: '',
      IdCard: account.Idcard,
      siteId: KIVO_SITE_ID,
    },
  }
  const credential: LoginedUser = {
    Token: token,
    LoginName: account.Mobile,
    PassWord: password,
    VreCode: '',
    LoginType: LOGIN_AS_VISITOR,
    User_Token: token,
  }
  return { user, credential }
}

export const isVisitor = (user?: UserEntity) => user?.EntityT.siteId === KIVO_SITE_ID
