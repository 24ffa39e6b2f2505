/*
 * Checks the crop arithmetic on one 800 by 600 picture, whose first square starts at left (800 -
 * 600) / 2 = 100.
 */
import { expect, test } from 'vitest'
import { dragged, middleSquare } from './crop'

const picture = { width: 800, height: 600 }
const start = middleSquare(picture)
const finger = (x: number, y: number, spread = 1) => ({ x, y, spread })

// In the growing case the spread doubles, so the side becomes 600 * 0.2 / 0.4 = 300 and left 100 +
// 0.25 * 600 - 0.25 * 300 = 175.
test.each([
  ['starts with the largest square in the middle', start, { left: 100, top: 0, side: 600 }],
  [
    'follows the finger',
    dragged(picture, start, finger(0.5, 0.5), finger(0.6, 0.5)),
    { left: 40, top: 0, side: 600 },
  ],
  [
    'stops at the edge of the picture',
    dragged(picture, start, finger(0.9, 0.9), finger(0.1, 0.1)),
    { left: 200, top: 0, side: 600 },
  ],
  [
    'grows around the fingers',
    dragged(picture, start, finger(0.25, 0.5, 0.2), finger(0.25, 0.5, 0.4)),
    { left: 175, top: 150, side: 300 },
  ],
  [
    'never shows more than the picture',
    dragged(picture, start, finger(0.5, 0.5, 0.4), finger(0.5, 0.5, 0.1)),
    start,
  ],
])('the cut %s', (_, square, expected) => expect(square).toEqual(expected))
