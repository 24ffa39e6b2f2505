/*
 * Builds the request for a news column and runs the list page of one. A `Column` carries the two
 * keys by which the service finds its items, and `useColumnQuery` turns it into request fields for
 * the current viewer. `useColumnList` loads pages with that query, adds read marks, and then opens
 * or deletes rows under the same `identifer`.
 */
import { useAction } from '@/components/action'
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { failureText } from '@/core/messages'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { type PageWindow, useWindow } from '@/runtime/window'
import { _IDENTIFER_GGJXS, classOf } from '@/subjects/branchNews/constants'
import { useBranchNewsEndpoints } from '@/subjects/branchNews/endpoints'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { openNewsDetail, readNewsItem } from '@/subjects/branchNews/windows'
import { newsMark, withReadMarks } from '@/subjects/news/readMarks'
import type { NewsItem } from '@/subjects/news/records'

/** A news column of the group company, as its pages' extras name it. */
export interface Column {
  title: string
  classid: number
  identifer: string
}

/**
 * Derives `classid` from `identifer`, so the two keys sent together in a query can't disagree.
 */
export const column = (title: string, identifer: string): Column => ({
  title,
  classid: classOf(identifer),
  identifer,
})

export const REFORM = column('改革攻坚', _IDENTIFER_GGJXS)

/** The request fields for a column of the whole group. */
export function useColumnQuery() {
  const { LOGIN_TOKEN } = useServices()
  const { tokens, PERMISSION_ORG_CODE } = settings()
  // Read once, when the composable is set up: the token and `IsLogin` of later queries both follow
  // from this one value. A viewer who isn't a member asks with the common token and `IsLogin` 0.
  const member = isPartyer()
  return ({ classid, identifer }: Column, PageSize: number, PageIndex: number) => ({
    Token: member ? LOGIN_TOKEN : tokens.COMMON_TOKEN,
    TypeID: 1,
    OrganizCode: PERMISSION_ORG_CODE,
    ClassID: classid,
    Identifer: identifer,
    PageSize,
    PageIndex,
    IsPublic: -1,
    IsLogin: Number(member),
  })
}

/**
 * The column's `identifer` doubles as the item's `NewsType`, here as well as in reading and
 * deleting below.
 */
export const openItem = (win: PageWindow, { identifer }: Column, { Guid, ContentUrl }: BranchNewsItem) =>
  openNewsDetail(win, { Guid, NewsType: identifer, ContentUrl })

type ColumnItem = BranchNewsItem & Pick<NewsItem, 'Id' | 'ClassId' | 'ReadHits'> & { canDelete?: boolean }

export function useColumnList(shown: Column) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { OPEN_API, DELETE_NEWS_API } = useBranchNewsEndpoints()
  const query = useColumnQuery()

  const list = usePagedList(
    async (index) => {
      // Pages hold 10 rows; `index` comes from the paged list. A failed or refused answer is
      // handed back whole, so that the list can tell it from an empty page.
      const answer = unlessRefused(await getWrapped(OPEN_API, { ...query(shown, 10, index), KeyWord: '' }))
      return answer.ok ? { rows: withReadMarks(rowsOf(answer.body) as ColumnItem[], newsMark) } : answer
    },
    { keepsRows: true },
  )

  const open = (item: ColumnItem) => readNewsItem(win, item, { NewsType: shown.identifer })

  const remove = useAction({
    waiting: '删除中...',
    send: (Guid: string) => getWrapped(DELETE_NEWS_API, { Token, Guid, NewsType: shown.identifer }),
    done(_reply, removed) {
      // The row leaves the list after the service has confirmed the deletion. It is found by
      // `Guid`, not by position, because the rows may have changed in the meantime.
      void list.takeOut(({ Guid }) => Guid === removed)
      win.toast('删除成功！')
    },
    // A refusal gets the general failure text in place of the message passed in; other failures
    // show that message.
    failed: (text, refusal) => win.toast(refusal ? failureText() : text),
  })

  // The menu's single entry serves as the confirmation: nothing is sent until it is chosen.
  return { list, open, askToRemove: ({ Guid }: ColumnItem) => win.menu({ 确认删除: () => remove.run(Guid) }) }
}
