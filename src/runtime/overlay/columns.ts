/*
 * Builds the columns of a date or time picker and turns chosen rows back into a date.
 * `dateColumns` gives a function that makes the rows for what is chosen so far, since the days
 * depend on year and month. `settle` calls it until the choice fits its own rows, and `chosenDate`
 * reads the result. Dates are handled as year, month, day, hour and minute, in that order.
 */
import { chinaDate, daysInMonth, inChina } from '../chinaTime'

export type PickerValue = string | number

export interface PickerOption {
  text: string
  value: PickerValue
}

/** The columns for what is chosen so far. */
export type PickerColumns = (chosen: PickerValue[]) => PickerOption[][]

/** Keeps each column on its value, or on the nearest row when that has gone (the 31st in a shorter month). */
export function settle(columns: PickerColumns, chosen: PickerValue[]) {
  let values = chosen
  for (;;) {
    // Each pass may change later columns. With dates from 10 February 2024, [2024, 1, 5] becomes
    // [2024, 2, 10], and a second pass confirms it.
    const options = columns(values)
    const settled = options.map((rows, column) => {
      const value = values[column]
      if (value === undefined) return rows[0]?.value ?? ''
      // Rows must ascend: a lost value takes the next higher row, or else the last one.
      return (
        (rows.find((row) => row.value === value) ?? rows.find((row) => row.value > value) ?? rows.at(-1))
          ?.value ?? ''
      )
    })
    if (settled.length === values.length && settled.every((value, column) => value === values[column]))
      return { options, values }
    values = settled
  }
}

export type DateKind = 'year' | 'month' | 'date' | 'datetime' | 'time'

const SIGNS = ['年', '月', '日', '时', '分']
/**
 * Positions in `SIGNS` and `parts`; the end is excluded.
 */
const SHOWN: Record<DateKind, [first: number, end: number]> = {
  year: [0, 1],
  month: [0, 2],
  date: [0, 3],
  datetime: [0, 5],
  time: [3, 5],
}

function parts(date: Date) {
  const { year, month, day, hour, minute } = inChina(date)
  return [year, month, day, hour, minute]
}

/** The columns of a date between two others, both included. They show China's time. */
export function dateColumns(kind: DateKind, from: Date, to: Date, start: Date) {
  const [first, end] = SHOWN[kind]
  const lowest = parts(from)
  const highest = parts(to)

  const columns: PickerColumns = (chosen) => {
    // A time picker shows no day, but its hours are limited only when the day of `start` is the
    // first or last one.
    const values: number[] = kind === 'time' ? parts(start).slice(0, 3) : []
    let atLowest = true
    let atHighest = true
    const all: PickerOption[][] = []
    for (let part = 0; part < end; part++) {
      const bounds = [
        [1, 9999],
        [1, 12],
        [1, daysInMonth(values[0]!, values[1]!)],
        [0, 23],
        [0, 59],
      ][part]!
      const low = atLowest ? lowest[part]! : bounds[0]!
      const high = atHighest ? highest[part]! : bounds[1]!
      if (part >= first) {
        all.push(
          Array.from({ length: Math.max(high - low + 1, 0) }, (_, step) => ({
            text: `${String(low + step).padStart(2, '0')}${SIGNS[part]}`,
            value: low + step,
          })),
        )
        const wanted = Number(chosen[part - first] ?? low)
        values[part] = Math.min(Math.max(wanted, low), high)
      }
      // A limit binds a part only while all parts before it sit on that limit: from February 2024,
      // the months of 2024 begin at 2, those of 2025 at 1.
      atLowest &&= values[part] === lowest[part]
      atHighest &&= values[part] === highest[part]
    }
    return all
  }
  return { columns, chosen: parts(start).slice(first, end), names: SIGNS.slice(first, end) }
}

/** The date that the chosen rows name; for a time of day, on the day of `start`. */
export function chosenDate(kind: DateKind, chosen: PickerOption[], start: Date) {
  const values = parts(start)
  // For a time, column 0 is part 3, so the day of `start` stays.
  chosen.forEach((option, column) => (values[SHOWN[kind][0] + column] = Number(option.value)))
  const [year, month, day, hour, minute] = values as [number, number, number, number, number]
  if (kind === 'year') return chinaDate(year)
  if (kind === 'month') return chinaDate(year, month)
  return kind === 'date' ? chinaDate(year, month, day) : chinaDate(year, month, day, hour, minute)
}
