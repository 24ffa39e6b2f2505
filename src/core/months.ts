// Services write a month as 2026年5月 in one place and as 2026年05月 in another.

import { getYMD } from './dates'

/** The month in which a time lies, as yyyy年MM月 */
export const monthAt = (time: number) => formateDateYYYYMtoYYYYMM(getYMD(time).slice(0, 7))

/** The present month as yyyy年MM月 */
export const getCurYearMonth = () => monthAt(Date.now())

function convert(text: string, month: (month: string) => string) {
  const parts = text.replace('年', '-').replace('月', '').split('-')
  return parts.length === 2 ? `${parts[0]}年${month(parts[1] ?? '')}月` : text
}

/** 2026年5月 becomes 2026年05月. */
export const formateDateYYYYMtoYYYYMM = (text: string) =>
  convert(text, (month) => (month.length === 1 ? `0${month}` : month))

/** 2026年05月 becomes 2026年5月. */
export const formateDateYYYYMMtoYYYYM = (text: string) => convert(text, (month) => month.replace(/^0/, ''))

/** 2026年5月 becomes 2026-05, as requests carry it. */
export const toMonthValue = (text: string) =>
  formateDateYYYYMtoYYYYMM(text).replace('年', '-').replace('月', '')

const count = (text: string) => Number(text.slice(0, 4)) * 12 + Number(text.slice(5, 7))

/** How many months `end` comes after `start`. Both begin like 2026年05 or 2026-05. */
export const caculateDateDur = (end: string, start: string) => count(end) - count(start)

/** The months from one yyyy-MM to another, both counted */
export const getMonths = (from: string, to: string) => caculateDateDur(to, from) + 1
