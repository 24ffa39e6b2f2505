import { credentials } from '@/runtime/credentials'
import { TAG_USER_CACHE } from './records'

/** Card numbers, identity numbers and records that hold them: stored encrypted, and gone at sign-out. */
export const userSecrets = {
  get: <T>(name: string) => credentials.get<T>(TAG_USER_CACHE + name),
  /** False when it couldn't be stored. */
  set: (name: string, value: unknown) => credentials.set(TAG_USER_CACHE + name, value),
  remove: (name: string) => credentials.remove(TAG_USER_CACHE + name),
  clear: () => credentials.removeByPrefix(TAG_USER_CACHE),
}
