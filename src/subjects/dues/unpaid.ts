import { usePagedList } from '@/components/pagedList'
import { getDate } from '@/core/dates'
import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { PageWindow } from '@/runtime/window'
import { listPage } from '@/subjects/cards/lists'
import { useDuesEndpoints } from './endpoints'
import { duesFor } from './money'
import type { DuesMember, UnpaidDuesMember } from './records'

/** The members who owe dues. After a change the old rows are removed at once, because they could be paid again. */
export function useUnpaidList(hint?: string) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { NOT_PAYMENT_API } = useDuesEndpoints()
  return usePagedList(
    async () =>
      listPage(await getWrapped(NOT_PAYMENT_API, { Token, PostTime: getDate(Date.now()) }), {
        hint,
        quiet: !hint,
      }),
    { single: true, fromTop: true },
  )
}

export const estimateOf = (row: UnpaidDuesMember) => duesFor(row.PaymentAmount, row.MonthCount)

/** `never` is the text for somebody without any registration. */
export function arrearsOf({ MonthCount }: UnpaidDuesMember, never = '无缴费记录') {
  const count = Number(MonthCount)
  return count > 1 ? `${count}个月未缴` : count === 1 ? '本月未缴' : never
}

/**
 * The member's own row. A name alone counts only where the row has no id: it could be a namesake's. Where the list names
 * no amount, the stored record does.
 */
export function ownRowIn(rows: UnpaidDuesMember[], me = getPartyMemberInfo()) {
  const own =
    me &&
    (rows.find(({ PartyMemberID }) => Number(PartyMemberID) === Number(me.PartyMemberID)) ??
      rows.findLast(
        ({ PartyMemberID, PartyMemberName }) => !PartyMemberID && PartyMemberName === me.TrueName,
      ))
  return own && { ...own, PaymentAmount: own.PaymentAmount || me.WSJFAmount }
}

/** A member as a row of the unpaid. */
export const rowOf = (member: Partial<DuesMember> & { PaymentMonth?: number }): UnpaidDuesMember => ({
  PartyMemberID: member.PartyMemberID,
  PartyMemberName: member.TrueName,
  PaymentAmount: member.WSJFAmount,
  MonthCount: member.PaymentMonth,
  EndYearMonth: member.WSJFEndTime,
})

export const storedOwnRow = () => rowOf(getPartyMemberInfo() ?? {})

export const openPayment = (win: PageWindow, row: UnpaidDuesMember) =>
  win.open('party/v2/payment_pay', { paymentData: JSON.stringify(row) })
