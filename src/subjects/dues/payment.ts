import { computed, reactive, ref, shallowRef } from 'vue'
import { passes, useOnce } from '@/components/action'
import { getCurYearMonth, getMonths, toMonthValue } from '@/core/months'
import { getPartyMemberInfo } from '@/core/records'
import { succeeded } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { APP_TITLE } from '@/subjects/cards/constants'
import { BUSY, cardChecks, partiesOf, useDebit } from './debit'
import { back, memberSelectCallBack, tellDuesChange } from './events'
import { isUntold } from './lastLook'
import { duesFor, evenShare, fenOf } from './money'
import { addMonth, formMonth, formateDataV2, monthSpan, monthsFrom, monthsOwed } from './months'
import { useCards } from './payerCards'
import type { DuesMember, UnpaidDuesMember } from './records'
import { useSum } from './sum'
import { ownRowIn, rowOf } from './unpaid'

/** Pays a member's dues up to the present month from the user's own card. */
export function usePayment(first: UnpaidDuesMember) {
  const win = useWindow()
  const { pay } = useDebit()
  const row = shallowRef(first)
  /** True once the page has sent its debit: it never sends a second one. */
  const spent = ref(false)

  const isOwn = computed(() => !!ownRowIn([row.value]))
  const title = computed(() => (isOwn.value ? '缴纳' : '代缴'))
  const paidThrough = () => formMonth(row.value.EndYearMonth)
  // Set when they are shown, so that the same months are paid even if a new month has begun since.
  const range = reactive({ first: '', last: '', isPaid: false })
  const months = computed(() => monthSpan(range.first, range.last))
  const countMonths = () => getMonths(range.first, range.last)
  const {
    sum: amount,
    isOutdated,
    forget,
  } = useSum(() => duesFor(row.value.PaymentAmount, countMonths()) || '0.00')

  const { cards, failure, load } = useCards(async () => {
    await win.alert('支部未绑定归集卡，请联系管理员', APP_TITLE)
    win.close()
    return true
  })

  function showOwed() {
    const owed = monthsOwed(paidThrough())
    range.last = getCurYearMonth()
    range.first = owed ? addMonth(paidThrough(), 1) : range.last
    range.isPaid = !!paidThrough() && !owed
  }

  async function init() {
    showOwed()
    if (range.isPaid && !(await win.confirm('本月已经缴纳过党费，是否继续缴费？', APP_TITLE, '继续')))
      win.close()
    else await load()
  }

  /** Shows what is owed now, in place of the months and the sum that the user was about to pay. */
  async function tellChange(isSumOnly = false) {
    showOwed()
    forget()
    // Whoever pays a month once more still can.
    const ends = range.isPaid && !isSumOnly
    const now = ends ? `党费已缴至${paidThrough()}。` : `现在应缴${months.value}，请核对金额后再缴费。`
    await win.alert(`${row.value.PartyMemberName}的应缴党费有变化，本次未扣款。${now}`, '提示')
    if (ends) win.close()
  }

  /** While the page stood open, another phone may have paid or booked these months, or the dues were raised. */
  async function isStillDue(member: DuesMember) {
    if (isUntold(member, paidThrough())) return undefined
    const isSameMonth = formMonth(member.WSJFEndTime) === paidThrough()
    if (isSameMonth && !isOutdated(duesFor(member.WSJFAmount, countMonths()))) return true
    row.value = rowOf(member)
    tellDuesChange(win)
    await tellChange(isSameMonth)
    return false
  }

  const submit = useOnce(async () => {
    // A wrong date has been set right since the months were shown, or the month to be paid once more is over.
    const present = getCurYearMonth()
    if (range.isPaid ? range.last !== present : range.last > present) return tellChange()

    const { PartyMemberID, PartyMemberName: name = '' } = row.value
    const total = fenOf(amount.value)
    const count = countMonths()
    const fen = evenShare(total ?? 0, count)
    const order = {
      ...partiesOf(cards, getPartyMemberInfo()),
      PaymentMonth: toMonthValue(getCurYearMonth()).replace('-', ''),
      PaymentAmount: amount.value,
      SelfRemark: `${title.value}:${name}`,
    }
    const ready = passes(win, [
      [total === undefined, '请输入正确的金额'],
      [total === 0, '缴费金额不能为0'],
      ...cardChecks(cards),
      [!order.OrganizName || !order.OrganizCode, '无法获取支部信息'],
      [!order.CollectCard || !order.CollectName, '无法获取支部归集卡信息'],
      [!(count > 0), '缴费日期处理异常'],
      [!fen, `金额无法平均分配到${count}个月`],
      [!PartyMemberID, '请选择登记成员！'],
    ])
    if (!ready || !fen || !PartyMemberID || spent.value) return

    const { SelfRemark, PaymentAmount, PaymentCard } = order
    const months = formateDataV2({
      PartyMemberID,
      first: range.first,
      count,
      fen,
      paidThrough: paidThrough(),
      SelfRemark,
    })
    const paysFor = monthsFrom(range.first, count)
    const entry = { memberId: Number(PartyMemberID), name, fen: fen * count, paysFor, months }
    const outcome = await pay(order, entry, isStillDue)
    if (!outcome) return
    spent.value = true
    const { lost, StateCode, StateInfo } = outcome
    if (succeeded(outcome) && lost) win.toast(BUSY)
    else if (!succeeded(outcome) && !lost) win.toast(StateInfo ?? '')
    win.open('party/v2/payment_pay_result', {
      amount: PaymentAmount,
      stateInfo: { StateCode, StateInfo },
      PaymentCard,
    })
  })

  win.on(memberSelectCallBack, ({ memberinfo }) => {
    row.value = rowOf(memberinfo)
    if (!amount.value) forget()
    void init()
  })
  win.on(back, () => {
    tellDuesChange(win)
    win.close()
  })
  void init()

  return { row, amount, isOwn, title, months, cards, failure, loadCards: load, spent, submit }
}
