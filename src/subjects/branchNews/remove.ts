/*
 * Deletes the window's item after asking the question itself, then tells the openness list and the
 * party home by events.
 */
import { useAction } from '@/components/action'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { PARTY_HOME } from '@/subjects/branch/events'
import type { DetailExtras } from './detail'
import { useBranchNewsEndpoints } from './endpoints'
import { OPENNESS_LIST } from './windows'

/** Deletes the item that the window shows, after a question, and closes the window. */
export function useRemoval({ Guid, NewsType }: DetailExtras) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN } = useServices()
  const { DELETE_NEWS_API } = useBranchNewsEndpoints()

  const { run } = useAction({
    waiting: '删除中...',
    delay: 500,
    send: () => getWrapped(DELETE_NEWS_API, { Token: LOGIN_TOKEN, Guid, NewsType }),
    // Both events are fired from this window, so they come before it closes.
    done() {
      win.toast('删除成功')
      win.fire(OPENNESS_LIST, 'refreshData')
      win.fire(PARTY_HOME, 'refreshDataList')
      win.close()
    },
  })

  return async () => {
    // The answer is the index of the button: 0 is 删除 and starts the deletion, anything else leaves
    // the item alone.
    if ((await win.confirm('确认删除吗？', '删除', ['删除', '取消'])) === 0) await win.stay(run())
  }
}
