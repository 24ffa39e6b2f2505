/*
 * Checks that service times are formatted and read in China's time while the process runs in New
 * York's. Expected moments are built from China's clock fields by a helper that uses UTC only, so
 * they don't depend on the zone of the machine. Ages are measured against a faked clock.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import {
  CurentTime,
  formatDate,
  getDate,
  getFirstAndLastMonthDay,
  getMDHMDate,
  getMonthDay,
  getTimes,
  getWeek,
  getYMD,
  getYMDHMDate,
  strToDate,
} from './dates'

// The phone is abroad, and shows and reads China's time all the same.
process.env.TZ = 'America/New_York'

/**
 * China is eight hours ahead of UTC. Midnight gives hour -8, which `Date.UTC` carries into the day
 * before: 5 March 00:00 becomes 4 March 16:00 UTC.
 */
const inChina = (
  ...[year = 0, month = 1, day, hours = 0, minutes = 0, seconds = 0, ms = 0]: readonly number[]
) => Date.UTC(year, month - 1, day, hours - 8, minutes, seconds, ms)

const SOME_TIME = inChina(2019, 3, 5, 9, 7, 4)

test.each([
  ['full time', getDate, '2019-03-05 09:07:04'],
  ['minutes', getYMDHMDate, '2019-03-05 09:07'],
  ['day', getYMD, '2019-03-05'],
  ['short time', getMDHMDate, '03-05 09:07'],
  ['month and day', getMonthDay, '03-05'],
])('%s, from a number or its text', (_, format, text) => {
  expect(format(SOME_TIME)).toBe(text)
  expect(format(String(SOME_TIME))).toBe(text)
  expect(format(undefined)).toBe('')
})

// The epoch began at 08:00 in China. `getYMD` alone takes 0, as number or text, for a missing
// date.
test('the start of the epoch is a time, but no day', () => {
  expect(getDate(0)).toBe('1970-01-01 08:00:00')
  expect([getYMD(0), getYMD('0'), getYMD('')]).toEqual(['', '', ''])
})

// Days are compared with year and month, so the 5th of January and the 5th of February don't merge
// into one day.
test.each([
  ['one day', [2019, 3, 5, 9], [2019, 3, 5, 11, 30], '3月5日 周二 09:00~11:30'],
  ['two days', [2019, 3, 5, 9], [2019, 3, 7, 17], '3月5日 09:00~3月7日 17:00'],
  ['same day of two months', [2019, 1, 5, 10], [2019, 2, 5, 12], '1月5日 10:00~2月5日 12:00'],
  ['over New Year', [2018, 12, 31, 9], [2019, 1, 2, 17, 30], '2018/12/31 09:00~2019/1/2 17:30'],
] as const)('time span of %s', (_, start, end, text) => {
  expect(getTimes(inChina(...start), String(inChina(...end)))).toBe(text)
})

test('a month ends on its last day, the week begins with Sunday', () => {
  expect([
    getFirstAndLastMonthDay(2018, 2),
    getFirstAndLastMonthDay(2020, 2),
    getFirstAndLastMonthDay(2018, 12),
  ]).toEqual(['2018-2-28', '2020-2-29', '2018-12-31'])
  // Sunday 00:00 in China is still Saturday in New York, so a weekday taken from the local zone
  // would fail here.
  expect([getWeek(inChina(2019, 3, 3)), getWeek(inChina(2019, 3, 9, 23, 59))]).toEqual(['周日', '周六'])
})

describe('at a set time', () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: inChina(2019, 3, 5, 12, 0) })
  })
  afterEach(() => {
    vi.useRealTimers()
  })

  // Ages are rounded down: 119 seconds are one minute, 3599 are 59. Under a minute it still says
  // one minute, a future time is "just now", and from 86400 seconds on the date is shown.
  test.each([
    [-60, '刚刚'],
    [0, '1分钟前'],
    [59, '1分钟前'],
    [119, '1分钟前'],
    [3599, '59分钟前'],
    [3600, '1小时前'],
    [86399, '23小时前'],
    [86400, '2019-03-04'],
  ])('%i seconds ago is shown as %s', (seconds, text) => {
    expect(formatDate(Date.now() - seconds * 1000)).toBe(text)
  })

  test('a missing time counts as just now', () => {
    expect([0, '', null, undefined].map(formatDate)).toEqual(Array(4).fill('刚刚'))
  })

  test('the present time', () => {
    expect(CurentTime()).toBe('2019-03-05 12:00')
  })
})

// Fields left out count as the start of the day. A text without digits gives NaN, which `toBe`
// treats as equal to NaN.
test.each([
  ['2019年3月5日', [2019, 3, 5]],
  ['2019-03-05', [2019, 3, 5]],
  ['2019-03-05 00:00', [2019, 3, 5]],
  ['2019-03-10 02:30:04', [2019, 3, 10, 2, 30, 4]], // an hour that New York's clocks skip
  ['', [NaN]],
] as const)('"%s" is read as a time in China', (text, expected) => {
  expect(strToDate(text)).toBe(inChina(...expected))
})
