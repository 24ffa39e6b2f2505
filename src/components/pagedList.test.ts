/*
 * Drives `pagedList` directly, with no component, and checks which page it asks for next, when it
 * ends or waits for a pull, and which answers it drops. Most tests go through `listOf`, where a
 * request stays open until the test answers it, so replies can overlap or come in reverse order.
 * The tests of reloads over several pages mostly pass a `load` that answers by itself, and some
 * set `inSight` to say which rows the user sees.
 */
import { expect, test, vi } from 'vitest'
import { LOADING, NO_DATAS, REFUSED, SYSTEM_ERROR } from '@/core/messages'
import type { FailedPage } from './failure'
import { type ListOptions, type RowsPage, pageOf, pagedList } from './pagedList'

interface Row {
  n: number
}
type Reply = RowsPage<Row> | FailedPage
const rows = (...numbers: number[]): Reply => ({ rows: numbers.map((n) => ({ n })) })
/**
 * The four window functions that `pagedList` needs, doing nothing. A test that looks at messages
 * puts its own `remark` over this one.
 */
const WIN = { toast: () => {}, remark: () => {}, wait: () => {}, doneWaiting: () => {} }
const failed: Reply = { ok: false }

/** A list whose replies the test gives, in any order. */
function listOf(options: ListOptions = {}) {
  // Stands in the order of the requests, not of the pages: `asked[2]` is the third request,
  // whatever page it is for. `answer` also takes a promise, so a rejected one makes the load
  // throw.
  const asked: { index: number; answer: (reply: Reply | Promise<Reply>) => void }[] = []
  const toasts: string[] = []
  const list = pagedList<Row>((index) => new Promise((answer) => asked.push({ index, answer })), options, {
    ...WIN,
    remark: (text) => void toasts.push(text),
  })
  /** One load and its reply; answers with the page that was asked for. */
  async function load(kind: 'refresh' | 'more', reply: Reply) {
    // The list calls `load` before it first gives control back, so a new request already stands at
    // this place when `list[kind]()` returns. If the list asks for nothing, the place stays empty
    // and the result is undefined. Only one request is answered, so a load of several pages would
    // hang here.
    const before = asked.length
    const done = list[kind]()
    const request = asked[before]
    request?.answer(reply)
    await done
    return request?.index
  }
  return { list, asked, toasts, load, shown: () => list.rows.map(({ n }) => n) }
}

test('a page that fails is asked for again, and its rows are not lost', async () => {
  const { list, load, shown } = listOf()
  await load('refresh', rows(1, 2))
  // A page is counted only when its rows are taken in, so after the failure the next pull asks for
  // page 2 again, not 3.
  expect(await load('more', failed)).toBe(2)
  expect({ awaitsPull: list.awaitsPull, ended: list.ended, rows: shown() }).toEqual({
    awaitsPull: true,
    ended: false,
    rows: [1, 2],
  })
  expect(await load('more', rows(3))).toBe(2)
  expect(await load('more', rows())).toBe(3)
  expect(list.ended).toBe(true)
  // The empty page 3 has ended the list, so `more` returns before it makes a request.
  expect(await load('more', rows(9))).toBeUndefined()
  expect(shown()).toEqual([1, 2, 3])
})

test('a page made of a whole answer counts by the value of its `ok`', async () => {
  const { list, load, shown } = listOf()
  // A good page may carry `ok: true`. Judging failure by the mere presence of `ok` would turn this
  // one into a broken load.
  const answer = { ok: true, ...rows(1, 2) }
  await load('refresh', answer)
  expect({ broken: list.broken, rows: shown() }).toEqual({ broken: '', rows: [1, 2] })
})

test('a list without an end waits for a pull after an empty page, and goes on behind it', async () => {
  const { list, load } = listOf()
  await load('refresh', rows(1))
  // `ends: false` outweighs the rule that an empty further page is the last. The page still
  // counts, so the next pull asks for page 3.
  expect(await load('more', { rows: [], ends: false })).toBe(2)
  expect({ awaitsPull: list.awaitsPull, ended: list.ended }).toEqual({ awaitsPull: true, ended: false })
  expect(await load('more', rows(2))).toBe(3)
  expect(list.awaitsPull).toBe(false)
})

