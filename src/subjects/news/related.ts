/*
 * Supplies rows for the list of recommended articles. The identifiers are read through `shown`
 * when the rows are requested, not when the composable is set up, so each request is about the
 * article shown at that moment.
 */
import { useQuietRows } from '@/components/quietRows'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useNewsEndpoints } from './endpoints'
import { newsMark, withReadMarks } from './readMarks'

interface Article {
  newsId: number | string
  classId: number | string
}

/** The articles that the news site recommends beside the one shown. */
export function useRelatedNews(shown: () => Article) {
  const { moruRecommendedUrl } = useNewsEndpoints()
  const { getWrapped } = useRequests()
  return useQuietRows(async () => {
    const { newsId: OutNewsIds, classId: ClassId } = shown()
    const Token = settings().tokens.MORU_NEWS_TOKEN
    const answer = await getWrapped(moruRecommendedUrl, { Token, format: 'json', OutNewsIds, ClassId })
    // A failed or refused request gives undefined, which stays distinct from a successful answer
    // with no rows.
    return answer.ok && succeeded(answer.body) ? withReadMarks(rowsOf(answer.body), newsMark) : undefined
  })
}
