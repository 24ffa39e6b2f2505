/*
 * Loads lessons and books from the news site and turns both kinds of answer into the same page
 * shape. The fields common to all requests are gathered once, when the composable is set up.
 */
import type { FailedPage } from '@/components/failure'
import { type RowsPage, pageOf } from '@/components/pagedList'
import { useRequests } from '@/core/requests'
import { useNewsEndpoints } from '@/subjects/news/endpoints'
import { newsSiteFields } from '@/subjects/news/lists'
import type { NewsItem } from '@/subjects/news/records'
import { WDK_DWZS_CLASS_ID, WDK_LXYZ_CLASS_ID, WDK_SJD_CLASS_ID, WDK_XFKT_CLASS_ID } from './constants'

/** The lesson columns. The number after each colon says how many of its lessons a page contains. */
export const LESSON_COLUMNS = `${WDK_XFKT_CLASS_ID}:3,${WDK_LXYZ_CLASS_ID}:2,${WDK_DWZS_CLASS_ID}:3,${WDK_SJD_CLASS_ID}:2`

const CLASS_NAMES: Record<string, string> = {
  [WDK_XFKT_CLASS_ID]: '先锋课堂',
  [WDK_LXYZ_CLASS_ID]: '两学一做',
  [WDK_DWZS_CLASS_ID]: '党务知识',
}

/**
 * '十九大精神' has no entry in the table: it is the name for every class not listed there, so another
 * column needs its own entry.
 */
export const disposeClassName = ({ ClassId }: NewsItem) => CLASS_NAMES[ClassId] ?? '十九大精神'

type Page = Promise<RowsPage<NewsItem> | FailedPage>

/** Lessons and books of the platform's news site, as pages for `usePagedList`. */
export function useSchoolReading() {
  const { doGet, getWrapped } = useRequests()
  const { moruMultipleColumnsListsUrl, xfsjbListUrl } = useNewsEndpoints()
  const common = newsSiteFields()

  return {
    // `ClassIds` is a list in the form of `LESSON_COLUMNS`, such as '2296:3,2297:2'. The counts in
    // it set the page's size, so no `PageSize` is sent.
    async getLessons(ClassIds: string, PageIndex: number): Page {
      const answer = await getWrapped(moruMultipleColumnsListsUrl, {
        ...common,
        PageIndex,
        ClassIds,
        KewWord: '',
      })
      return pageOf(answer)
    },
    async getBooks(ClassId: number | string, PageIndex: number): Page {
      return pageOf(await doGet(xfsjbListUrl, { ...common, PageIndex, PageSize: 10, ClassId, KeyWord: '' }))
    },
  }
}
