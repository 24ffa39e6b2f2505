import { parseAddress } from './address'

const PATIENCE = 15_000

/** Whether an address's server answers. Only its root is asked: the address itself may trigger something or hold a token. */
export function hostAnswers(address: string) {
  const asked = fetch(`${parseAddress(address)?.origin}/`, {
    method: 'HEAD',
    mode: 'no-cors',
    credentials: 'omit',
    cache: 'no-store',
  })
  return new Promise<boolean>((answer) => {
    const late = setTimeout(answer, PATIENCE, false)
    void asked
      .then(
        () => answer(true),
        () => answer(false),
      )
      .finally(() => clearTimeout(late))
  })
}
