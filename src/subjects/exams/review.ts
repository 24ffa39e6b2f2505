/*
 * Fetches the questions of one attempt for a detail view: the caller's identifiers and question
 * filter travel with the login token, and the rows of the reply become the item.
 */
import { useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { ifAny, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useExamEndpoints } from './endpoints'

export const ALL_QUESTIONS = 0
export const WRONG_QUESTIONS = 1

/** The questions of a finished test, with the chosen and the right answers. */
export function useReview(asked: { ExamGuid?: string; UserExamGuid?: string; questiontype: number }) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { WCS_ALL_URL } = useExamEndpoints()

  return useDetail(async () => {
    const answer = unlessRefused(await getWrapped(WCS_ALL_URL, { Token, ...asked }))
    // A refused answer is handed on as it is, so rows are read only from an accepted one.
    if (!answer.ok) return answer
    return { item: ifAny(rowsOf(answer.body)) }
  })
}
