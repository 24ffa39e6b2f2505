import { cache, local } from '@/runtime/stores'
import { isSet } from './flags'
import { type UserEntity, getPartyMemberInfo, getUserEntity } from './records'
import { settings } from './settings'

/** The two role digits; nobody signed in, and a visitor, count as "00". */
export function userRoles(user = getUserEntity()) {
  const roles = user?.EntityT.Roles
  return typeof roles === 'string' && roles.length >= 2 ? roles : '00'
}

/** On the service platform: 0 for visitors, 1 registered users, 2 clerks, 3 administrators. */
export const getRUTZRole = () => Number(userRoles()[0])

/** In the party: 0 for visitors, 1 registered users, 2 members, 3 administrators of a branch, 4 of a general branch. */
export const getPartyRoleId = (user?: UserEntity) => Number(userRoles(user)[1])

export const CLERK_ROLE = 2
export const MEMBER_ROLE = 2

/** By the role digit; `isPartyer` asks for the stored member record instead. */
export const hasMemberRole = (user?: UserEntity) => getPartyRoleId(user) >= MEMBER_ROLE

export const isPartyer = () => !!getPartyMemberInfo()?.PartyMemberGUID
export const isPartyAdmin = () => getPartyMemberInfo()?.RoleIdentity === 'partymgr'
export const isPartyTollkeeper = () => isSet(getPartyMemberInfo()?.Tollkeeper)

/** A member of one of the group company's branches. */
export const isVqParty = () => !!getPartyMemberInfo()?.OrganizCode?.startsWith(settings().PERMISSION_ORG_CODE)

/** The branch that a member has moved to for a time. The app only reads it; it is empty for everybody else. */
export const getFlowBranchId = () => local.get('user_cache_passparty_orgid')
export const isPassParty = () => isPartyer() && !!getFlowBranchId()

export type ModuleId = '1' | '5' | '6' | '7' | '8'

export interface ColumnStatus {
  ModuleId: string | number
  /** 0 shows the module; anything else hides it. */
  ModulePrivileges: string | number
}

export const COLUMN_STATUS = 'ajax_cache_columnStatus'

/** Whether a module is shown. One that the services don't mention isn't. */
export const isModuleOn = (id: ModuleId) =>
  cache
    .get<ColumnStatus[]>(COLUMN_STATUS)
    ?.some((module) => String(module.ModuleId) === id && String(module.ModulePrivileges) === '0') ?? false
