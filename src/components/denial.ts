import { NO_RIGHT, SIGN_IN_AGAIN, SIGN_IN_FIRST } from '@/core/messages'
import type { Coded } from '@/core/replies'
import { userRoles } from '@/core/roles'
import type { Answer } from '@/runtime/request'
import type { PageWindow } from '@/runtime/window'

const UNKNOWN_CALLER = 401
const FORBIDDEN = 403

/** Shown in place of what the user may not see. Without a sign-in, or as a visitor, they are asked to sign in first. */
export const deniedText = () => (userRoles() === '00' ? SIGN_IN_FIRST : NO_RIGHT)

export const isDenial = (text: string) => [SIGN_IN_FIRST, SIGN_IN_AGAIN, NO_RIGHT].includes(text)

/** The services turn a caller away by the HTTP status or by the state code. */
const codeOf = (answer: Answer<unknown>) =>
  answer.ok ? Number((answer.body as Coded).StateCode) : answer.status

function denialOf(code: unknown) {
  if (code === UNKNOWN_CALLER && deniedText() === NO_RIGHT) return SIGN_IN_AGAIN
  return code === UNKNOWN_CALLER || code === FORBIDDEN ? deniedText() : undefined
}

/** Wraps a page's `load`: after a 401 or 403 the page asks the user to sign in, or says that they lack the right. */
export function tellingDenial<Asked extends unknown[], Page extends { placeholder?: string; toast?: string }>(
  win: PageWindow,
  load: (...asked: Asked) => Promise<Page>,
) {
  return async (...asked: Asked): Promise<Page> => {
    const before = win.lastAnswer
    const page = await load(...asked)
    const answer = win.lastAnswer === before ? undefined : win.lastAnswer
    // A failure has its own status. If the page has read the reply itself, the window's last answer tells.
    const denial = denialOf('status' in page ? page.status : answer && codeOf(answer))
    if (!denial) return page
    if (denial !== NO_RIGHT) return { ...page, placeholder: denial, toast: undefined }
    // When the right is missing, a page may show the service's own reason instead.
    const showsReason =
      answer?.ok && !!page.placeholder && page.placeholder === (answer.body as Coded).StateInfo
    return showsReason ? page : { ...page, placeholder: denial }
  }
}
