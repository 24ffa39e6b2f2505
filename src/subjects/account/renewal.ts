import { getUserEntity } from '@/core/records'

/** By user. */
const underWay = new Map<string | undefined, Promise<boolean>>()

/**
 * Signs the stored user in again, unseen; false without an answer. Whoever asks meanwhile shares that sign-in: of two,
 * the older token might be kept. The code for it isn't needed to show the first page.
 */
export function renewSignIn() {
  const user = getUserEntity()?.EntityT.Guid
  const signIn =
    underWay.get(user) ??
    import('./silentSignIn')
      .then(
        ({ signInSilently }) => signInSilently(),
        () => false,
      )
      .finally(() => underWay.delete(user))
  underWay.set(user, signIn)
  return signIn
}
