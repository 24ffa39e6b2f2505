/*
 * Builds the requests behind the newest openness items, documents, vote and activity, and hands
 * back their answers without judging them. The openness and document requests choose between the
 * member's own source and a public list by the role at the moment of the call, so a changed role
 * takes effect with the next load. `Token`, however, is taken once, when `useNewest` runs. Callers
 * look for failures and refusals themselves.
 */
import { getPartyMemberInfo } from '@/core/records'
import { type StateReply, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { hasMemberRole } from '@/core/roles'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useActivityEndpoints } from '@/subjects/activities/endpoints'
import { useOwnOpenness } from '@/subjects/branchNews/openness'
import { usePublicNews } from '@/subjects/branchNews/publicNews'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { useDocumentEndpoints } from '@/subjects/documents/endpoints'
import { asDocument } from '@/subjects/documents/province'
import type { PartyDocumentItem } from '@/subjects/documents/records'
import { useVoteEndpoints } from '@/subjects/votes/endpoints'

export type RowsAnswer<Row> = Promise<Answer<StateReply<unknown, Row>>>

/** What all versions of the party home ask for. Whoever belongs to no branch sees what the whole province may read. */
export function useNewest() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { voteList } = useVoteEndpoints()
  const { DOCUMENT_API } = useDocumentEndpoints()
  const { activityList } = useActivityEndpoints()
  const getOwnOpenness = useOwnOpenness()
  const getPublic = usePublicNews()

  const openness = (PageSize: number): RowsAnswer<BranchNewsItem> =>
    hasMemberRole() ? getOwnOpenness({ PageSize, PageIndex: 1 }) : getPublic('jw_rutz_dwgk_001', PageSize, 1)

  async function documents(PageSize: number): RowsAnswer<PartyDocumentItem> {
    if (hasMemberRole()) {
      const PartyMemberGUID = getPartyMemberInfo()?.PartyMemberGUID
      return getWrapped(DOCUMENT_API, {
        Token,
        OrganizCode: '',
        TypeID: 0,
        PartyMemberGUID,
        PageSize,
        PageIndex: 1,
        KeyWord: '',
      })
    }
    // The public list consists of news items, so they are converted below for callers to get
    // documents from either source.
    const answer = await getPublic('jw_rutz_wjxx_001', PageSize, 1)
    if (!answer.ok) return answer
    // Only `EntityListT` is replaced, in copies of the answer and its body. The other fields, such
    // as a refusal's code, still reach the caller's checks.
    return { ...answer, body: { ...answer.body, EntityListT: rowsOf(answer.body).map(asDocument) } }
  }

  const vote = () =>
    getWrapped(voteList, { format: 'json', Token, KeyWord: '', DataType: 2, PageSize: 1, PageIndex: 1 })

  const activity = () =>
    getWrapped(activityList, {
      format: 'json',
      Token,
      CategoryGuid: '',
      DataType: 0,
      IsPublic: 0,
      pageSize: 1,
      pageIndex: 1,
    })

  return { openness, documents, vote, activity }
}
