import { cbc, ecb } from '@noble/ciphers/aes.js'
import { fromBase64, toBase64 } from '@/runtime/bytes'

/** `key` has 16, 24 or 32 characters, `iv` has 16. ECB uses no `iv`. */
export interface CipherSettings {
  key: string
  iv: string
  mode: 'CBC' | 'ECB'
}

const bytes = (text: string) => new TextEncoder().encode(text)

const cipher = ({ key, iv, mode }: CipherSettings) =>
  mode === 'ECB' ? ecb(bytes(key)) : cbc(bytes(key), bytes(iv))

/** The text enciphered, as base64 */
export const encipher = (text: string, settings: CipherSettings) =>
  text && toBase64(cipher(settings).encrypt(bytes(text)))

/** The plain text; what isn't a text enciphered with these settings comes back as it is. */
export function decipher(text: string, settings: CipherSettings) {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(cipher(settings).decrypt(fromBase64(text)))
  } catch {
    return text
  }
}
