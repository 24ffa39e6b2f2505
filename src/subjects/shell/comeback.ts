import { lookAgain } from '@/components/freshness'
import { useRecovery } from '@/components/recovery'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { userRoles } from '@/core/roles'
import { wasLongAway } from '@/runtime/changes'
import { useWindow } from '@/runtime/window'
import { LOGIN_BY_SMS, lastPhone } from '@/subjects/account/credential'
import { renewMember } from '@/subjects/account/ownMember'
import { isRenewalDue, renewSignIn } from '@/subjects/account/renewal'

const HOUR = 60 * 60_000
const TIMES_A_DAY = 12

/** Where the user belongs, and what they may do there. */
function standing() {
  const { OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper } = getPartyMemberInfo() ?? {}
  return [userRoles(), OrganizCode, OrganizGloabId, RoleIdentity, IsSecretary, Tollkeeper].join()
}

/**
 * Asks for a member's own record when they come back after a while. That tells of another branch, and renews a sign-in
 * that has ended, as any request does. They are signed in again, as at a start, when it tells something new; and everybody
 * is after half a day, or after an hour if they have signed in by SMS code: only its token renews that, and where it has
 * ended they need a new code. Without an answer it is tried again later.
 */
export function useComeback() {
  const win = useWindow()
  let known = standing()
  let isUnheard = false
  /** When sign-ins by code were renewed after an hour. */
  let early: number[] = []

  async function isCodeAging() {
    early = early.filter((time) => Math.abs(Date.now() - time) < 24 * HOUR)
    return isRenewalDue(HOUR) && early.length < TIMES_A_DAY && !!(await lastPhone(LOGIN_BY_SMS))
  }

  async function catchUp() {
    const before = standing()
    const token = getUserEntity()?.Token
    isUnheard = !isRenewalDue() && !(await win.whileOpen(renewMember(true)))
    const present = getUserEntity()?.Token
    const isNews = standing() !== known && present === token
    const isEarly = !isRenewalDue() && !isNews && (await isCodeAging())
    if (isEarly) early.push(Date.now())
    if (isRenewalDue() || isNews || isEarly) await win.whileOpen(renewSignIn())
    known = standing()
    // What is in sight may have been refused with the former token.
    if (known !== before || getUserEntity()?.Token !== present) lookAgain()
  }

  const isDue = () => isUnheard || isRenewalDue()
  win.onResumed(async () => {
    if (isDue() || wasLongAway() || (await isCodeAging())) void catchUp()
  })
  useRecovery(() => (isDue() ? 'due' : ''), catchUp)
}
