// Months of dues and points travel as texts: yyyy年M月 in one place, yyyy年MM月 in another.

import { getYMD } from './dates'

/** The present month as yyyy年MM月 */
export const getCurYearMonth = () => formateDateYYYYMtoYYYYMM(getYMD(Date.now()).slice(0, 7))

function convert(text: string, month: (month: string) => string) {
  const parts = text.replace('年', '-').replace('月', '').split('-')
  return parts.length === 2 ? `${parts[0]}年${month(parts[1] ?? '')}月` : text
}

/** yyyy年M月 to yyyy年MM月 */
export const formateDateYYYYMtoYYYYMM = (text: string) =>
  convert(text, (month) => (month.length === 1 ? `0${month}` : month))

/** yyyy年MM月 to yyyy年M月 */
export const formateDateYYYYMMtoYYYYM = (text: string) => convert(text, (month) => month.replace(/^0/, ''))

/** yyyy年M月 and its like to yyyy-MM, the form that requests carry */
export const toMonthValue = (text: string) =>
  formateDateYYYYMtoYYYYMM(text).replace('年', '-').replace('月', '')

const count = (text: string) => Number(text.slice(0, 4)) * 12 + Number(text.slice(5, 7))

/** Whole months from `start` to `end`, each a text that begins yyyy年MM or yyyy-MM. */
export const caculateDateDur = (end: string, start: string) => count(end) - count(start)

/** The months from one yyyy-MM to another, both counted */
export const getMonths = (from: string, to: string) => caculateDateDur(to, from) + 1
