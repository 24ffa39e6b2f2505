import { expect, test } from 'vitest'
import { chosenDate, dateColumns, settle } from './columns'

const range = (kind: 'date' | 'datetime' | 'time', start: string) =>
  dateColumns(kind, new Date('2024-02-10T08:30'), new Date('2026-12-26T10:05'), new Date(start))

test.each([
  ['a day that the month lacks becomes its last', [2026, 2, 31], [2026, 2, 28]],
  ['before the first date', [2024, 1, 5], [2024, 2, 10]],
  ['after the last date', [2026, 12, 31], [2026, 12, 26]],
  ['a leap day', [2024, 2, 29], [2024, 2, 29]],
])('a date picker settles on a date it allows: %s', (_, wanted, settled) => {
  const { columns } = range('date', '2025-01-01')
  expect(settle(columns, wanted).values).toEqual(settled)
})

test('the chosen rows name the date and time', () => {
  const start = new Date('2025-03-04T05:06')
  const { columns, chosen } = range('datetime', '2025-03-04T05:06')
  const { options, values } = settle(columns, chosen)
  const rows = options.map((rows, column) => rows.find((row) => row.value === values[column])!)
  expect(chosenDate('datetime', rows, start)).toEqual(start)
})
