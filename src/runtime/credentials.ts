// Secrets at rest: the ciphertext lies in local storage, the key in the browser's key store, where no script can
// read it out. A lost key, or a browser without cryptography, reads as "nothing stored".

const SPACE = 'secret:'

const openKeys = () =>
  new Promise<IDBDatabase>((resolve, reject) => {
    const opening = indexedDB.open('credentials', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('keys')
    opening.onsuccess = () => resolve(opening.result)
    opening.onerror = () => reject(opening.error)
  })

const finished = <T>(question: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    question.onsuccess = () => resolve(question.result)
    question.onerror = () => reject(question.error)
  })

async function protectedKey() {
  const database = await openKeys()
  try {
    const keys = () => database.transaction('keys', 'readwrite').objectStore('keys')
    const known = await finished<CryptoKey | undefined>(keys().get('key'))
    if (known) return known
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
      'encrypt',
      'decrypt',
    ])
    await finished(keys().put(made, 'key'))
    return made
  } finally {
    database.close()
  }
}

const toText = (bytes: Uint8Array) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))
const toBytes = (text: string) => Uint8Array.from(atob(text), (letter) => letter.charCodeAt(0))

export const credentials = {
  async get<T>(name: string): Promise<T | undefined> {
    const stored = localStorage.getItem(SPACE + name)
    if (!stored) return undefined
    try {
      const sealed = toBytes(stored)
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
      localStorage.setItem(SPACE + name, toText(new Uint8Array([...iv, ...new Uint8Array(sealed)])))
      return true
    } catch {
      localStorage.removeItem(SPACE + name)
      return false
    }
  },

  remove: (name: string) => localStorage.removeItem(SPACE + name),
}
