/** Sorts records by a numeric field: `rows.sort(listSort('PostTime', true))` puts the newest first. */
export const listSort =
  <Field extends string>(field: Field, descending = false) =>
  (a: Sortable<Field>, b: Sortable<Field>) =>
    (Number(a[field]) - Number(b[field])) * (descending ? -1 : 1)

type Sortable<Field extends string> = { readonly [name in Field]?: number | string }
