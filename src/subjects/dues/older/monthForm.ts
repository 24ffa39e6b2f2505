import { reactive } from 'vue'
import { getCurYearMonth, getMonths, toMonthValue } from '@/core/months'
import { useWindow } from '@/runtime/window'
import { EXEMPT, NORMAL, SUPPLEMENTARY } from '../constants'
import { duesFor, fenOf } from '../money'
import { addMonth } from '../months'
import { PROPORTIONS, duesOfWage, proportionFor, proportionLabel } from './proportions'
import { FROM_STATEMENT, type RegisterExtras, entryNow, spread, useRegistering } from './registering'

/** Registers a member's dues: those of this month, calculated from the wage, or all that are late. */
export function useMonthForm({
  type = NORMAL,
  userId,
  userName,
  partyMoney = 0,
  partyCount = 1,
  supplementTime,
}: RegisterExtras) {
  const win = useWindow()
  const isLate = type === SUPPLEMENTARY
  const last = toMonthValue(addMonth(getCurYearMonth(), -1))
  const first = supplementTime ?? last
  const form = reactive({
    amount: duesFor(partyMoney, isLate ? partyCount : 1) || '0.00',
    wage: '0.00',
    rate: 0,
    remark: isLate ? `${first}到${last}，${getMonths(first, last)}个月党费补缴` : '',
    amountWasLeft: false,
  })
  const fen = () => fenOf(form.amount) ?? 0
  if (!isLate) Object.assign(form, proportionFor(fen()))

  function amountTyped(typed: string) {
    if (type === NORMAL) Object.assign(form, { remark: '' }, proportionFor(fenOf(typed) ?? 0))
  }

  function wageChanged(wage = form.wage) {
    if (type !== NORMAL) return
    form.amount = duesOfWage(fenOf(wage) ?? 0, form.rate)
    if (form.amountWasLeft) form.remark = ''
  }

  async function chooseRate() {
    const option = await win.pick(
      PROPORTIONS.map((value) => ({ text: proportionLabel(value), value })),
      form.rate,
    )
    if (!option) return
    form.rate = option.value
    wageChanged()
  }

  const registering = useRegistering({
    remark: () => form.remark,
    preselects: ({ TrueName, PartyMemberID }) =>
      type === FROM_STATEMENT ? TrueName === userName : PartyMemberID === userId,
    entries: () =>
      isLate
        ? spread(fen(), first, partyCount, SUPPLEMENTARY)
        : entryNow({
            month: getCurYearMonth(),
            amount: form.amount,
            type: fen() ? NORMAL : EXEMPT,
            wage: form.wage,
            proportion: proportionLabel(form.rate),
          }),
  })

  return { form, isLate, first, last, amountTyped, wageChanged, chooseRate, ...registering }
}
