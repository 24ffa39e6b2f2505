import { fetchCode } from '@/runtime/pages'

/** Signs the stored user in again, unseen; false without an answer. The code for it isn't needed to show the first page. */
export async function renewSignIn() {
  const fetched = await fetchCode(() => import('./silentSignIn'))
  return fetched.ok && fetched.code.signInSilently()
}
