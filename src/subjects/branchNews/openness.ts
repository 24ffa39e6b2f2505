import { usePagedList } from '@/components/pagedList'
import { NO_MORE_DATAS } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { _DWGK_CLASS_ID, _IDENTIFER_DWGK } from './constants'
import { useBranchNewsEndpoints } from './endpoints'
import { usePublicNews } from './publicNews'
import type { BranchNewsItem } from './records'

/** The province's openness items and, for a member, those of the branch among them. The list has no end. */
export function useOpennessList() {
  const { getWrapped } = useRequests()
  const { OPEN_API } = useBranchNewsEndpoints()
  const { LOGIN_TOKEN } = useServices()
  const getPublic = usePublicNews()

  async function ownItems(PageIndex: number) {
    const answer = await getWrapped(OPEN_API, {
      Token: LOGIN_TOKEN,
      TypeID: 1,
      OrganizCode: '',
      ClassID: _DWGK_CLASS_ID,
      Identifer: _IDENTIFER_DWGK,
      PageSize: 10,
      PageIndex,
      IsPublic: -1,
      KeyWord: '',
      IsLogin: 1,
    })
    return answer.ok ? rowsOf(answer.body) : []
  }

  async function load(PageIndex: number) {
    const own = isPartyer() ? await ownItems(PageIndex) : []
    const answer = await getPublic('jw_rutz_dwgk_001', 10, PageIndex)
    if (!answer.ok) return answer
    const rows = succeeded(answer.body) ? [...rowsOf(answer.body), ...own].sort(newestFirst) : own
    return { rows, ends: false, toast: PageIndex > 1 && !rows.length ? NO_MORE_DATAS : undefined }
  }

  return usePagedList<BranchNewsItem>(load, { fromTop: true })
}

const newestFirst = (one: BranchNewsItem, other: BranchNewsItem) => other.PostTime - one.PostTime