/**
 * Ten rows, 0 to 9: just enough for a page to count as full when it doesn't say so itself.
 */
const tenRows = rows(...Array(10).keys())
test.each<[string, Reply[], boolean]>([
  ['a short first page', [rows(1, 2)], false],
  ['a full first page', [tenRows], true],
  ['a short page behind a full one', [tenRows, rows(10)], false],
  ['an empty page of a list without an end', [tenRows, { rows: [], ends: false }], false],
  ['a full page of which few rows are shown', [{ ...rows(1), full: true } as Reply], true],
])('only a full page invites a pull, but a pull always asks: %s', async (_name, pages, invites) => {
  const { list, load } = listOf()
  for (const [place, page] of pages.entries()) await load(place ? 'more' : 'refresh', page)
  expect(list.invites).toBe(invites)
  // Even where nothing invites a pull, `more` asks for the page after those loaded: 2 after one
  // page, 3 after two.
  expect(await load('more', rows(99))).toBe(pages.length + 1)
})

// `left` is the number of rows after a refresh that gets the same reply. A refusal fails the load,
// so both rows stay. Having nothing is read as an empty page, which is shorter than the size of 10
// and so ends the list; as page 1 it also empties it.
test.each([
  [
    'a refusal is told and takes nothing away',
    { StateCode: 500, StateInfo: '系统繁忙' },
    2,
    false,
    '系统繁忙',
  ],
  ['nor does one without a reason', { StateCode: '500' }, 2, false, REFUSED],
  ['having nothing is no refusal', { StateCode: 1001, StateInfo: '没有更多' }, 0, true],
  ['nor is having nothing in words', { StateCode: 404, StateInfo: '暂无数据' }, 0, true],
])('%s', async (_name, body, left, ended, told?: string) => {
  const { list, load, toasts } = listOf()
  const refused = pageOf<Row>({ ok: true, status: 200, body }, 10)
  await load('refresh', rows(1, 2))
  await load('more', refused)
  expect({ rows: list.rows.length, ended: list.ended }).toEqual({ rows: 2, ended })
  await load('refresh', refused)
  expect({ rows: list.rows.length, ended: list.ended }).toEqual({ rows: left, ended })
  // The same text may be told at both loads, so a set compares the texts and not how often they
  // came.
  expect(new Set(toasts)).toEqual(new Set(told ? [told] : []))
})

test('after a pull-down the ended list can be pulled up again, even if the pull-down failed', async () => {
  const { list, load } = listOf()
  await load('refresh', { ...rows(1), ends: true } as Reply)
  expect(list.ended).toBe(true)
  await load('refresh', failed)
  // A failed load resets `ended`. If it stayed true, `more` would return at once and this would be
  // undefined.
  expect(await load('more', rows(2))).toBe(2)
})

test('an answer to an older load is dropped, whichever way round they come', async () => {
  const { list, asked, shown } = listOf()
  const first = list.refresh()
  asked[0]!.answer(rows(1))
  await first
  const more = list.more()
  const again = list.refresh()
  // The refresh is the newer load, so its answer counts. The one to `more`, given afterwards,
  // belongs to an overtaken load and must not put row 2 behind row 7.
  asked[2]!.answer(rows(7))
  await again
  asked[1]!.answer(rows(2))
  await more
  expect(shown()).toEqual([7])
  expect(list.loading).toBe('')
})

// The placeholder changes even where the rows stay, since it is kept for the time when there are
// none.
test.each<[string, ListOptions, Reply, { rows: number[]; placeholder: string }]>([
  ['nothing comes', {}, rows(), { rows: [], placeholder: NO_DATAS }],
  ['nothing comes, with a text', {}, { rows: [], placeholder: '无' }, { rows: [], placeholder: '无' }],
  ['nothing comes and the rows stay', { keepsRows: true }, rows(), { rows: [1], placeholder: NO_DATAS }],
  ['the load fails', {}, failed, { rows: [1], placeholder: SYSTEM_ERROR }],
])('a reload where %s', async (_name, options, reply, expected) => {
  const { list, load, shown } = listOf(options)
  await load('refresh', rows(1))
  await load('refresh', reply)
  expect({ rows: shown(), placeholder: list.placeholder }).toEqual(expected)
})

