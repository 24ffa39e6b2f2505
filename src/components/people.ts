/** Somebody who can be chosen. */
export interface Person {
  /** Tells people of the same name apart. Where only the name is known, that is the id. */
  id: string
  name: string
  photo?: string
  note?: string
  /** The user can't change whether this one is chosen. */
  locked?: boolean
}

const isSame = (one: Person, row: Person) => row.id === one.id || row.name === one.id

/** The rows, and below them those chosen `earlier` who aren't among them: not yet, or not any more. */
export const withEarlier = <One extends Person>(rows: readonly One[], earlier: readonly One[]) => [
  ...rows,
  ...earlier.filter((one) => one.name && !rows.some((row) => isSame(one, row))),
]

/** The chosen ids once the rows are there: each one chosen by name alone gets the id of one row, not of all namesakes. */
export const withRows = (chosen: readonly string[], rows: readonly Person[]) =>
  chosen.reduce<string[]>((ids, id) => {
    const taken = [...ids, ...chosen]
    const own = rows.find((row) => row.name === id && !taken.includes(row.id))
    return [...ids, own?.id ?? id]
  }, [])

/** The ids chosen after `some` were ticked or unticked, in the order of the list. Locked people keep their state. */
export const withTicks = (
  people: readonly Person[],
  chosen: readonly string[],
  some: readonly Person[],
  on: boolean,
) =>
  people
    .filter((one) => (!one.locked && some.includes(one) ? on : chosen.includes(one.id)))
    .map(({ id }) => id)
