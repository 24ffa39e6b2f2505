import { ref } from 'vue'
import { type Checks, useAction } from '@/components/action'
import { useDetail } from '@/components/detail'
import { getDate } from '@/core/dates'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { NORMAL, SUPPLEMENTARY, VOLUNTARY } from '../constants'
import { useDuesEndpoints } from '../endpoints'
import { useLastLook } from '../lastLook'
import { evenShare } from '../money'
import { addMonth, formMonth, monthsFrom, monthsOwed, serviceMonth } from '../months'
import type { DuesMember, UnpaidDuesMember } from '../records'
import { DUES_CHANGED, booksAgain } from '../registrations'

/** A `type` of the form for a transfer: a normal registration for the member whom the transfer names. */
export const FROM_STATEMENT = 10

export interface RegisterExtras {
  title?: string
  type?: number
  userId?: number
  userName?: string
  /** The dues of one month. */
  partyMoney?: string | number
  /** The first of the months that are paid late, as yyyy-MM. The last is the one before the present. */
  supplementTime?: string
}

export function registerExtrasOf(row: UnpaidDuesMember): RegisterExtras {
  // Counted anew, since the row may have been loaded last month.
  const count = row.EndYearMonth ? monthsOwed(formMonth(row.EndYearMonth)) : Number(row.MonthCount)
  return {
    title: '党费登记',
    type: count > 1 ? SUPPLEMENTARY : NORMAL,
    userId: row.PartyMemberID,
    partyMoney: (Number(row.MonthCount) >= 1 && row.PaymentAmount) || 0,
    supplementTime: toMonthValue(
      row.EndYearMonth ? addMonth(formMonth(row.EndYearMonth), 1) : getCurYearMonth(),
    ),
  }
}

/** What is registered for one month. */
export interface Entry {
  month: string
  amount: string | number
  type: number
  date: string
  wage?: string
  proportion?: string
}

export const entryNow = (entry: Omit<Entry, 'date'>): Entry[] => [{ ...entry, date: getDate(Date.now()) }]

/** Splits the total evenly over the months, each dated on its first day; undefined when it can't be split. */
export function spread(fen: number, first: string, count: number, type: number, monthText = formMonth) {
  const share = evenShare(fen, count)
  if (share === undefined) return undefined
  return monthsFrom(first, count).map((month): Entry => ({
    month: monthText(month),
    amount: share / 100,
    type,
    date: serviceMonth(month).replace(/[年月]/g, '-') + 1,
  }))
}

interface Rules {
  remark: () => string
  entries: () => Entry[] | undefined
  checks?: () => Checks
  preselects?: (member: DuesMember) => boolean
  /** Shows the sum for the member's present dues, unless it stands there already or another was typed. */
  correctsSum?: (member: DuesMember) => boolean
}

/** What the older forms share: the choice of a member, and the registration. */
export function useRegistering({ remark, entries, checks, preselects, correctsSum }: Rules) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { MEMBER_PROFILE_API, REGISTER_API } = useDuesEndpoints()
  const lastLook = useLastLook()
  const member = ref<DuesMember>()
  /** The present month when the form was opened: its months follow from it. */
  const opened = getCurYearMonth()

  async function loadMembers() {
    win.wait()
    const answer = await postJson(MEMBER_PROFILE_API, { Token, PageIndex: 1, PageSize: 200, KeyWord: '' })
    win.doneWaiting()
    const rows = answer.ok ? rowsOf(answer.body) : []
    if (!rows.length && members.value) return { ok: false }
    // Loaded again, the list leaves the choice. Nobody takes the place of a member who has left the branch.
    const chosen = member.value?.PartyMemberID
    const isWanted = members.value ? (one: DuesMember) => one.PartyMemberID === chosen : preselects
    member.value = isWanted && rows.find(isWanted)
    if (rows.length) return { item: rows }
    const text = !answer.ok
      ? '系统繁忙，请稍后重试!'
      : (!succeeded(answer.body) && answer.body.StateInfo) || '暂无数据'
    await win.alert(text, '获取党员数据失败')
    win.close()
    return {}
  }
  const { item: members } = useDetail<DuesMember[]>(loadMembers)

  async function chooseMember() {
    const options = members.value?.map((one) => ({ text: one.TrueName, value: one.PartyMemberID })) ?? []
    const option = await win.pick(options, member.value?.PartyMemberID)
    if (option) member.value = members.value?.find(({ PartyMemberID }) => PartyMemberID === option.value)
  }

  const getFeeParameter = (entry: Entry) => ({
    PartyMemberID: member.value?.PartyMemberID,
    PaymentAmount: entry.amount,
    WageBase: entry.wage ?? '',
    Proportion: entry.proportion ?? '',
    SelfRemark: utf16toEntities(remark()),
    PaymentType: entry.type,
    GenerationPaid: 0,
    StartYearMonth: entry.month,
    EndYearMonth: entry.month,
    PaymentDate: entry.date,
  })

  /** Since the form was opened, another phone may have paid or booked these months, or the dues were raised. */
  async function isStillDue(months: Entry[]) {
    const { PartyMemberID = 0, TrueName = '' } = member.value ?? {}
    const found = await lastLook(PartyMemberID, TrueName, '本次未登记')
    if (!found) return false
    if (!found.member) return booksAgain(win, `${found.doubt}如果已经登记过，`, '无法核对')
    if (correctsSum?.(found.member)) {
      void win.alert(`${TrueName}${DUES_CHANGED}`, '提示')
      return false
    }
    const paidThrough = formMonth(found.member.WSJFEndTime)
    const isPaid = months.some(({ type, month }) => type !== VOLUNTARY && formMonth(month) <= paidThrough)
    return !isPaid || booksAgain(win, `${TrueName}的党费已缴至${paidThrough}。`)
  }

  const submit = useAction({
    checks: (): Checks => [
      // The phone's date was ahead then, and has been set right since.
      [getCurYearMonth() < opened, '手机的日期已更正，请返回后重新登记'],
      [!member.value, '请选择缴费党员'],
      ...(checks?.() ?? []),
    ],
    waiting: '',
    lookIn: '党费归集',
    async send() {
      const months = entries()
      if (!months) return void win.alert('缴费金额不能平均分配', '提示')
      if (await isStillDue(months))
        return postJson(REGISTER_API, { Token, PaymentEntityList: months.map(getFeeParameter) })
      win.fire('fee_index', 'refreshData')
    },
    async done() {
      // Otherwise the home still lists the member as unpaid, and they could be registered twice.
      win.fire('fee_index', 'refreshData')
      await win.alert('党费登记成功', '提示')
      win.close()
    },
  })

  return { member, chooseMember, submit }
}