test('nonsense from the service ends the loading text', async () => {
  vi.stubGlobal('reportError', () => {})
  const { list, asked } = listOf()
  expect(list.placeholder).toBe(LOADING)
  const done = list.refresh()
  // A rejected answer makes `load` itself throw, unlike `failed`, which is an ordinary reply.
  asked[0]!.answer(Promise.reject(new TypeError('Cannot read properties of null')))
  await done
  expect(list).toMatchObject({ placeholder: SYSTEM_ERROR, loading: '' })
})

test('a failure is toasted only where the list does not show its text', async () => {
  const { load, toasts } = listOf()
  const refusal = { ok: false, placeholder: '无此分组，下拉重试', toast: '无此分组' } as const
  await load('refresh', refusal)
  // The list is empty and its placeholder already contains the toast's text. Once row 1 stands
  // there the placeholder is hidden, so the same refusal has to be told.
  expect(toasts).toEqual([])
  await load('refresh', rows(1))
  await load('refresh', refusal)
  expect(toasts).toEqual(['无此分组'])
})

test('a reload fetches what is in sight and the page after it; what is above follows when the user gets there', async () => {
  const asked: number[] = []
  // Two rows a page: the row at place 7 is on page 4, the one at place 10 on page 6.
  const load = async (index: number) => {
    asked.push(index)
    return rows(2 * index - 1, 2 * index)
  }
  const list = pagedList<Row>(load, {}, WIN)
  await list.refresh()
  for (let page = 2; page <= 8; page++) await list.more()
  let inSight: [number, number]
  list.inSight = () => inSight
  const reloaded = async (rowsInSight: typeof inSight, how: 'reload' | 'scrolled' | 'refresh') => {
    inSight = rowsInSight
    asked.length = 0
    await list[how]()
    // `scrolled` returns no promise, so the end of a load it started shows only in `loading`.
    await vi.waitFor(() => expect(list.loading).toBe(''))
    return [...asked]
  }
  // Pages 4 to 6 are in sight and 7 is the one after. Page 8 is dropped, which leaves 14 rows.
  expect(await reloaded([7, 10], 'reload')).toEqual([4, 5, 6, 7])
  expect(list.rows).toHaveLength(14)
  expect(await reloaded([6, 9], 'scrolled')).toEqual([])
  // Row 0 is on page 1, above page 4 where the last reload began, so the top is loaded now. After
  // that nothing old is left above, and the same scroll asks for nothing.
  expect(await reloaded([0, 3], 'scrolled')).toEqual([1, 2, 3])
  expect(await reloaded([0, 3], 'scrolled')).toEqual([])

  // Who scrolls on meanwhile stays where they are.
  for (let page = 4; page <= 8; page++) await list.more()
  const scrolling = reloaded([2, 3], 'reload')
  // The end of the load is worked out anew before each page. Row 11 is on page 6, so the reload
  // now runs to page 7 instead of 3.
  inSight = [10, 11]
  expect(await scrolling).toEqual([2, 3, 4, 5, 6, 7])
  expect(list.rows).toHaveLength(14)
  const pulled = reloaded([0, 3], 'refresh')
  // A refresh normally fetches page 1 only. With row 5 on page 3 at the top, it goes on to page 4,
  // where row 6 is, so that what the user looks at isn't cut off.
  inSight = [5, 6]
  expect(await pulled).toEqual([1, 2, 3, 4])
  expect(await reloaded([0, 3], 'refresh')).toEqual([1])
})

