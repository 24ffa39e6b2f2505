/*
 * Runs the usual rule for a picked start or end against a fixed clock, with both times on the same
 * day.
 */
import { expect, test } from 'vitest'
import { type Span, notOver } from './timeSpan'

/**
 * Half a minute past nine, so an end at 09:00 is already over and one at 09:01 isn't.
 */
const now = new Date(2026, 4, 9, 9, 0, 30).getTime()
const at = (clock: string) => clock && `2026-05-09 ${clock}`

test.each<[keyof Span, string, string, string]>([
  ['start', '10:00', '', ''],
  ['start', '08:00', '10:00', ''],
  ['start', '10:00', '10:00', '开始时间必须小于结束时间！'],
  ['end', '10:00', '10:00', '结束时间必须大于开始时间！'],
  ['end', '10:00', '10:01', ''],
  ['end', '', '09:00', '结束时间不能小于当前时间！'],
  ['end', '08:30', '08:00', '结束时间不能小于当前时间！'],
  ['end', '', '09:01', ''],
])('the %s picked for %s to %s: "%s"', (picked, start, end, refusal) => {
  expect(notOver(picked, { start: at(start), end: at(end) }, now)).toBe(refusal)
})
