// The phone's stores. Each has its own key space, so that the same key never means two things.

/** A full store refuses the write; the caller may go on without it. */
function write(key: string, value: string) {
  try {
    localStorage.setItem(key, value)
    return true
  } catch {
    return false
  }
}

const textStore = (space: string) => ({
  /** The stored text; empty when there is none. */
  get: (key: string) => localStorage.getItem(space + key) ?? '',
  set: (key: string, text: string) => write(space + key, text),
  remove: (key: string) => localStorage.removeItem(space + key),
})

/** Records and flags, as text. */
export const local = textStore('local:')

/** The runtime's own store: copies, and facts about this installation. */
export const kept = textStore('kept:')

const CACHE = 'cache:'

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
  removeByPrefix(prefixes: string[]) {
    for (const key of Object.keys(localStorage))
      if (prefixes.some((prefix) => key.startsWith(CACHE + prefix))) localStorage.removeItem(key)
  },
}
