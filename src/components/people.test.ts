import { expect, test } from 'vitest'
import { withTicks } from './people'

const people = ['a', 'b', 'c', 'd'].map((id) => ({ id, name: '张伟', locked: id > 'b' }))

test('ticking all or none leaves the locked as they are, and the choice keeps the order of the list', () => {
  expect(withTicks(people, ['c'], people, true)).toEqual(['a', 'b', 'c'])
  expect(withTicks(people, ['a', 'b', 'c'], people, false)).toEqual(['c'])
  expect(withTicks(people, ['c', 'b'], people.slice(0, 1), true)).toEqual(['a', 'b', 'c'])
})
