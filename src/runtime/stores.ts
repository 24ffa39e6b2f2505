import { showToast } from './overlays'

// The phone's stores. Each has its own key space, so that the same key never means two things.

const CACHE = 'cache:'

/** Prefixes of the keys whose values can be fetched again. They are deleted first when the store is full. */
export const CACHES = ['filePathCache_', 'ajax_cache_']

/** Whether the browser lets the app store anything: one that is told to block all cookies throws instead. */
export function canStore() {
  try {
    return !!localStorage
  } catch {
    return false
  }
}

const STORE_FULL = '手机存储空间不足，内容未能保存'

/** Keys whose last write found no room. A draft is written at every letter, but the user is told only once. */
const refusedKeys = new Set<string>()

function tryWrite(key: string, value: string) {
  try {
    localStorage.setItem(key, value)
    return true
  } catch {
    return false
  }
}

/** Writes a value. A full store first loses its caches; if that isn't enough, the user is told and the answer is false. */
export function write(key: string, value: string) {
  let written = tryWrite(key, value)
  if (!written) {
    cache.removeByPrefix(CACHES)
    written = tryWrite(key, value)
  }
  if (written) refusedKeys.delete(key)
  else if (!refusedKeys.has(key) && !CACHES.some((prefix) => key.startsWith(CACHE + prefix))) {
    refusedKeys.add(key)
    showToast(STORE_FULL)
  }
  return written
}

/** The keys of a space that begin with the prefix. */
export const keysIn = (space: string, prefix: string) =>
  Object.keys(localStorage).flatMap((key) => (key.startsWith(space + prefix) ? key.slice(space.length) : []))

/** Calls the listener when another tab of the app writes into a space, until the function returned is called. */
const changesIn = (space: string) => (listener: (key: string, before: string, now: string) => void) => {
  const stop = new AbortController()
  const { signal } = stop
  const tell = (key: string | null, before?: string | null, now?: string | null) =>
    key?.startsWith(space) && before !== now && listener(key.slice(space.length), before ?? '', now ?? '')
  addEventListener('storage', ({ key, oldValue, newValue }) => tell(key, oldValue, newValue), { signal })

  // A page in the browser's back/forward cache gets no events, so it compares the store when it returns.
  let atHide: Record<string, string> = {}
  addEventListener('pagehide', ({ persisted }) => persisted && (atHide = { ...localStorage }), { signal })
  addEventListener(
    'pageshow',
    ({ persisted }) => {
      if (!persisted) return
      for (const key of Object.keys({ ...atHide, ...localStorage }))
        tell(key, atHide[key], localStorage.getItem(key))
    },
    { signal },
  )
  return () => stop.abort()
}

const textStore = (space: string) => ({
  /** The stored text; empty when there is none. */
  get: (key: string) => localStorage.getItem(space + key) ?? '',
  set: (key: string, text: string) => write(space + key, text),
  remove: (key: string) => localStorage.removeItem(space + key),
  removeByPrefix: (prefixes: string[]) =>
    prefixes
      .flatMap((prefix) => keysIn(space, prefix))
      .forEach((key) => localStorage.removeItem(space + key)),
  onChangeElsewhere: changesIn(space),
})

/** Records and flags, as text. */
export const local = textStore('local:')

/** The runtime's own store: copies, and facts about this installation. */
export const kept = textStore('kept:')

/** Notes of this tab alone; they outlast a reload. */
export const thisTab = {
  get: (key: string) => sessionStorage.getItem(key) ?? '',
  set: (key: string, text: string) => sessionStorage.setItem(key, text),
}

/** Caches, read marks, drafts and small settings; a value comes back as it was written. */
export const cache = {
  get<T>(key: string): T | undefined {
    const text = localStorage.getItem(CACHE + key)
    if (text === null) return undefined
    try {
      return JSON.parse(text) as T
    } catch {
      return undefined
    }
  },
  set: (key: string, value: unknown) => write(CACHE + key, JSON.stringify(value ?? null)),
  remove: (key: string) => localStorage.removeItem(CACHE + key),
  keys: (prefix: string) => keysIn(CACHE, prefix),
  removeByPrefix(prefixes: string[]) {
    prefixes.flatMap(cache.keys).forEach(cache.remove)
  },
  onChangeElsewhere: changesIn(CACHE),
}
