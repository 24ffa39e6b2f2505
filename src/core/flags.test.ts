/*
 * Checks `isSet` on each form of a flag, including an absent one.
 */
import { expect, test } from 'vitest'
import { isSet } from './flags'

test.each([
  [[1, '1', true], true],
  [[0, '0', false, '', undefined], false],
])('the flags %j are set: %s', (flags, set) => {
  expect(flags.map(isSet)).toEqual(flags.map(() => set))
})
