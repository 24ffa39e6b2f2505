/*
 * Deletes a document by its GUID through `useAction`, with a question first if the caller gives
 * one. After a success the user and the party home are told.
 */
import { type Question, useAction } from '@/components/action'
import { tellPartyHome } from '@/core/partyHome'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useDocumentEndpoints } from './endpoints'

/** Answers with the function that deletes a document. */
export function useDocumentRemoval(removed: (Guid: string) => unknown, confirm?: Question) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { DELETE_PARTY_DOC_API_URL } = useDocumentEndpoints()

  return useAction({
    confirm,
    waiting: '删除中...',
    send: (Guid: string) => getWrapped(DELETE_PARTY_DOC_API_URL, { Token, Guid }),
    done(_reply, Guid) {
      win.toast('删除成功！')
      tellPartyHome(win)
      // Comes last because the callback may close the window, as the document page's does; its
      // result isn't awaited.
      void removed(Guid)
    },
  }).run
}
