/*
 * Checks the conversion and counting of months given as text, with a set clock for the present
 * month.
 */
import { expect, test, vi } from 'vitest'
import {
  caculateDateDur,
  formateDateYYYYMMtoYYYYM,
  formateDateYYYYMtoYYYYMM,
  getCurYearMonth,
  getMonths,
} from './months'

// Only text of two parts counts as a month: `2018` has one and `2018-03-05` three, so both come
// back unchanged.
test.each([
  ['2018年3月', '2018年03月', '2018年3月'],
  ['2018年03月', '2018年03月', '2018年3月'],
  ['2018年10月', '2018年10月', '2018年10月'],
  ['2018-3', '2018年03月', '2018年3月'],
  ['2018', '2018', '2018'],
  ['2018-03-05', '2018-03-05', '2018-03-05'],
])('%s is %s with two digits and %s with one', (text, long, short) => {
  expect(formateDateYYYYMtoYYYYMM(text)).toBe(long)
  expect(formateDateYYYYMMtoYYYYM(text)).toBe(short)
})

// Years count as twelve months: 24230 - 24227 = 3 in the first row.
test.each([
  ['2019年02月', '2018年11月', 3],
  ['2018年12月', '2019年01月', -1],
  ['2019-03-05 09:07', '2019年03月', 0],
])('to %s from %s', (end, start, months) => {
  expect(caculateDateDur(end, start)).toBe(months)
})

test('months with both ends counted', () => {
  expect([getMonths('2017-11', '2018-02'), getMonths('2018-02', '2018-02')]).toEqual([4, 1])
})

// China is eight hours ahead, so 16:00 UTC is already the next day.
test.each([
  ['2019-03-31T15:59:59Z', '2019年03月'],
  ['2019-12-31T16:00:00Z', '2020年01月'],
])('at %s it is %s in China', (time, month) => {
  vi.useFakeTimers({ now: Date.parse(time) })
  expect(getCurYearMonth()).toBe(month)
  vi.useRealTimers()
})
