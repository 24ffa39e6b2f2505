import type { Answer, Caller, Fields, RequestOptions } from '@/runtime/request'
import { getUserEntity, tokensRead } from './records'
import { UNKNOWN_CALLER, codeOf } from './replies'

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

  async function renewed(answer: Answer<unknown>, options: RequestOptions) {
    if (codeOf(answer) !== UNKNOWN_CALLER) return false
    const user = getUserEntity()
    const sent = JSON.stringify([options.query, options.form, options.parts, options.headers, options.json])
    const token = user && ownTokens(user.EntityT.Guid).find((one) => sent.includes(one))
    if (!token) return false
    if (token === user.Token && token !== ended) {
      underWay ??= signInAgain().finally(() => (underWay = undefined))
      const isAnswered = await underWay.catch(reportError)
      if (isAnswered && getUserEntity()?.Token === token) ended = token
    }
    const now = getUserEntity()
    return now?.EntityT.Guid === user.EntityT.Guid && now.Token !== token
  }

  return { known: withPresentToken, renewed }
}
