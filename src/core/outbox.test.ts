/*
 * Runs letters through `outbox` against a fake service or a fixed answer, and checks what was
 * delivered and what still lies in the cache store. Boxes opened under the same key share that
 * store, as those of several windows do. A user must be signed in first, since without a token
 * nothing is sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '@/runtime/stores'
import { outbox } from './outbox'
import { type UserEntity, saveUCUserInfo } from './records'

const KEY = 'user_cache_letters'
const signIn = (Token: string) => saveUCUserInfo({ Token, EntityT: { Guid: 'g' } } as UserEntity)

function service() {
  const state = { reachable: false, got: [] as object[] }
  const open = () =>
    outbox<{ Guid: string }>(KEY, async (letter, Token) => {
      if (!state.reachable) return { ok: false, reason: 'unreachable', status: 0, text: '' }
      // The letter is spread last, so a token left in it would replace the present one and show up
      // here.
      state.got.push({ Token, ...letter })
      return { ok: true, status: 200, body: { StateCode: 400 } }
    })
  return { state, open }
}

beforeEach(() => {
  localStorage.clear()
  signIn('first')
})

test('every letter that failed goes out later, once, with the token of that time', async () => {
  const { state, open } = service()
  const attempts = [open().post({ Guid: 'a' }), open().post({ Guid: 'b' })]
  // `post` stores a letter before its first attempt, so both are there before any answer.
  expect(cache.get(KEY)).toEqual([{ Guid: 'a' }, { Guid: 'b' }])
  expect(await Promise.all(attempts)).toEqual([false, false])

  signIn('second')
  state.reachable = true
  // Both calls find the same two letters, but they take turns, and the second skips what the first
  // has sent.
  await Promise.all([open().resend(), open().resend()])
  expect(state.got).toEqual([
    { Token: 'second', Guid: 'a' },
    { Token: 'second', Guid: 'b' },
  ])
  expect(cache.get(KEY)).toBeUndefined()
})

test.each([
  ['a single letter as text', '{"Token":"old","Guid":"a"}', [{ Token: 'first', Guid: 'a' }]],
  ['nonsense', '{"Tok', []],
  ['rows that are no letters', [null, 3], []],
])('what the store may hold: %s', async (_case, stored, sent) => {
  const { state, open } = service()
  state.reachable = true
  cache.set(KEY, stored)
  await open().resend()
  expect(state.got).toEqual(sent)
})

test('a refused letter stays while its user has got another token, but goes with its user', async () => {
  const refusedTo = async (Guid: string) => {
    const box = outbox<object>(
      KEY,
      async () => {
        // The user changes while the letter is under way. It is put back only if the Guid is still
        // the same; the token doesn't matter.
        saveUCUserInfo({ Token: 'second', EntityT: { Guid } } as UserEntity)
        return { ok: false, reason: 'refused', status: 503, text: '' }
      },
      { neverTwice: true },
    )
    await box.post({ minutes: 2 })
    return cache.get(KEY)
  }
  expect(await refusedTo('g')).toEqual([{ minutes: 2 }])
  cache.remove(KEY)
  signIn('first')
  expect(await refusedTo('other')).toBeUndefined()
})

// The numbers count deliveries over one `post` and one `resend`, first for an ordinary box, then
// with `neverTwice`. After a time-out the letter may have been counted, so the second box sends it
// once; a 503 lets it try again.
test.each([
  ['a time-out', 'timeout', 0, 2, 1],
  ['a connection that broke', 'unreachable', 0, 2, 1],
  ["a gateway's time-out", 'refused', 504, 2, 1],
  ['a refusal', 'refused', 503, 2, 2],
  ['an answer that is no JSON', 'unreadable', 200, 1, 1],
] as const)('attempts after %s', async (_case, reason, status, usually, whenAddedUp) => {
  const deliver = vi.fn(async () => ({ ok: false as const, reason, status, text: '' }))
  const attempts = async (neverTwice: boolean) => {
    deliver.mockClear()
    const box = outbox<object>(KEY, deliver, { neverTwice })
    await box.post({ minutes: 2 })
    await box.resend()
    cache.remove(KEY)
    return deliver.mock.calls.length
  }
  expect([await attempts(false), await attempts(true)]).toEqual([usually, whenAddedUp])
})
