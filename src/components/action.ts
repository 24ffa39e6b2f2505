import { ref } from 'vue'
import { REFUSED, failureText } from '@/core/messages'
import { type Coded, succeeded } from '@/core/replies'
import { clearFocus } from '@/runtime/keyboard'
import type { Answer } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'

/** In this order; the text of the first that is true is shown and stops what was asked for. */
export type Checks = [stop: unknown, text: string][]

export function passes(win: PageWindow, checks: Checks) {
  const stop = checks.find(([stops]) => stops)
  if (stop) win.toast(stop[1])
  return !stop
}

export interface ActionSteps<Body, Input extends unknown[]> {
  checks?: (...input: NoInfer<Input>) => Checks
  /** Text of the waiting indicator; without it none is shown. */
  waiting?: string
  /** Milliseconds from the tap to the checks. */
  delay?: number
  /** Sends. It may ask a question first, and answers with nothing when the user thought better of it. */
  send: (...input: Input) => Promise<Answer<Body> | undefined>
  done: (reply: Body, ...input: Input) => unknown
  /** How a refusal or failure is shown: as a toast unless given. */
  failed?: (text: string, reply?: Body) => unknown
}

/** A task that doesn't start again before it has ended, however often it is tapped. */
export function useOnce<Input extends unknown[]>(task: (...input: Input) => Promise<unknown>) {
  const busy = ref(false)
  async function run(...input: Input) {
    if (busy.value) return
    busy.value = true
    try {
      await task(...input)
    } finally {
      busy.value = false
    }
  }
  return { busy, run }
}

/** What a tap that sends does: its checks, the request, once, and its outcome. */
export function useAction<Body extends Coded, Input extends unknown[] = []>(steps: ActionSteps<Body, Input>) {
  const win = useWindow()
  const failed = steps.failed ?? ((text: string) => win.toast(text))

  return useOnce(async (...input: Input) => {
    if (steps.delay) {
      clearFocus()
      if (steps.waiting !== undefined) win.wait(steps.waiting)
      await win.sleep(steps.delay)
    }
    if (!passes(win, steps.checks?.(...input) ?? [])) return win.doneWaiting()
    if (steps.waiting !== undefined) win.wait(steps.waiting)
    const answer = await steps.send(...input)
    win.doneWaiting()
    if (!answer) return
    // Nothing is under way any more while an alert tells why.
    if (!answer.ok) return void failed(failureText())
    const reply = answer.body
    if (succeeded(reply)) return steps.done(reply, ...input)
    return void failed(reply.StateInfo || REFUSED, reply)
  })
}
