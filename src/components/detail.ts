import { type Ref, onBeforeMount, ref } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { type EntityReply, type StateReply, entityOf } from '@/core/replies'
import { noteChange } from '@/runtime/changes'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { tellingReason } from './denial'
import { type FailedPage, attempt, failureIn, hasFailed } from './failure'
import { useFreshness } from './freshness'
import { pageOf } from './pagedList'
import { useRecovery } from './recovery'
import { hasUnsaved } from './unsaved'

/** What a page's `load` made of a reply. */
export interface Found<Item> {
  item?: Item
  /** In place of the item when there is none. */
  placeholder?: string
  toast?: string
}

/** The usual reading of a reply: its record, if there is one. A refusal is a failure. */
export const itemOf = <Item>(answer: Answer<EntityReply<Item>>): Found<Item> | FailedPage =>
  failureIn(answer) ?? { item: answer.ok ? entityOf(answer.body) : undefined }

/** The same for what must exist: a reply without it is a failure, and can be tried again. */
export function requiredItemOf<Item>(answer: Answer<EntityReply<Item>>): Found<Item> | FailedPage {
  const found = itemOf(answer)
  return hasFailed(found) || found.item ? found : { ok: false }
}

/**
 * The one thing that a page shows, or lets the user change in place. `state` is the text for `LoadState` while there is
 * none. It loads again when it comes back into sight and something may have changed, but never over unsaved entries.
 * With `stays` the user is working with it, so it never loads again by itself.
 */
export function useDetail<Item extends object>(
  load: () => Promise<Found<Item> | FailedPage>,
  { stays = false } = {},
) {
  const win = useWindow()
  const item = ref() as Ref<Item | undefined>
  const state = ref(LOADING)
  const failure = ref('')
  let newest = 0
  let latest = Promise.resolve(false)
  let isMissing = false

  const ask = tellingReason(win, load)
  const isChanged = () => !!item.value && (stays || hasUnsaved(win))
  const loads = useFreshness(
    renew,
    () => !isChanged(),
    () => !!failure.value,
  )

  /** A load that nobody has asked for: the user may have begun to change the item by the time its answer comes. */
  function renew() {
    return refresh(isChanged)
  }

  /** The old item stays until the new one is there, also when the load fails. True when it is as it is now. */
  const refresh = (isUnwanted?: () => boolean) => (latest = loadAgain(isUnwanted))

  async function loadAgain(isUnwanted = () => false) {
    const thisLoad = ++newest
    loads()
    if (failure.value && !item.value) state.value = LOADING
    failure.value = ''
    const found = await attempt(ask)
    // A later load has taken over, once an unseen sign-in has ended for instance: its answer counts.
    if (thisLoad !== newest) return latest
    if (isUnwanted()) return false
    // The list that has led to something that isn't there is old.
    if (!isMissing && (hasFailed(found) ? found.toast : !found.item && found.placeholder)) {
      isMissing = true
      noteChange()
    }
    if (hasFailed(found)) {
      state.value = failure.value = found.placeholder || failureText()
      // The user could take the old item for the current one.
      if (item.value && !found.toast) win.remark(failure.value)
    } else {
      item.value = found.item
      state.value = found.item ? '' : (found.placeholder ?? NO_DATAS)
    }
    // No toast for a text that already stands in place of the item.
    if (found.toast && (item.value || found.toast !== state.value)) win.remark(found.toast)
    return !failure.value
  }

  /** Loads something else: the old item is removed at once. */
  function restart() {
    item.value = undefined
    state.value = LOADING
    return refresh()
  }

  /** For a form that changes the item: as it is now, or nothing when that can't be learnt. The user is told why. */
  async function current() {
    win.wait()
    const isCurrent = await refresh()
    win.doneWaiting()
    return isCurrent ? item.value : undefined
  }

  win.on('refreshData', () => refresh())
  useRecovery(() => failure.value, renew)
  // Once the page's whole `setup` has run: `load` may use constants that are declared after this call.
  onBeforeMount(renew)
  return { item, state, refresh: () => refresh(), restart, current }
}

/** Rows without further pages, for a chooser or a block of a page. `item` is undefined when there are none. */
export const useRows = <Row>(load: () => Promise<Answer<StateReply<unknown, Row>>>, none = NO_DATAS) =>
  useDetail(async () => {
    const page = pageOf(await load())
    if (hasFailed(page)) return { ...page, toast: undefined }
    return page.rows.length ? { item: page.rows } : { placeholder: none }
  })
