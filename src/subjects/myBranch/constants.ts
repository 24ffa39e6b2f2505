/** `RoleIdentity` and `RoleID` of a branch administrator. */
export const ADMINISTRATOR = { RoleIdentity: 'partymgr', RoleID: 6 }

/** `IntPassState` of a floating member. */
export const FLOATING = 100

/** Sent in place of a branch's name when the user has entered none. */
export const NO_INFLOW = '暂无'

export const SETTING = '正在设置，请稍后...'
