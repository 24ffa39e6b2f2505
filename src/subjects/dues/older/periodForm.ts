/*
 * Collects a kind, an amount and a span of months, and turns them into entries for
 * `useRegistering`. The month at opening limits every later choice, so the form stays consistent
 * when a new month begins. Changing the kind resets the span.
 */
import { reactive } from 'vue'
import { pickMonth } from '@/components/month'
import { getCurYearMonth, getMonths } from '@/core/months'
import { useWindow } from '@/runtime/window'
import { PREPAID, SUPPLEMENTARY, VOLUNTARY } from '../constants'
import { fenOf } from '../money'
import { formMonth, serviceMonth } from '../months'
import { type Period, nearestMonth, periodFault } from './periods'
import { entryNow, spread, useRegistering } from './registering'

const KINDS = [
  { kind: PREPAID, title: '预缴党费登记' },
  { kind: SUPPLEMENTARY, title: '补缴党费登记' },
  { kind: VOLUNTARY, title: '自愿缴纳登记' },
]

/** Registers dues that are paid ahead, late or voluntarily. */
export function usePeriodForm() {
  const win = useWindow()
  const present = getCurYearMonth()
  // In May 2024 prepaid dues start with June at both ends, the other kinds with April.
  const periodOf = (kind: number) => ({
    kind,
    first: nearestMonth(kind, present),
    last: nearestMonth(kind, present),
  })
  const form = reactive({ title: '预缴党费', amount: '0.00', remark: '', ...periodOf(PREPAID) })

  const { member, chooseMember, submit } = useRegistering({
    remark: () => form.remark,
    checks: () => [[!fenOf(form.amount), '请输入缴费金额']],
    // Voluntary dues ignore the span and make one entry for the present month.
    entries: () =>
      form.kind === VOLUNTARY
        ? entryNow({ month: serviceMonth(present), amount: form.amount, type: VOLUNTARY })
        : spread(
            fenOf(form.amount) ?? 0,
            form.first,
            getMonths(form.first, form.last),
            form.kind,
            serviceMonth,
          ),
  })

  async function changeKind() {
    const others = KINDS.filter(({ kind }) => kind !== form.kind)
    // The answer is an index into `others`, not `KINDS`; one outside the list changes nothing.
    const chosen = others[await win.actionSheet(others.map(({ title }) => title))]
    if (chosen) Object.assign(form, chosen, periodOf(chosen.kind))
  }

  async function pick(end: keyof Period) {
    const month = formMonth(await pickMonth(win, form[end], { to: '2099-12' }))
    if (!month) return
    // Each end is checked against the other as it stands: to move June–June to July, the last
    // month must go first.
    const fault = periodFault(form.kind, form, end, month, present)
    if (fault) await win.alert(fault, '提示')
    else form[end] = month
  }

  return { form, member, chooseMember, submit, changeKind, pick }
}
