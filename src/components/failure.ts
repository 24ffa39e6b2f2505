import { REFUSED } from '@/core/messages'
import { type Coded, isRefusal } from '@/core/replies'
import type { Answer, Reply } from '@/runtime/request'

/** What a page's `load` returns when it brings nothing. A request's failure has this shape too. */
export interface FailedPage {
  ok: false
  placeholder?: string
  toast?: string
  /** The HTTP status or state code. After a 401 or 403 the page says that the user must sign in or lacks the right. */
  status?: number
}

/** Whether a page's `load` has brought nothing. A page that it made of a whole answer may hold that one's `ok: true`. */
export const hasFailed = (page: object): page is FailedPage => 'ok' in page && page.ok === false

/** The failure that an answer tells of: the reason is shown, what stood there stays, and the user can try again. */
export function failureIn(answer: Answer<Coded>): FailedPage | undefined {
  if (!answer.ok) return answer
  if (!isRefusal(answer.body)) return undefined
  const { StateCode, StateInfo = '' } = answer.body
  const reason = StateInfo || REFUSED
  return { ok: false, status: Number(StateCode), placeholder: reason, toast: reason }
}

/** Turns a refusal into a failure. Other answers are left as they are. */
export const unlessRefused = <Body extends Coded>(answer: Answer<Body>) =>
  (failureIn(answer) ?? answer) as Reply<Body> | FailedPage

/** An exception in `load` counts as a failure: otherwise the page would say "loading" for ever. */
export async function attempt<Page>(load: () => Promise<Page | FailedPage>): Promise<Page | FailedPage> {
  try {
    return await load()
  } catch (error) {
    reportError(error)
    return { ok: false }
  }
}
