import { type Ref, reactive, watch } from 'vue'
import { TAG_USER_CACHE, getUserEntity } from '@/core/records'
import { claim, claimed } from '@/runtime/claims'
import { copied } from '@/runtime/events'
import { cache, thisTab } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'

type Entries = Record<string, unknown>

interface Kept {
  entries: Entries
  draft?: unknown
}

/** Notes that the entries are being sent. Returns what takes that back. */
type HandOver = () => () => void

const handOvers = new WeakMap<PageWindow, HandOver[]>()

/**
 * Phones end a browser in the background, and ask nobody: what was entered by then stands in the form when it is opened
 * again. Once the form is closed or sent nothing is kept, nor what may have arrived.
 *
 * The key names the form and what it is for, so that a letter comes back only to whom it was for. Without a key nothing
 * is kept: a form that changes an item begins with the item as it is now. Leave out what is secret.
 *
 * Where a part of the form is stored as a `draft`, the rest comes back only to the draft that it was entered with, and as
 * long as that does: until an answer tells that it was sent.
 */
export function useRestored(key: string | undefined, fields: object, draft?: Ref<unknown>) {
  if (!key) return
  const win = useWindow()
  const entries = reactive(fields) as Entries
  const begun = copied(entries)
  // What was written signed out, with a name and a phone, isn't for whoever signs in next.
  const places = `${TAG_USER_CACHE}entered_${getUserEntity()?.EntityT.Guid ?? ''}_${key}#`
  const place = places + Math.random().toString(36).slice(2)
  let handedOver = ''
  let isOpen = true

  /** Only what the user has changed: the rest may begin with something else next time. */
  const entered = () =>
    Object.fromEntries(
      Object.entries(entries).filter(
        ([name, value]) => JSON.stringify(value) !== JSON.stringify(begun[name]),
      ),
    )

  function keep() {
    const now = entered()
    const text = JSON.stringify(now)
    if (isOpen && text !== '{}' && text !== handedOver)
      cache.set(place, { entries: now, draft: draft?.value } satisfies Kept)
    else cache.remove(place)
  }

  /** Takes over what an ended form has left. One that is still open in another tab keeps its own. */
  async function restore() {
    const own = thisTab.get(places)
    thisTab.set(places, place)
    const open = await claimed()
    for (const left of cache.keys(places)) {
      const isEnded = open ? !open.includes(left) : left === own
      const kept = isEnded && cache.get<Kept>(left)
      if (!kept || kept.draft !== draft?.value || !isOpen || Object.keys(entered()).length) continue
      Object.assign(entries, kept.entries)
      keep()
      return cache.remove(left)
    }
  }

  claim(place, win)
  void restore()
  watch(() => [entries, draft?.value], keep, { deep: true })
  win.whenClosed(() => {
    isOpen = false
    keep()
  })
  if (draft) return
  const handOver = () => {
    const before = handedOver
    handedOver = JSON.stringify(entered())
    keep()
    return () => {
      handedOver = before
      keep()
    }
  }
  handOvers.set(win, [...(handOvers.get(win) ?? []), handOver])
}

/**
 * To be called just before the request that takes a window's entries along: they may arrive, so they don't come back.
 * Returns what keeps them again, for a refusal and for what never left the phone.
 */
export function handOverEntries(win: PageWindow) {
  const undo = (handOvers.get(win) ?? []).map((handOver) => handOver())
  return () => undo.forEach((each) => each())
}
