/*
 * Checks on which month the picker opens, using the real column code and an immediate
 * confirmation.
 */
import { expect, test } from 'vitest'
import type { PageWindow } from '@/runtime/window'
import { chosenDate, dateColumns, settle } from '@/runtime/overlay/columns'
import { pickMonth } from './month'

/** A user who confirms whatever the picker opens on. */
const win = {
  async pickDate(kind, start, from = new Date(1900, 0), to = new Date()) {
    const { columns, chosen } = dateColumns(kind, from, to, start)
    const { options, values } = settle(columns, chosen)
    const rows = options.map((rows, column) => rows.find(({ value }) => value === values[column])!)
    return chosenDate(kind, rows, start)
  },
} as PageWindow

// A month before the range becomes its first, one after it the last. In the last case `from` lies
// behind `to`, so both ends become 2020-12. Days and times in a limit are ignored.
test.each([
  ['2018年5月', { from: '2017-01', to: '2020-12' }, '2018-05'],
  ['2016-05', { from: '2017-03-15 10:00', to: '2020-12' }, '2017-03'],
  ['2021-05', { to: '2020年2月' }, '2020-02'],
  ['2018-05', { from: '2030-01', to: '2020-12' }, '2020-12'],
])('a month picker opened on %s within %j answers %s', async (shown, range, chosen) => {
  expect(await pickMonth(win, shown, range)).toBe(chosen)
})
