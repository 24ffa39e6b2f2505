/*
 * Loads theme days page by page for a filter, and deletes rows of such lists. A removal asks
 * first, sends the request, and then takes the row out of the list it was given.
 */
import { type PagedList, usePagedList } from '@/components/pagedList'
import { SURE_TO_DELETE } from '@/core/dialogs'
import type { Address } from '@/runtime/address'
import type { StateReply } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { useNoticePush } from '@/subjects/notices/push'
import { PageSize, themeDayPage, useThemeDayAction, useThemeDayService } from './requests'

interface Filter {
  OrganizCode: string
  IsMyorganiz: 0 | 1
  /** 0 all, 1 notices, 2 meetings. */
  ThemeType: 0 | 1 | 2
  IsToday?: 0 | 1
}

export function useThemeDays(filter: Filter) {
  const { getWrapped, Token, ZTDR_LIST } = useThemeDayService()
  // The filter is spread anew for each page, so a changed field counts from the next request on.
  return usePagedList(async (PageIndex) =>
    themeDayPage(await getWrapped(ZTDR_LIST, { Token, ...filter, Keyword: '', PageIndex, PageSize })),
  )
}

/** Deletes a theme day or a plan of the list, after a question. */
export function useRemoval<Row extends { Guid: string }>(address: Address<StateReply>, list: PagedList<Row>) {
  const win = useWindow()
  const { postJson, Token } = useThemeDayService()
  const { withdrawn } = useNoticePush('themeDay')
  return useThemeDayAction({
    confirm: SURE_TO_DELETE,
    waiting: '删除中...',
    // The delete request is handed over as a running promise, so that the pushed notice can be
    // dealt with along with it.
    send: (Guid: string) => withdrawn(Guid, postJson(address, { Token, Guid })),
    done(_reply, Guid) {
      win.toast('删除成功！')
      void list.takeOut((row) => row.Guid === Guid)
    },
  }).run
}
