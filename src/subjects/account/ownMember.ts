import { onBeforeMount, ref } from 'vue'
import { lookAgain, useFreshness } from '@/components/freshness'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { UNKNOWN_CALLER, codeOf, entityOf, isAnswered } from '@/core/replies'
import { isPartyer } from '@/core/roles'
import { updatePartyInfo } from '@/subjects/members/ownRecord'
import { renewSignIn } from './renewal'
import { isVisitor } from './session'

/** Tokens of members without a record to whom a new sign-in has brought nothing else: they aren't signed in again for that. */
const inVain = new Set<string | undefined>()

/**
 * Updates the signed-in member's stored record. Whoever has left the branch has none: a new sign-in tells their roles.
 * False without an answer.
 */
export async function renewMember(wrapped?: boolean) {
  if (!isPartyer()) return true
  const answer = await updatePartyInfo(wrapped)
  if (!answer?.ok || entityOf(answer.body) || codeOf(answer) === UNKNOWN_CALLER)
    return !answer || isAnswered(answer)
  const token = getUserEntity()?.Token
  if (inVain.has(token)) return true
  if ((await renewSignIn()) && getUserEntity()?.Token === token) inVain.add(token)
  // Other pages still show the branch that the user has left.
  if (!isPartyer()) lookAgain()
  return true
}

/** By user, when a refusal has last led to a new sign-in. */
const lookedAt = new Map<string, number>()

const MINUTE = 60_000

/**
 * To be called when somebody is turned away for want of a branch: one may have taken them in since the last sign-in.
 * Then what they tap next opens.
 */
export async function lookForBranch() {
  const user = getUserEntity()
  if (!user || isVisitor(user)) return
  const { Guid } = user.EntityT
  if (Math.abs(Date.now() - (lookedAt.get(Guid) ?? 0)) < MINUTE) return
  lookedAt.set(Guid, Date.now())
  await renewSignIn()
  if (isPartyer()) lookAgain()
}

/** The signed-in member's record: the stored one at once, and soon, as well as after each change, the service's own. */
export function useOwnMember() {
  const member = ref(getPartyMemberInfo())
  const loads = useFreshness(renew)

  async function renew() {
    loads()
    await renewMember(true)
    member.value = getPartyMemberInfo()
  }

  onBeforeMount(renew)
  return member
}