test('a reload fetches all pages that are shown, and changes the rows only when all have come', async () => {
  let pages: Reply[] = [rows(1, 2), rows(3, 4), rows(5)]
  const remark = vi.fn()
  const list = pagedList<Row>(async (index) => pages[index - 1] ?? rows(), {}, { ...WIN, remark })
  const shown = () => list.rows.map(({ n }) => n)
  await list.refresh()
  await list.more()

  // Page 1 comes but page 2 fails, so neither is used.
  pages = [rows(0, 1), failed]
  await list.reload()
  expect(shown()).toEqual([1, 2, 3, 4])
  expect(remark).toHaveBeenCalledExactlyOnceWith(SYSTEM_ERROR)

  pages = [rows(0, 1), rows(2, 3), rows(4, 5)]
  await list.reload()
  expect(shown()).toEqual([0, 1, 2, 3])
  await list.more()
  expect(shown()).toEqual([0, 1, 2, 3, 4, 5])

  // Two further pages were shown, but page 2 is now empty. That stops the reload before page 3 and
  // ends the list.
  pages = [rows(9)]
  await list.reload()
  expect({ rows: shown(), ended: list.ended }).toEqual({ rows: [9], ended: true })
})

test('a reload goes on behind an empty page that is not the last', async () => {
  const load = async (index: number): Promise<Reply> =>
    index === 2 ? { rows: [], ends: false } : rows(index)
  const list = pagedList<Row>(load, {}, WIN)
  await list.refresh()
  await list.more()
  await list.more()
  await list.reload()
  // Stopping at the empty page 2 would have lost row 3.
  expect(list.rows.map(({ n }) => n)).toEqual([1, 3])
})

/** A list of which the last row is in sight. */
async function listWithPages(...pages: Reply[]) {
  const made = listOf()
  for (const [place, page] of pages.entries()) await made.load(place ? 'more' : 'refresh', page)
  // An empty list would give -1, so the place is kept at 0 or above.
  const last = () => Math.max(0, made.list.rows.length - 1)
  made.list.inSight = () => [last(), last()]
  return made
}

test('after a row was taken out the next page skips none, even if the list could not load at once', async () => {
  const { list, asked, load, shown } = await listWithPages(rows(1, 2), rows(3, 4))
  const removal = list.takeOut(({ n }) => n === 1)
  asked[2]!.answer(failed)
  await removal
  expect(shown()).toEqual([2, 3, 4])
  // With row 1 gone the service's rows move up: page 2 held 3 and 4 and now holds 4 and 5. Asking
  // for page 3 would skip row 5. The new page 2 replaces the old row 4 instead of doubling it.
  expect(await load('more', rows(4, 5))).toBe(2)
  expect(shown()).toEqual([2, 3, 4, 5])
  expect(await load('more', rows(6))).toBe(3)
})

test('a row that was taken out while the list loads does not come back', async () => {
  const { list, asked, shown } = await listWithPages({ ...rows(1, 2), ends: true } as Reply)
  const reload = list.reload()
  const removal = list.takeOut(({ n }) => n === 1)
  // This answer was asked for before the removal and still holds row 1. `takeOut` has started a
  // newer reload, so it is dropped.
  asked[1]!.answer(rows(1, 2))
  await reload
  expect(shown()).toEqual([2])
  asked[2]!.answer(rows(2, 3))
  await removal
  expect(shown()).toEqual([2, 3])
})

test('a list that was emptied while it loads stays empty', async () => {
  const { list, asked } = await listWithPages(rows(1, 2), rows(3, 4), rows(5, 6))
  const reload = list.reload()
  list.clear('请输入')
  asked[3]!.answer(rows(5, 6))
  await reload
  expect({ rows: list.rows, placeholder: list.placeholder }).toEqual({ rows: [], placeholder: '请输入' })
  // Three pages and the reload. Emptying the list also forgets that the reload began at page 3, so
  // no load of the rows above follows it.
  expect(asked).toHaveLength(4)
})

test('a row to be changed is never an old one, even if another load comes between', async () => {
  const { list, asked } = await listWithPages(rows(1))
  const current = list.current(() => true)
  // This reload overtakes the one inside `current`, which then finds the list still loading and
  // asks once more. That fourth request is the one that counts; the third is never answered, hence
  // no `await`.
  void list.reload()
  asked[1]!.answer(rows(1))
  await vi.waitFor(() => expect(asked).toHaveLength(4))
  asked[3]!.answer(rows(2))
  expect(await current).toEqual({ n: 2 })
})
