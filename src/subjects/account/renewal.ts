import { getUserEntity } from '@/core/records'
import { fetchCode } from '@/runtime/pages'

/** By user. */
const underWay = new Map<string | undefined, Promise<boolean>>()

/** Milliseconds. More often isn't asked: a service may count sign-ins, tell the user of each, or end their other phone's. */
const HALF_A_DAY = 12 * 60 * 60_000
const startedAt = Date.now()
/** By user; `-Infinity` when the last sign-in got no answer. */
const signedInAt = new Map<string | undefined, number>()

const present = () => getUserEntity()?.EntityT.Guid

/** The code for it isn't needed to show the first page. */
async function signInAgain(user?: string) {
  const fetched = await fetchCode(() => import('./silentSignIn'))
  const isAnswered = fetched.ok && (await fetched.code.signInSilently())
  signedInAt.set(user, isAnswered ? Date.now() : -Infinity)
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

export const isRenewalDue = (age = HALF_A_DAY) =>
  Math.abs(Date.now() - (signedInAt.get(present()) ?? startedAt)) > age

/** Waits for the sign-in that is under way, if any. One that is due is made now. */
export async function awaitRenewal() {
  if (isRenewalDue() || underWay.has(present())) await renewSignIn()
}
