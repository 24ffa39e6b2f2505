import { shallowRef } from 'vue'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useNewsEndpoints } from './endpoints'
import { newsMark, withReadMarks } from './readMarks'
import type { NewsItem } from './records'

/** The articles that the news site recommends beside one. */
export function useRelatedNews() {
  const { moruRecommendedUrl } = useNewsEndpoints()
  const { getWrapped } = useRequests()
  const related = shallowRef<NewsItem[]>([])
  let newest = 0

  async function loadRelated(newsId: number | string, classId: number | string) {
    const request = ++newest
    const Token = settings().tokens.MORU_NEWS_TOKEN
    const query = { Token, format: 'json', OutNewsIds: newsId, ClassId: classId }
    const answer = await getWrapped(moruRecommendedUrl, query)
    if (request === newest && answer.ok && succeeded(answer.body))
      related.value = withReadMarks(rowsOf(answer.body), newsMark)
  }

  return { related, loadRelated }
}
