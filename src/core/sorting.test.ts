/*
 * Checks the comparator in both directions on text and numbers mixed.
 */
import { expect, test } from 'vitest'
import { listSort } from './sorting'

test('rows are sorted by number, also when the service sends it as text', () => {
  // Compared as text, '9' would rank above 100.
  const rows = [{ PostTime: '9' }, { PostTime: 100 }, { PostTime: 20 }]
  const sorted = (descending?: boolean) =>
    rows.toSorted(listSort('PostTime', descending)).map((row) => +row.PostTime)
  expect(sorted(true)).toEqual([100, 20, 9])
  expect(sorted()).toEqual([9, 20, 100])
})
