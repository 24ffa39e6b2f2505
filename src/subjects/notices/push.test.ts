import { expect, test } from 'vitest'
import { listedNotice } from './push'

const NOW = Date.parse('2026-12-26T10:00+08:00')
const row = {
  Guid: 'g',
  ThemeTitle: '商议夏收',
  StartTime: Date.parse('2026-12-27T09:00+08:00'),
  PostTime: NOW - 1000,
}

test.each([
  ['the notice', row, true],
  ['one whose service tells no time of publication', { ...row, PostTime: undefined }, true],
  ['another title', { ...row, ThemeTitle: '商议秋收' }, false],
  ['another start', { ...row, StartTime: row.StartTime + 60_000 }, false],
  ['a meeting that stood there before', { ...row, PostTime: NOW - 3_600_000 }, false],
  ['a theme day that stood there before', { ...row, PostTime: undefined, AddTime: NOW - 3_600_000 }, false],
])('a list with %s counts as an answer only if that is the one', (_name, only, isFound) => {
  const body = { StateCode: 200, EntityListT: [only], SystemTime: NOW }
  const found = listedNotice({ ok: true, status: 200, body }, ' 商议夏收', '2026-12-27 09:00')
  expect(found?.EntityT.Guid).toBe(isFound ? 'g' : undefined)
})
