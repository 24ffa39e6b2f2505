import { getSystemUrlEntityList, getUserEntity } from '@/core/records'
import { CLERK_ROLE, getRUTZRole, userRoles } from '@/core/roles'
import { settings } from '@/core/settings'
import { perWindow } from '@/runtime/window'

export const FORMAT = 'json'

/** Clerks use the services of their region; everybody else, administrators too, those for the public. */
export const useAudience = perWindow(() => {
  const { tokens, PROVINCE_REGION_ID } = settings()
  const user = getUserEntity()
  const isStaff = getRUTZRole() === CLERK_ROLE
  const own = isStaff ? getSystemUrlEntityList() : undefined
  return {
    isStaff,
    ROLES: userRoles(user),
    USERTRUENAME: user?.EntityT.TrueName ?? '',
    USERTOKEN: user?.Token ?? '',
    TOKEN: tokens.token,
    V3_TOKEN: tokens.NEWS_API_MORU_TOKEN_V3,
    REGIONID: own?.RegionID ?? PROVINCE_REGION_ID,
    /** Empty if the user's record names no service: requests for staff then fail. */
    HOST: own?.rutzapiurl ?? '',
  }
})
