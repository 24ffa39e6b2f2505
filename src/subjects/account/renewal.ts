/** Signs the stored user in again, unseen. The code for it isn't needed to show the first page. */
export const renewSignIn = () =>
  import('./silentSignIn').then(
    ({ signInSilently }) => signInSilently(),
    () => {},
  )
