import { onBeforeMount, ref } from 'vue'
import { lookAgain, useFreshness } from '@/components/freshness'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { UNKNOWN_CALLER, codeOf, entityOf, isAnswered } from '@/core/replies'
import { isPartyer } from '@/core/roles'
import { updatePartyInfo } from '@/subjects/members/ownRecord'
import { renewSignIn } from './renewal'
import { isVisitor } from './session'

const MINUTE = 60_000

/**
 * By token, until when no refusal leads to a new sign-in: one that was brought by it can't have ended within a minute,
 * and one that was left by it can't be bettered.
 */
const goodUntil = new Map<string | undefined, number>()

/**
 * Updates the signed-in member's stored record. Whoever has left the branch has none, and some services refuse it when
 * the sign-in has ended: a new one tells. False without an answer.
 */
export async function renewMember(wrapped?: boolean) {
  if (!isPartyer()) return true
  const token = getUserEntity()?.Token
  const answer = await updatePartyInfo(wrapped)
  if (!answer || !isAnswered(answer)) return !answer
  if ((answer.ok && entityOf(answer.body)) || codeOf(answer) === UNKNOWN_CALLER) return true
  const isPresent = () => getUserEntity()?.Token === token
  const isGood = Date.now() < (goodUntil.get(token) ?? 0)
  const isHeard = isGood || !isPresent() || (await renewSignIn())
  if (!isPresent()) {
    goodUntil.set(getUserEntity()?.Token, Date.now() + MINUTE)
    // Other pages still show the refusal, or the branch that the user has left.
    lookAgain()
  } else if (isHeard) goodUntil.set(token, Infinity)
  return true
}

/** By user, when a refusal has last led to a new sign-in. */
const lookedAt = new Map<string, number>()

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
