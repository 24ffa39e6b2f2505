/*
 * Loads the frequently asked questions in one request for up to 1000 rows and completes the
 * picture addresses in their answers.
 */
import { useDetail } from '@/components/detail'
import { ifAny, listed, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useOwnerEndpoints } from './endpoints'

export function useQuestions() {
  const { getWrapped } = useRequests()
  const { KIVO_FAQ_API_URL } = useServices().bases
  const { KIVO_FAQ_LIST_API } = useOwnerEndpoints()

  const { item: questions, state } = useDetail(async () => {
    const answer = await getWrapped(KIVO_FAQ_LIST_API, { page: 1, rows: 1000 })
    if (!answer.ok) return answer
    // A failed request is handed on as it is, whereas a reply that reports no success counts as an
    // empty list.
    const found = succeeded(answer.body) ? listed(answer.body.DataEntity) : []
    // The answers' pictures have addresses relative to the service.
    const item = found.map(({ faqTitle, faqContent }) => ({
      faqTitle,
      faqContent: faqContent?.replaceAll('/webeditor', `${KIVO_FAQ_API_URL}webeditor/`),
    }))
    return { item: ifAny(item) }
  })

  return { questions, state }
}
