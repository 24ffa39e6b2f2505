import { computed, inject, shallowReactive } from 'vue'
import { type PageWindow, useWindow, windowKey } from '@/runtime/window'

interface Recovery {
  win: PageWindow
  /** The text that tells of the load's failure; empty while it hasn't failed. */
  failure: () => string
  retry: () => unknown
}

const recoveries = shallowReactive(new Set<Recovery>())

/** Milliseconds: a browser may say that the network is back before requests get through. */
const SETTLING = 1000

addEventListener('online', () =>
  setTimeout(() => {
    for (const { failure, retry } of recoveries) if (failure()) retry()
  }, SETTLING),
)

/** A failed load is tried again when the network is back, and by a button in the `LoadState` that shows its text. */
export function useRecovery(failure: Recovery['failure'], retry: Recovery['retry']) {
  const recovery = { win: useWindow(), failure, retry }
  recoveries.add(recovery)
  recovery.win.whenClosed(() => recoveries.delete(recovery))
}

/** A function that repeats those loads of the window that failed with this text; undefined when there are none. */
export function useRetry(text: () => string) {
  const own = inject(windowKey, undefined)
  return computed(() => {
    const failed = [...recoveries].filter(({ win, failure }) => win === own && text() && failure() === text())
    return failed.length ? () => failed.forEach(({ retry }) => retry()) : undefined
  })
}
