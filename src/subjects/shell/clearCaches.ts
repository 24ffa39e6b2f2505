import { CACHES, cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'

/** Page and picture caches, module switches and the marks of the first start. What belongs to the user stays. */
const CLEARED = [...CACHES, 'lauchTag']

export function useClearCaches() {
  const win = useWindow()

  return async function clearCaches() {
    if (!(await win.confirm('确定要清除缓存吗？', '清除缓存'))) return
    cache.removeByPrefix(CLEARED)
    win.toast('清理完成')
  }
}
