/*
 * Checks the rules for older meetings at their limits: the end of a meeting, the two hours before
 * its start, the length of a long text, the times of a notice and its QR codes.
 */
import { expect, test } from 'vitest'
import { minuteOf } from '@/components/timeSpan'
import { codeText, isLong, isRunning, noticeGuid, noticeTimes, signsInByShowing } from './rules'

const MINUTE = 60_000
const SITE = 'https://site.example/#/moru'

test('a meeting runs until its last millisecond', () => {
  expect([9, 10, 11].map((SystemTime) => isRunning({ SystemTime, EndTime: 10 }))).toEqual([true, true, false])
})

test.each([
  [0, 121, false],
  [0, 120, true],
  ['0', -30, true],
  [1, 5, false],
  ['', 5, false],
  [undefined, 5, false],
])('with SignIn %j, %i minutes before the start, showing the code signs in: %s', (SignIn, minutes, signs) => {
  // The service's clock stands at 0, so the start is the whole distance: 120 minutes are 7,200,000
  // ms, exactly the limit, and still count.
  expect(signsInByShowing(SignIn, minutes * MINUTE, 0)).toBe(signs)
})

test('a text is folded from 131 characters on', () => {
  expect([130, 131].map((length) => isLong({ NewsContent: '会'.repeat(length) }))).toEqual([false, true])
})

test.each([
  ['start', '09:59', '', '开始时间不能小于当前时间！'],
  ['start', '12:00', '11:00', ''],
  ['end', '', '09:59', '结束时间不能小于当前时间！'],
  ['end', '', '10:30', ''],
  ['end', '11:00', '11:00', '结束时间必须大于开始时间！'],
] as const)('at ten, the %s of %j to %j is answered with %j', (picked, start, end, refusal) => {
  // An unset time stays empty instead of becoming a date without a time.
  const today = (time: string) => time && `2026-12-26 ${time}`
  const now = minuteOf(today('10:00')).getTime()
  expect(noticeTimes(picked, { start: today(start), end: today(end) }, now)).toBe(refusal)
})

// The second code comes from `codeText`, so writing and reading are tested against each other.
test.each([
  ['SHYKQRCODEPR*&A-1', 'A-1'],
  [codeText(SITE, 'A-1'), 'A-1'],
  ['https://else.example/?shykrandom=A-1', ''],
])('the code %s names the notice %j', (info, guid) => expect(noticeGuid(SITE, info)).toBe(guid))
