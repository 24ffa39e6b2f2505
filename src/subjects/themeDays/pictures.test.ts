/*
 * Checks the sizes at which `bySize` changes its result.
 */
import { expect, it } from 'vitest'
import { bySize } from './pictures'

// Each limit belongs to the stronger compression: 3_145_728, exactly 3 × 1024 × 1024, already gets
// 0.4.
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
