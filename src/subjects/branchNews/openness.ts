import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { NO_MORE_DATAS, failureText } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { listSort } from '@/core/sorting'
import { noteChange } from '@/runtime/changes'
import { _DWGK_CLASS_ID, _IDENTIFER_DWGK } from './constants'
import { useBranchNewsEndpoints } from './endpoints'
import { usePublicNews } from './publicNews'
import type { BranchNewsItem } from './records'

/** Asks for a page of the openness items of the user's branch. */
export function useOwnOpenness() {
  const { getWrapped } = useRequests()
  const { OPEN_API } = useBranchNewsEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  return (page: { PageSize: number; PageIndex: number; KeyWord?: string }) =>
    getWrapped(OPEN_API, {
      Token,
      OrganizCode: '',
      IsLogin: 1,
      TypeID: 1,
      ClassID: _DWGK_CLASS_ID,
      Identifer: _IDENTIFER_DWGK,
      IsPublic: -1,
      ...page,
    })
}

/** The province's openness items, mixed with those of a member's own branch. A pull always asks for more. */
export function useOpennessList() {
  const getOwn = useOwnOpenness()
  const getPublic = usePublicNews()

  /** Without them the others are shown all the same, but whoever has just published is told why theirs is missing. */
  async function ownItems(PageIndex: number) {
    const answer = unlessRefused(await getOwn({ PageSize: 10, PageIndex, KeyWord: '' }))
    if (answer.ok) return { own: rowsOf(answer.body) }
    // The list loads again when the user comes back to it.
    noteChange()
    return { own: [], failure: answer.toast ?? failureText() }
  }

  async function load(PageIndex: number) {
    const { own, failure } = isPartyer() ? await ownItems(PageIndex) : { own: [] }
    const answer = await getPublic('jw_rutz_dwgk_001', 10, PageIndex)
    if (!answer.ok) return answer
    const rows = succeeded(answer.body)
      ? [...rowsOf(answer.body), ...own].sort(listSort('PostTime', true))
      : own
    const ended = PageIndex > 1 && !rows.length ? NO_MORE_DATAS : undefined
    return { rows, ends: false, toast: failure ?? ended }
  }

  return usePagedList<BranchNewsItem>(load, { fromTop: true })
}
