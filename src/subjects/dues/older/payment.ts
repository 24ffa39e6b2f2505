import { computed, reactive, shallowReactive } from 'vue'
import { passes, useOnce } from '@/components/action'
import { useMonth } from '@/components/month'
import { failureText } from '@/core/messages'
import { getPartyMemberInfo } from '@/core/records'
import { entityOf, succeeded } from '@/core/replies'
import { utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { offerBinding, useCardInfo } from '@/subjects/cards/accounts'
import { CARD_TYPE_GJK, CARD_TYPE_JFK } from '@/subjects/cards/constants'
import { type Cards, cardChecks, partiesOf, paysAgain, useDebit } from '../debit'
import { fenOf } from '../money'
import { formMonth } from '../months'
import type { DuesMember } from '../records'

/** The amount before one is typed. */
export const PRESET = '0.0'

/** Debits the dues of one month. The collector registers them later, from the statement. */
export function useOlderPayment(lost: () => void) {
  const win = useWindow()
  const getCardInfo = useCardInfo()
  const { pay } = useDebit()
  const cards = shallowReactive<Cards>({})
  const parties = computed(() => partiesOf(cards, cards.payment))
  const form = reactive({ amount: PRESET, remark: '' })
  const month = useMonth({ to: '2099-12' })

  async function load(kind: keyof Cards, offers: boolean) {
    const answer = await getCardInfo(kind === 'payment' ? CARD_TYPE_JFK : CARD_TYPE_GJK)
    if (!answer.ok) return win.toast(failureText())
    cards[kind] = entityOf(answer.body)
    if (cards[kind] || !offers) return
    if (kind === 'payment') await offerBinding(win)
    else win.toast(answer.body.StateInfo ?? '')
  }

  let isFirst = true
  function loadMissing() {
    for (const kind of ['collection', 'payment'] as const) if (!cards[kind]) void load(kind, isFirst)
    isFirst = false
  }
  // The user may come back from binding a card.
  win.onShown(loadMissing)

  /** The payer is free to choose any month, so a paid one isn't refused: the payer is asked. */
  async function isStillDue({ WSJFEndTime }: DuesMember) {
    const paidThrough = formMonth(WSJFEndTime)
    return formMonth(month.value) > paidThrough || paysAgain(win, `党费已缴至${paidThrough}。`)
  }

  const submit = useOnce(async () => {
    loadMissing()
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

  return { parties, form, month, submit }
}
