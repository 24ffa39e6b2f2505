import { inTurn } from '@/runtime/inTurn'
import { networkConnected } from '@/runtime/phone'
import { type Answer, mayHaveArrived } from '@/runtime/request'
import { cache } from '@/runtime/stores'
import { parseJson } from './json'
import { getUserEntity } from './records'

/** Sends a letter by the runtime's `request`: one of a window would end with its page. */
type Deliver<Letter> = (letter: Letter, Token: string) => Promise<Answer<unknown>>

interface OutboxOptions {
  /**
   * For a service that would count a letter twice. The letter is taken out before it is sent, and put back only when
   * the service refuses it: if no answer comes, it may have been counted.
   */
  neverTwice?: boolean
}

/**
 * Requests that must arrive, even after a restart. A letter lies under `key` in the cache store from before its first
 * attempt until the service has answered anything. It holds no token: each attempt takes the present one.
 */
export function outbox<Letter extends object>(
  key: `user_cache_${string}`,
  deliver: Deliver<Letter>,
  { neverTwice }: OutboxOptions = {},
) {
  /** The store may also hold a single letter, as JSON text and with a token. */
  function waiting() {
    const stored = cache.get<unknown>(key)
    return [typeof stored === 'string' ? parseJson(stored) : stored]
      .flat()
      .filter((letter) => !!letter && typeof letter === 'object')
      .map((letter) => ({ ...letter, Token: undefined }))
      .map((letter) => JSON.stringify(letter))
  }

  const keep = (letters: string[]) =>
    letters.length
      ? cache.set(
          key,
          letters.map((letter) => JSON.parse(letter)),
        )
      : cache.remove(key)

  /** Sends a letter. True when it needn't be sent again: even an unreadable answer shows that it has arrived. */
  async function attempt(letter: string) {
    const Token = getUserEntity()?.Token
    if (!Token) return false
    const answer = await deliver(JSON.parse(letter), Token)
    if (answer.ok || answer.reason === 'unreadable') return true
    return !!neverTwice && mayHaveArrived(answer)
  }

  const takeOut = (letter: string) => keep(waiting().filter((other) => other !== letter))

  async function attemptOnce(letter: string) {
    const userGuid = () => getUserEntity()?.EntityT.Guid
    const owner = userGuid()
    if (!owner || !networkConnected()) return false
    takeOut(letter)
    if (await attempt(letter)) return true
    if (userGuid() === owner) keep([letter, ...waiting()])
    return false
  }

  /** Another window may have sent the letter meanwhile, or its user has signed out. */
  const sendKept = (letter: string) =>
    inTurn(key, async () => {
      if (!waiting().includes(letter)) return true
      if (neverTwice) return attemptOnce(letter)
      if (!(await attempt(letter))) return false
      takeOut(letter)
      return true
    })

  return {
    /** Tells whether the letter is out of the box; nobody needs to wait for that. */
    post(record: Letter) {
      const letter = JSON.stringify(record)
      // A full store can't keep the letter, but it can still be sent once.
      return keep([...waiting(), letter]) ? sendKept(letter) : attempt(letter)
    },
    /** Takes out what need not arrive any more. */
    takeOut(isGone: (record: Letter) => boolean) {
      keep(waiting().filter((letter) => !isGone(JSON.parse(letter))))
    },
    /** Tries all that are waiting, the oldest first. */
    async resend() {
      for (const letter of waiting()) await sendKept(letter)
    },
  }
}
