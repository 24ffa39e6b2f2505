/*
 * Follows one user's token through refusals: a renewal shared by parallel requests, one withheld
 * because the token is too new, and one allowed later. The fake clock stands still between these
 * steps, so the age of a token is exact.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { RequestOptions } from '@/runtime/request'
import { type UserEntity, getUserEntity, saveUCUserInfo } from './records'
import { userCaller } from './userToken'

const signIn = (Token: string) => saveUCUserInfo({ Token, EntityT: { Guid: 'g' } } as UserEntity)
const turnedAway = { ok: true, status: 200, body: { StateCode: 401 } } as const

beforeEach(() => {
  localStorage.clear()
  signIn('token-0')
  vi.useFakeTimers()
  vi.stubGlobal('reportError', () => {})
  return () => vi.useRealTimers()
})

test('requests that are turned away together share one sign-in, and a service that knows no token causes no more', async () => {
  let count = 0
  const signInAgain = vi.fn(async () => signIn(`token-${++count}`))
  const { known, renewed } = userCaller(signInAgain)
  const options = (): RequestOptions => known({ query: { Token: getUserEntity()?.Token } })
  const old = options()
  expect(await Promise.all([renewed(turnedAway, old), renewed(turnedAway, old)])).toEqual([true, true])
  // `old` still carries token-0, which is swapped for its successor when the request is repeated.
  expect(known(old).query).toEqual({ Token: 'token-1' })

  // No time has passed since token-1 came, less than the 60,000 ms in which another sign-in would
  // be pointless.
  expect(await renewed(turnedAway, options())).toBe(false)
  expect(signInAgain).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(3_600_000)
  expect(await renewed(turnedAway, options())).toBe(true)
})
