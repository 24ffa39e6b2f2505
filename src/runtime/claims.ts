import type { Owner } from './owner'

// What the app's tabs tell each other of what they have open. Browsers offer this only on https.
const locks = () => navigator.locks as LockManager | undefined

/** Claims a name until the owner closes. The browser ends the claim itself when the phone ends the tab. */
export function claim(name: string, owner: Owner) {
  const ended = new Promise<void>((end) => {
    const release = () => {
      removeEventListener('pagehide', release)
      end()
    }
    // A page that still holds a claim can't be brought back by the browser's own Back.
    addEventListener('pagehide', release)
    owner.whenClosed(release)
  })
  void locks()?.request(name, () => ended)
}

/** The names that are claimed in any tab; nothing where no tab knows of the others. */
export async function claimed() {
  const found = await locks()?.query()
  return found?.held?.map(({ name }) => name)
}
