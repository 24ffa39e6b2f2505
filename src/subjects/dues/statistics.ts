/*
 * Turns a chosen month or year into report requests and hands back the rows together with the
 * state of each load. The month view and the year view share one loader, which posts the token
 * with fields worked out anew for each load. Choosing another period runs its `changed` callback,
 * which restarts both reports of that view, so the two are asked for the same period.
 */
import { type Ref, computed } from 'vue'
import { useDetail } from '@/components/detail'
import { useMonth, useYear } from '@/components/month'
import { getFirstAndLastMonthDay } from '@/core/dates'
import { NO_DATAS, failureText } from '@/core/messages'
import { NO_MORE, type StateReply, rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import { SUPPLEMENTARY } from './constants'
import { useDuesEndpoints } from './endpoints'
import type { DuesRegistrationRecord } from './records'

/** A month as the services' `StartTime` and `EndTime`; the older pages write it without leading zeros. */
export function daysOf(month: string, older: boolean) {
  // `Number` drops the leading zero that the older pages must not send: '2024-02' gives 2024 and
  // 2, hence a `StartTime` of '2024-2-1'.
  const [year = 0, number = 0] = month.split('-').map(Number)
  // The older pages get this end date whole. The others take only its last two characters as the
  // day and put the month before them as it was given.
  const last = getFirstAndLastMonthDay(year, number)
  return older
    ? { StartTime: `${year}-${number}-1`, EndTime: last }
    : { StartTime: `${month}-01`, EndTime: `${month}-${last.slice(-2)}` }
}

/** All rows of a report at once. Unless it is `quiet`, a failure is also told by a toast. */
export function useReport<Row>(
  address: Address<StateReply<unknown, Row>>,
  fields: () => object,
  quiet = false,
) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  // `fields` is called inside the loader, not once at setup, so a restart sends the period chosen
  // by then.
  return useDetail<Row[]>(async () => {
    const answer = await postJson(address, { Token, ...fields() })
    if (answer.ok && succeeded(answer.body)) return { item: rowsOf(answer.body) }
    // `NO_MORE` means an empty report, not a failure, so it gives neither an item nor a toast.
    if (answer.ok && Number(answer.body.StateCode) === NO_MORE) return {}
    return { ok: false, toast: quiet ? undefined : (answer.ok && answer.body.StateInfo) || failureText() }
  })
}

/** The text of the first report that is loading or has failed: zeros in its place would look like figures. */
export const unknownOf = (...reports: { state: Ref<string>; item: Ref<unknown> }[]) =>
  reports.find(({ state, item }) => !item.value && state.value !== NO_DATAS)?.state.value

export function useMonthStatistics(older: boolean) {
  const { STATISTICS_MONTH_API, FEE_PAYMENT_API } = useDuesEndpoints()
  const figures = () => summary.item.value?.[0]
  // `from` and `changed` use `summary` and `records`, which are declared below. They may run only
  // after those lines; an earlier call would throw.
  const month = useMonth({
    from: older ? undefined : (): string => figures()?.EarliestTime || month.value,
    to: older ? '2099-12' : undefined,
    changed: (): unknown => [summary.restart(), records.restart()],
  })
  const days = (): object => daysOf(month.value, older)
  const summary = useReport(STATISTICS_MONTH_API, days)
  const records = useReport(
    FEE_PAYMENT_API,
    () => ({ DataTypeID: -1, ...days(), KeyWord: '', PageIndex: 1, PageSize: 1000 }),
    !older,
  )
  // `late` picks the supplementary payments, and false picks those of every other type. Until the
  // records have loaded, both lists are empty.
  const rowsWhere = (late: boolean): DuesRegistrationRecord[] =>
    records.item.value?.filter(({ PaymentType }) => (Number(PaymentType) === SUPPLEMENTARY) === late) ?? []
  return {
    month,
    figures,
    unknown: computed(() => unknownOf(summary)),
    state: records.state,
    ordinary: () => rowsWhere(false),
    supplementary: () => rowsWhere(true),
  }
}

export function useYearStatistics(range: { from?: string; to?: string }) {
  const { PAYMENT_MONTH_STATIST_API, STATISTICS_YEAR_API } = useDuesEndpoints()
  const year = useYear({ ...range, changed: (): unknown => [months.restart(), members.restart()] })
  const fields = (): object => ({ PostTime: Number(year.value) })
  const months = useReport(PAYMENT_MONTH_STATIST_API, fields)
  const members = useReport(STATISTICS_YEAR_API, fields)

  /** From January to December; undefined for a month that the service leaves out. */
  const totals = () =>
    Array.from(
      { length: 12 },
      (_, at) => months.item.value?.find(({ PaymentMonth }) => Number(PaymentMonth) === at + 1)?.TotalAmount,
    )
  // `members` comes first in `unknownOf`, so its text is shown when both reports lack their rows.
  return {
    year,
    totals,
    unknown: computed(() => unknownOf(members, months)),
    totalsState: months.state,
    members: members.item,
    membersState: members.state,
  }
}
