/*
 * Checks the text size of articles and the playing time of sounds.
 */
import { expect, test } from 'vitest'
import { audioTime } from './audioTime'
import { articleStyle, chooseStep, chosenStep, updateChecked } from './fontSize'

// Sizes lie 0.2em apart around 1.1em, and stored ones may carry a rounding tail.
test.each([
  ['1.5em', 2],
  ['1.3em', 1],
  ['1.3000000000000003em', 1],
  ['1.1em', 0],
  ['0.9000000000000001em', -1],
  [undefined, 0],
])('the stored size %s is step %i', (size, step) => expect(updateChecked(size)).toBe(step))

test('a chosen size is the one that articles show', () => {
  // Must come before any choice, to see the default.
  expect(articleStyle()).toEqual({ fontSize: '1.1em' })
  for (const [step, fontSize] of [
    [2, '1.5em'],
    [1, '1.3em'],
    [0, '1.1em'],
    [-1, '0.9em'],
  ] as const) {
    chooseStep(step)
    expect(chosenStep()).toBe(step)
    expect(articleStyle()).toEqual({ fontSize })
  }
})

// Fractions are cut off, and minutes run past 59: 3725 = 62 × 60 + 5.
test.each([
  [NaN, '00:00'],
  [75.9, '01:15'],
  [3599, '59:59'],
  [3725, '62:05'],
])('a sound of %d seconds shows %s', (seconds, text) => expect(audioTime(seconds)).toBe(text))
