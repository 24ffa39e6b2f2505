import { computed, reactive } from 'vue'
import { passes, useOnce } from '@/components/action'
import { useMonth } from '@/components/month'
import { failureText } from '@/core/messages'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import { getPartyMemberInfo } from '@/core/records'
import { succeeded } from '@/core/replies'
import { utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { cardChecks, partiesOf, paysAgain, useDebit } from '../debit'
import { fenOf } from '../money'
import { formMonth } from '../months'
import { useCards } from '../payerCards'
import type { DuesMember } from '../records'

/** The amount before one is typed. */
export const PRESET = '0.0'

/** Debits the dues of one month. The collector registers them later, from the statement. */
export function useOlderPayment(lost: () => void) {
  const win = useWindow()
  const { pay } = useDebit()
  const { cards, failure, load } = useCards(win.toast)
  const parties = computed(() => partiesOf(cards, cards.payment))
  const form = reactive({ amount: PRESET, remark: '' })
  let isChosen = false
  const month = useMonth({
    // The form keeps the month for which it was opened.
    first: toMonthValue(getCurYearMonth()),
    to: '2099-12',
    changed: () => (isChosen = true),
  })

  /** The payer is free to choose any month, so a paid one isn't refused: the payer is asked. */
  async function isStillDue({ WSJFEndTime }: DuesMember) {
    const paidThrough = formMonth(WSJFEndTime)
    return formMonth(month.value) > paidThrough || paysAgain(win, `党费已缴至${paidThrough}。`)
  }

  void load()

  const submit = useOnce(async () => {
    void load(false)
    const present = toMonthValue(getCurYearMonth())
    // The phone's date was ahead when the form was opened, and has been set right since.
    if (!isChosen && month.value > present) {
      month.value = present
      return win.alert(`缴费月份已改为${month.text}，请核对后再缴费。`, '提示')
    }

    const { OrganizCode, OrganizName, CollectCard, CollectName } = parties.value
    const me = getPartyMemberInfo()
    const fen = fenOf(form.amount)
    const ready = passes(win, [
      ...cardChecks(cards),
      [!OrganizCode || !OrganizName, '无法获取支部信息'],
      [!CollectCard || !CollectName, '支部归集卡信息'],
      [!fen, `请输入正确的金额${form.amount}`],
    ])
    if (!ready || !fen) return
    const order = {
      ...parties.value,
      PaymentMonth: month.value.replace('-', ''),
      PaymentAmount: form.amount.trim(),
      SelfRemark: utf16toEntities(form.remark.trim()),
    }
    const outcome = await pay(
      order,
      {
        memberId: Number(me?.PartyMemberID),
        name: me?.TrueName ?? '',
        fen,
        paysFor: [formMonth(month.value)],
        months: [],
      },
      isStillDue,
    )
    if (!outcome) return
    if (outcome.lost) lost()
    if (!succeeded(outcome)) return win.toast(outcome.lost ? failureText() : (outcome.StateInfo ?? ''))
    form.amount = ''
    win.toast('缴费成功')
    win.close()
  })

  return { parties, form, month, failure, submit }
}
