import { ref, shallowRef } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { type StateReply, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import type { PlatformNewsDetail } from './records'

/** An article behind the address that came with its row. */
export function useArticle() {
  const { getWrapped } = useRequests()
  const article = shallowRef<PlatformNewsDetail>()
  /** In place of the article until it is there. */
  const state = ref(LOADING)
  let newest = 0

  async function load(address: Address<StateReply<PlatformNewsDetail>>, query: Fields = {}) {
    const mine = ++newest
    article.value = undefined
    state.value = LOADING
    const answer = await getWrapped(address, query)
    if (mine !== newest) return
    if (answer.ok && succeeded(answer.body) && answer.body.EntityT) article.value = answer.body.EntityT
    else state.value = answer.ok ? NO_DATAS : failureText()
  }

  return { article, state, load }
}
