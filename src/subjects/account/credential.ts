import { getUserEntity } from '@/core/records'
import { credentials } from '@/runtime/credentials'

/** The last sign-in. It is repeated at launch, and fills in the phone. Signing out doesn't delete it. */
export interface LoginedUser {
  /** The token held before this sign-in; usually none. */
  Token?: string
  LoginName: string
  PassWord: string
  User_Token?: string
  LoginType: LoginKind
  VreCode?: string
  ValidateCode?: string
  LoginTimeStamp?: number
}

export const LOGIN_BY_PASSWORD = 0
export const LOGIN_BY_SMS = 1
export const LOGIN_AS_VISITOR = 2
export type LoginKind = typeof LOGIN_BY_PASSWORD | typeof LOGIN_BY_SMS | typeof LOGIN_AS_VISITOR

const KEY = 'LoginedUser'

export const getLoginedUser = () => credentials.get<LoginedUser>(KEY)
export const saveLoginedUser = (credential: LoginedUser) => credentials.set(KEY, credential)

/** The phone that the signed-in user signs in with. */
export const currentPhone = async () =>
  (await getLoginedUser())?.LoginName || getUserEntity()?.EntityT.Mobile || ''

/** The password of the last sign-in; empty after one by code, which has none. */
export async function currentPassword() {
  const last = await getLoginedUser()
  return last && last.LoginType !== LOGIN_BY_SMS ? last.PassWord : ''
}

const PHONE_LENGTH = 11

/** The phone of the last sign-in, if it was of one of these kinds; otherwise empty. */
export async function lastPhone(...kinds: LoginKind[]) {
  const last = await getLoginedUser()
  return last && kinds.includes(last.LoginType) && last.LoginName.length >= PHONE_LENGTH ? last.LoginName : ''
}
