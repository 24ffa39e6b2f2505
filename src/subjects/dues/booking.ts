import { reactive, ref, watch } from 'vue'
import { useAction } from '@/components/action'
import { pickMonth } from '@/components/month'
import { failureText } from '@/core/messages'
import { caculateDateDur, getCurYearMonth, getMonths } from '@/core/months'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { useDuesEndpoints } from './endpoints'
import { memberSelectCallBack, tellDuesChange } from './events'
import { isUntold, useLastLook } from './lastLook'
import { duesFor, evenShare, fenOf, monthsIn, yuan } from './money'
import { addMonth, formMonth, formateDataV2, monthsOwed } from './months'
import type { DuesMember, StatementEntry, UnpaidDuesMember } from './records'
import { DUES_CHANGED, booksAgain, useDuesMembers } from './registrations'
import { useSum } from './sum'

/** The collector registers cash or a transfer, opened from an unpaid member, a row of the statement or neither. */
export function useBooking(given: UnpaidDuesMember & StatementEntry) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { REGISTER_API_V2 } = useDuesEndpoints()
  const duesMembers = useDuesMembers()
  const lastLook = useLastLook()

  const monthly = ref('')
  const { sum, isOutdated, forget } = useSum(
    () => duesFor(monthly.value, getMonths(form.first, form.last)),
    given.RecordID && duesFor(given.PaymentAmount, 1),
  )
  const form = reactive({
    name: given.PartyMemberName ?? '',
    amount: sum,
    first: '',
    last: '',
    remark: entitiesToUtf16(given.Remark),
  })
  let PartyMemberID = 0
  let paidThrough = ''
  let latestFirst = getCurYearMonth()
  /** The collector hasn't chosen other months than the form has proposed. */
  let isProposed = false

  /**
   * Whoever was tapped as unpaid pays all that they owe, and a transfer as much of it as it is enough for. Otherwise the
   * collector adds the months that follow.
   */
  function proposeLast() {
    const owed = monthsOwed(paidThrough)
    const isTapped = Number(PartyMemberID) === Number(given.PartyMemberID)
    const paid = isTapped
      ? Math.max(1, owed)
      : given.RecordID
        ? monthsIn(form.amount, monthly.value, owed)
        : 1
    form.last = paid ? addMonth(form.first, paid - 1) : ''
  }

  function take(member: DuesMember) {
    PartyMemberID = member.PartyMemberID
    paidThrough = formMonth(member.WSJFEndTime)
    monthly.value = yuan(fenOf(member.WSJFAmount) ?? 0)
    form.name = member.TrueName
    form.first = latestFirst = monthsOwed(paidThrough) ? addMonth(paidThrough, 1) : getCurYearMonth()
    isProposed = true
    proposeLast()
    if (!form.amount) forget()
  }

  async function lookUp() {
    win.wait()
    const answer = await duesMembers('', 50, 1)
    win.doneWaiting()
    if (!answer.ok) return win.toast(failureText())
    if (!succeeded(answer.body)) return win.toast('获取党组成员信息失败！')
    const members = rowsOf(answer.body)
    // A transfer that names nobody must not be registered for the first member.
    const byName = form.name || given.RecordID
    const member = byName ? members.findLast(({ TrueName }) => TrueName === form.name) : members[0]
    if (member) return take(member)
    if (members.length) win.toast('无法匹配成员信息！')
    form.name = ''
  }

  async function pickFirst() {
    const month = await pickMonth(win, form.first, { to: latestFirst })
    if (!month) return
    form.first = form.last = formMonth(month)
    isProposed = false
  }

  async function pickLast() {
    const { first } = form
    if (!first) return win.alert('请选择开始年月', '提示')
    const further = monthsOwed(first)
    // Of a transfer's months none may be left over: its payer would be asked for them again.
    const to = addMonth(first, given.RecordID ? further : Math.min(5, further))
    const month = await pickMonth(win, first, { from: first, to })
    if (!month) return
    form.last = formMonth(month)
    isProposed = false
  }

  // The collector corrects a transfer that pays for several people.
  watch(
    () => form.amount,
    () => given.RecordID && isProposed && proposeLast(),
  )

  /** The months to register or, as a text, what is wrong with the form. */
  function entities() {
    const { first, last } = form
    const total = fenOf(form.amount)
    if (total === undefined) return '请输入正确的缴费金额'
    if (!first || !last) return '请选择缴费日期'
    if (caculateDateDur(last, getCurYearMonth()) > 6) return '缴费日期超过当前日期6个月，请重新选择'
    if (paidThrough && caculateDateDur(first, paidThrough) > 1)
      return `${addMonth(paidThrough, 1)}党费未缴！请重新选择其实日期`
    const count = getMonths(first, last)
    if (!(count > 0)) return '缴费日期不正确'
    const fen = evenShare(total, count)
    if (fen === undefined) return '金额无法平均分配'
    if (!PartyMemberID) return '请选择登记成员！'
    const SelfRemark = utf16toEntities(form.remark)
    return formateDataV2({
      PartyMemberID,
      first,
      count,
      fen,
      paidThrough,
      SelfRemark,
      RecordID: given.RecordID,
    })
  }

  function leave() {
    win.fireOpener('refreshData')
    win.close()
  }

  /** The months may have been paid before, or by another phone while the form stood open. */
  async function isStillDue() {
    const found = await lastLook(PartyMemberID, form.name, '本次未登记')
    if (!found) return false
    const { member, doubt } = found
    if (!member || isUntold(member, paidThrough))
      return booksAgain(win, `${doubt}如果已经登记过，`, '无法核对')
    // Later months than the present one were shown by a wrong date, which has been set right since.
    if (formMonth(member.WSJFEndTime) === paidThrough && form.last <= getCurYearMonth()) {
      if (isOutdated(duesFor(member.WSJFAmount, getMonths(form.first, form.last)))) {
        monthly.value = member.WSJFAmount ?? ''
        await win.alert(`${form.name}${DUES_CHANGED}`, '提示')
        return false
      }
      return form.first > paidThrough || booksAgain(win, `${form.name}的党费已缴至${paidThrough}。`)
    }

    const { last } = form
    take(member)
    tellDuesChange(win)
    // The form now shows the months that follow: whoever only missed an answer must not book those as well.
    const isPaid = last <= paidThrough || getCurYearMonth() <= paidThrough
    const now = paidThrough && `党费已缴至${paidThrough}。`
    const next = isPaid ? '' : '请核对月份和金额后再登记。'
    await win.alert(`${form.name}的缴费月份有变化，本次未登记。${now}${next}`, '提示')
    if (isPaid) leave()
    return false
  }

  const submit = useAction({
    lookIn: '登记明细',
    async send() {
      const PaymentEntityList = entities()
      if (typeof PaymentEntityList === 'string') return void win.alert(PaymentEntityList, '提示')
      if (await isStillDue()) return postJson(REGISTER_API_V2, { Token, PaymentEntityList })
    },
    done() {
      win.toast('党费登记成功')
      tellDuesChange(win)
      leave()
    },
  })

  win.onBack(leave)
  win.on(memberSelectCallBack, ({ memberinfo }) => take(memberinfo))
  if (given.PartyMemberID)
    take({
      PartyMemberID: given.PartyMemberID,
      TrueName: form.name,
      WSJFAmount: given.PaymentAmount,
      WSJFEndTime: given.EndYearMonth,
    })
  else void lookUp()

  return { form, pickFirst, pickLast, submit }
}
