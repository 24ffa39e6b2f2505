/*
 * Fails when two files claim the same address, naming both.
 */
import { expect, test } from 'vitest'
import { clashes } from './routes'

test('no address has two routes', () => {
  expect(clashes).toEqual([])
})
