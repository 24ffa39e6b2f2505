import { getUserEntity } from '@/core/records'
import { fetchCode } from '@/runtime/pages'

/** By user. */
const underWay = new Map<string | undefined, Promise<boolean>>()
/** The users whose last sign-in got no answer. */
const unanswered = new Set<string | undefined>()

const present = () => getUserEntity()?.EntityT.Guid

/** The code for it isn't needed to show the first page. */
async function signInAgain(user?: string) {
  const fetched = await fetchCode(() => import('./silentSignIn'))
  const isAnswered = fetched.ok && (await fetched.code.signInSilently())
  if (isAnswered) unanswered.delete(user)
  else unanswered.add(user)
  return isAnswered
}

/**
 * Signs the stored user in again, unseen; false without an answer. Whoever asks meanwhile shares that sign-in: of two,
 * the older token might be kept.
 */
export function renewSignIn() {
  const user = present()
  const signIn = underWay.get(user) ?? signInAgain(user).finally(() => underWay.delete(user))
  underWay.set(user, signIn)
  return signIn
}

export const isRenewalDue = () => unanswered.has(present())

/** Waits for the sign-in that is under way, if any. One that got no answer is tried again. */
export async function awaitRenewal() {
  if (isRenewalDue() || underWay.has(present())) await renewSignIn()
}
