/*
 * Tests the rules of an evaluation on plain records, without a window or a service. Each test
 * starts from `sound`, a complete record that passes the checks, and changes just what it is
 * about.
 */
import { expect, test } from 'vitest'
import { checksOf, differs, newEvaluation, resetPostData, takeCategory, veto } from './evaluation'
import type { PointsEvaluation } from './records'

/**
 * The scores agree with each other: 40 + 10 = 50. `changes` come last and override them.
 */
const sound = (ScoreType: number, changes: Partial<PointsEvaluation> = {}) => ({
  ...newEvaluation({ ScoreType, ApplyTime: '2018年5月', UserName: '王五' }),
  PackageGuid: 'P',
  Jobdesc: '走访',
  ApplyScore: 40,
  TaskScore: 10,
  ScoreCount: 50,
  RecordList: [{ IntegralGuid: 'A', IntegralScore: 40, IntegralType: 0 }],
  ...changes,
})

// Several rows break two rules at once, which fixes the order of the checks: with neither month
// nor description, the month is reported.
test.each([
  [0, {}, undefined],
  [0, { ApplyTime: '', Jobdesc: '' }, '请选择自评时间'],
  [0, { Jobdesc: '  ', ApplyScore: -1 }, '请填写工作情况描述'],
  [0, { ApplyScore: -1, TaskScore: -1 }, '请选择基础分'],
  [0, { TaskScore: -1 }, '请选择履职分'],
  [0, { PlusScore: 1, PlusScoreReason: ' ', MinusScore: 1 }, '请填写加分理由'],
  [0, { RecordList: [], ScoreCount: -1 }, '请选择相关分值情况'],
  [0, { ScoreCount: -1 }, '积分不可为负数'],
  [3, { NoPass: 1 }, '请输入终评意见'],
  [3, { NoPass: 1, FinalReason: '否决', RecordList: [] }, undefined],
])('stage %i with %j is stopped by %s', (stage, changes, text) => {
  expect(checksOf(sound(stage, changes)).find(([stops]) => stops)?.[1]).toBe(text)
})

test('an unscored category counts as 0, and an empty package keeps the former one', () => {
  const record = sound(2)
  // The -1 becomes a deduction of 0, so the total stays 40 + 10 - 0 = 50, and the base record
  // survives.
  takeCategory(record, { IntegralType: 3, totalScore: -1, RecordList: '[]', PackageGuid: '' }, '甲支部')
  expect(record).toMatchObject({
    MinusScore: 0,
    ScoreCount: 50,
    PackageGuid: 'P',
    RecordList: [{ IntegralGuid: 'A' }],
  })
  veto(record, '', '甲支部')
  expect(record.PackageGuid).toBe('P')
})

test("a loaded evaluation shows its emoji, keeps its opinion and stays the opened member's", () => {
  const record = sound(2)
  resetPostData(record, {
    UserName: '赵六',
    Jobdesc: '好&#128512;<b>',
    FirstReason: '属实',
    MinusScore: -1,
  })
  expect(record).toMatchObject({
    UserName: '王五',
    Jobdesc: '好😀<b>',
    FirstReason: '属实',
    MinusScore: 0,
    ApplyScore: -1,
  })
})

test('an evaluation that comes back with texts for its numbers is still the one that was sent', () => {
  const sent = sound(3)
  // '40' equals 40, and a zero compares as empty text in either type.
  const texts = { ApplyScore: '40', PlusScore: '0', NoPass: '0' } as object
  expect(differs({ ...sent, ...texts }, sent, {})).toBe(false)
  expect(differs({ ...sent, ...texts, Jobdesc: '开会' }, sent, {})).toBe(true)
})
