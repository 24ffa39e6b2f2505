/** Somebody who can be chosen. */
export interface Person {
  /** Tells people of the same name apart. */
  id: string
  name: string
  photo?: string
  note?: string
  /** The user can't change whether this one is chosen. */
  locked?: boolean
}

/** The ids chosen after `some` were ticked or unticked, in the order of the list. Locked people keep their state. */
export const withTicks = (
  people: readonly Person[],
  chosen: string[],
  some: readonly Person[],
  on: boolean,
) =>
  people
    .filter((one) => (!one.locked && some.includes(one) ? on : chosen.includes(one.id)))
    .map(({ id }) => id)
