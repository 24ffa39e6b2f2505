import { type PagedList, usePagedList } from '@/components/pagedList'
import { isSet } from '@/core/flags'
import { NO_DATAS } from '@/core/messages'
import { getCurYearMonth } from '@/core/months'
import { isRefusal, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { formateJFDate, listPage } from '@/subjects/cards/lists'
import { useDuesEndpoints } from './endpoints'
import { isByCard, isNewer } from './matches'
import { formMonth } from './months'
import type { CollectionTraceRow } from './records'
import { booksAgain, useDuesMembers, useMemberRegistrations } from './registrations'

const PageSize = 12
/** Milliseconds for which a tap on a transfer waits for its present state. */
const PATIENCE = 3000
const empty = `${NO_DATAS}。若已有流水，则流水记录最晚于次日24时同步。遇到系统繁忙等情况可能存在延时到账。您可以在缴费卡中查看最近的缴费情况`

/** The transactions of the branch's account. The older page asks for them by POST. */
export function useStatement(style: 'getWrapped' | 'postJson') {
  const { LOGIN_TOKEN: Token } = useServices()
  const send = useRequests()[style]
  const { GJ_CARD_API } = useDuesEndpoints()
  return usePagedList<CollectionTraceRow>(async (PageIndex) => {
    const answer = await send(GJ_CARD_API, {
      Token,
      StartTime: '',
      EndTime: '',
      PageSize,
      PageIndex,
      KeyWord: '',
    })
    const page = listPage(answer, { empty, quiet: PageIndex === 1 && style === 'getWrapped' })
    return 'rows' in page ? { ...page, ends: page.rows.length < PageSize } : page
  })
}

export const isOutgoing = ({ AMT }: CollectionTraceRow) => String(AMT).startsWith('-')
export const NOT_INCOME = '为转出记录无法登记'

/** Whose dues a transfer pays. Whoever pays by card for somebody else names them in the note. */
export const paidFor = ({ DFName, TranMsg }: CollectionTraceRow) =>
  /代缴[:：](.+)/.exec(TranMsg ?? '')?.[1]?.trim() ?? DFName

/**
 * Once a transfer is registered the form would offer the months that follow, so the collector is asked first. The row may
 * be older than the registration; where the list doesn't load soon, or has moved on, it counts all the same. Payments by
 * card and the older desk register months without naming a transfer: its row never tells.
 */
export function useRegistrable(list: PagedList<CollectionTraceRow>) {
  const win = useWindow()
  const duesMembers = useDuesMembers()
  const registrationsOf = useMemberRegistrations()

  /**
   * A transfer can't be registered when nothing was registered for its member since it came. On the first days of a month
   * only a payment by card counts: members make them, and the bank dates those of the last evening late.
   */
  async function isUntouched(row: CollectionTraceRow, onlyByCard: boolean) {
    const members = await duesMembers(paidFor(row), 50, 1)
    if (!members.ok || isRefusal(members.body)) return false
    const named = rowsOf(members.body).filter(({ TrueName }) => TrueName === paidFor(row))
    if (named.length !== 1) return onlyByCard && !named.length
    const answer = await registrationsOf(named[0]?.PartyMemberID, 1)
    if (!answer.ok || isRefusal(answer.body)) return false
    return !rowsOf(answer.body).some((one) => isNewer(one, row) && (!onlyByCard || isByCard(one)))
  }

  return async (row: CollectionTraceRow) => {
    const date = formateJFDate(row.TranDate)
    const month = formMonth(date.slice(0, 7))
    const isPresent = month >= getCurYearMonth()
    const isLater = isPresent && !/-0[12]$/.test(date)
    // Until the service tells otherwise: a slow one would make a question of every transfer of the first days.
    let isSure = isPresent
    const look = async () => (isSure = isLater || (await isUntouched(row, isPresent)))
    win.wait()
    await Promise.race([Promise.all([list.reload(), look()]), win.sleep(PATIENCE)])
    win.doneWaiting()
    const { Status } = list.rows.find(({ TraceID }) => TraceID === row.TraceID) ?? row
    if (isSet(Status)) return booksAgain(win, '这笔转账已经登记。', '已经登记')
    return isSure || booksAgain(win, `${month && `这是${month}的转账。`}如果已经登记过，`, '无法核对')
  }
}
