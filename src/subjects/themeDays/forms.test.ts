/*
 * Checks which lines of text a form refuses, and how a picture's size in bytes decides its scale
 * and quality.
 */
import { expect, it } from 'vitest'
import { lineCheck } from './forms'
import { bySize } from './pictures'

// Empty text and a "<" with a later ">" count as refused, even across a line break; a lone or
// reversed bracket passes.
it.each([
  ['', true],
  ['<b>主题</b>', true],
  ['甲<乙\n丙>丁', true],
  ['气温<30度', false],
  ['甲>乙<丙', false],
])('the line %j is refused: %s', (text, refused) => {
  expect(lineCheck('活动主题', text)[0]).toBe(refused)
})

it.each([
  [1_048_575, 1, 100],
  [1_048_576, 0.5, 50],
  [3_145_727, 0.5, 50],
  [3_145_728, 0.4, 50],
  [4_194_303, 0.4, 50],
  [4_194_304, 0.4, 45],
])('a picture of %i bytes is scaled by %d at quality %i', (bytes, scale, quality) => {
  expect(bySize(bytes)).toMatchObject({ scale, quality })
})
