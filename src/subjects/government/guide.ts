/*
 * Feeds the three steps of a service guide: the categories, the entries of one category and the
 * text of one entry. The audience decides at each step who is asked: staff send their token and
 * region, the public its roles. The public's entry text is the exception, since it comes from the
 * address that the entry itself brought along.
 */
import { useDetail } from '@/components/detail'
import { type StateReply, entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import type { Address } from '@/runtime/address'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { FORMAT, useAudience } from './audience'
import { useGovernmentEndpoints } from './endpoints'
import { useGovernmentList } from './list'
import { governmentPage } from './pages'
import type { GovArticle, GuideCategory, ServiceGuideItem } from './records'

// Each page of the guide reads from the cache store which category or entry was tapped before it.

export function useGuideCategories() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { isStaff, TOKEN, REGIONID, ROLES } = useAudience()
  const { bsznClassUrl, bsznTypePublicList } = useGovernmentEndpoints()
  // Also the measure for the end of the list: 50 rows keep it open, 49 end it.
  const PageSize = 50

  const list = useGovernmentList(async (PageIndex) => {
    const answer = await (isStaff
      ? getWrapped(bsznClassUrl, { format: FORMAT, Token: TOKEN, Regionid: REGIONID, PageSize, PageIndex })
      : getWrapped(bsznTypePublicList, { roleID: ROLES, PageSize, PageIndex }))
    return governmentPage(answer, PageSize)
  })

  function open({ ClassID, ClassName }: GuideCategory) {
    // Both notes have to be in the store before the window opens, because the next page reads them
    // while it is being set up.
    cache.set('bsznId', ClassID)
    cache.set('bsznTitle', ClassName)
    win.open('goverment/goverment_bszn_class', {}, { id: 'bsznclass' })
  }

  return { list, open }
}

export function useGuideEntries() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { isStaff, TOKEN, REGIONID, ROLES } = useAudience()
  const { bsznListUrl, bsznListPublicList } = useGovernmentEndpoints()
  // Read once, so all pages of this list stay with the same category even if the store changes
  // later.
  const CategoryID = cache.get<GuideCategory['ClassID']>('bsznId')
  const PageSize = 15

  const list = useGovernmentList(async (PageIndex) => {
    // The two services spell their parameters differently, `PageIndex` here and `pageIndex` there,
    // so the objects can't simply be merged.
    const answer = await (isStaff
      ? getWrapped(bsznListUrl, {
          format: FORMAT,
          Token: TOKEN,
          Regionid: REGIONID,
          CategoryID,
          PageSize,
          PageIndex,
        })
      : getWrapped(bsznListPublicList, {
          roleID: ROLES,
          pageIndex: PageIndex,
          CategoryID,
          pageSize: PageSize,
        }))
    return governmentPage(answer, PageSize)
  })

  function open({ Id, ContentUrl }: ServiceGuideItem) {
    cache.set('bsznDetailId', Id)
    // Stored even when there is none, because the old address belongs to another entry.
    cache.set('bsznDetailUrl', ContentUrl ?? '')
    win.open('goverment/goverment_bszn_detail', {}, { id: 'bsznDetail' })
  }

  return { title: cache.get<string>('bsznTitle') ?? '办事指南', list, open }
}

/** The text repeats the title, which stands above it already. */
function withoutTitles(markup: string) {
  // Parsed into a document of its own: the visible page isn't touched, and scripts in the markup
  // don't run during the parsing.
  const { body } = new DOMParser().parseFromString(markup, 'text/html')
  // `querySelectorAll` returns a fixed list, so removing headings inside the loop skips none.
  for (const heading of body.querySelectorAll('h1')) heading.remove()
  return body.innerHTML
}

export function useGuideEntry() {
  const { getWrapped } = useRequests()
  const { isStaff, TOKEN, REGIONID } = useAudience()
  const { bsznDetailUrl } = useGovernmentEndpoints()
  const NewsId = cache.get<ServiceGuideItem['Id']>('bsznDetailId')
  const publicAddress = cache.get<Address<StateReply<GovArticle>>>('bsznDetailUrl') ?? ''

  return useDetail<GovArticle>(async () => {
    // Staff need the id and the public needs the address. Where the needed one is lacking, the
    // result has no item and no request is sent. The id is compared with `undefined`, so an id of
    // 0 would still be fetched.
    if (isStaff ? NewsId === undefined : !publicAddress) return {}
    const answer = await (isStaff
      ? getWrapped(bsznDetailUrl, { format: FORMAT, Token: TOKEN, RegionId: REGIONID, NewsId })
      : getWrapped(publicAddress, {}))
    if (!answer.ok) return answer
    const entry = entityOf(answer.body)
    // A reply without an entry gives no item, while an entry without text becomes one with empty
    // text.
    return { item: entry && { ...entry, NewsContent: withoutTitles(entry.NewsContent ?? '') } }
  })
}
