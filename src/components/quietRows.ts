import { type Ref, onBeforeMount, reactive, ref } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { useWindow } from '@/runtime/window'
import { attempt } from './failure'
import { useFreshness } from './freshness'
import { useRecovery } from './recovery'
import { hasUnsaved } from './unsaved'

/** Rows beside a page's main content. When `load` fails or returns nothing, the old rows stay and no toast is shown. */
export function useQuietRows<Row>(load: () => Promise<Row[] | undefined>) {
  const win = useWindow()
  const rows = ref([]) as Ref<Row[]>
  /** The text for `LoadState`, for a page that has nothing else to show. */
  const state = ref(LOADING)
  let newest = 0
  let hasFailed = false

  const loads = useFreshness(
    refresh,
    () => !hasUnsaved(win),
    () => hasFailed,
  )

  async function refresh() {
    const thisLoad = ++newest
    loads()
    if (hasFailed) state.value = LOADING
    const found = await attempt(load)
    if (thisLoad !== newest) return
    hasFailed = !Array.isArray(found)
    state.value = hasFailed ? failureText() : NO_DATAS
    if (Array.isArray(found)) rows.value = found
  }

  useRecovery(() => (hasFailed ? state.value : ''), refresh)
  onBeforeMount(refresh)
  return reactive({ rows, state, refresh }) as { rows: Row[]; state: string; refresh: typeof refresh }
}
