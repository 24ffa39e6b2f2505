import { copied } from '@/runtime/events'
import type { Found } from './detail'
import { type FailedPage, attempt } from './failure'

type Fields = Record<string, unknown>

/** How a form that changes an existing item learns what others have corrected since it was opened. */
export interface Edited<Item, Held> {
  /** Looks the item up again. */
  load: () => Promise<Found<Item> | FailedPage>
  /** What the form holds of it. */
  taken: (item: Item) => Held
  /** Fields that mean nothing apart, as start and end: who changes one keeps all. */
  together?: string[]
  /** The send depends on the item, so it waits as long as the answer takes. */
  waits?: boolean
}

/** Milliseconds that a send waits for the item: on a poor network the user would otherwise wait twice as long. */
const PATIENCE = 10_000

/**
 * Entries that follow what others correct: those that the user hasn't changed become as they are now. `begun` is what
 * they were before any change; a draft stores it.
 */
export function following(entries: object, together: string[] = [], begun: object = copied(entries)) {
  const [own, before] = [entries as Fields, begun as Fields]

  function changed() {
    const names = Object.keys(own).filter(
      (name) => JSON.stringify(own[name]) !== JSON.stringify(before[name]),
    )
    return names.some((name) => together.includes(name)) ? [...names, ...together] : names
  }

  function follow(now: object) {
    const kept = changed()
    for (const [name, value] of Object.entries(now).filter(([name]) => !kept.includes(name))) {
      own[name] = value
      before[name] = copied(value)
    }
  }

  /** What is sent once remains the user's: after a lost answer they may change it back. */
  function keepSent() {
    for (const name of changed()) before[name] = null
  }
  return {
    begun,
    isChanged: () => changed().length > 0,
    /** The fields that the user has changed. */
    changes: () => Object.fromEntries(changed().map((name) => [name, own[name]])),
    follow,
    keepSent,
  }
}

/** The same for a form that can look its item up. `catchUp` is to be awaited just before an edit is sent. */
export function catchingUp<Item>(
  entries: object,
  { load, taken, together, waits }: Edited<Item, object>,
  begun?: object,
) {
  const form = following(entries, together, begun)
  const follow = (item: Item) => form.follow(taken(item))

  /** Answers with the item as it is now. When that can't be learnt, all entries stay as they are. */
  async function catchUp() {
    const late = new Promise<FailedPage>((giveUp) => {
      if (!waits) setTimeout(() => giveUp({ ok: false }), PATIENCE)
    })
    const found = await attempt(async () => {
      const found = await Promise.race([load(), late])
      if ('item' in found && found.item) follow(found.item)
      return found
    })
    form.keepSent()
    return 'item' in found ? found.item : undefined
  }
  return { ...form, follow, catchUp }
}
