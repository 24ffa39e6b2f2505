import { lookAgain } from '@/components/freshness'
import { useRecovery } from '@/components/recovery'
import { getPartyMemberInfo } from '@/core/records'
import { userRoles } from '@/core/roles'
import { wasLongAway } from '@/runtime/changes'
import { local } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { isRenewalDue, renewSignIn } from '@/subjects/account/renewal'
import { HAS_LOGOUT } from '@/subjects/account/session'

/** Where the user belongs, and what they may do there. */
function standing() {
  const { OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper } = getPartyMemberInfo() ?? {}
  return [userRoles(), OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper].join()
}

/**
 * Signs the user in again when they come back after a while, as a start does: the sign-in may have ended meanwhile, or
 * they were moved to another branch. Without an answer it is tried again later.
 */
export function useComeback() {
  const win = useWindow()

  async function signInAgain() {
    // A password that is no longer valid is asked for at the next start. Tried again and again, it could lock the account.
    if (local.get(HAS_LOGOUT) === '1') return
    const before = standing()
    await win.whileOpen(renewSignIn())
    if (standing() !== before) lookAgain()
  }

  win.onResumed(() => {
    if (isRenewalDue() || wasLongAway()) void signInAgain()
  })
  useRecovery(() => (isRenewalDue() ? 'due' : ''), signInAgain)
}
