import { parseAddress } from './address'

/** Whether an address's server answers in time. Only its root is asked: the address itself may trigger something or hold a token. */
export function hostAnswers(address: string, patience = 15_000) {
  const asked = fetch(`${parseAddress(address)?.origin}/`, {
    method: 'HEAD',
    mode: 'no-cors',
    credentials: 'omit',
    cache: 'no-store',
  })
  return new Promise<boolean>((answer) => {
    const late = setTimeout(answer, patience, false)
    void asked
      .then(
        () => answer(true),
        () => answer(false),
      )
      .finally(() => clearTimeout(late))
  })
}
