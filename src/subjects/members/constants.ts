/**
 * The codes are text, as `GenderCode` is in the member records.
 */
export const GENDERS = [
  { text: '男', value: '1' },
  { text: '女', value: '2' },
]
