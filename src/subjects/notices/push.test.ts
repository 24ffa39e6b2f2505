/*
 * Tests how `listedNotice` recognises a new notice in its branch's list when the answer to
 * publishing was lost. One test varies a single row, the other lets the connection fail first.
 */
import { expect, test, vi } from 'vitest'
import { listedNotice } from './push'

/**
 * Also used as `SystemTime`, so the age of a row doesn't depend on the clock of the machine.
 */
const NOW = Date.parse('2026-12-26T10:00+08:00')
/**
 * Resolves at once, so that repeated attempts cost no real seconds.
 */
const sleep = async () => {}
const row = {
  Guid: 'g',
  ThemeTitle: '商议夏收',
  StartTime: Date.parse('2026-12-27T09:00+08:00'),
  PostTime: NOW - 1000,
}

// The limit is 600,000 ms: a row 1,000 ms old is accepted, one 3,600,000 ms old is not. Without
// any time the age is NaN, which never exceeds the limit.
test.each([
  ['the notice', row, true],
  ['one whose service tells no time of publication', { ...row, PostTime: undefined }, true],
  ['another title', { ...row, ThemeTitle: '商议秋收' }, false],
  ['another start', { ...row, StartTime: row.StartTime + 60_000 }, false],
  ['a meeting that stood there before', { ...row, PostTime: NOW - 3_600_000 }, false],
  ['a theme day that stood there before', { ...row, PostTime: undefined, AddTime: NOW - 3_600_000 }, false],
])('a list with %s counts as an answer only if that is the one', async (_name, only, isFound) => {
  const body = { StateCode: 200, EntityListT: [only], SystemTime: NOW }
  const list = async () => ({ ok: true, status: 200, body }) as const
  // The leading space checks that titles are compared trimmed.
  const found = await listedNotice({ sleep }, list, ' 商议夏收', '2026-12-27 09:00')
  expect(found?.EntityT.Guid).toBe(isFound ? 'g' : undefined)
})

test('the list is asked for again while the connection that lost the answer is away', async () => {
  const lost = { ok: false, reason: 'unsent', status: 0, text: '' } as const
  const list = {
    ok: true,
    status: 200,
    body: { StateCode: 200, EntityListT: [row], SystemTime: NOW },
  } as const
  // The values set with `Once` are used up first, whatever the order of the chain: two lost
  // answers, then the list on the third request.
  const ask = vi.fn().mockResolvedValue(list).mockResolvedValueOnce(lost).mockResolvedValueOnce(lost)
  const looking = listedNotice({ sleep }, ask, row.ThemeTitle, '2026-12-27 09:00')
  expect((await looking)?.EntityT.Guid).toBe('g')
})
