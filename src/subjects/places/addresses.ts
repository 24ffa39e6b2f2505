import type { PickedLocation } from './records'

/** A place's address without its region, for forms that give the region a row of its own. */
export const streetOf = ({ address, province, city, district, name }: PickedLocation) =>
  [province, city, district].reduce((rest, part) => rest.replace(part, ''), address) || name

/** The map service sends an empty list in place of a text that it doesn't have. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : '')
