/** Signs the stored user in again, unseen; false without an answer. The code for it isn't needed to show the first page. */
export const renewSignIn = () =>
  import('./silentSignIn').then(
    ({ signInSilently }) => signInSilently(),
    () => false,
  )
