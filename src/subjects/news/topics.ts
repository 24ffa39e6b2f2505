import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { at } from '@/runtime/address'
import { useNewsEndpoints } from './endpoints'
import { newsOf, newsSiteFields } from './lists'
import { newsMark, withReadMarks } from './readMarks'
import type { HomeListReply, NewsClass, NewsItem } from './records'

type Style = 'doGet' | 'getWrapped'

/** Asks for the topics under a parent class. */
export function useTopicClasses(ClassId: number, style: Style = 'doGet') {
  const { moruClassUrl } = useNewsEndpoints()
  const get = useRequests()[style]
  return (PageIndex: number, PageSize: number) =>
    get(moruClassUrl, { ...newsSiteFields(), PageIndex, PageSize, ClassId })
}

/** Asks for a topic's news. The service expects the misspelt `KewWord`. */
export function useTopicNews() {
  const { getWrapped } = useRequests()
  return (LinkUrl: NewsClass['LinkUrl'], PageIndex: number, PageSize: number) =>
    getWrapped(at<HomeListReply>(LinkUrl ?? '', ''), { PageIndex, PageSize, KewWord: '' })
}

export interface Topic extends NewsClass {
  items: NewsItem[]
}

/** Topics with their first news: two at the start, then one more at each pull. Those that bring no news are left out. */
export function useTopics(classId: number, itemCount: number, style?: Style) {
  const getClasses = useTopicClasses(classId, style)
  const getNews = useTopicNews()
  /** How many pages were skipped at the start because they had nothing to show. */
  let empty = 0

  async function load(index: number) {
    const answer = unlessRefused(await (index === 1 ? getClasses(1, 2) : getClasses(index + 1, 1)))
    if (!answer.ok) return answer
    const classes = rowsOf(answer.body)
    const rows: Topic[] = []
    let failed = false
    async function add(topic: NewsClass) {
      const news = await getNews(topic.LinkUrl, 1, itemCount)
      const items = news.ok ? withReadMarks(newsOf(news.body), newsMark) : []
      if (items.length) rows.push({ ...topic, items })
      failed ||= !news.ok
    }
    await Promise.all(classes.filter(({ LinkUrl }) => LinkUrl).map(add))
    return { rows, ends: !classes.length, full: classes.length > 0, failed }
  }

  return usePagedList<Topic>(async (index) => {
    if (index > 1) return load(empty + index)
    let failed = false
    // Goes on to the next page while there are no rows: the user can't pull up an empty list.
    for (let first = 1; ; first++) {
      const page = await load(first)
      if ('ok' in page) return page
      failed ||= page.failed
      empty = first - 1
      if (page.rows.length) return page
      if (page.ends) return failed ? { ok: false } : page
    }
  })
}
