/**
 * Makes numbered rows with the same texts; dates repeat after 28 rows.
 */
export const rowsOf = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id: index,
    title: `${index + 1}. 关于召开支部党员大会暨主题党日活动的通知`,
    text: '请全体党员准时参加，因故不能参加的，提前向支部书记请假并说明理由。',
    date: `2026-12-${String((index % 28) + 1).padStart(2, '0')}`,
  }))
