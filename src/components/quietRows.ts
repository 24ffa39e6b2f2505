import { type Ref, onBeforeMount, reactive, ref } from 'vue'
import { failureText } from '@/core/messages'
import { attempt } from './pagedList'
import { useRecovery } from './recovery'

/** Rows beside a page's main matter. A load that answers with nothing leaves them as they are, and nobody is told. */
export function useQuietRows<Row>(load: () => Promise<Row[] | undefined>) {
  const rows = ref([]) as Ref<Row[]>
  let newest = 0
  let missed = false

  async function refresh() {
    const mine = ++newest
    const found = await attempt(load)
    if (mine !== newest) return
    missed = !Array.isArray(found)
    if (Array.isArray(found)) rows.value = found
  }

  useRecovery(() => (missed ? failureText() : ''), refresh)
  onBeforeMount(refresh)
  return reactive({ rows, refresh }) as { rows: Row[]; refresh: typeof refresh }
}
