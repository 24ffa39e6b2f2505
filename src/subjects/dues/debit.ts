import type { Checks } from '@/components/action'
import { getYMDHMDate } from '@/core/dates'
import { REFUSED } from '@/core/messages'
import { getPartyMemberInfo, savePartyMemberInfo } from '@/core/records'
import { type Coded, _SUCCESS, succeeded } from '@/core/replies'
import { useServices } from '@/core/services'
import { networkConnected } from '@/runtime/phone'
import { request } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { accountIn, lastDigits, useCardInfo } from '@/subjects/cards/accounts'
import { CARD_TYPE_GJK, PUBLIC_ACCOUNT } from '@/subjects/cards/constants'
import type { BankCardInfo } from '@/subjects/cards/records'
import { useDuesEndpoints } from './endpoints'
import { tellDuesChange } from './events'
import { type Payment, earlierDebit, inMemberTurn, spanOf, useLedger } from './ledger'
import { useLastLook } from './lastLook'
import { yuan } from './money'
import { formMonth } from './months'
import type { DuesMember, RequestPaymentEntity } from './records'

export const BUSY = '系统繁忙，稍后重试'

export interface Cards {
  collection?: BankCardInfo
  payment?: BankCardInfo
}

export const cardChecks = ({ payment, collection }: Cards): Checks => [
  [!payment, '未获取到绑卡信息，请稍后重试或绑定缴费卡'],
  [!collection, '未获取到归集卡信息，请稍后重试或联系支部管理员'],
]

function collectionOf(account?: BankCardInfo) {
  const isPublic = Number(account?.AccountType) === PUBLIC_ACCOUNT
  return {
    CollectCard: (isPublic ? account?.PublicAccount : account?.BankCard) ?? '',
    CollectName: (isPublic ? account?.PublicAccountName : account?.PartyMemberName) ?? '',
  }
}

/** From which card to which account; what isn't known yet is empty. */
export function partiesOf(
  { payment, collection }: Cards,
  branch?: { OrganizCode: string; OrganizName: string },
) {
  return {
    PartyMemberGUID: payment?.PartyMemberGUID ?? '',
    PartyMemberName: payment?.PartyMemberName ?? '',
    IDCard: payment?.IDCard ?? '',
    PaymentCard: payment?.BankCard ?? '',
    OrganizCode: branch?.OrganizCode ?? '',
    OrganizName: branch?.OrganizName ?? '',
    ...collectionOf(collection),
  }
}

/** Updates the stored member record: the payment home may fall back on it, and would offer the same months again. */
export function notePaid({ memberId, months }: Payment) {
  const member = getPartyMemberInfo()
  const last = months.at(-1)
  if (
    last &&
    member &&
    Number(member.PartyMemberID) === memberId &&
    formMonth(member.WSJFEndTime) < formMonth(last.EndYearMonth)
  )
    savePartyMemberInfo({ ...member, PaymentMonth: 0, WSJFEndTime: formMonth(last.EndYearMonth) })
}

export interface Outcome extends Coded {
  /** No answer came from the service. */
  lost?: boolean
}

const LOST: Outcome = { StateCode: 500, StateInfo: BUSY, lost: true }

type Entry = Omit<Payment, 'time' | 'debited' | 'remark'>

/** Asks before a debit that may be the second one. The safe way is the main button, and what the back key does. */
export const paysAgain = async (win: PageWindow, text: string, title = '已经缴过') =>
  (await win.choose(`${text}继续缴费将再扣一次款。`, title, ['不再缴费', '继续缴费'])) === 1

/** All debits of the app are sent from here. The requests go on when their window is closed. */
export function useDebit() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { JF_API, REGISTER_API_V2 } = useDuesEndpoints()
  const lastLook = useLastLook()
  const getCardInfo = useCardInfo()
  const ledger = useLedger()

  /** The branch may have another account since the page was opened. Without an answer the known one counts. */
  async function presentCollection() {
    const found = accountIn(await getCardInfo(CARD_TYPE_GJK))
    return 'ok' in found ? {} : collectionOf(found.item)
  }

  async function register(payment: Payment): Promise<Outcome> {
    const answer = await request(REGISTER_API_V2, { json: { Token, PaymentEntityList: payment.months } })
    if (!answer.ok) return LOST
    if (succeeded(answer.body)) {
      ledger.strike(payment)
      notePaid(payment)
    }
    return answer.body
  }

  async function debit(order: RequestPaymentEntity, payment: Payment): Promise<Outcome> {
    const answer = await request(JF_API, { json: { Token, RequestPaymentEntity: order } })
    if (!answer.ok) return LOST
    const { StateCode, StateInfo } = answer.body
    // Without a state code the money may have moved. A 0 counts as one only with a reason.
    if (!Number(StateCode) && !(String(StateCode) === '0' && StateInfo)) return LOST
    if (!succeeded(answer.body)) {
      ledger.strike(payment)
      return { StateCode, StateInfo: StateInfo || REFUSED }
    }
    void ledger.write({ ...payment, debited: true })
    if (!payment.months.length) return answer.body
    const registered = await register(payment)
    return { StateCode: _SUCCESS, StateInfo: `自动登记${registered.StateInfo ?? ''}`, lost: registered.lost }
  }

  /**
   * `isStillDue` is called just before the debit; the payer decides when it can't tell. The answer is nothing if no
   * debit was sent and the user knows why.
   */
  function pay(
    order: RequestPaymentEntity,
    entry: Entry,
    isStillDue: (member: DuesMember) => Promise<boolean | undefined>,
  ) {
    const { memberId, name, paysFor } = entry
    const paying = inMemberTurn(win, memberId, async () => {
      if (ledger.openFor(memberId))
        return void win.alert(
          `${name}还有一笔缴费没有处理完。为避免重复扣款，请先按页面上方的提示处理。`,
          '提示',
        )

      const earlier = earlierDebit(memberId, paysFor)
      if (earlier) {
        const { time, fen, debited } = earlier
        const text = `${name}${spanOf(earlier)}的党费${debited ? '已' : '可能已'}于${getYMDHMDate(time)}在这台手机上扣款${yuan(fen)}元。`
        if (!(await paysAgain(win, text))) return tellDuesChange(win)
      }
      if (!networkConnected()) return LOST

      const [found, collection] = await Promise.all([
        lastLook(memberId, name, '本次未扣款'),
        presentCollection(),
      ])
      if (!found) return
      const present = { ...order, ...collection }
      if (!present.CollectCard || !present.CollectName)
        return void win.alert('支部的归集卡已解绑，本次未扣款。请联系支部管理员。', '提示')
      const isDue =
        (found.member && (await isStillDue(found.member))) ??
        (await paysAgain(win, `${found.doubt}如果已经缴过，`, '无法核对'))
      if (!isDue) return

      const card = lastDigits(order.PaymentCard)
      const payment = { ...entry, remark: order.SelfRemark, time: Date.now(), card, debited: false }
      if (await ledger.write(payment)) return debit(present, payment)
      void win.alert('手机存储空间不足，本次未扣款。请清理后重试。', '提示')
    })
    return win.whileOpen(paying)
  }

  return { pay, register }
}
