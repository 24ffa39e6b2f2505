import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import type { Answer } from '@/runtime/request'
import { useNewsEndpoints } from './endpoints'
import { type Mark, newsMark, withReadMarks } from './readMarks'
import type { HomeListReply, NewsItem } from './records'

/** What every request to the news site begins with. */
export const newsSiteFields = () => ({ format: 'json', token: settings().tokens.MORU_NEWS_TOKEN })

export const newsOf = (reply: HomeListReply) => rowsOf({ EntityListT: reply.DataList, ...reply })

/** A list of the news site, with its read marks. */
export const useNewsList = (
  ask: (index: number) => Promise<Answer<HomeListReply>>,
  mark: Mark<NewsItem> = newsMark,
) =>
  usePagedList(
    async (index) => {
      const answer = unlessRefused(await ask(index))
      return answer.ok ? { rows: withReadMarks(newsOf(answer.body), mark) } : answer
    },
    { keepsRows: true },
  )

/** One column of the news site, by its class number. */
export function useColumnNews(
  ClassId: number,
  mark?: Mark<NewsItem>,
  style: 'doGet' | 'getWrapped' = 'doGet',
) {
  const { xfsjbListUrl } = useNewsEndpoints()
  const get = useRequests()[style]
  return useNewsList(
    (PageIndex) => get(xfsjbListUrl, { ...newsSiteFields(), PageIndex, PageSize: 10, ClassId, KeyWord: '' }),
    mark,
  )
}
