import { getYMD } from '@/core/dates'
import { wasDebited } from '@/subjects/cards/accounts'
import { formateJFDate } from '@/subjects/cards/lists'
import type { PersonalPaymentRow } from '@/subjects/cards/records'
import type { Payment } from './ledger'
import { fenOf } from './money'
import { serviceMonth } from './months'
import type { CollectionTraceRow, DuesRegistrationRecord } from './records'

/** How far the phone's clock may be ahead of the services' clocks. */
const AHEAD = 2 * 24 * 60 * 60 * 1000

/** Whether a debit in the bank's list may be that of the payment. */
export const isDebitOf = (row: PersonalPaymentRow, { fen, remark, time }: Payment) =>
  wasDebited(row) !== false &&
  fenOf(row.PaymentAmount) === fen &&
  (row.SelfRemark ?? '') === remark &&
  formateJFDate(row.TransferDate) >= getYMD(time - AHEAD)

/** Whether records of the bank, the newest first, go back beyond the payment. */
export function goBeyond(rows: PersonalPaymentRow[], { time }: Payment) {
  const [newest = '', oldest = ''] = [rows[0], rows.at(-1)].map((row) => formateJFDate(row?.TransferDate))
  return oldest < getYMD(time - AHEAD) && oldest < newest
}

/** Whether a registration may be that of the payment. With another amount, it must be newer than the payment. */
export const isRegistrationOf = (row: DuesRegistrationRecord, { months, time }: Payment) =>
  months.some(
    ({ EndYearMonth, PaymentAmount }) =>
      EndYearMonth === serviceMonth(row.EndYearMonth) &&
      row.PostTime >= (fenOf(row.PaymentAmount) === fenOf(PaymentAmount) ? time - AHEAD : time),
  )

/** Whether a registration may have come after a transfer, which the bank may have dated a day late. */
export const isNewer = ({ PostTime }: DuesRegistrationRecord, { TranDate }: CollectionTraceRow) =>
  getYMD(PostTime + AHEAD) >= formateJFDate(TranDate)

/** Whether a registration was made by a payment by card, which names its member so. */
export const isByCard = ({ SelfRemark }: DuesRegistrationRecord) => /^(缴纳|代缴):/.test(SelfRemark ?? '')
