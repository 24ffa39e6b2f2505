/*
 * Checks the last fresh millisecond and the first stale one.
 */
import { expect, test } from 'vitest'
import { isFresh } from './token'

// 600 seconds leaves nothing after the ten-minute margin, hence fifty.
test.each([
  [3600, 50],
  [7200, 110],
  [900, 5],
  [600, 50],
  [undefined, 50],
])('a token that lasts %s seconds is fresh for %i minutes', (expires_in, minutes) => {
  const token = { time: 0, token: 'any', expires_in }
  expect([isFresh(token, minutes * 60_000), isFresh(token, minutes * 60_000 + 1)]).toEqual([true, false])
})
