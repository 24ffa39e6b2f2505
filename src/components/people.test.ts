/*
 * Checks how a choice of people is kept while rows are ticked, arrive late or share a name.
 */
import { expect, test } from 'vitest'
import { withEarlier, withRows, withTicks } from './people'

/**
 * `c` and `d` are locked: ticking all can't add `d`, and unticking all can't remove `c`.
 */
const people = ['a', 'b', 'c', 'd'].map((id) => ({ id, name: '张伟', locked: id > 'b' }))

test('ticking all or none leaves the locked as they are, and the choice keeps the order of the list', () => {
  expect(withTicks(people, ['c'], people, true)).toEqual(['a', 'b', 'c'])
  expect(withTicks(people, ['a', 'b', 'c'], people, false)).toEqual(['c'])
  expect(withTicks(people, ['c', 'b'], people.slice(0, 1), true)).toEqual(['a', 'b', 'c'])
})

test('whoever was chosen earlier stays, by the name until the row is there, and stands once', () => {
  const rows = [
    { id: 'a', name: '张伟' },
    { id: 'b', name: '李娜' },
  ]
  const named = (name: string) => ({ id: name, name })
  // `b` is dropped for its id, and the bare name 张伟 because row `a` bears it. `x` shares that name
  // but has an id of its own, so it stays.
  const earlier = [{ id: 'b', name: '李娜' }, { id: 'x', name: '张伟' }, named('张伟'), named('王芳')]
  expect(withEarlier(rows, earlier).map(({ id }) => id)).toEqual(['a', 'b', 'x', '王芳'])
  expect(withRows(['b', 'x', '张伟', '王芳'], rows)).toEqual(['b', 'x', 'a', '王芳'])
  expect(withRows(['张伟'], people)).toEqual(['a'])
  // The first choice takes `a`, so the second gets the next namesake.
  expect(withRows(['张伟', '张伟'], people)).toEqual(['a', 'b'])
})
