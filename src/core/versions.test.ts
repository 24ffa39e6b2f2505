/*
 * Pins how version texts compare, including that only four parts count: 1.0.0.0.1 to 1.0.0.0.2 is
 * no step.
 */
import { expect, test } from 'vitest'
import { versionfunegt } from './versions'

test.each([
  ['1.0.15', '1.0.16', true],
  ['1.2', '1.02', true],
  ['1.0', '1.0.1', true],
  ['1.0.1', '1.0.1', false],
  ['1.0.1', '1.0', false],
  ['2.0', '1.9', false],
  ['1.0.0.0.1', '1.0.0.0.2', false],
  ['', '1.0', false],
])('from %s to %s is a step up: %s', (old, fresh, up) => {
  expect(versionfunegt(old, fresh)).toBe(up)
})
