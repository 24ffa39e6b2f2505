import { kept, local } from '@/runtime/stores'
import { parseJson } from './json'

/** A user's own service addresses. */
export interface SystemUrlEntity {
  Id?: number
  Guid?: string
  RegionID?: string
  rutzunifiedurl?: string
  rutzmgrurl?: string
  rutzapiurl?: string
  rutzdirurl?: string
  gudourl?: string
  gudomgrurl?: string
  gudoapiurl?: string
  morugudomgrurl?: string
  morugudoapiurl?: string
}

/** The user who is signed in, as the sign-in has answered. */
export interface UserEntity {
  StateCode?: number | string
  StateInfo?: string
  Token: string
  EntityT: {
    Id: number
    Guid: string
    LoginName: string
    TrueName: string
    Mobile: string
    AppStatus?: string
    /** Two digits: the service platform's role and the party role. A visitor has the number 0. */
    Roles: string | number
    HeadPhotoUrl?: string
    /** Enciphered. */
    IdCard?: string
    SystemUrlEntityList?: SystemUrlEntity[]
    /** Only a visitor account has one. */
    siteId?: string
  }
}

/** The signed-in party member, as the party-branch service keeps it. */
export interface PartyMemberInfo {
  PartyMemberGUID: string
  PartyMemberID: number
  MemberGloabId?: string
  TrueName: string
  Mobile: string
  Gender?: string
  GenderCode?: string
  /** Enciphered. */
  IDCard?: string
  BirthDated?: string
  JoinPartyDated?: string
  OrganizID: number
  OrganizGUID?: string
  OrganizGloabId?: string
  OrganizCode: string
  OrganizName: string
  OrganizShortName?: string
  RoleIdentity?: string
  IsSecretary?: number
  Tollkeeper?: number | string
  IsBindTollkeeper?: number
  IsBindBankCard?: number
  PositionName?: string
  PoliticalFace?: string
  PaymentMonth?: number
  WSJFAmount?: string
  WSJFEndTime?: string
}

export interface RUTZUser {
  GUID: string
}

export interface ImLoginInfo {
  code?: number | string
  info?: string
  token?: string
  name?: string
  uuid?: string
}

const USER = 'UserLoginResposeStr'
const PARTY_MEMBER_INFO = 'PartyMemberInfo'
const RUTZ_USER = 'RUTZUser'
const IM_LOGIN = 'ImLoginInfo'

/** Prefix of what belongs to one user: drafts and small notes. Gone at sign-out. */
export const TAG_USER_CACHE = 'user_cache_'
/**
 * Also removed at sign-out: the columns last opened, the branch's chat group, the user's record for training, and the
 * document that the PDF reader shows when it opens.
 */
export const ACCESS_LOG = 'ACCESS_LOG'
export const GROUP_INFO = 'ytx_group_info'
export const TRAIN_USER_INFO = 'train_user_info'
export const PDF_TITLE = 'pdfMtitle'
export const PDF_PATH = 'pdfurl'

/** What can't be read counts as missing: otherwise every start would fail on it. */
function recordIn<T>(text: string) {
  const record = parseJson<T>(text)
  return typeof record === 'object' ? record : undefined
}

/** Reads storage each time, since another window may have changed the record. */
export const readRecord = <T>(key: string) => recordIn<T>(local.get(key))

const save = (key: string, record: unknown) => local.set(key, record ? JSON.stringify(record) : '')

/** Every token that was read since the start, with its user: open windows still hold those that were replaced. */
export const tokensRead = new Map<string, string>()

function userIn(text: string) {
  const user = recordIn<UserEntity>(text)
  return user?.EntityT instanceof Object ? user : undefined
}

export function getUserEntity() {
  const user = userIn(local.get(USER))
  if (user?.Token) tokensRead.set(user.Token, user.EntityT.Guid)
  return user
}

/** The record of whoever was signed in can't be read any more. */
export const isUserLost = () => !!local.get(USER) && !getUserEntity()
export const getPartyMemberInfo = () => readRecord<PartyMemberInfo>(PARTY_MEMBER_INFO)
export const getRUTZUserEntity = () => readRecord<RUTZUser>(RUTZ_USER)

/** The user's own service addresses. */
export const getSystemUrlEntityList = () => getUserEntity()?.EntityT.SystemUrlEntityList?.[0]

export function saveUCUserInfo(record?: UserEntity) {
  if (!save(USER, record)) return false
  kept.set(TAG_USER_CACHE + USER, record ? JSON.stringify(record) : '')
  return true
}

/** Runs the task when another tab has signed the user out, or somebody else in. */
export function onUserChangeElsewhere(task: () => void) {
  const guidIn = (text: string) => userIn(text)?.EntityT.Guid
  local.onChangeElsewhere((key, before, now) => key === USER && guidIn(before) !== guidIn(now) && task())
}

/** Changes the record of whoever is signed in. */
export function updateUser(changes: Partial<UserEntity['EntityT']>) {
  const user = getUserEntity()
  if (user) saveUCUserInfo({ ...user, EntityT: { ...user.EntityT, ...changes } })
}

export const savePartyMemberInfo = (record?: PartyMemberInfo) => save(PARTY_MEMBER_INFO, record)
export const saveRUTZUser = (record?: RUTZUser) => save(RUTZ_USER, record)
export const saveIMUser = (record?: ImLoginInfo) => save(IM_LOGIN, record)
