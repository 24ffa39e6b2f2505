import { lookAgain } from '@/components/freshness'
import { useRecovery } from '@/components/recovery'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { userRoles } from '@/core/roles'
import { wasLongAway } from '@/runtime/changes'
import { local } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { renewMember } from '@/subjects/account/ownMember'
import { isRenewalDue, renewSignIn } from '@/subjects/account/renewal'
import { HAS_LOGOUT } from '@/subjects/account/session'

/** Where the user belongs, and what they may do there. */
function standing() {
  const { OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper } = getPartyMemberInfo() ?? {}
  return [userRoles(), OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper].join()
}

/**
 * Looks at the member's record when they come back after a while: they may have been moved to another branch, and a
 * sign-in that has ended meanwhile is renewed by it, as by any request. They are signed in again, as a start does, when the
 * record tells something new, or when that is due. Without an answer it is tried again later.
 */
export function useComeback() {
  const win = useWindow()
  let known = standing()
  let isUnheard = false

  async function catchUp() {
    // A password that is no longer valid is asked for at the next start. Tried again and again, it could lock the account.
    if (local.get(HAS_LOGOUT) === '1') return
    const before = standing()
    const token = getUserEntity()?.Token
    isUnheard = !isRenewalDue() && !(await win.whileOpen(renewMember(true)))
    const isNews = standing() !== known && getUserEntity()?.Token === token
    if (isRenewalDue() || isNews) await win.whileOpen(renewSignIn())
    known = standing()
    if (known !== before) lookAgain()
  }

  const isDue = () => isUnheard || isRenewalDue()
  win.onResumed(() => {
    if (isDue() || wasLongAway()) void catchUp()
  })
  useRecovery(() => (isDue() ? 'due' : ''), catchUp)
}
