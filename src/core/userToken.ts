import type { Answer, Caller, Fields, RequestOptions } from '@/runtime/request'
import { getUserEntity, tokensRead } from './records'
import { UNKNOWN_CALLER, codeOf } from './replies'

/** Milliseconds in which a new token can't have ended: a service that turns it away would do so with any other. */
const SURELY_GOOD = 60_000

/** The tokens that the signed-in user has had since the start, the present one included. */
const ownTokens = (guid: string) =>
  [...tokensRead].filter(([, owner]) => owner === guid).map(([token]) => token)

/** The request with the present token in place of an earlier one of the same user. */
function withPresentToken(options: RequestOptions): RequestOptions {
  const user = getUserEntity()
  const former = user ? ownTokens(user.EntityT.Guid).filter((token) => token !== user.Token) : []
  if (!user || !former.length) return options
  const present = <Value>(value: Value) => (former.includes(value as string) ? (user.Token as Value) : value)
  const presentIn = <All extends RequestOptions['parts']>(fields: All) =>
    fields &&
    (Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, present(value)])) as All)
  const { query, form, parts, headers, json } = options
  return {
    ...options,
    query: presentIn(query) as Fields | undefined,
    form: presentIn(form) as Fields | undefined,
    parts: presentIn(parts),
    headers: presentIn(headers) as Fields | undefined,
    json: json && JSON.parse(JSON.stringify(json), (_name, value: unknown) => present(value)),
  }
}

/**
 * Lets requests carry the present token, whichever their window has read. When a service doesn't know it any more, the
 * user is signed in again by `signInAgain`, and the request is repeated. If that is refused it isn't tried again; it
 * answers with false when it got no answer.
 */
export function userCaller(signInAgain: () => Promise<boolean>): Caller {
  /** The token in whose place the user gets no other. */
  let ended = ''
  let underWay: Promise<boolean> | undefined
  let renewedAt = -Infinity

  async function renewed(answer: Answer<unknown>, options: RequestOptions) {
    if (codeOf(answer) !== UNKNOWN_CALLER) return false
    const user = getUserEntity()
    const sent = JSON.stringify([options.query, options.form, options.parts, options.headers, options.json])
    const token = user && ownTokens(user.EntityT.Guid).find((one) => sent.includes(one))
    if (!token) return false
    const isNew = Math.abs(Date.now() - renewedAt) < SURELY_GOOD
    if (token === user.Token && token !== ended && !isNew) {
      underWay ??= signInAgain().finally(() => (underWay = undefined))
      const isAnswered = await underWay.catch(reportError)
      if (getUserEntity()?.Token !== token) renewedAt = Date.now()
      else if (isAnswered) ended = token
    }
    const now = getUserEntity()
    return now?.EntityT.Guid === user.EntityT.Guid && now.Token !== token
  }

  return { known: withPresentToken, renewed }
}
