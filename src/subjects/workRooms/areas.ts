import type { PickerColumns, PickerValue } from '@/runtime/overlay/columns'
import type { District } from '@/subjects/places/records'
import type { Area } from './records'

/** An area without subdivisions appears once more in the next column. */
const below = (one?: District) => (one?.districts?.length ? one.districts : one ? [one] : [])

/** The rows of the three columns. In each column one row is chosen: the one that `isChosen`, or the first. */
function levels(provinces: District[], isChosen: (one: District, level: number) => boolean) {
  let rows = provinces
  return [0, 1, 2].map((level) => {
    const column = { rows, chosen: rows.find((one) => isChosen(one, level)) ?? rows[0] }
    rows = below(column.chosen)
    return column
  })
}

export const areaColumns =
  (provinces: District[]): PickerColumns =>
  (chosen) =>
    levels(provinces, ({ adcode }, level) => adcode === chosen[level]).map(({ rows }) =>
      rows.map(({ adcode, name }) => ({ value: adcode, text: name })),
    )

export function areaCodes(provinces: District[], { province, city, district }: Area): PickerValue[] {
  const names = [province, city, district]
  return levels(provinces, ({ name }, level) => name === names[level]).map(
    ({ chosen }) => chosen?.adcode ?? '',
  )
}
