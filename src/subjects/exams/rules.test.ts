/*
 * Checks the rules for ticking, handing in, counting and timing exam answers. Taps are replayed
 * one after another from an empty list, so the expected ticks grow out of a whole sequence; the
 * other cases give a single rule a small question, paper or number.
 */
import { expect, test } from 'vitest'
import type { ExamQuestion, ExamRestoreEntry, MicroExam } from './records'
import {
  answerEntries,
  clockText,
  countAnswered,
  dataProcess,
  durationText,
  isSingleChoice,
  stillValid,
  withState,
} from './rules'

/**
 * An option's Guid is the question's plus a letter: 's' has sA, sB and sC. The first letter of a
 * tap thus names its question.
 */
const question = (Guid: string, OptionType: number): ExamQuestion => ({
  Guid,
  QuestionDesc: '',
  OptionType,
  OptionList: [...'ABC'].map((letter) => ({ Guid: Guid + letter, AnswerDesc: '' })),
})
const [single, multiple] = [question('s', 0), question('m', 1)]

const tap = (options: string) =>
  options
    .split(' ')
    .reduce<ExamRestoreEntry[]>(
      (ticks, guid) => dataProcess(ticks, guid[0] === 's' ? single : multiple, guid),
      [],
    )

// In the last case sC replaces sA, and the tapped question's ticks move to the end: mB, sC. Within
// a question the order of the options counts, so mC before mA gives mA, mC.
test.each([
  ['sA sB sA', ['sA'], 1],
  ['sA sA', ['sA'], 1],
  ['mC mA', ['mA', 'mC'], 1],
  ['mA mB mA', ['mB'], 1],
  ['sB mA mA', ['sB'], 1],
  ['sA mB sC', ['mB', 'sC'], 2],
])('taps on %s hand in %j, which answers %i questions', (taps, options, answered) => {
  const ticks = tap(taps)
  expect(answerEntries(ticks, [single, multiple]).map((entry) => entry.UserAnswerGuid)).toEqual(options)
  expect(countAnswered(ticks)).toBe(answered)
})

test('a question is one of several choices only if the service says so', () => {
  // Without a type `Number(undefined)` is NaN, which counts as single choice just like 0 and '0'.
  const { OptionType: _, ...untyped } = single
  const kinds = [untyped as ExamQuestion, single, { ...single, OptionType: '0' }, multiple]
  expect(kinds.map(isSingleChoice)).toEqual([true, true, true, false])
})

test('ticks of questions and options that the paper has lost are dropped', () => {
  // Only mA is cut from the options, but sA goes too, because its whole question is absent.
  const changed = { ...multiple, OptionList: multiple.OptionList!.slice(1) }
  expect(stillValid(tap('sA mA mB'), [changed]).map((tick) => tick.optionGuid)).toEqual(['mB'])
})

test.each([
  [999, true],
  ['999', true],
  [1000, false],
  [undefined, false],
])('at the service time %s a paper that ends at 1000 runs: %s', (SystemTime, running) => {
  expect(withState({ EndTime: 1000 } as MicroExam, { StateCode: 200, SystemTime }).running).toBe(running)
})

test.each([
  [59, '00:00:59', '59″'],
  [125, '00:02:05', "2'5″"],
  [3605, '01:00:05', "1:0'5″"],
  [360_125, '100:02:05', "100:2'5″"],
])('%i seconds read %s on the clock and %s in the ranking', (seconds, clock, ranked) => {
  expect([clockText(seconds), durationText(seconds)]).toEqual([clock, ranked])
})
