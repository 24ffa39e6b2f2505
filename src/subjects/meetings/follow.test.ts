/*
 * Checks in three cases what `follow` overwrites in a form and what it leaves, with the same
 * current record each time.
 */
import { expect, test } from 'vitest'
import { follow } from './follow'

const meeting = (title: string, place: string, files: string[] = []) => ({ record: { title, place, files } })

test.each([
  ['what is untouched', meeting('旧', '甲'), meeting('旧', '甲'), meeting('新', '甲', ['1'])],
  [
    'all but what the user has changed',
    meeting('旧', '乙', ['2']),
    meeting('旧', '甲'),
    meeting('新', '乙', ['2']),
  ],
  [
    'what a draft without its beginning lacks',
    { record: { place: '乙' } },
    undefined,
    meeting('新', '乙', ['1']),
  ],
])('a form takes over %s', (_what, form, before, after) => {
  // `follow` changes the form in place and returns nothing, so the form itself is compared.
  follow(form, before, meeting('新', '甲', ['1']))
  expect(form).toEqual(after)
})
