import { type Ref, onBeforeMount, reactive, ref } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { attempt } from './pagedList'
import { useRecovery } from './recovery'

/** Rows beside a page's main matter. A load that answers with nothing leaves them as they are, and nobody is told. */
export function useQuietRows<Row>(load: () => Promise<Row[] | undefined>) {
  const rows = ref([]) as Ref<Row[]>
  /** For a page on which nothing else has come either. */
  const state = ref(LOADING)
  let newest = 0
  let missed = false

  async function refresh() {
    const mine = ++newest
    state.value = LOADING
    const found = await attempt(load)
    if (mine !== newest) return
    missed = !Array.isArray(found)
    state.value = missed ? failureText() : NO_DATAS
    if (Array.isArray(found)) rows.value = found
  }

  useRecovery(() => (missed ? state.value : ''), refresh)
  onBeforeMount(refresh)
  return reactive({ rows, state, refresh }) as { rows: Row[]; state: string; refresh: typeof refresh }
}
