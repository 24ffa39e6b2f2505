import { fromBase64, toBase64 } from './bytes'
import { openStore } from './database'
import { keysIn, write } from './stores'

// Secrets at rest: the ciphertext lies in local storage, the key in the browser's key store, where no script can
// read it out. A lost key, or a browser without cryptography, reads as "nothing stored".

const SPACE = 'secret:'

const inStore = openStore('credentials', 'keys')

/** The newest write under way for each name: one that was overtaken, or removed meanwhile, stores nothing. */
const writing = new Map<string, symbol>()

const storedKey = () => inStore<CryptoKey | undefined>('readonly', (keys) => keys.get('key'))

async function protectedKey() {
  const known = await storedKey()
  if (known) return known
  const usages: KeyUsage[] = ['encrypt', 'decrypt']
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, usages)
  // Of two that are made side by side the first holds.
  await inStore('readwrite', (keys) => keys.add(made, 'key')).catch(() => undefined)
  return (await storedKey()) ?? Promise.reject(new Error('The key store keeps nothing'))
}

async function seal(value: unknown) {
  const iv = crypto.getRandomValues(new Uint8Array(12))
  const plain = new TextEncoder().encode(JSON.stringify(value))
  const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await protectedKey(), plain)
  return toBase64(new Uint8Array([...iv, ...new Uint8Array(sealed)]))
}

export const credentials = {
  async get<T>(name: string): Promise<T | undefined> {
    const stored = localStorage.getItem(SPACE + name)
    if (!stored) return undefined
    try {
      const sealed = fromBase64(stored)
      const opened = await crypto.subtle.decrypt(
        { name: 'AES-GCM', iv: sealed.slice(0, 12) },
        await protectedKey(),
        sealed.slice(12),
      )
      return JSON.parse(new TextDecoder().decode(opened)) as T
    } catch {
      return undefined
    }
  },

  /** False when this browser can't protect it: then nothing is stored. */
  async set(name: string, value: unknown) {
    const mine = Symbol()
    writing.set(name, mine)
    const sealed = await seal(value).catch(() => '')
    if (writing.get(name) !== mine) return !!sealed
    if (sealed && write(SPACE + name, sealed)) return true
    credentials.remove(name)
    return false
  },

  remove(name: string) {
    writing.delete(name)
    localStorage.removeItem(SPACE + name)
  },

  removeByPrefix(prefix: string) {
    for (const name of [...writing.keys(), ...keysIn(SPACE, prefix)])
      if (name.startsWith(prefix)) credentials.remove(name)
  },
}
