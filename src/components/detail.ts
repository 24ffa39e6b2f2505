import { type Ref, onBeforeMount, ref } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { useWindow } from '@/runtime/window'
import { type FailedPage, attempt } from './pagedList'

/** What a page's `load` made of a reply. */
export interface Found<Item> {
  item?: Item
  /** In place of the item when there is none. */
  placeholder?: string
  toast?: string
}

/** The one thing that a page shows, or lets the user change in place. `state` is the text for `LoadState` while there is none. */
export function useDetail<Item extends object>(load: () => Promise<Found<Item> | FailedPage>) {
  const win = useWindow()
  const item = ref() as Ref<Item | undefined>
  const state = ref(LOADING)
  let newest = 0

  /** The item stays until the new one is there, and when that can't be loaded. */
  async function refresh() {
    const mine = ++newest
    const found = await attempt(load)
    if (mine !== newest) return
    if ('ok' in found) state.value = found.placeholder ?? failureText()
    else {
      item.value = found.item
      state.value = found.item ? '' : (found.placeholder ?? NO_DATAS)
    }
    if (found.toast) win.toast(found.toast)
  }

  /** Loads something else: the item goes at once. */
  function restart() {
    item.value = undefined
    state.value = LOADING
    return refresh()
  }

  win.on('refreshData', refresh)
  // Not before the page's own set-up is through: the load may use what stands below this call.
  onBeforeMount(refresh)
  return { item, state, refresh, restart }
}
