/*
 * Deletes a member by `UserGuid` once the user has confirmed and, after success, hands the same
 * guid to `removed`, so that the caller can drop the matching row without loading the list again.
 */
import { type Question, useAction } from '@/components/action'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'

/** Takes a member of another branch off the branch's list. */
export function useInflowRemoval(question: string, removed: (guid: string) => void) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { PARTY_BRANCH_MOVE_DELETE } = useMemberEndpoints()

  return useAction({
    confirm: [question, '删除流动党员'] satisfies Question,
    waiting: '正在加载...',
    send: (UserGuid: string) => getWrapped(PARTY_BRANCH_MOVE_DELETE, { Token, UserGuid }),
    done(_, guid) {
      win.toast('删除成功')
      removed(guid)
    },
  })
}
