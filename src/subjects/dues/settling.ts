import { useOnce } from '@/components/action'
import { getYMDHMDate } from '@/core/dates'
import { REFUSED } from '@/core/messages'
import { type StateReply, entityOf, isRefusal, rowsOf, succeeded } from '@/core/replies'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { lastDigits, useCardInfo, useCardPayments, wasDebited } from '@/subjects/cards/accounts'
import { CARD_TYPE_JFK } from '@/subjects/cards/constants'
import type { PersonalPaymentRow } from '@/subjects/cards/records'
import { notePaid, useDebit } from './debit'
import { tellDuesChange } from './events'
import { type Payment, inMemberTurn, useOpenPayments } from './ledger'
import { goBeyond, isDebitOf, isRegistrationOf } from './matches'
import { yuan } from './money'
import { useMemberRegistrations } from './registrations'

/** How many pages of the bank's records are looked through for one debit. */
const MOST_PAGES = 20

/**
 * Settles an open payment when the member taps it. It looks into the services' records before it registers anything,
 * and never sends a debit. Where the records don't help the member decides, so that no payment stays open for ever.
 */
export function useSettling(changed: () => void) {
  const win = useWindow()
  const { ledger, payments, reread } = useOpenPayments()
  const { register } = useDebit()
  const getCardInfo = useCardInfo()
  const cardPayments = useCardPayments()
  const registrationsOf = useMemberRegistrations()

  const ask = (text: string, ...ways: string[]) => win.actionSheet(ways, text, '以后再处理')

  /** Undefined when the service gave no answer. */
  async function lookUp<One, Row>(asked: Promise<Answer<StateReply<One, Row>>>) {
    win.wait('正在核对...')
    const answer = await asked
    win.doneWaiting()
    return answer.ok && !isRefusal(answer.body) ? answer.body : undefined
  }

  /**
   * The debits in the bank's records that may be that of the payment. The service tells those of one card, a page at a
   * time. So there may be more, unless `isAll`: the card that paid is still bound, and was read back to the payment.
   */
  async function debitsLike(payment: Payment) {
    const alike: PersonalPaymentRow[] = []
    const bound = await lookUp(getCardInfo(CARD_TYPE_JFK))
    const number = bound && entityOf(bound)?.BankCard
    const card = lastDigits(number)
    if (!number || (card && payment.card && card !== payment.card)) return { alike, isAll: false }
    for (let page = 1; page <= MOST_PAGES; page++) {
      const list = await lookUp(cardPayments(number, page))
      if (!list) break
      const rows = rowsOf(list)
      alike.push(...rows.filter((row) => isDebitOf(row, payment)))
      if (!rows.length || goBeyond(rows, payment)) return { alike, isAll: !!card && !!payment.card }
    }
    return { alike, isAll: false }
  }

  /** Asks the member whether the money has moved. Answers with the payment if it has. */
  async function findDebit(payment: Payment) {
    const { alike, isAll } = await debitsLike(payment)
    const card = payment.card ? `这次缴费用的是尾号${payment.card}的卡，` : ''
    // The bank's rows have no time of day: only the member can tell this debit from an earlier one like it.
    const isSure = alike.every((row) => wasDebited(row))
    const found = alike.length
      ? `缴费记录中有${alike.length}笔${yuan(payment.fen)}元的扣款与这次缴费相符。${isSure ? '' : '记录没有注明扣款是否成功，请以银行短信或账单为准。'}如果您另外还缴过同样的金额，请先核对笔数。`
      : `${isAll ? '缴费记录中暂时没有这笔扣款。记录最晚于次日24时同步，' : `${card}暂时无法查询缴费记录，`}请以银行短信或账单为准。`
    const way = await ask(found, '这次已扣款', '确认未扣款')
    if (way === 1) ledger.strike(payment)
    if (way !== 0) return
    // If the bank's records don't show the debit, the collector registers it: they see the branch's account.
    const debited = { ...payment, debited: true, months: alike.length ? payment.months : [] }
    void ledger.write(debited)
    return debited
  }

  async function registerMonths(payment: Payment) {
    const list = await lookUp(registrationsOf(payment.memberId, 1))
    // The first registration may have arrived after all, or the collector has booked the money meanwhile.
    const booked = list && rowsOf(list).find((row) => isRegistrationOf(row, payment))
    if (booked || !list) {
      const text = booked
        ? `${booked.EndYearMonth}已有一笔${booked.PaymentAmount}元的登记（${getYMDHMDate(booked.PostTime)}）。如果就是这笔缴费，无需再次登记。`
        : '暂时无法查询已有的登记。请先向支部收缴员确认这笔缴费是否已经登记。'
      const way = await ask(text, '已经登记', '仍要登记')
      if (way === 0) {
        // Not struck off: should the months still be offered as unpaid, a second debit is asked about.
        void ledger.write({ ...payment, months: [] })
        notePaid(payment)
      }
      if (way !== 1) return
    }
    win.wait('登记中...')
    const outcome = await win.whileOpen(register(payment))
    win.doneWaiting()
    if (succeeded(outcome)) return win.toast('党费登记成功')
    const reason = outcome.lost ? '没有收到登记结果' : `登记失败：${outcome.StateInfo || REFUSED}`
    const text = `${reason}。这笔党费已经扣款，请联系支部收缴员核对并登记，不要重复缴费。`
    if ((await ask(text, '已经联系')) === 0) void ledger.write({ ...payment, months: [] })
  }

  async function settleOne(memberId: number) {
    const open = ledger.openFor(memberId)
    const payment = open?.debited ? open : open && (await findDebit(open))
    if (payment?.months.length) return registerMonths(payment)
    if (payment) win.toast('已记下扣款，请由支部收缴员登记')
  }

  const settle = useOnce(async ({ memberId }: Payment) => {
    await inMemberTurn(win, memberId, () => settleOne(memberId))
    reread()
    if (ledger.openFor(memberId)) return
    tellDuesChange(win)
    changed()
  })

  return { payments, settle }
}
