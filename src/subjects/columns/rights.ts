import { getUserEntity } from '@/core/records'
import { getPartyRoleId, getRUTZRole } from '@/core/roles'
import type { PagePath } from '@/runtime/pages'
import { type PageWindow, useWindow } from '@/runtime/window'
import { lookForBranch } from '@/subjects/account/ownMember'
import { openSignIn } from '@/subjects/account/windows'

/** The lowest roles that are required; 0 requires none. */
export interface LeastRoles {
  PartyRole: number
  RUTZRole: number
}

const reached = ({ PartyRole, RUTZRole }: LeastRoles) => ({
  party: getPartyRoleId() >= PartyRole,
  platform: getRUTZRole() >= RUTZRole,
})

/** When both roles are required, one of them is enough. */
export function mayVisit(least: LeastRoles) {
  const { party, platform } = reached(least)
  return least.PartyRole > 0 && least.RUTZRole > 0 ? party || platform : party && platform
}

/** The search is stricter: it finds only what both roles allow. */
export function mayFind(least: LeastRoles) {
  const { party, platform } = reached(least)
  return party && platform
}

/** Asks users who haven't signed in to do so. All others, visitors too, lack the right. */
export function turnAway(win: PageWindow) {
  if ((getUserEntity()?.EntityT.Roles ?? '00') === '00') return openSignIn(win)
  win.toast('无权限访问该栏目')
  void lookForBranch()
}

/** Opens a page if the user has the required roles, and otherwise says why not. */
export function useOpeningByRole() {
  const win = useWindow()
  return (page: PagePath, RUTZRole = 0, PartyRole = 0) =>
    mayVisit({ RUTZRole, PartyRole }) ? win.openByPath(page) : turnAway(win)
}
