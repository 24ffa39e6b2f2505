// The phones of the sandbox's people; `signIn` takes one.

export const REGISTERED = '13800000004'
export const CLERK = '13800000002'
/** The administrator of the service platform. */
export const PLATFORM_ADMINISTRATOR = '13800000003'
export const MEMBER = '13800000001'
export const ADMINISTRATOR = '13800000005'
/** The administrator of the committee above, in the same branch. */
export const COMMITTEE = '13800000008'
export const COLLECTOR = '13800000007'
/** A member of a branch of the group company. */
export const GROUP_MEMBER = '13800000009'
export const GROUP_ADMINISTRATOR = '13800000010'
/** A member of a branch without an administrator. */
export const TEACHER = '13800000011'
/** A member who signs in by SMS code. */
export const WITHOUT_PASSWORD = '13800000012'
export const VISITOR = '13900000001'
export const SECRETARY = '13800000006'
/** Administrator and secretary of another branch, which has no collection account. */
export const OTHER_SECRETARY = '13800000013'
/** Three months behind with the dues, with a bound card. */
export const DEBTOR = '13800000014'
