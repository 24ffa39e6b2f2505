import { fromBase64, toBase64 } from './bytes'
import { openStore } from './database'

// Secrets at rest: the ciphertext lies in local storage, the key in the browser's key store, where no script can
// read it out. A lost key, or a browser without cryptography, reads as "nothing stored".

const SPACE = 'secret:'

const inStore = openStore('credentials', 'keys')

async function protectedKey() {
  const known = await inStore<CryptoKey | undefined>('readonly', (keys) => keys.get('key'))
  if (known) return known
  const usages: KeyUsage[] = ['encrypt', 'decrypt']
  const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, usages)
  await inStore('readwrite', (keys) => keys.put(made, 'key'))
  return made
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
    try {
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const plain = new TextEncoder().encode(JSON.stringify(value))
      const sealed = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await protectedKey(), plain)
      localStorage.setItem(SPACE + name, toBase64(new Uint8Array([...iv, ...new Uint8Array(sealed)])))
      return true
    } catch {
      localStorage.removeItem(SPACE + name)
      return false
    }
  },

  remove: (name: string) => localStorage.removeItem(SPACE + name),
}
