import { computed, shallowReactive } from 'vue'
import { MAY_HAVE_ARRIVED, NO_ANSWER, REFUSED, SIGN_IN_AGAIN, failureText } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { type Coded, UNKNOWN_CALLER, codeOf, succeeded } from '@/core/replies'
import { noteChange } from '@/runtime/changes'
import { clearFocus } from '@/runtime/keyboard'
import { type Answer, type Failure, mayHaveArrived } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { lookAgain } from './freshness'
import { beginSending, settleEntries } from './restored'

/** Checked in this order: the first condition that is true stops the action, and its text is shown. */
export type Checks = [stop: unknown, text: string][]

export function passes(win: PageWindow, checks: Checks) {
  const stop = checks.find(([stops]) => stops)
  if (stop) win.toast(stop[1])
  return !stop
}

/** As `win.confirm` takes it. */
export type Question = Parameters<PageWindow['confirm']>

/** Nothing when it has given up and already told the user why. */
type Sent<Body> = Promise<Answer<Body> | undefined>

export interface ActionSteps<Body, Input extends unknown[]> {
  checks?: (...input: NoInfer<Input>) => Checks
  /** Asked after the checks; nothing is sent unless the user agrees. */
  confirm?: Question | ((...input: NoInfer<Input>) => Question | undefined)
  /** Text of the waiting indicator; without it none is shown. */
  waiting?: string
  /** Every action has this or `prepare`. */
  send?: (...input: Input) => Sent<Body>
  /**
   * For a last look, an upload or a question before the send: answers with the function that then sends. Only from
   * there on no lost request is asked again.
   */
  prepare?: (...input: Input) => Promise<(() => Sent<Body>) | undefined>
  done: (reply: Body, ...input: Input) => unknown
  /** When the answer is lost: looks whether what was sent is there all the same, and answers with what tells `done`. */
  arrived?: (...input: Input) => Promise<Body | undefined>
  /** For a service that also refuses under the code of success: the `StateInfo` of its true successes. */
  successInfo?: string
  /** How a refusal or failure is shown: as a toast unless given. */
  failed?: (text: string, reply?: Body) => unknown
  /** Changes nothing on the service, a sign-in for instance: without an answer the user simply tries again. */
  readsOnly?: boolean
  /** One action for all rows of a list: its first input is the row. The rows don't wait for each other. */
  eachRow?: boolean
  /** What the window keeps by `useRestored` goes out with it. Forms say so by themselves. */
  sendsEntries?: boolean
  /** For what must not be sent twice: the page on which the user can see, without an answer, whether it has arrived. */
  lookIn?: string
}

/** Milliseconds that the user waits for `arrived`: they have waited for the answer before. */
const PATIENCE = 8000

/** What was entered is still here when the same person has signed in again. */
async function offerSignIn(win: PageWindow) {
  if (await win.confirm(SIGN_IN_AGAIN, '提示', '马上登录')) win.open('login', { backKeyType: 1 })
}

/** How an upload went. When the sign-in has ended, the user can sign in again at once. */
export function tellUpload(win: PageWindow, outcome: string) {
  if (outcome === SIGN_IN_AGAIN && getUserEntity()) void offerSignIn(win)
  else win.toast(outcome)
}

function runOnce<Input extends unknown[]>(task: (...input: Input) => Promise<unknown>, eachRow = false) {
  const win = useWindow()
  const underWay = shallowReactive(new Set<unknown>())
  const busy = computed(() => underWay.size > 0)
  async function run(...input: Input) {
    const row = eachRow && input[0]
    if (underWay.has(row)) return
    underWay.add(row)
    try {
      await win.stay(() => task(...input))
    } finally {
      underWay.delete(row)
    }
  }
  return { busy, run }
}

/**
 * Runs a task once, however often it is tapped meanwhile, and keeps its window open until the task has ended. For
 * sends that don't fit `useAction`: replies without a state code, chains of requests.
 */
export function useOnce<Input extends unknown[]>(task: (...input: Input) => Promise<unknown>) {
  const win = useWindow()
  return runOnce(async (...input: Input) => {
    const before = win.lastAnswer
    await win.sending(() => task(...input))
    if (win.lastAnswer !== before) noteChange()
  })
}

/** The function that sends, once what comes before it is done. */
export const prepared = async <Body, Input extends unknown[]>(
  { prepare, send }: Pick<ActionSteps<Body, Input>, 'prepare' | 'send'>,
  ...input: Input
) => (prepare ? prepare(...input) : async () => send?.(...input))

/** Runs a tap that sends something: the checks, the question to the user, the request and what follows its reply. */
export function useAction<Body extends Coded, Input extends unknown[] = []>(steps: ActionSteps<Body, Input>) {
  const win = useWindow()
  const {
    confirm,
    waiting,
    lookIn,
    readsOnly,
    successInfo,
    failed = (text: string) => win.toast(text),
  } = steps

  async function foundAfterAll(answer: Answer<Body>, ...input: Input): Promise<Answer<Body>> {
    if (answer.ok || !steps.arrived || !mayHaveArrived(answer)) return answer
    const body = await Promise.race([steps.arrived(...input), win.sleep(PATIENCE)])
    return body ? { ok: true, status: 200, body } : answer
  }

  function tellFailure(failure: Failure) {
    if (readsOnly || !mayHaveArrived(failure)) return failed(failureText())
    if (!lookIn) return failed(MAY_HAVE_ARRIVED)
    return win.alert(`内容可能已经提交。请先到${lookIn}查看，以免重复提交。`, NO_ANSWER)
  }

  return runOnce(async (...input: Input) => {
    if (!passes(win, steps.checks?.(...input) ?? [])) return
    const question = typeof confirm === 'function' ? confirm(...input) : confirm
    if (question && !(await win.confirm(...question))) return
    if (waiting !== undefined) {
      clearFocus()
      win.wait(waiting)
    }
    const send = await prepared(steps, ...input)
    const notSent = send && steps.sendsEntries ? beginSending(win) : undefined
    const sent = send && (await win.sending(send))
    const answer = sent && (await foundAfterAll(sent, ...input))
    win.doneWaiting()
    if (!answer) return
    const reply = answer.ok ? answer.body : undefined
    if (reply && succeeded(reply) && (!successInfo || reply.StateInfo === successInfo)) {
      if (!readsOnly) noteChange()
      if (steps.sendsEntries) settleEntries(win, true)
      return steps.done(reply, ...input)
    }
    if (answer.ok || !mayHaveArrived(answer)) notSent?.()
    else if (steps.sendsEntries) settleEntries(win, false)
    // Not awaited: the action has ended, even while an alert is still open.
    if (codeOf(answer) === UNKNOWN_CALLER && getUserEntity()) {
      steps.failed?.(SIGN_IN_AGAIN, reply)
      void offerSignIn(win)
    } else if (answer.ok) void failed(answer.body.StateInfo || REFUSED, reply)
    else void tellFailure(answer)
    // Others may have been faster, or only the answer is lost.
    if (!readsOnly) lookAgain()
  }, steps.eachRow)
}
