/*
 * Gives a window the action that deletes its item: useAction gets the question, the request and
 * what follows, and the caller gets back only the function that starts it.
 */
import { useAction } from '@/components/action'
import { DELETION } from '@/core/dialogs'
import { tellPartyHome } from '@/core/partyHome'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import type { DetailExtras } from './detail'
import { useBranchNewsEndpoints } from './endpoints'

/** Deletes the item that the window shows, after a question, and closes the window. */
export function useRemoval({ Guid, NewsType }: DetailExtras) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN } = useServices()
  const { DELETE_NEWS_API } = useBranchNewsEndpoints()

  const { run } = useAction({
    confirm: DELETION,
    waiting: '删除中...',
    send: () => getWrapped(DELETE_NEWS_API, { Token: LOGIN_TOKEN, Guid, NewsType }),
    // The party home is told through this window, so closing comes last.
    done() {
      win.toast('删除成功')
      tellPartyHome(win)
      win.close()
    },
  })

  return run
}
