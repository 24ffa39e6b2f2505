/*
 * Pins down the receive button, the masking of names and the marking of topics.
 */
import { expect, test } from 'vitest'
import { masked, receiveButton, splitAtTopic } from './rules'

// Two receivers are needed in each row. A full wish outranks having received it, and that outranks
// fulfilment, which disables the button but keeps its text.
test.each([
  [1, 0, false, '领取心愿', false],
  [1, 0, true, '已领取', true],
  [2, 0, true, '领取结束', true],
  [1, 1, false, '领取心愿', true],
  [1, 1, true, '已领取', true],
  [2, 1, false, '领取结束', true],
])(
  '%i of 2 receivers, fulfilled %i, received %s: %s',
  (RecordPeopleCount, IsFinished, received, text, disabled) => {
    expect(receiveButton({ NeedPeopleCount: 2, RecordPeopleCount, IsFinished }, received)).toEqual({
      text,
      disabled,
    })
  },
)

test.each([
  ['刘奶奶', '刘***'],
  ['刘', '刘'],
  [undefined, ''],
])('others see %s as "%s"', (name, seen) => expect(masked(name)).toBe(seen))

// References are decoded first; without a match the whole text stays in the first piece.
test.each([
  ['为助学而来，助学&#128512;', '助学', ['为', '#助学#', '而来，助学😀']],
  ['没有话题', '', ['没有话题', '', '']],
  ['没有话题', '助学', ['没有话题', '', '']],
])('only the first mention of a topic is marked: %s', (text, topic, pieces) => {
  expect(splitAtTopic(text, topic)).toEqual(pieces)
})
