/*
 * Pins down the edges of the meeting rules, the text of a meeting's span and the size tiers for
 * photos. The rule cases start from one default meeting, unsigned and with status 2, and override
 * only the fields that matter. `now` is passed in as a number, so results never hang on the clock
 * of the machine.
 */
import { expect, test } from 'vitest'
import { PhotoSizeTiers } from '@/components/publish/photoSizes'
import type { DeletedMeeting, ShykMeeting } from './records'
import { isOpen, mayAskLeave, mayResign, mayRestore, signBadge, takesSignIns } from './rules'
import { timeFilter } from './times'

const END = 1000
const DAY = 86_400_000
const meeting = (given: Partial<DeletedMeeting> = {}) =>
  ({
    MeetingStatus: 2,
    EndTime: END,
    IsPostMeeting: false,
    IsAttend: true,
    IsSign: 0,
    SignFlag: 0,
    ...given,
  }) as DeletedMeeting

// The rows cover the four layouts (same day, same month, same year, different years) and a time
// that can't be parsed. The two-space gaps are part of the expected text.
test.each([
  ['2017-07-01T09:05', '2017-07-01T11:30', '2017年7月1日  09:05-11:30'],
  ['2017-07-01T20:00', '2017-07-02T08:05', '2017年7月1日  20:00 - 7月2日  08:05'],
  ['2017-07-05T20:00', '2017-08-05T21:00', '2017年7月5日  20:00 - 8月5日  21:00'],
  ['2017-12-31T20:00', '2018-01-01T02:00', '2017年12月31日20:00 - 2018年1月1日02:00'],
  ['never', '2018-01-01T02:00', ''],
])('a meeting from %s to %s reads "%s"', (start, end, text) => {
  // The start goes in as text and the end as a number, so both forms of a time are tried. "never"
  // parses to NaN and must give an empty text.
  expect(timeFilter(String(Date.parse(start)), Date.parse(end))).toBe(text)
})

// The second number is `now`. With early minutes at END the meeting hasn't ended by the clock, so
// "own" offers nothing, while the published minutes are enough for the other two places.
test.each<[string, Partial<ShykMeeting>, number, string[]]>([
  ['at its very end', {}, END, []],
  ['after its end', {}, END + 1, ['branch', 'own', 'detail']],
  ['with early minutes', { IsPostMeeting: true }, END, ['branch', 'detail']],
  ['that the service calls not started', { MeetingStatus: 1 }, END + 1, ['own', 'detail']],
  ['to somebody not asked', { IsAttend: false }, END + 1, ['branch', 'own']],
  ['after a sign-in', { IsSign: 1 }, END + 1, []],
  ['after a request', { SignFlag: 2 }, END + 1, []],
  ['on leave', { SignFlag: 3 }, END + 1, []],
])('where a late sign-in is offered for a meeting %s', (_case, given, now, offered) => {
  const places = ['branch', 'own', 'detail'] as const
  expect(places.filter((place) => mayResign(meeting(given), now, place))).toEqual(offered)
})

test('the sign-in code is shown until the meeting ends, unless its minutes are published', () => {
  expect([END, END + 1].map((now) => takesSignIns(meeting(), now))).toEqual([true, false])
  expect(takesSignIns(meeting({ IsPostMeeting: true }), 0)).toBe(false)
})

// A refused leave (flag 3, audit -1) falls back to `IsSign`: 0 reads as not signed in, 1 as signed
// in. A refused late sign-in keeps its flag 2.
test.each<[Partial<ShykMeeting>, string | undefined]>([
  [{ IsAttend: false }, undefined],
  [{ SignIsAudit: 0 }, '未签到'],
  [{ IsSign: 1, SignIsAudit: 0 }, '待审核'],
  [{ SignFlag: 3, SignIsAudit: '0' }, '待审核'],
  [{ SignFlag: 3, SignIsAudit: 1 }, '已请假'],
  [{ SignFlag: 1, IsSign: 1 }, '已签到'],
  [{ SignFlag: 2 }, '已补签'],
  [{ SignFlag: 3, SignIsAudit: -1 }, '未签到'],
  [{ SignFlag: 3, SignIsAudit: -1, IsSign: 1 }, '已签到'],
  [{ SignFlag: 2, SignIsAudit: -1 }, '已补签'],
])('the badge of %o is %s', (given, text) => {
  expect(signBadge(meeting(given))?.text).toBe(text)
})

test('leave can be asked for again once it is refused', () => {
  const asked = [-1, 0, 1].map((SignIsAudit) => meeting({ MeetingStatus: 1, SignFlag: 3, SignIsAudit }))
  expect(asked.map(mayAskLeave)).toEqual([true, false, false])
})

test('a meeting that nobody has archived is open', () => {
  // A missing `IsArchive` becomes NaN, which counts as open just like 0.
  const open = [undefined, 0, 1].map((IsArchive) => isOpen(meeting({ IsArchive })))
  expect(open).toEqual([true, true, false])
})

// Only whole days count: one millisecond short of 31 days is still 30, which is not more than 30.
// Without `RestoreDay` there is no limit.
test.each([
  [30, 31 * DAY - 1, true],
  [30, 31 * DAY, false],
  [undefined, 400 * DAY, true],
])('with %s days to restore, after %d ms: %s', (RestoreDay, now, may) => {
  expect(mayRestore(meeting({ UpdateTime: 0, RestoreDay }), now)).toBe(may)
})

// 3_145_728 is 3 × 1024 × 1024 and 4_194_304 is 4 × 1024 × 1024; a size exactly on such an edge
// already belongs to the higher tier.
test.each([
  [3_145_727, 0.5, 50],
  [3_145_728, 0.4, 50],
  [4_194_303, 0.4, 50],
  [4_194_304, 0.4, 45],
])('a photo of %d bytes is scaled by %d at quality %d', (size, scale, quality) => {
  expect(PhotoSizeTiers(size)).toMatchObject({ scale, quality })
})
