import { fromBase64, toBase64 } from './bytes'
import { openStore } from './database'
import { keysIn, write } from './stores'

// Stores secrets encrypted: the ciphertext in local storage, the key in a database as one that no script can read out.
// When the key is lost, or the browser has no cryptography, nothing counts as stored.

const SPACE = 'secret:'

const inStore = openStore('credentials', 'keys')

/** The latest `set` under way for each name. One that ends after a later `set` or a removal must store nothing. */
const writing = new Map<string, symbol>()

/** The key as it was last read: Safari can lose its databases while the app is in the background. */
let lastRead: CryptoKey | undefined

async function storedKey() {
  const key = await inStore<CryptoKey | undefined>('readonly', (keys) => keys.get('key'))
  return key && (lastRead = key)
}

async function protectedKey() {
  const known = await storedKey().catch((error) => lastRead ?? Promise.reject(error))
  if (known) return known
  const usages: KeyUsage[] = ['encrypt', 'decrypt']
  const made = lastRead ?? (await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, usages))
  // Another tab may have made a key meanwhile: then this one isn't stored, and the other is used.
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

  /**
   * The value may still be on its way, and the last `set` counts. False when there is none, or when the browser can't
   * encrypt it or has no room for it: then nothing is stored.
   */
  async set(name: string, value: unknown) {
    const thisWrite = Symbol()
    writing.set(name, thisWrite)
    const sealed = await Promise.resolve(value)
      .then((value) => (value === undefined ? '' : seal(value)))
      .catch(() => '')
    if (writing.get(name) !== thisWrite) return !!sealed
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
