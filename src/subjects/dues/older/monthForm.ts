/*
 * Keeps months, amount, wage, rate and remark of one registration in step. The extras set the
 * months first, then the amount, and from that the wage and remark. Later edits work both ways: an
 * amount gives a wage, a wage or rate gives an amount. `useRegistering` reads the form through
 * callbacks when it submits, and another member starts the calculation again.
 */
import { reactive, watch } from 'vue'
import { getCurYearMonth, getMonths, toMonthValue } from '@/core/months'
import { useWindow } from '@/runtime/window'
import { EXEMPT, NORMAL, SUPPLEMENTARY } from '../constants'
import { duesFor, fenOf } from '../money'
import { addMonth, formMonth } from '../months'
import { rowOf } from '../unpaid'
import { PROPORTIONS, duesOfWage, proportionFor, proportionLabel } from './proportions'
import {
  FROM_STATEMENT,
  type RegisterExtras,
  entryNow,
  registerExtrasOf,
  spread,
  useRegistering,
} from './registering'

/** Registers a member's dues: those of this month, calculated from the wage, or all that are late. */
export function useMonthForm(extras: RegisterExtras) {
  const win = useWindow()
  const fromStatement = extras.type === FROM_STATEMENT
  const form = reactive({
    isLate: false,
    // The months that are registered, as yyyy-MM: the same ones also when a new month has begun since.
    first: '',
    last: '',
    amount: '0.00',
    wage: '0.00',
    rate: 0,
    remark: '',
    amountWasLeft: false,
  })
  const fen = () => fenOf(form.amount) ?? 0
  let shownFor = extras.userId
  // Never reset: once the user has set an amount, neither another member nor raised dues replace
  // it.
  let amountIsTyped = false
  /** The remark that the form itself has written: it follows the member and the amount. */
  let ownRemark = ''

  function showOwed({ type, partyMoney, supplementTime }: RegisterExtras) {
    const isLate = type === SUPPLEMENTARY
    const last = toMonthValue(addMonth(getCurYearMonth(), isLate ? -1 : 0))
    // Opened in May 2024 for dues late since 2024-02, the form covers 2024-02 to 2024-04, three
    // months.
    const first = (isLate && supplementTime) || last
    Object.assign(form, { isLate, first, last })
    showDues(partyMoney)
  }

  function showDues(monthly: RegisterExtras['partyMoney']) {
    const { isLate, first, last } = form
    const count = getMonths(first, last)
    if (!amountIsTyped) form.amount = duesFor(monthly, count) || '0.00'
    // Late dues get only a remark, so wage and rate stay. So they do for an amount that fits no
    // rule, such as 28.00.
    const { remark = '', ...wage } = isLate
      ? { remark: `${first}到${last}，${count}个月党费补缴` }
      : { ...proportionFor(fen()) }
    Object.assign(form, wage)
    // A remark that the user has edited differs from `ownRemark` and is kept.
    if (form.remark === ownRemark) form.remark = ownRemark = remark
  }
  showOwed(extras)

  function amountTyped(typed: string) {
    amountIsTyped = true
    if (form.isLate || fromStatement) return
    // 12.00 is 1200 fen: rate 5, so the wage is 1200 * 1000 / 5 = 240000 fen, or 2400 yuan.
    Object.assign(form, { remark: '' }, proportionFor(fenOf(typed) ?? 0))
    ownRemark = form.remark
  }

  function wageChanged(wage = form.wage) {
    if (fromStatement) return
    amountIsTyped = true
    form.amount = duesOfWage(fenOf(wage) ?? 0, form.rate)
    if (form.amountWasLeft) form.remark = ownRemark = ''
  }

  async function chooseRate() {
    const option = await win.pick(
      PROPORTIONS.map((value) => ({ text: proportionLabel(value), value })),
      form.rate,
    )
    // The option is tested, not its value, since a rate of 0 is a valid choice.
    if (!option) return
    form.rate = option.value
    wageChanged()
  }

  const registering = useRegistering({
    remark: () => form.remark,
    // True stops the registration once the new sum is shown. Submitted again, the sums are equal
    // and it goes on.
    correctsSum({ WSJFAmount }) {
      const now = fenOf(duesFor(WSJFAmount, getMonths(form.first, form.last)))
      if (fromStatement || amountIsTyped || !fen() || !now || now === fen()) return false
      showDues(WSJFAmount ?? 0)
      return true
    },
    // A transfer is matched by name, everything else by number.
    preselects: ({ TrueName, PartyMemberID }) =>
      fromStatement ? TrueName === extras.userName : Number(PartyMemberID) === Number(extras.userId),
    entries: () =>
      form.isLate
        ? spread(fen(), form.first, getMonths(form.first, form.last), SUPPLEMENTARY)
        : entryNow({
            month: formMonth(form.first),
            amount: form.amount,
            type: fen() ? NORMAL : EXEMPT,
            wage: form.wage,
            proportion: proportionLabel(form.rate),
          }),
  })

  // A transfer is booked as it came, whoever it is from. Otherwise each member has dues and late months of their own.
  watch(registering.member, (member) => {
    if (fromStatement || !member || Number(member.PartyMemberID) === Number(shownFor)) return
    shownFor = member.PartyMemberID
    // `registerExtrasOf` passes on the monthly dues only for a count of at least 1.
    showOwed(registerExtrasOf({ ...rowOf(member), MonthCount: 1 }))
  })

  return { form, amountTyped, wageChanged, chooseRate, ...registering }
}
