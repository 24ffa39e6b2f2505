/*
 * Checks that picker columns settle on dates within their range, and that chosen rows turn back
 * into the date they came from. The process runs in New York's time, so a date built in local time
 * would show.
 */
import { expect, test } from 'vitest'
import { chosenDate, dateColumns, settle } from './columns'

// The phone is abroad, and its pickers offer China's time all the same.
process.env.TZ = 'America/New_York'
const china = (time: string) => new Date(`${time}+08:00`)

/**
 * The range runs from 10 February 2024 to 26 December 2026, and the cases below overstep it on
 * both sides.
 */
const range = (kind: 'date' | 'datetime' | 'time', start: string) =>
  dateColumns(kind, china('2024-02-10T08:30'), china('2026-12-26T10:05'), china(start))

test.each([
  ['a day that the month lacks becomes its last', [2026, 2, 31], [2026, 2, 28]],
  ['before the first date', [2024, 1, 5], [2024, 2, 10]],
  ['after the last date', [2026, 12, 31], [2026, 12, 26]],
  ['a leap day', [2024, 2, 29], [2024, 2, 29]],
])('a date picker settles on a date it allows: %s', (_, wanted, settled) => {
  const { columns } = range('date', '2025-01-01T00:00')
  expect(settle(columns, wanted).values).toEqual(settled)
})

test('the chosen rows name the date and time', () => {
  const start = china('2025-03-04T05:06')
  const { columns, chosen } = range('datetime', '2025-03-04T05:06')
  expect(chosen).toEqual([2025, 3, 4, 5, 6])
  const { options, values } = settle(columns, chosen)
  // `settle` gives bare values, but `chosenDate` takes whole rows.
  const rows = options.map((rows, column) => rows.find((row) => row.value === values[column])!)
  expect(chosenDate('datetime', rows, start)).toEqual(start)
})
