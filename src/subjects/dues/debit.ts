import type { Checks } from '@/components/action'
import { getYMDHMDate } from '@/core/dates'
import { REFUSED } from '@/core/messages'
import { getPartyMemberInfo, savePartyMemberInfo } from '@/core/records'
import { type Coded, _SUCCESS, rowsOf, succeeded } from '@/core/replies'
import { useServices } from '@/core/services'
import { networkConnected } from '@/runtime/phone'
import { request } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { PUBLIC_ACCOUNT } from '@/subjects/cards/constants'
import type { BankCardInfo } from '@/subjects/cards/records'
import { useDuesEndpoints } from './endpoints'
import { tellDuesChange } from './events'
import { type OpenPayment, ledgerOf, spanOf } from './ledger'
import { yuan } from './money'
import { formMonth } from './months'
import type { RequestPaymentEntity } from './records'
import { useDuesMembers } from './registrations'

export const BUSY = '系统繁忙，稍后重试'

export interface Cards {
  collection?: BankCardInfo
  payment?: BankCardInfo
}

export const cardChecks = ({ payment, collection }: Cards): Checks => [
  [!payment, '未获取到绑卡信息，请稍后重试或绑定缴费卡'],
  [!collection, '未获取到归集卡信息，请稍后重试或联系支部管理员'],
]

/** From which card to which account; what isn't known yet is empty. */
export function partiesOf(
  { payment, collection }: Cards,
  branch?: { OrganizCode: string; OrganizName: string },
) {
  const isPublic = Number(collection?.AccountType) === PUBLIC_ACCOUNT
  return {
    PartyMemberGUID: payment?.PartyMemberGUID ?? '',
    PartyMemberName: payment?.PartyMemberName ?? '',
    IDCard: payment?.IDCard ?? '',
    PaymentCard: payment?.BankCard ?? '',
    OrganizCode: branch?.OrganizCode ?? '',
    OrganizName: branch?.OrganizName ?? '',
    CollectCard: (isPublic ? collection?.PublicAccount : collection?.BankCard) ?? '',
    CollectName: (isPublic ? collection?.PublicAccountName : collection?.PartyMemberName) ?? '',
  }
}

/** The payment home falls back on the stored record: left as it was, it would offer the same months again. */
export function notePaid({ memberId, months }: OpenPayment) {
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
  /** The service's answer never came. */
  lost?: boolean
}

const LOST: Outcome = { StateCode: 500, StateInfo: BUSY, lost: true }

type Entry = Omit<OpenPayment, 'time' | 'debited' | 'remark'>

interface Terms {
  /** The member has already agreed to pay for a month that is paid. */
  again?: boolean
  /** Asked last, after all questions. When it answers no, it has told why. */
  isStillDue: () => Promise<boolean>
}

/** Asks before a step that may cost money twice. The safe way is the main button, and that of the back key. */
export const dares = async (win: PageWindow, text: string, title: string, risky: string, safe: string) =>
  (await win.choose(text, title, [safe, risky])) === 1

const SEARCH_SIZE = 50

/** The member as the service has them just before a debit. When it doesn't tell, the payer hears that nothing is debited. */
export function useFreshMember() {
  const win = useWindow()
  const getMembers = useDuesMembers()
  return async (id: number | undefined, name = '') => {
    const answer = await getMembers(name, SEARCH_SIZE, 1)
    const namesakes = answer.ok ? rowsOf(answer.body) : []
    const member = namesakes.find(({ PartyMemberID }) => Number(PartyMemberID) === Number(id))
    if (!member) await win.alert('暂时无法核对缴费月份，本次未扣款。请稍后重试。', '提示')
    return member
  }
}

/** Every debit of the app goes through here. Its requests belong to no window: they are seen through to their end. */
export function useDebit() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { JF_API, REGISTER_API_V2 } = useDuesEndpoints()
  const ledger = ledgerOf()

  /** The outcome is the registration's own. */
  async function register(payment: OpenPayment): Promise<Outcome> {
    const answer = await request(REGISTER_API_V2, { json: { Token, PaymentEntityList: payment.months } })
    if (!answer.ok) return LOST
    if (succeeded(answer.body)) {
      ledger.strike(payment)
      notePaid(payment)
    }
    return answer.body
  }

  async function debit(order: RequestPaymentEntity, payment: OpenPayment): Promise<Outcome> {
    const answer = await request(JF_API, { json: { Token, RequestPaymentEntity: order } })
    // A broken connection, an error page or a reply without a code tell nothing about the money.
    if (!answer.ok || !Number(answer.body.StateCode)) return LOST
    const { StateCode, StateInfo } = answer.body
    if (succeeded(answer.body)) ledger.markDebited(payment)
    if (!succeeded(answer.body) || !payment.months.length) {
      ledger.strike(payment)
      return { StateCode, StateInfo: StateInfo || REFUSED }
    }
    const registered = await register(payment)
    return { StateCode: _SUCCESS, StateInfo: `自动登记${registered.StateInfo ?? ''}`, lost: registered.lost }
  }

  /** Answers with nothing when no debit was tried, and has told why. */
  async function pay(
    order: RequestPaymentEntity,
    entry: Entry,
    { again, isStillDue }: Terms,
  ): Promise<Outcome | undefined> {
    const { memberId, name, paysFor } = entry
    if (ledger.find(memberId))
      return void win.alert(
        `${name}还有一笔缴费没有处理完。为避免重复扣款，请先按页面上方的提示处理。`,
        '提示',
      )

    const last = ledger.lastDebit(memberId)
    if (!again && last?.paysFor.some((month) => paysFor.includes(month))) {
      const text = `${name}${spanOf(last)}的党费已于${getYMDHMDate(last.time)}扣款${yuan(last.fen)}元。继续缴费将再扣一次款。`
      if (!(await dares(win, text, '已经缴过', '继续缴费', '不再缴费'))) return void tellDuesChange(win)
    }
    if (!networkConnected()) return LOST
    if (!(await isStillDue())) return

    const tried = ledger.inTurn(memberId, async () => {
      if (ledger.find(memberId) || ledger.lastDebit(memberId)?.time !== last?.time) return 'overtaken'
      const payment = { ...entry, remark: order.SelfRemark, time: Date.now(), debited: false }
      if (ledger.write(payment)) return debit(order, payment)
      void win.alert('手机存储空间不足，本次未扣款。请清理后重试。', '提示')
    })
    const outcome = await win.mine(tried)
    // Another tab was quicker: the member hears of its payment first.
    return outcome === 'overtaken' ? pay(order, entry, { isStillDue }) : outcome
  }

  return { pay, register }
}
