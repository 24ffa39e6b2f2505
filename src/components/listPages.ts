/**
 * Which rows of a list have come with which page: pages may have any length, and rows are taken out. Pages count from 1,
 * rows from 0.
 */
export function listPages() {
  /** The number of rows before each page, by its index. */
  let starts = [0, 0]
  let next = 1

  return {
    last: () => starts.length - 1,
    /** The page to load when the user wants more rows. */
    next: () => next,
    /** The page in which a row lies. */
    of: (row: number) => starts.findLastIndex((start) => start <= row),

    /** A page has come, and those behind it no longer count. Answers with the place of its first row. */
    add(page: number, rowCount: number) {
      const start = starts[page] ?? rowCount
      starts.splice(page, Infinity, start)
      next = page + 1
      return start
    },

    /** A row was taken out, and all later ones have moved up: the last page has another one now, so it is the next. */
    moveUp: () => (next = starts.length - 1),

    clear() {
      starts = [0, 0]
      next = 1
    },
  }
}
