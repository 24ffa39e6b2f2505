/*
 * Checks amounts typed key by key, and what is left of them once the keypad has closed.
 */
import { expect, test } from 'vitest'
import { settledAmount, withKey } from './amount'

/**
 * Feeds one key at a time, as the keypad does: for '80001' the amount reaches 8000, and the last
 * key would exceed the limit.
 */
const typed = (keys: string) => [...keys].reduce(withKey, '')

test.each([
  ['.5', '0.5'],
  ['1.234', '1.23'],
  ['1..', '1.'],
  ['0.0.5', '0.05'],
  ['80001', '8000'],
  ['8000.', '8000.'],
  ['8000.01', '8000'],
])('the keys %s give %s', (keys, amount) => expect(typed(keys)).toBe(amount))

test.each([
  ['7.50', '7.5', '7.5'],
  ['3.', '3', '3'],
  ['0.', '', '0'],
  ['', '', ''],
])('%s stays as %s, or as %s where zero counts', (amount, plain, withZero) => {
  expect(settledAmount(amount)).toBe(plain)
  expect(settledAmount(amount, true)).toBe(withZero)
})
