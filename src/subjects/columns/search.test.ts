import { beforeEach, expect, test } from 'vitest'
import { noteAccess, readAccessLog } from './accessLog'
import { trimContent } from './search'

beforeEach(() => localStorage.clear())

const visit = (...names: string[]) => {
  for (const ColumnName of names) noteAccess({ ColumnName, ColumnUrl: '', canVisit: null })
  return readAccessLog().map(({ ColumnName }) => ColumnName)
}

test('the history keeps the last six columns, each once', () => {
  expect(visit()).toEqual([])
  expect(visit('1', '2', '3', '2')).toEqual(['2', '3', '1'])
  expect(visit('4', '5', '6', '7')).toEqual(['7', '6', '5', '4', '2', '3'])
  // A full history loses its oldest column even when the visited one only moves to the top.
  expect(visit('5')).toEqual(['5', '7', '6', '4', '2'])
})

test('a search text loses its punctuation only', () => {
  expect(trimContent('《党-务》 "1"，。！？【】“”‘~@#$^&*()')).toBe('《党-务》 "1"')
})
