/*
 * Lists government news and lets the reader open, like and share an item. Staff see their region's
 * news merged with the recommended items, the public only the latter. A tapped item reaches the
 * detail page through the store, or with the window's parameters if the store didn't take it.
 */
import { useAction } from '@/components/action'
import { useRequests } from '@/core/requests'
import { phone } from '@/runtime/phone'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { FORMAT, useAudience } from './audience'
import { useGovernmentEndpoints } from './endpoints'
import { useGovernmentList } from './list'
import { mergedPages } from './pages'
import type { GovNewsItem } from './records'
import { useShareSheet } from './shareSheet'

const TAPPED = 'zwdtEntity'

/** The item that was tapped in the list. It is complete, so the detail page loads nothing. */
export const tappedNews = () => cache.get<GovNewsItem>(TAPPED)

export function useGovernmentNews() {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { isStaff, TOKEN, V3_TOKEN, REGIONID, ROLES } = useAudience()
  const { xxgkListUrl, zwdtPublicList, zwdtPublicZan } = useGovernmentEndpoints()
  const openSheet = useShareSheet('政务动态')
  const uuid = phone.device().id

  // The page is fixed first and the size is left to `mergedPages`, which asks for 5 rows from each
  // service, or 10 if it relies on the recommended ones alone.
  const own = (PageIndex: number) => (PageSize: number) =>
    getWrapped(xxgkListUrl, { format: FORMAT, Token: TOKEN, Regionid: REGIONID, PageSize, PageIndex })
  const recommended = (pageIndex: number) => (pageSize: number) =>
    getWrapped(zwdtPublicList, { roleID: ROLES, Token: V3_TOKEN, pageSize, pageIndex, uuid })
  const list = useGovernmentList(mergedPages(isStaff && own, recommended), {
    keepsRows: !isStaff,
  })

  function open(item: GovNewsItem) {
    // A full store still holds the item that was read before.
    const noted = cache.set(TAPPED, item)
    win.open('goverment/goverment_xxgk_detail', noted ? {} : { item }, { id: 'xxgkDetail' })
  }

  const { run: like } = useAction({
    // The region sent is the item's own, not the reader's `REGIONID`.
    send: ({ RegionId, Id }: GovNewsItem) =>
      postJson(zwdtPublicZan, { UUID: uuid, Token: V3_TOKEN, RegionId, NewsId: Id, DataType: 2 }),
    done(_reply, item) {
      // The item in hand is changed directly, so the list needn't load again to show the like.
      item.IsLike = 1
      item.NewsLikes++
      win.toast('点赞成功')
    },
  })

  return { list, open, like, share: (item: GovNewsItem) => openSheet(item.NewsTitle, item.ShareUrl) }
}
