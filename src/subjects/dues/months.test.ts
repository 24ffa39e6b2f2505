/*
 * Checks month arithmetic across years, the type that each month of a registration gets, and the
 * limits on a chosen period. The present month is passed in everywhere, so the results don't
 * depend on the day of the run.
 */
import { expect, test } from 'vitest'
import { PREPAID, SUPPLEMENTARY } from './constants'
import { addMonth, formateDataV2 } from './months'
import { periodFault } from './older/periods'

// Months are counted from year 0: 2016年11月 plus 14 gives 24216, which is 2018 times 12 with 0
// left, so January.
test.each([
  ['2016年12月', 1, '2017年01月'],
  ['2016年11月', 14, '2018年01月'],
  ['2016年3月', 9, '2016年12月'],
  ['2017-01', -1, '2016年12月'],
])('%s and %i months is %s', (month, n, later) => expect(addMonth(month, n)).toBe(later))

// 4 is a supplementary month, 0 a normal one, 1 an exempt one. Dues of 0 outrank lateness, and a
// month up to `paidThrough` is supplementary even when it is the present one.
test.each([
  ['late months before the present one', '2016年03月', '2016年04月', 1000, [4, 4, 0, 0, 0]],
  ['nothing to pay', '2016年03月', '2016年04月', 0, [1, 1, 1, 1, 1]],
  ['a month that was paid before', '2016年06月', '2016年05月', 1000, [4, 4, 0]],
  ['months paid in advance', '2016年08月', '2016年06月', 1000, [4, 4, 4, 0]],
  ['no month ever paid', '', '2016年05月', 1000, [4, 0, 0]],
])('the types of a registration with %s', (_, paidThrough, first, fen, types) => {
  const split = { PartyMemberID: 1, first, count: types.length, fen, paidThrough, SelfRemark: '' }
  expect(formateDataV2(split, '2016-06-15 10:20').map(({ PaymentType }) => PaymentType)).toEqual(types)
})

// Six months ahead of May end with November, so December is the first refused.
test.each([
  [PREPAID, 'last', '2024年11月', undefined],
  [PREPAID, 'last', '2024年12月', '最多只能预缴六个月的党费'],
  [PREPAID, 'first', '2024年05月', '预缴开始年月必须大于当前年月'],
  [PREPAID, 'first', '2024年07月', '预缴开始年月必须小于或等于结束年月'],
  [SUPPLEMENTARY, 'first', '2023年11月', undefined],
  [SUPPLEMENTARY, 'last', '2024年05月', '补缴结束年月必须小于当前年月'],
  [SUPPLEMENTARY, 'last', '2024年03月', '补缴结束年月必须大于或等于开始年月'],
] as const)('in May 2024, kind %i with %s at %s: %s', (kind, end, month, fault) => {
  const nearest = kind === PREPAID ? '2024年06月' : '2024年04月'
  expect(periodFault(kind, { first: nearest, last: nearest }, end, month, '2024年05月')).toBe(fault)
})
