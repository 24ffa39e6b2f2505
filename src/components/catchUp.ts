import { copied } from '@/runtime/events'
import type { Found } from './detail'
import { type FailedPage, attempt, hasFailed } from './failure'

/** How a form that changes an existing item learns what others have corrected since it was opened. */
export interface Edited<Item, Held> {
  /** Looks the item up again. */
  load: () => Promise<Found<Item> | FailedPage>
  /** What the form holds of it. */
  taken: (item: Item) => Held
  /** Fields that mean nothing apart, as start and end: who changes one keeps all. */
  together?: string[]
}

/** Milliseconds that a send waits for the item: on a poor network the user would otherwise wait twice as long. */
const PATIENCE = 10_000

/**
 * Returns what is to be awaited just before an edit is sent: the entries that the user hasn't changed become as they
 * are now. When that can't be learnt, all stay as they are.
 */
export function catchingUp<Item>(
  entries: Record<string, unknown>,
  { load, taken, together = [] }: Edited<Item, object>,
) {
  const begun = copied(entries)
  const changed = new Set<string>()
  const isChanged = (name: string) => JSON.stringify(entries[name]) !== JSON.stringify(begun[name])

  return async () => {
    // What was sent once remains the user's: after a lost answer they may change it back.
    for (const name of Object.keys(entries).filter(isChanged)) changed.add(name)
    if (together.some((name) => changed.has(name))) together.forEach((name) => changed.add(name))
    const now = await attempt(async () => {
      const late = new Promise<FailedPage>((giveUp) => setTimeout(() => giveUp({ ok: false }), PATIENCE))
      const found = await Promise.race([load(), late])
      return 'item' in found && found.item ? taken(found.item) : { ok: false }
    })
    if (hasFailed(now)) return
    for (const [name, value] of Object.entries(now).filter(([name]) => !changed.has(name))) {
      entries[name] = value
      begun[name] = copied(value)
    }
  }
}
