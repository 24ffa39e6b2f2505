/*
 * Pins how a month's points appear as text: the month name, a total, the stage name and the four
 * figures. The cases concentrate on missing and negative values, where the figures follow
 * different rules.
 */
import { expect, test } from 'vitest'
import { dealApplyTime, dealScore, filterScoreType, scoreFigures } from './summary'

test.each([
  ['2016年03月', '3月'],
  ['2016年12月', '12月'],
  ['2016-03-01', ''],
  [undefined, ''],
])('the month of %j is %j', (time, shown) => {
  expect(dealApplyTime(time)).toBe(shown)
})

test.each([
  [87.5, '87.50'],
  ['8', '8.00'],
  [0, '0.00'],
  [-1, '待评'],
  [undefined, '待评'],
])('a total of %j is shown as %s', (score, shown) => {
  expect(dealScore(score)).toBe(shown)
})

test('stages and figures tell what is not evaluated yet', () => {
  expect([0, 3, 4].map(filterScoreType)).toEqual(['自评', '终评', '待评'])
  const shown = (summary: Parameters<typeof scoreFigures>[0]) =>
    scoreFigures(summary).map(({ score }) => score)
  expect(shown({ ApplyScore: 60, TaskScore: 20, PlusScore: 5, MinusScore: 2 })).toEqual([60, 20, '+5', '-2'])
  // A 0 means not evaluated for the first two figures, but is shown as 0 for the added and
  // deducted points. Those wait only when undefined, as the empty summary below shows.
  expect(shown({ ApplyScore: 0, TaskScore: -1, PlusScore: 0, MinusScore: -1 })).toEqual([
    '待评',
    '待评',
    '0',
    '0',
  ])
  expect(shown({})).toEqual(['待评', '待评', '待评', '待评'])
})
