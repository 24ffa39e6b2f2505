import { getUserEntity } from '@/core/records'
import { credentials } from '@/runtime/credentials'

/** The last sign-in. It is repeated at launch, and fills in the phone. After signing out only that is left of it. */
export interface LoginedUser {
  /** The token held before this sign-in; usually none. */
  Token?: string
  LoginName: string
  PassWord?: string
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

/** Deletes the password and the token at sign-out; name and kind fill in the next sign-in. */
export const forgetPassword = () =>
  credentials.set(
    KEY,
    getLoginedUser().then((last) => last && { LoginName: last.LoginName, LoginType: last.LoginType }),
  )

/** The phone that the signed-in user signs in with. */
export const currentPhone = async () =>
  (await getLoginedUser())?.LoginName || getUserEntity()?.EntityT.Mobile || ''

/** The password of the last sign-in; empty after one by code, which has none. */
export const currentPassword = async () => (await getLoginedUser())?.PassWord ?? ''

const PHONE_LENGTH = 11

/** The phone of the last sign-in, if it was of one of these kinds; otherwise empty. */
export async function lastPhone(...kinds: LoginKind[]) {
  const last = await getLoginedUser()
  return last && kinds.includes(last.LoginType) && last.LoginName.length >= PHONE_LENGTH ? last.LoginName : ''
}
