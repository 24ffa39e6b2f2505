import { NO_RIGHT, SIGN_IN_AGAIN, SIGN_IN_FIRST } from '@/core/messages'
import { type Coded, UNKNOWN_CALLER, codeOf } from '@/core/replies'
import { userRoles } from '@/core/roles'
import type { Answer } from '@/runtime/request'
import type { PageWindow } from '@/runtime/window'
import { type FailedPage, failureIn, hasFailed } from './failure'

const FORBIDDEN = 403

/** Shown in place of what the user may not see. Without a sign-in, or as a visitor, they are asked to sign in first. */
export const deniedText = () => (userRoles() === '00' ? SIGN_IN_FIRST : NO_RIGHT)

export const isDenial = (text: string) => [SIGN_IN_FIRST, SIGN_IN_AGAIN, NO_RIGHT].includes(text)

/** What a service's code means for the user, if it turns them away. */
export function denialOf(code: unknown) {
  if (code === UNKNOWN_CALLER && deniedText() === NO_RIGHT) return SIGN_IN_AGAIN
  return code === UNKNOWN_CALLER || code === FORBIDDEN ? deniedText() : undefined
}

/** What a page's `load` may return, as far as it matters here. */
interface Loaded {
  rows?: object[]
  item?: unknown
  placeholder?: string
  toast?: string
}

const isEmpty = ({ rows, item }: Loaded) => (rows ? !rows.length : !item)

/** Wraps a page's `load`, so that a page says why it shows nothing, also where it reads the replies itself. */
export function tellingReason<Asked extends unknown[], Page extends Loaded>(
  win: PageWindow,
  load: (...asked: Asked) => Promise<Page | FailedPage>,
) {
  return async (...asked: Asked): Promise<Page | FailedPage> => {
    const before = win.lastAnswer as Answer<Coded> | undefined
    const page = await load(...asked)
    const answer = win.lastAnswer === before ? undefined : (win.lastAnswer as Answer<Coded>)
    // A failure has its own status. If the page has read the reply itself, the window's last answer tells.
    const denial = denialOf('status' in page ? page.status : answer && codeOf(answer))
    if (!denial) return (answer && hiddenFailure(page, answer)) ?? page
    if (denial !== NO_RIGHT) return { ...page, placeholder: denial, toast: undefined }
    // When the right is missing, a page that reads the reply itself may show the service's own reason instead.
    const showsReason =
      !hasFailed(page) && answer?.ok && !!page.placeholder && page.placeholder === answer.body.StateInfo
    return showsReason ? page : { ...page, placeholder: denial }
  }
}

/** The failure behind a page that would say "nothing here", although the service has refused or hasn't answered. */
function hiddenFailure(page: Loaded | FailedPage, answer: Answer<Coded>) {
  if (hasFailed(page) || !isEmpty(page) || page.placeholder) return undefined
  // Other envelopes than the services' usual ones tell nothing here.
  return answer.ok && answer.body.StateCode === undefined ? undefined : failureIn(answer)
}
