/*
 * Checks the rules of the stages as tables: when a month is refused, how the form opens, which
 * addresses it uses and what the list columns show. Each row is built from a month without scores
 * plus a few overrides, so a case states just what matters to it. The pure functions are called
 * directly, with no window or service. Expected texts are compared in full, so a changed wording
 * in a stage must be changed here too.
 */
import { expect, test } from 'vitest'
import type { MemberMonthPoints } from './records'
import { stageColumns } from './stageList'
import { FINAL, FIRST, MUTUAL, detailApi, getScheduleName, itemsApi, openingOf, saveApi } from './stages'

/**
 * In these fields -1 means not scored yet, while 0 is a real score. Leaving a field out of a case
 * therefore means that its stage hasn't happened.
 */
const NOTHING = { SelfScore: -1, AvgScore: -1, MyAvgScore: -1, FirstScore: -1, FinalScore: -1 }
/**
 * The overrides come last and win over the defaults. The cast hides fields that a case lacks, so a
 * rule that starts to read another field sees undefined here.
 */
const row = (given: Partial<MemberMonthPoints>) =>
  ({ UserName: '王五', NoPass: 0, IsOldPartyMembers: 0, ...NOTHING, ...given }) as MemberMonthPoints

/**
 * Each of these three builds on the one before, as a month moves from self evaluation to the final
 * one.
 */
const self = { SelfScore: 90 }
const first = { ...self, FirstScore: 88 }
const final = { ...first, FinalScore: 85 }
const elderly = { IsOldPartyMembers: 1 }

// The order of the refusals counts. The month with a final score and `NoPass: 1` meets two reasons
// in the first evaluation, and the veto must win because it is listed earlier. A final score of 0
// still lifts all refusals of the final stage.
test.each([
  [MUTUAL, elderly, '该用户是老年党员，不需要进行互评'],
  [MUTUAL, {}, '该用户还未完成自评，无法进行互评'],
  [MUTUAL, final, '该用户已完成终评，不需要进行互评'],
  [MUTUAL, first, undefined],
  [FIRST, { ...elderly, ...self }, '该用户是老年党员，不需要进行初评'],
  [FIRST, {}, '该用户还未完成自评，无法进行初评'],
  [FIRST, final, '该用户已完成终评，无法进行初评'],
  [FIRST, { ...final, NoPass: 1 }, '已一票否决'],
  [FINAL, {}, '该用户还未完成自评，无法进行终评'],
  [FINAL, self, '该用户还未完成初评，无法进行终评'],
  [FINAL, elderly, undefined],
  [FINAL, { FinalScore: 0 }, undefined],
])('case %#: a stage refuses a month that is not ready for it', (stage, given, refusal) => {
  expect(stage.refusals(row(given)).find(([stops]) => stops)?.[1]).toBe(refusal)
})

// Expected are `EditState`, `LastEvaluate` and `IsOldPartyMembers`. The last is 1 only if an
// elderly member lacks a self or first score above 0: with 90 and 0 the final stage is direct,
// with 90 and 88 it is not.
test.each([
  [MUTUAL, self, false, [1, -1, 0]],
  [MUTUAL, { ...self, MyAvgScore: 0 }, true, [0, 0, 0]],
  [FIRST, self, false, [0, -1, 0]],
  [FIRST, first, true, [1, 88, 0]],
  [FINAL, { ...final, NoPass: 1 }, false, [0, 85, 0]],
  [FINAL, { ...elderly, ...self, FirstScore: 0 }, true, [1, -1, 1]],
  [FINAL, { ...elderly, ...first }, true, [1, -1, 0]],
])('case %#: the form opens by stage, role and age', (stage, given, administrator, expected) => {
  const { EditState, LastEvaluate, IsOldPartyMembers } = openingOf(stage, row(given), administrator)
  expect([EditState, LastEvaluate, IsOldPartyMembers]).toEqual(expected)
})

test.each([
  // stage, score held, elderly: where the form loads from, its items, and where it is sent
  [0, -1, 0, 'SELF', 'SELF_COMMON_DETAIL', 'UPDATE_SCORE_APPLY'],
  [1, -1, 0, 'SELF', 'SELF_COMMON_DETAIL', 'POST_SCORE_MUTUAL'],
  [1, 80, 0, 'MUTUAL', 'SCORE_MUTUAL', 'POST_SCORE_MUTUAL'],
  [2, -1, 0, 'SELF', 'SELF_COMMON_DETAIL', 'POST_SCORE_FIRST'],
  [2, 80, 0, 'FIRST', 'SCORE_FIRST_DETAIL', 'UPDATE_SCORE_FIRST'],
  [3, -1, 0, 'FIRST', 'SCORE_FIRST_DETAIL', 'POST_SCORE_FINAL'],
  [3, 0, 0, 'FINAL', 'SCORE_FIRST_DETAIL', 'UPDATE_SCORE_FINAL'],
  [3, 80, 0, 'FINAL', 'SCORE_FINAL_DETAIL', 'UPDATE_SCORE_FINAL'],
  [3, -1, 1, 'FIRST', undefined, 'POST_ADMIN_FORCED_FINAL'],
  [3, 80, 1, 'FINAL', undefined, 'UPDATE_SCORE_FINAL'],
])(
  'stage %i holding %i (elderly: %i) finds its addresses',
  (ScoreType, LastEvaluate, IsOldPartyMembers, detail, items, save) => {
    // `ApplyTime` is what makes stage 0 a change, hence its UPDATE address despite a held score of
    // -1. In stage 3 a held 0 counts as a change for the form and for saving, but the items still
    // come from the first evaluation, since they need a score above 0.
    const extras = { ScoreType, LastEvaluate, IsOldPartyMembers, ApplyTime: '2018-05' }
    expect([detailApi(extras), itemsApi(extras), saveApi(extras)]).toEqual([
      `GET_${detail}_COMMON_DETAIL_API`,
      items && `GET_${items}_LIST_API`,
      `${save}_API`,
    ])
  },
)

test.each([
  [MUTUAL, self, '王五 90.00 *待评'],
  [MUTUAL, { ...final, AvgScore: 70 }, '王五 90.00 *--'],
  [FIRST, self, '王五 90.00 *待评 --'],
  [FIRST, { ...self, MyAvgScore: 0, AvgScore: 0 }, '王五 90.00 待评 0.00'],
  [FIRST, { SelfScore: -2 }, '王五 待评 待评 --'],
  [FINAL, first, '王五 90.00 88.00 *待评 --'],
  [FINAL, elderly, '*王五(老年党员) -- -- *待评 --'],
])('case %#: a list marks (*) what waits for its stage', (stage, given, line) => {
  // Rebuilds each column as text plus note, with the mark in front. The first evaluation is due
  // when either average is non-zero, and -1 passes that test too; only with both at 0 does the
  // mark vanish.
  const cells = stageColumns(stage).map(
    ({ text, note, marked }) =>
      `${marked?.(row(given)) ? '*' : ''}${text(row(given))}${note?.(row(given)) ?? ''}`,
  )
  expect(cells.join(' ')).toBe(line)
})

test('only a number finds the name of a stage', () => {
  expect([2, '2', 4].map(getScheduleName)).toEqual(['初评', '', ''])
})
