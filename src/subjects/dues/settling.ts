import { useOnce } from '@/components/action'
import { getYMD } from '@/core/dates'
import { REFUSED, failureText, reasonOf } from '@/core/messages'
import { type StateReply, entityOf, isRefusal, rowsOf, succeeded } from '@/core/replies'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useCardInfo, useCardPayments, wasDebited } from '@/subjects/cards/accounts'
import { CARD_TYPE_JFK } from '@/subjects/cards/constants'
import { formateJFDate } from '@/subjects/cards/lists'
import { dares, notePaid, useDebit } from './debit'
import { tellDuesChange } from './events'
import { type OpenPayment, useOpenPayments } from './ledger'
import { fenOf, yuan } from './money'
import { serviceMonth } from './months'
import { useMemberRegistrations } from './registrations'

/** Brings an open payment to its end, at the member's tap. It looks before it sends, and never sends a debit. */
export function useSettling(changed: () => void) {
  const win = useWindow()
  const { ledger, payments, reread } = useOpenPayments()
  const { register } = useDebit()
  const getCardInfo = useCardInfo()
  const cardPayments = useCardPayments()
  const registrationsOf = useMemberRegistrations()

  /** Nothing when the service couldn't tell; the member then hears why. */
  async function lookUp<One, Row>(asked: Promise<Answer<StateReply<One, Row>>>) {
    win.wait('正在核对...')
    const answer = await asked
    win.doneWaiting()
    if (answer.ok && !isRefusal(answer.body)) return answer.body
    win.toast(reasonOf(answer))
  }

  async function findDebit(payment: OpenPayment) {
    const card = await lookUp(getCardInfo(CARD_TYPE_JFK))
    const list = card && (await lookUp(cardPayments(entityOf(card)?.BankCard, 1)))
    if (!list) return false
    const { length: alike } = rowsOf(list).filter(
      (row) =>
        wasDebited(row) &&
        fenOf(row.PaymentAmount) === payment.fen &&
        row.SelfRemark === payment.remark &&
        formateJFDate(row.TransferDate) >= getYMD(payment.time),
    )
    // The bank's rows have no time of day: only the member can tell this debit from an earlier one like it.
    const found = `缴费记录中有${alike}笔${yuan(payment.fen)}元的扣款与这次缴费相符。如果您另外还缴过同样的金额，请先核对笔数。`
    if (alike && (await win.confirm(found, '查到扣款', '这次已扣款', '不是这次'))) {
      ledger.markDebited(payment)
      return true
    }
    const text =
      '缴费记录中暂时没有这笔扣款。记录最晚于次日24时同步，请以银行短信或账单为准。确认没有扣款后才能重新缴费。'
    if (await dares(win, text, '未查到扣款', '确认未扣款', '以后再查')) ledger.strike(payment)
    return false
  }

  async function registerMonths(payment: OpenPayment) {
    const list = await lookUp(registrationsOf(payment.memberId, 1))
    if (!list) return
    // The first registration may have arrived after all, or the collector has booked the money meanwhile.
    const booked = rowsOf(list).find((row) =>
      payment.months.some(({ EndYearMonth }) => EndYearMonth === serviceMonth(row.EndYearMonth)),
    )
    if (booked) {
      const text = `${booked.EndYearMonth}已有一笔${booked.PaymentAmount}元的登记（${getYMD(booked.PostTime)}）。如果就是这笔缴费，无需再次登记。`
      const way = await win.choose(text, '已有登记记录', ['就是这笔', '仍要登记'])
      if (way === 0) {
        ledger.strike(payment)
        notePaid(payment)
      }
      if (way !== 1) return
    }
    win.wait('登记中...')
    const outcome = await win.mine(register(payment))
    win.doneWaiting()
    if (succeeded(outcome)) return win.toast('党费登记成功')
    if (outcome.lost) return win.toast(failureText())
    const text = `${outcome.StateInfo || REFUSED}。这笔党费已经扣款，请联系支部收缴员登记，不要重复缴费。`
    if (await dares(win, text, '登记失败', '已经联系', '以后再试')) ledger.strike(payment)
  }

  async function settleOne(memberId: number) {
    const payment = ledger.find(memberId)
    if (!payment || !(payment.debited || (await findDebit(payment)))) return
    if (payment.months.length) return registerMonths(payment)
    ledger.strike(payment)
    win.toast('缴费成功')
  }

  const settle = useOnce(async ({ memberId }: OpenPayment) => {
    await ledger.inTurn(memberId, () => untilClosed(settleOne(memberId)))
    reread()
    if (ledger.find(memberId)) return
    tellDuesChange(win)
    changed()
  })

  /** The work of a window that is closed never ends, and would keep the turn for good. */
  const untilClosed = (work: Promise<void>) => Promise.race([work, new Promise<void>(win.whenClosed)])

  return { payments, settle }
}
