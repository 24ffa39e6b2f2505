import { getUserEntity } from '@/core/records'
import { fetchCode } from '@/runtime/pages'

/** By user. */
const underWay = new Map<string | undefined, Promise<boolean>>()

/** The code for it isn't needed to show the first page. */
async function signInAgain() {
  const fetched = await fetchCode(() => import('./silentSignIn'))
  return fetched.ok && fetched.code.signInSilently()
}

/**
 * Signs the stored user in again, unseen; false without an answer. Whoever asks meanwhile shares that sign-in: of two,
 * the older token might be kept.
 */
export function renewSignIn() {
  const user = getUserEntity()?.EntityT.Guid
  const signIn = underWay.get(user) ?? signInAgain().finally(() => underWay.delete(user))
  underWay.set(user, signIn)
  return signIn
}
