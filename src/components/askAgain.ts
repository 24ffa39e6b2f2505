import type { PageWindow } from '@/runtime/window'

/** Milliseconds after which a request that a poor network has lost goes out again. */
const SOON = 1000

/** The answer, or a second one when the connection has broken: to be used only for what the service may be asked twice. */
export async function askingAgain<Result>(
  win: PageWindow,
  ask: () => Promise<Result>,
  isMissing: (result: Result) => boolean,
): Promise<Result> {
  const before = win.lostAnswers
  const result = await ask()
  if (!isMissing(result) || win.lostAnswers === before) return result
  await win.sleep(SOON)
  return ask()
}
