/*
 * Opens the paid or unpaid list of one month and loads the rows of such a list. `openMonthList`
 * sends the year and month as numbers, the shape that `daysIn` accepts as extras. `useMonthList`
 * posts the token with the caller's fields and filters what comes back.
 */
import { usePagedList } from '@/components/pagedList'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import type { PageWindow } from '@/runtime/window'
import { listPage } from '@/subjects/cards/lists'
import { daysOf } from '../statistics'

export const TYPE_LABELS = ['正常缴', '免缴', '自愿缴', '自愿缴', '补缴', '预缴']

/** What a list of one month is opened with; the present month unless given. */
export interface MonthExtras {
  title?: string
  year?: number | string
  month?: number | string
}

/**
 * Both parts must be given, or the present month counts. The month isn't padded: March 2024 may
 * arrive as 2024-3.
 */
export const daysIn = ({ year, month }: MonthExtras = {}) =>
  daysOf(year && month ? `${year}-${month}` : toMonthValue(getCurYearMonth()), true)

/** `type` lists the payment types to show; several follow a -1. Without it the unpaid members are listed. */
export function openMonthList(win: PageWindow, title: string, shown: string, type?: string) {
  const [year, month] = toMonthValue(shown).split('-').map(Number)
  if (type) win.open('party/dues/party_fee_list', { title, type, year, month })
  else win.open('party/dues/party_nfee_list', { title, year, month })
}

export function useMonthList<Row extends object>(
  address: Address<StateReply<unknown, Row>>,
  fields: object,
  keeps: (row: Row) => boolean = () => true,
) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  return usePagedList<Row>(
    async () => {
      const page = listPage(await postJson(address, { Token, ...fields }), { empty: '暂无数据' })
      // Rows are dropped only after `listPage` has judged the whole reply; a page without `rows`
      // passes unchanged.
      return 'rows' in page ? { ...page, rows: page.rows.filter(keeps) } : page
    },
    { single: true },
  )
}
