/** `RoleIdentity` and `RoleID` of a branch administrator. */
export const ADMINISTRATOR = { RoleIdentity: 'partymgr', RoleID: 6 }

/** `IntPassState` of a floating member. */
export const FLOATING = 100

/** Stands for the name of an inflow branch that nobody gave. */
export const NO_INFLOW = '暂无'

export const SETTING = '正在设置，请稍后...'
