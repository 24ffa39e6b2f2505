import { NO_NETWORK } from '@/core/messages'
import { getCurYearMonth, monthAt } from '@/core/months'
import { isRefusal, rowsOf } from '@/core/replies'
import { networkConnected } from '@/runtime/phone'
import { serverTime } from '@/runtime/serverTime'
import { useWindow } from '@/runtime/window'
import type { DuesMember } from './records'
import { useDuesMembers } from './registrations'

/** So far a good phone's clock may be off: at the end of a month seconds make it another one. */
const LEEWAY = 10 * 60_000

/** The true month when the phone has a wrong one: it would pay months that haven't come, or call paid what is owed. */
async function missedMonth() {
  const time = await serverTime()
  if (!time || Math.abs(time - Date.now()) < LEEWAY) return undefined
  return monthAt(time) === getCurYearMonth() ? undefined : monthAt(time)
}

const SEARCH_SIZE = 50

/** Some members' last paid month is left empty. One that is known can't have vanished, so this tells no change. */
export const isUntold = (member: DuesMember, paidThrough: string) => !!paidThrough && !member.WSJFEndTime

/**
 * Just before dues are debited or registered, asks for the member as the service has them now: another phone may have
 * paid or booked their months. Without `member`, `doubt` says what couldn't be checked. The answer is nothing when the
 * phone has no network or a wrong date: the user has been told, also what is left `undone`.
 */
export function useLastLook() {
  const win = useWindow()
  const getMembers = useDuesMembers()
  return async (memberId: number, name: string, undone: string) => {
    if (!networkConnected()) return void win.toast(NO_NETWORK)
    const [month, answer] = await Promise.all([missedMonth(), getMembers(name, SEARCH_SIZE, 1)])
    if (month)
      return void win.alert(
        `手机的日期不对：现在是${month}，手机上却是${getCurYearMonth()}。${undone}，请校正日期后再试。`,
        '提示',
      )
    const namesakes = answer.ok && !isRefusal(answer.body) ? rowsOf(answer.body) : undefined
    const member = namesakes?.find(({ PartyMemberID }) => Number(PartyMemberID) === Number(memberId))
    const reason = namesakes && !member ? '支部的党员名单里找不到这位党员，可能已经转出。' : ''
    return { member, doubt: `${reason}暂时无法核对${name}的缴费月份。` }
  }
}
