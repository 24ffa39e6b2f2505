/** The kinds of discussion, as `DiscType` carries them. */
export const COMMENT = 0
export const REVIEW = 1
export const VENUE_COMMENT = 2

export const PAGE_SIZE = 10
export const MOST_PEOPLE = 200
