import { Refusal } from './call'

/** Returns the row, or refuses the call when there is none. */
export function found<Row>(row: Row | undefined, text: string, code = 404) {
  if (!row) throw new Refusal(text, code)
  return row
}

export function takeOut<Row>(rows: Row[], row: Row) {
  if (rows.includes(row)) rows.splice(rows.indexOf(row), 1)
}
