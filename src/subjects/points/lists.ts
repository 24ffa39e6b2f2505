import { ref, watchEffect } from 'vue'
import type { Column } from '@/components/ScoreTable.vue'
import { useMonth, useYear } from '@/components/month'
import { type FailedPage, unlessRefused } from '@/components/failure'
import { type ListOptions, usePagedList } from '@/components/pagedList'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import { NO_MORE, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { FIRST_MONTH } from './constants'
import { type Months, usePointsEndpoints } from './endpoints'
import { setDate, showDateDialog } from './events'
import type { MemberMonthPoints } from './records'
import { NOT_DUE, scoreText } from './scores'
import { FINAL, FIRST, MUTUAL, SELF } from './stages'

interface MonthsPage {
  rows: MemberMonthPoints[]
  /** The page has fewer rows than were asked for. */
  ends: boolean
  /** The service says that it has no more. */
  over: boolean
}

/** Asks for a page of members' months. */
export function useMonthRows(address: Address<Months>, PageSize: number) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  return async (fields: Fields, PageIndex: number): Promise<MonthsPage | FailedPage> => {
    const answer = unlessRefused(await getWrapped(address, { Token, ...fields, PageIndex, PageSize }))
    if (!answer.ok) return answer
    const over = Number(answer.body.StateCode) === NO_MORE
    const rows = rowsOf(answer.body)
    return { rows, ends: rows.length < PageSize, over }
  }
}

/** The signed-in member's months of a year. */
export function useOwnMonths(options: ListOptions & { placeholder?: string } = {}) {
  const load = useMonthRows(usePointsEndpoints().GET_SCORE_SELF_LIST_API, 12)
  const year = useYear({ from: FIRST_MONTH, changed: () => list.restart() })
  const list = usePagedList<MemberMonthPoints>(async (index) => {
    const page = await load({ ApplyTime: '', Year: year.value }, index)
    return 'rows' in page ? { ...page, placeholder: options.placeholder } : page
  }, options)
  return { year, list }
}

/** A month's points of the whole branch, ranked or not. The service chooses the first month to show. */
export function useBranchResults(IsSort: 0 | 1) {
  const load = useMonthRows(usePointsEndpoints().GET_SCORE_MEMBER_RANK_LIST, 10)
  const month = useMonth({ first: '', from: FIRST_MONTH, changed: () => list.restart() })
  linkTitle(month.choose, () => ({ ApplyTime: month.text }))

  const list = usePagedList<MemberMonthPoints>(async (index) => {
    const page = await load({ ApplyTime: month.value, IsSort }, index)
    const told = 'rows' in page ? page.rows[0]?.ApplyTime : ''
    month.value ||= toMonthValue(told || getCurYearMonth())
    return 'rows' in page ? { rows: page.rows, ends: index > 1 && page.over } : page
  })
  return list
}

/** For a list below a title window, which shows the list's month or year and asks it to open the picker. */
export function linkTitle(choose: () => unknown, shown: () => { ApplyTime: string } | { mYear: string }) {
  const win = useWindow()
  win.on(showDateDialog, choose)
  watchEffect(() => win.fireHost(setDate, shown()))
}

/** For a title window: the month or year of its list, to show in a `MonthRow`. */
export function useDateOfList(list: string) {
  const win = useWindow()
  const text = ref('')
  win.on(setDate, ({ ApplyTime = '', mYear }) => (text.value = mYear ? `${mYear}年` : ApplyTime))
  return { text, choose: () => win.fire(list, showDateDialog) }
}

export const NAME_COLUMN: Column<MemberMonthPoints> = { title: '姓名', text: (row) => row.UserName }

/** The order in which tables show the stages. */
export const TABLE_STAGES = [SELF, FIRST, FINAL, MUTUAL]

/** A column for each stage, with "--" where it has given no score. */
export const resultColumns = (unit = '') =>
  TABLE_STAGES.map(({ name, field }): Column<MemberMonthPoints> => ({
    title: name,
    text(row) {
      const score = scoreText(row[field], '')
      return score ? score + unit : NOT_DUE
    },
  }))
