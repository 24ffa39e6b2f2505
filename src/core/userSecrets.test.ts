/*
 * Runs the encrypted store against a key database kept in memory, since only the keys live there
 * and the ciphertext goes to `localStorage`.
 */
import { expect, test, vi } from 'vitest'
import { userSecrets } from './userSecrets'

// Like a database's `add`, this keeps the first key: two first writes each make one, and both must
// seal with the stored one to be readable later.
vi.mock('@/runtime/database', () => {
  const keys = new Map<string, unknown>()
  const store = {
    get: (name: string) => keys.get(name),
    add: (key: unknown, name: string) => keys.has(name) || keys.set(name, key),
  }
  return { openStore: () => async (_: string, ask: (asked: typeof store) => unknown) => ask(store) }
})

test('secrets written side by side are all read back, and none lies in the clear', async () => {
  await Promise.all([userSecrets.set('card', '6222020200001'), userSecrets.set('id', { number: '5101' })])
  expect(await userSecrets.get('card')).toBe('6222020200001')
  expect(await userSecrets.get('id')).toEqual({ number: '5101' })
  expect(JSON.stringify({ ...localStorage })).not.toContain('6222020200001')
})

test('a secret still being written at sign-out does not arrive afterwards', async () => {
  const writing = userSecrets.set('late', '6222020200002')
  // `set` has noted its write before this runs, so clearing drops that note and the finished
  // encryption stores nothing.
  userSecrets.clear()
  await writing
  expect(Object.keys(localStorage)).toEqual([])
})
