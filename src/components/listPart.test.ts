/*
 * Counts which rows are really drawn, by noting each call of the list's slot, when a page is added
 * and when one row changes.
 */
import { expect, test } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import PagedList from './PagedList.vue'
import { pagedList } from './pagedList'

test('a further page draws its own rows, and a changed row itself, not the whole list', async () => {
  const rowsOfPage = (index: number) =>
    Array.from({ length: 40 }, (_, place) => ({ n: index * 100 + place, read: false }))
  const list = pagedList(
    async (index) => ({ rows: rowsOfPage(index) }),
    {},
    {
      toast: () => {},
      remark: () => {},
      wait: () => {},
      doneWaiting: () => {},
    },
  )
  const drawn: number[] = []
  const draw = ({ row }: { row: { n: number; read: boolean } }) => {
    drawn.push(row.n)
    return h('li', row.read ? '已读' : String(row.n))
  }
  await list.refresh()
  const place = document.createElement('div')
  createApp(() => h(PagedList<{ n: number; read: boolean }>, { list }, { default: draw })).mount(place)
  expect(place.querySelectorAll('li')).toHaveLength(40)

  // Forgets the first page's rows: only 200 to 239 may follow.
  drawn.length = 0
  await list.more()
  await nextTick()
  expect(drawn).toEqual(rowsOfPage(2).map(({ n }) => n))

  drawn.length = 0
  list.rows[45]!.read = true
  await nextTick()
  expect(place.querySelectorAll('li')[45]!.textContent).toBe('已读')
  // Row 45 is drawn again together with its group, so the limit is a group's size; the whole list
  // would give 80.
  expect(drawn.length).toBeLessThanOrEqual(20)
})
