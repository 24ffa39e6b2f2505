/*
 * Reads the columns of the app's own site. One function prepares the request, the other turns it
 * into a paged list whose rows carry read marks.
 */
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { KIVO_SITE_ID } from '@/core/constants'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useNewsEndpoints } from './endpoints'
import { siteNewsMark, withReadMarks } from './readMarks'

/** Asks the app's own back end for the items of a column. */
export function useSiteNews() {
  const { KIVO_COMMON_NEWS_LIST_API } = useNewsEndpoints()
  const { doGet } = useRequests()
  // Read once at setup and sent with every page; a later change of region doesn't reach a function
  // already handed out.
  const site = { siteId: KIVO_SITE_ID, regionId: settings().KIVO_REGION_ID }
  return (code: string, pageSize: number, pageIndex = 1) =>
    doGet(KIVO_COMMON_NEWS_LIST_API, { ...site, pageIndex, pageSize, code })
}

export function useSiteColumn(code: string) {
  const getSiteNews = useSiteNews()
  return usePagedList(
    async (index) => {
      const answer = unlessRefused(await getSiteNews(code, 10, index))
      // A failed answer goes to the list unchanged, so that it can tell failure from an empty
      // page.
      return answer.ok ? { rows: withReadMarks(rowsOf(answer.body), siteNewsMark) } : answer
    },
    { keepsRows: true },
  )
}
