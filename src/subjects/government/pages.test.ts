/*
 * Checks how `mergedPages` joins the replies of two services into one list: the order of rows, the
 * size asked for, the end of the list and the handling of failures. The table loads a first page
 * with a fresh loader for each case. The tests after it call one loader several times, because it
 * remembers which services answered.
 */
import { expect, test } from 'vitest'
import { mergedPages } from './pages'

/**
 * Here no answer arrives at all, while `REFUSED` arrives but carries a refusing code. The
 * difference matters for the staff's service: after the first the public one is asked for 10 rows,
 * after the second for 5.
 */
const DOWN = { ok: false, reason: 'unreachable', status: 0, text: '' } as const
const REFUSED = { ok: true, status: 200, body: { StateCode: 500 } } as const

/** Rows named after their service and time. */
const service = (field: 'EntityListT' | 'DataList', times: number[], StateCode = 200) => ({
  ok: true as const,
  status: 200,
  body: { StateCode, [field]: times.map((PostTime) => ({ PostTime, name: field[0]! + PostTime })) },
})
/**
 * Names begin with the first letter of the field: E7 is an own row of time 7, D9 a public one of
 * time 9.
 */
const own = (times: number[], code?: number) => service('EntityListT', times, code)
const open = (times: number[]) => service('DataList', times)

type Reply = ReturnType<typeof service> | typeof DOWN | typeof REFUSED

// Half a page is 5 rows: 3 own and 2 public ones keep the list open, 3 and 1 end it. If only the
// public service fails, even 2 rows don't end it.
test.each<[string, Reply | false, Reply, string, boolean, number]>([
  ['both, own rows first at equal times', own([7, 3, 1]), open([9, 3]), 'D9 E7 E3 D3 E1', false, 5],
  ['fewer than half a page ends', own([7, 3, 1]), open([3]), 'E7 E3 D3 E1', true, 5],
  ['own rows count whatever the code', own([2], 1001), open([1]), 'E2 D1', true, 5],
  ['own service refuses without rows', REFUSED, open([5, 4, 3, 2, 1]), 'D5 D4 D3 D2 D1', false, 5],
  ['own service down: a whole public page', DOWN, open([5, 4, 3, 2, 1]), 'D5 D4 D3 D2 D1', true, 10],
  ['public service refuses', own([1, 2]), REFUSED, 'E1 E2', false, 5],
  ['public service down', own([1, 2]), DOWN, 'E1 E2', false, 5],
  ['not staff', false, open([1]), 'D1', true, 10],
])('%s', async (_case, first, second, names, ends, asked) => {
  // Only the public service notes its size, which is the last column of the table.
  const sizes: number[] = []
  const page = await mergedPages<{ PostTime: number; name: string }>(
    first && (() => async () => first),
    () => async (size) => {
      sizes.push(size)
      return second
    },
  )(1)
  expect(page).toMatchObject({ rows: names.split(' ').map((name) => ({ name })), ends })
  expect(sizes).toEqual([asked])
})

test.each([DOWN, own([])])('nothing from either service is a failure, not an end', async (first) => {
  expect(
    await mergedPages(
      () => async () => first,
      () => async () => DOWN,
    )(1),
  ).toMatchObject({ ok: false })
})

test('a further page that one service refuses fails as a whole, so that no row is skipped', async () => {
  let refuses = true
  const load = mergedPages<{ PostTime: number }>(
    (index) => async () => own([index * 10]),
    (index) => async () => (index > 1 && refuses ? REFUSED : open([index])),
  )
  await load(1)
  // The failure must leave the sources as they were, since the same page is asked for again below
  // and has to bring both rows.
  expect(await load(2)).toMatchObject({ ok: false })
  refuses = false
  expect(await load(2)).toMatchObject({ rows: [{ name: 'E20' }, { name: 'D2' }] })
})

test.each([DOWN, REFUSED])(
  'after a refresh that fails, further pages follow the rows that stay',
  async (failure) => {
    let fails = false
    const load = mergedPages<{ PostTime: number }>(
      (index) => async () => (fails ? failure : own([index * 10])),
      (index) => async () => (fails ? failure : open([index])),
    )
    await load(1)
    fails = true
    // Neither service yields rows now, so the sources found by the first load must survive.
    // Otherwise page 2 would lack E20 or D2.
    await load(1)
    fails = false
    expect(await load(2)).toMatchObject({ rows: [{ name: 'E20' }, { name: 'D2' }] })
  },
)
