import { getUserEntity } from '@/core/records'
import { getPartyRoleId, getRUTZRole } from '@/core/roles'
import type { PagePath } from '@/runtime/pages'
import { type PageWindow, useWindow } from '@/runtime/window'
import { openSignIn } from '@/subjects/account/windows'

/** The least roles that something asks for; 0 asks for none. */
export interface LeastRoles {
  PartyRole: number
  RUTZRole: number
}

const reached = ({ PartyRole, RUTZRole }: LeastRoles) => ({
  party: getPartyRoleId() >= PartyRole,
  platform: getRUTZRole() >= RUTZRole,
})

/** Where both roles are asked for, either will do. */
export function mayVisit(least: LeastRoles) {
  const { party, platform } = reached(least)
  return least.PartyRole > 0 && least.RUTZRole > 0 ? party || platform : party && platform
}

/** The search is stricter: it finds only what both roles allow. */
export function mayFind(least: LeastRoles) {
  const { party, platform } = reached(least)
  return party && platform
}

/** A visitor has signed in and lacks the right; whoever hasn't may have it. */
export function turnAway(win: PageWindow) {
  if ((getUserEntity()?.EntityT.Roles ?? '00') === '00') openSignIn(win)
  else win.toast('无权限访问该栏目')
}

/** Opens a page for those who have the least roles given, and turns the others away. */
export function useOpeningByRole() {
  const win = useWindow()
  return (page: PagePath, RUTZRole = 0, PartyRole = 0) =>
    mayVisit({ RUTZRole, PartyRole }) ? win.openByPath(page) : turnAway(win)
}
