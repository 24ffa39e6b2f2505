/*
 * Pins how a topic's text is swapped inside a draft, and how a draft is split around a topic for
 * highlighting.
 */
import { expect, test } from 'vitest'
import { around } from '@/core/texts'
import { withTopic } from './topics'

// The last row guards the replacer function in `withTopic`: as a plain replacement string, "#$&#"
// would expand to "##甲##".
test.each([
  ['路灯', '', '#甲#', '路灯#甲#'],
  ['#甲#路灯#甲#', '#甲#', '#乙#', '#乙#路灯#甲#'],
  ['路灯', '#甲#', '#乙#', '路灯'],
  ['路#甲#灯', '#甲#', '', '路灯'],
  ['#甲#', '#甲#', '#$&#', '#$&#'],
])('%s, from "%s" to "%s"', (text, former, next, changed) => {
  expect(withTopic(text, former, next)).toBe(changed)
})

test('only the first mention of a topic stands out', () => {
  expect(around('路#甲#灯#甲#', '#甲#')).toEqual(['路', '#甲#', '灯#甲#'])
  expect(around('路灯', '#甲#')).toEqual(['路灯', '', ''])
})
