import { onScopeDispose } from 'vue'
import { changes, noteChange } from '@/runtime/changes'
import { useWindow } from '@/runtime/window'

const looks = new Set<() => void>()

/**
 * Loads what a window shows again, quietly, when it comes back into sight and something may have changed since it last
 * loaded, or that load has failed. Returns a function to be called whenever it loads. `mayLoad` says no while the user
 * is changing it.
 */
export function useFreshness(load: () => unknown, mayLoad = () => true, hasFailed = () => false) {
  const win = useWindow()
  let known: number | undefined
  const look = () => {
    const isOld = known !== undefined && (known !== changes() || hasFailed())
    if (isOld && win.isInSight() && mayLoad()) load()
  }
  looks.add(look)
  onScopeDispose(() => looks.delete(look))
  async function lookSoon() {
    // A window that closes may fire an event that loads this one: that is delivered first.
    for (let turn = 0; turn < 2; turn++) await undefined
    if (looks.has(look)) look()
  }
  win.onShown(lookSoon)
  win.onResumed(lookSoon)
  return () => void (known = changes())
}

/** After a send that was refused, or whose answer was lost: what is in sight may be out of date already. */
export function lookAgain() {
  noteChange()
  looks.forEach((look) => look())
}
