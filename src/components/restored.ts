import { type Ref, onMounted, reactive, watch } from 'vue'
import { TAG_USER_CACHE, getUserEntity } from '@/core/records'
import { claim, claimed } from '@/runtime/claims'
import { copied } from '@/runtime/events'
import { cache, thisTab } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'

type Entries = Record<string, unknown>

interface Kept {
  entries: Entries
  draft?: unknown
  /** When they were sent, if they may have arrived. */
  sentAt?: number
}

interface OfWindow {
  places: string[]
  /** What was sent, as long as nobody knows whether it has arrived: the entries then outlast their window. */
  sent?: string
}

/** Milliseconds for which entries come back that may have arrived: long enough for a weekend. */
const THREE_DAYS = 3 * 24 * 60 * 60_000

const keptOf = new WeakMap<PageWindow, OfWindow>()
const textOf = (kept?: Kept) => JSON.stringify([kept?.entries, kept?.draft])
const storedOf = ({ places }: OfWindow) => places.map((place) => textOf(cache.get<Kept>(place))).join()

const isPast = ({ sentAt }: Kept) => !!sentAt && Math.abs(Date.now() - sentAt) > THREE_DAYS

function noteSent(place: string, sentAt = Date.now()) {
  const kept = cache.get<Kept>(place)
  if (kept) cache.set(place, { ...kept, sentAt } satisfies Kept)
}

/**
 * Phones end a browser in the background, and ask nobody: what was entered by then stands in the form when it is opened
 * again. Once the form is closed or its entries have arrived nothing is kept. As long as nobody knows whether they have,
 * the user can leave the form to look, and finds them in the next one, for three days.
 *
 * The key names the form and what it is for, so that a letter comes back only to whom it was for. Without a key nothing
 * is kept: a form that changes an item begins with the item as it is now. Leave out what is secret.
 *
 * Where a part of the form is stored as a `draft`, the rest comes back only to the draft that it was entered with.
 */
export function useRestored(key: string | undefined, fields: object, draft?: Ref<unknown>) {
  if (!key) return
  const win = useWindow()
  const entries = reactive(fields) as Entries
  let begun = copied(entries)
  // Fields tidy what a form begins with, the phone number of a record for instance.
  onMounted(() => (begun = copied(entries)))
  // What was written signed out, with a name and a phone, isn't for whoever signs in next.
  const places = `${TAG_USER_CACHE}entered_${getUserEntity()?.EntityT.Guid ?? ''}_${key}#`
  const place = places + Math.random().toString(36).slice(2)
  const ofWindow: OfWindow = keptOf.get(win) ?? { places: [] }
  keptOf.set(win, ofWindow)
  ofWindow.places.push(place)
  let isOpen = true

  /** Only what the user has changed: the rest may begin with something else next time. */
  const entered = () =>
    Object.fromEntries(
      Object.entries(entries).filter(
        ([name, value]) => JSON.stringify(value) !== JSON.stringify(begun[name]),
      ),
    )

  function keep() {
    const now: Kept = { entries: entered(), draft: draft?.value }
    if (!isOpen || textOf(now) === textOf(cache.get<Kept>(place))) return
    if (Object.keys(now.entries).length) cache.set(place, now)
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
      if (kept && isPast(kept)) {
        cache.remove(left)
        continue
      }
      if (!kept || kept.draft !== draft?.value || !isOpen || Object.keys(entered()).length) continue
      Object.assign(entries, kept.entries)
      cache.set(place, kept)
      return cache.remove(left)
    }
  }

  claim(place, win)
  void restore()
  watch(() => [entries, draft?.value], keep, { deep: true })
  win.whenClosed(() => {
    isOpen = false
    if (ofWindow.sent) noteSent(place)
    else cache.remove(place)
  })
}

/**
 * Whether nothing is lost when a window is left: its entries have been sent, or come back. What was changed since may not:
 * some forms don't open again once the first entries have arrived.
 */
export function outlasts(win: PageWindow) {
  const kept = keptOf.get(win)
  return !!kept?.sent && kept.sent === storedOf(kept)
}

/**
 * To be called when a window's entries go out: if the phone ends the app before the answer, they may have arrived. Returns
 * what says that they surely haven't.
 */
export function beginSending(win: PageWindow) {
  const places = keptOf.get(win)?.places ?? []
  places.forEach((place) => noteSent(place))
  return () => places.forEach((place) => noteSent(place, 0))
}

/** To be called once a window's entries have been sent, unless they surely haven't arrived. */
export function settleEntries(win: PageWindow, haveArrived: boolean) {
  const kept = keptOf.get(win)
  if (!kept) return
  kept.sent = haveArrived ? undefined : storedOf(kept)
  kept.places.forEach((place) => (haveArrived ? cache.remove(place) : noteSent(place)))
}
