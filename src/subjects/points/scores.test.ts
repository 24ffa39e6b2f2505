/*
 * Checks the scoring rules as plain functions, without windows or requests. The tables cover the
 * picker's options, the score an item starts with and the record made for it; the later tests
 * cover how scores and item texts are shown or typed. `scoreItems` changes the array of records it
 * is given, so each case builds its own.
 */
import { expect, test } from 'vitest'
import { itemOptions, scoreItems } from './itemScores'
import type { PointsItemRecord } from './records'
import { gradeOf, typedScore } from './scores'
import { chineseQuotes, shortened } from './standards'
import { panelFigures } from './summary'

// Up to 20 the step is 0.5, so 20 gives 20 / 0.5 + 1 = 41 options; above 20 it is 1, so 21 gives
// 22. From 25.5 whole steps end at 0.5 and never reach 0. In category 3 the sign is left off for
// zero.
test.each([
  [20, 0, 41, '20分', '0分'],
  [21, 0, 22, '21分', '0分'],
  [25.5, 0, 26, '25.5分', '0.5分'],
  [3, 3, 7, '-3分', '0分'],
  [0, 0, 0, undefined, undefined],
])('an item of at most %d in category %i offers %i scores', (most, category, count, top, bottom) => {
  const texts = itemOptions(most, category).map(({ text }) => text)
  expect([texts.length, texts[0], texts.at(-1)]).toEqual([count, top, bottom])
})

test('a present score between the steps can be chosen again', () => {
  // The steps from 25.5 stop at 0.5, so a present score of 0 has to be added at the end.
  expect(itemOptions(25.5, 2, 0).at(-1)).toEqual({ value: 0, text: '0分' })
  expect(itemOptions(21, 0, 20.5).map(({ value }) => value)).toEqual(
    [21, 20.5, ...Array(21).keys()].sort((a, b) => b - a),
  )
})

// Stage 3 starts from the `FirstScore` of 7, not the `SelfScore` of 8, unless the member is
// elderly, when the maximum of 10 is proposed even in category 3. With `EditState` 0 only the
// stage's own score counts.
test.each([
  [{ ScoreType: 0, IntegralType: 1 }, {}, 10],
  [{ ScoreType: 0, IntegralType: 2 }, {}, 0],
  [{ ScoreType: 1 }, { SelfScore: 8, FirstScore: 7 }, 8],
  [{ ScoreType: 2 }, { SelfScore: -1 }, 0],
  [{ ScoreType: 3 }, { SelfScore: 8, FirstScore: 7 }, 7],
  [{ ScoreType: 3, IntegralType: 3, IsOldPartyMembers: 1 }, {}, 10],
  // Readers see no score that nobody has given.
  [{ ScoreType: 0, EditState: 0 }, {}, -1],
  [{ ScoreType: 3, EditState: 0 }, { FirstScore: 7 }, -1],
  [{ ScoreType: 3, EditState: 0 }, { FirstScore: 7, FinalScore: 6 }, 6],
])('opened with %j an item with %j starts at %d', (extras, scores, score) => {
  const records: PointsItemRecord[] = []
  // `extras` is spread last, so the rows for readers can override the `EditState` of 1.
  const items = scoreItems([{ Guid: 'A', Integraldesc: '学习', Integralno: 10, ...scores }], records, {
    EditState: 1,
    ...extras,
  })
  expect(items[0]?.score).toBe(score)
  expect(records).toMatchObject([{ IntegralGuid: 'A', IntegralScore: score }])
})

test.each([
  ['the standard', { ScoreType: 0 }, 'own'],
  ['an evaluation', { ScoreType: 2 }, 'standard'],
  ['the standard, directly', { ScoreType: 3, IsOldPartyMembers: 1 }, 'own'],
])('a proposal for an item of %s names it by its %s GUID', (_source, extras, IntegralGuid) => {
  const records: PointsItemRecord[] = []
  scoreItems(
    [{ Guid: 'own', IntegralGuid: 'standard', Integraldesc: '学习', Integralno: 10 }],
    records,
    extras,
  )
  expect(records).toMatchObject([{ IntegralGuid }])
})

// The records carry only a `Guid` and the item only an `IntegralGuid`, yet they match. Of the two,
// the later one with 4 wins, and none is added.
test('an item takes the score of its last record and, after the self-evaluation, its maximum too', () => {
  const scored = (ScoreType: number) => {
    const records = [3, 4].map((IntegralScore) => ({
      Guid: 'A',
      Integralno: 5,
      IntegralScore,
      IntegralType: 0,
    }))
    const [item] = scoreItems([{ IntegralGuid: 'A', Integraldesc: '学习', Integralno: 10 }], records, {
      ScoreType,
    })
    return [item?.score, item?.Integralno, records.length]
  }
  expect([scored(0), scored(2)]).toEqual([
    [4, 10, 2],
    [4, 5, 2],
  ])
})

// 28.999 is cut to 28.99, not rounded, and an absent score reads like -1.
test.each([
  [{ ApplyScore: 28.999, TaskScore: 0, PlusScore: 2.5, MinusScore: 3 }, '28.99分 0分 +2.5分 -3分'],
  [{ ApplyScore: -1, PlusScore: 0 }, '待评 待评 0分 待评'],
])('the panel shows %j as %s', (summary, line) => {
  expect(
    panelFigures(summary)
      .map(({ score }) => score)
      .join(' '),
  ).toBe(line)
})

test('grades begin at 80, 70, 60 and 0', () => {
  expect([80, 79.99, 60, 0, -1].map((score) => gradeOf(score).word)).toEqual([
    '好',
    '一般',
    '差',
    '不合格',
    '--',
  ])
})

// In "12.34" the 4 replaces the 3, as when a second decimal is typed; a leading minus leaves
// nothing.
test('a typed score keeps its digits and one decimal', () => {
  expect(['12.34', '12.', '7a', '-3', '1.2.3'].map(typedScore)).toEqual(['12.4', '12.', '7', '', '1.2'])
})

// The third double quote has no partner and still becomes an opening one. A text of 57 characters
// comes back as 59, so a cut text can be longer than its source.
test("an item's text gets Chinese quotes, an odd one too, and is cut to three lines", () => {
  expect(chineseQuotes(`'学习'和"实干"的"人`)).toBe('“学习”和“实干”的“人')
  expect([56, 57].map((length) => shortened('学'.repeat(length), 375).length)).toEqual([56, 59])
})
