/*
 * Feeds the paged document list from one of two sources, chosen once by role when the list is set
 * up. Party members get their branch's documents, filtered by the current view; others get public
 * rows turned into documents by `asDocument`. An event can switch the view, which starts the list
 * again.
 */
import { unlessRefused } from '@/components/failure'
import { pageOf, usePagedList } from '@/components/pagedList'
import { getPartyMemberInfo } from '@/core/records'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { abridged, withoutBlanks } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { usePublicNews } from '@/subjects/branchNews/publicNews'
import { useDocumentEndpoints } from './endpoints'
import { ALL, type View, getNewData, typeId } from './events'
import { asDocument } from './province'
import type { PartyDocumentItem } from './records'

const PageSize = 10
const PUBLIC_PAGE_SIZE = 15
const INTRO_LENGTH = 200

/**
 * The limit of 200 applies to what `withoutBlanks` leaves, and a missing intro counts as an empty
 * one.
 */
export const disposeIntro = (intro?: string) => abridged(withoutBlanks(intro ?? ''), INTRO_LENGTH)

/** The documents of a member's branch; for everybody else those of the province. */
export function useDocumentList() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { DOCUMENT_API } = useDocumentEndpoints()
  const getPublic = usePublicNews()
  const PartyMemberGUID = getPartyMemberInfo()?.PartyMemberGUID
  // A plain variable that `ofBranch` reads at each request, so a new view shows only after the
  // list has been loaded again.
  let TypeID: View = ALL

  async function ofBranch(PageIndex: number) {
    const query = { Token, TypeID, PartyMemberGUID, OrganizCode: '', PageSize, PageIndex, KeyWord: '' }
    return pageOf(await getWrapped(DOCUMENT_API, query), PageSize)
  }

  async function ofProvince(PageIndex: number) {
    const answer = unlessRefused(await getPublic('jw_rutz_wjxx_001', PUBLIC_PAGE_SIZE, PageIndex))
    if (!answer.ok) return answer
    return { rows: rowsOf(answer.body).map(asDocument) }
  }

  const list = usePagedList<PartyDocumentItem>(isPartyer() ? ofBranch : ofProvince, { fromTop: true })

  win.on(getNewData, (wanted) => {
    // The view must be set before the restart, or the first page would be asked for with the old
    // one. `ofProvince` doesn't use it and loads the same kind of rows again.
    TypeID = wanted.typeId
    win.fireHost(typeId, wanted)
    void list.restart()
  })
  return list
}
