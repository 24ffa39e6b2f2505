import { CurentTime } from '@/core/dates'
import {
  caculateDateDur,
  formateDateYYYYMMtoYYYYM,
  formateDateYYYYMtoYYYYMM,
  getCurYearMonth,
  toMonthValue,
} from '@/core/months'
import { EXEMPT, NORMAL, SUPPLEMENTARY } from './constants'
import type { PaymentEntity } from './records'

/** A month in any of the services' forms as yyyy年MM月; empty without one. */
export const formMonth = (month: string | null | undefined) => formateDateYYYYMtoYYYYMM(String(month ?? ''))

/** yyyy年M月 */
export const serviceMonth = (month: string | null | undefined) => formateDateYYYYMMtoYYYYM(formMonth(month))

/** The month `n` months later, as yyyy年MM月. */
export function addMonth(month: string, n: number) {
  const count = Number(month.slice(0, 4)) * 12 + parseInt(month.slice(5, 7)) - 1 + n
  return formMonth(`${Math.floor(count / 12)}-${(count % 12) + 1}`)
}

export const monthsFrom = (first: string, count: number) =>
  Array.from({ length: count }, (_, n) => addMonth(first, n))

/** One month alone, or "first至last". */
export const monthSpan = (first: string, last: string) => (first === last ? first : `${first}至${last}`)

/** How many months lie between the last one paid and the present; 0 for members who have never paid. */
export const monthsOwed = (paidThrough: string) =>
  paidThrough ? Math.max(0, caculateDateDur(getCurYearMonth(), paidThrough) || 0) : 0

export interface Split {
  PartyMemberID: number
  first: string
  count: number
  /** The dues of one month. */
  fen: number
  paidThrough: string
  SelfRemark: string
  /** The row of the statement that is booked. */
  RecordID?: string
}

/** One record for each month. A month that is past, or was paid before, is supplementary. */
export function formateDataV2(split: Split, now = CurentTime()): PaymentEntity[] {
  const { PartyMemberID, first, count, fen, paidThrough, SelfRemark, RecordID } = split
  return monthsFrom(first, count).map((month) => {
    const fromNow = caculateDateDur(month, now)
    const isLate = fromNow < 0 || (!!paidThrough && caculateDateDur(month, paidThrough) <= 0)
    return {
      PartyMemberID,
      PaymentAmount: fen / 100,
      StartYearMonth: serviceMonth(month),
      EndYearMonth: serviceMonth(month),
      SelfRemark,
      PaymentType: fen === 0 ? EXEMPT : isLate ? SUPPLEMENTARY : NORMAL,
      GenerationPaid: 0,
      PaymentDate: fromNow === 0 ? now : `${toMonthValue(month)}-01 00:00:00`,
      RegisterType: RecordID ? 1 : 0,
      ...(RecordID ? { PaymentID: RecordID } : {}),
    }
  })
}
