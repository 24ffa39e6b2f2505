import { ref, shallowReactive } from 'vue'
import { tellingReason } from '@/components/denial'
import { useRecovery } from '@/components/recovery'
import { failureText } from '@/core/messages'
import { useWindow } from '@/runtime/window'
import { accountIn, offerBinding, useCardInfo } from '@/subjects/cards/accounts'
import { CARD_TYPE_GJK, CARD_TYPE_JFK, type CardKind } from '@/subjects/cards/constants'
import type { Cards } from './debit'

/** The accounts of a debit. `withoutCollection` is called when the branch has none; with true the load ends there. */
export function useCards(withoutCollection: (info: string) => unknown) {
  const win = useWindow()
  const getCardInfo = useCardInfo()
  const cards = shallowReactive<Cards>({})
  const failure = ref('')
  let loading = false
  let wasAsked = false

  const ask = tellingReason(win, async (kind: CardKind) => accountIn(await getCardInfo(kind)))

  /** Answers with the service's words when none is bound. */
  async function find(kind: keyof Cards) {
    const found = await ask(kind === 'payment' ? CARD_TYPE_JFK : CARD_TYPE_GJK)
    if ('ok' in found) failure.value = found.placeholder || failureText()
    else if (!(cards[kind] = found.item)) return found.placeholder
  }

  async function loadMissing(offers: boolean) {
    const info = cards.collection ? undefined : await find('collection')
    if (failure.value || (info && (await withoutCollection(info)))) return
    if (!cards.payment && (await find('payment')) && offers) await offerBinding(win)
  }

  async function load(offers = true) {
    if (loading) return
    loading = wasAsked = true
    failure.value = ''
    await loadMissing(offers)
    loading = false
  }

  // The user may come back from binding a card.
  win.onShown(() => wasAsked && load(false))
  useRecovery(() => failure.value, load)
  return { cards, failure, load }
}
