import { lookAgain } from '@/components/freshness'
import { useRecovery } from '@/components/recovery'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { userRoles } from '@/core/roles'
import { wasLongAway } from '@/runtime/changes'
import { useWindow } from '@/runtime/window'
import { renewMember } from '@/subjects/account/ownMember'
import { isRenewalDue, renewSignIn } from '@/subjects/account/renewal'

/** Where the user belongs, and what they may do there. */
function standing() {
  const { OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper } = getPartyMemberInfo() ?? {}
  return [userRoles(), OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper].join()
}

/**
 * Asks for a member's own record when they come back after a while. That tells of another branch, and renews a sign-in
 * that has ended, as any request does. They are signed in again, as at a start, when it tells something new; and everybody
 * is after half a day. Without an answer it is tried again later.
 */
export function useComeback() {
  const win = useWindow()
  let known = standing()
  let isUnheard = false

  async function catchUp() {
    const before = standing()
    const token = getUserEntity()?.Token
    isUnheard = !isRenewalDue() && !(await win.whileOpen(renewMember(true)))
    const present = getUserEntity()?.Token
    const isNews = standing() !== known && present === token
    if (isRenewalDue() || isNews) await win.whileOpen(renewSignIn())
    known = standing()
    // What is in sight may have been refused with the former token.
    if (known !== before || getUserEntity()?.Token !== present) lookAgain()
  }

  const isDue = () => isUnheard || isRenewalDue()
  win.onResumed(() => {
    if (isDue() || wasLongAway()) void catchUp()
  })
  useRecovery(() => (isDue() ? 'due' : ''), catchUp)
}
