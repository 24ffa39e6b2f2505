/*
 * Checks the arithmetic of dues: reading amounts into whole fen, dividing and adding them,
 * estimating months, working out dues from a base and a base from dues, and drawing the chart.
 * Most cases sit right at a limit or a rounding step, where a small change in the code would show
 * first.
 */
import { expect, test } from 'vitest'
import { monthlyDues, tidyBase } from './calculator'
import { axisLabel, axisMarks, smoothPath } from './line'
import { dealAmount, duesFor, evenShare, fenOf, monthsIn, totalOf } from './money'
import { proportionFor } from './older/proportions'

// Zeros after the second decimal are dropped, so 10.500 is exact while 1.005 has half a fen.
// Twenty nines exceed the safe integers.
test.each([
  ['30.60', 3060],
  ['19.99', 1999],
  [1.1, 110],
  ['3.', 300],
  ['0', 0],
  ['10.500', 1050],
  ['1.005', undefined],
  ['-5', undefined],
  ['', undefined],
  [null, undefined],
  ['1e3', undefined],
  ['9'.repeat(20), undefined],
])('%s yuan are %s fen', (amount, fen) => expect(fenOf(amount)).toBe(fen))

test.each([
  [3060, 3, 1020],
  [10_000, 4, 2500],
  [10_000, 3, undefined],
  [0, 5, 0],
  [100, 0, undefined],
])('%i fen over %i months are %s each', (fen, months, share) => expect(evenShare(fen, months)).toBe(share))

// At 9.80 three months take 29.40, and the 0.60 left is within a quarter of the dues. At 12.00 two
// months leave 6.00, more than 3.00, hence 0. At 6.00 the four months owed leave 12.00.
test.each([
  ['30.00', '10.00', 4, 3],
  ['30.00', '9.80', 4, 3],
  ['30.00', '12.00', 4, 0],
  ['36.00', '6.00', 4, 0],
  ['30.00', '12.00', 1, 1],
  ['8.00', '10.00', 4, 1],
  ['30.00', '0.00', 4, 1],
  ['30.00', undefined, 4, 1],
])('%s yuan with dues of %s and %i months owed are for %i', (sum, monthly, owed, months) =>
  expect(monthsIn(sum, monthly, owed)).toBe(months),
)

test('estimates and sums are exact', () => {
  expect([duesFor('0.07', 3), duesFor('10', 0), duesFor('', 3), duesFor('10', -1)]).toEqual([
    '0.21',
    '0.00',
    '',
    '',
  ])
  expect(totalOf(['0.10', '0.20', undefined])).toBe('0.30')
})

// 10050 is rounded to 101 hundredths of 万. Negative amounts stay below every threshold and are
// shown as they came.
test.each([
  ['123456.78', '12.35万'],
  ['100000000', '1.00亿'],
  ['10050', '1.01万'],
  ['9999.99', '9999.99'],
  ['-20000', '-20000'],
])('a list shows %s as %s', (amount, shown) => expect(dealAmount(amount)).toBe(shown))

// A limit belongs to the lower rate, and the rate applies to the whole base: 3000 gives 15.00, one
// fen more gives 30.00. An annual base counts by its twelfth, so 120000 is judged as 10000. The
// twenty-digit base fails if it ever passes through a floating-point number.
test.each([
  ['企业人员', '3000', false, '15.00'],
  ['企业人员', '3000.01', false, '30.00'],
  ['企业人员', '10000', false, '150.00'],
  ['企业人员', '10000.01', false, '200.00'],
  ['企业人员', '201', false, '1.01'],
  ['企业人员', '120000', true, '150.00'],
  ['企业人员', '120000.01', true, '200.00'],
  ['企业人员', '12345678901234567850', false, '246913578024691357.00'],
  ['离退休干部、职工', '5000', false, '25.00'],
  ['离退休干部、职工', '5000.01', false, '50.00'],
  ['农民', '', false, '0.2 ~ 1'],
  ['企业人员', '', false, undefined],
])('%s with a base of %s (annual: %s) pay %s', (kind, base, annual, dues) =>
  expect(monthlyDues(kind, base, annual)).toBe(dues),
)

test('a base gets two decimals, and anything else is emptied', () =>
  expect(['12.5', '12。5', '12.345', 'x'].map(tidyBase)).toEqual(['12.50', '12.50', '', '']))

// The wage is the dues divided by the rate: 100 yuan at 15 thousandths make 6666.67.
test.each([
  [0, 0, '0.00', '免缴'],
  [19, 5, '38.00', '离退休'],
  [50, 0, '0.00', '学生'],
  [1500, 5, '3000.00', '党费'],
  [2000, 5, '4000.00', '离退休'],
  [4500, 10, '4500.00', '党费'],
  [7500, 10, '7500.00', '离退休'],
  [10_000, 15, '6666.67', '党费'],
  [19_999, 10, '19999.00', '离退休'],
  [20_000, 20, '10000.00', '党费'],
])('dues of %i fen point to %i thousandths of %s', (fen, rate, wage, remark) =>
  expect(proportionFor(fen)).toEqual({ rate, wage, remark: expect.stringMatching(`^${remark}`) }),
)

// It would take a wage of 5600 at 5 thousandths or 2800 at 10, and neither wage has that rate in
// the table of bases above.
test('no wage gives dues of 28 yuan', () => expect(proportionFor(2800)).toBeUndefined())

// For 17300 the step would be 5000, but 15000 and 20000 would both read 2万, so it grows to a whole
// 万.
test.each([
  [0, ['0', '1']],
  [1298.75, ['0', '500', '1000', '1500']],
  [9800, ['0', '5000', '1万']],
  [17_300, ['0', '1万', '2万']],
  [1_900_000, ['0', '50万', '100万', '150万', '200万']],
  [120_000_000, ['0', '1亿', '2亿']],
])('the axis up to %s', (highest, labels) => expect(axisMarks(highest).map(axisLabel)).toEqual(labels))

test('the year’s line breaks where a month is missing', () =>
  expect(smoothPath([{ x: 0, y: 1 }, undefined, { x: 2, y: 3 }, { x: 4, y: 5 }])).toBe(
    'M0 1M2 3C3 3 3 5 4 5',
  ))
