/*
 * Supplies the panel with two independent loads: a summary of the current month and the member's
 * list of months in a chosen year. The newest row of that list also decides how missing scores are
 * worded, so the summary's text depends on the list.
 */
import { ref, watch } from 'vue'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { SCORE_SCHEDULE_APPLY } from './constants'
import { usePointsEndpoints } from './endpoints'
import { useOwnMonths } from './lists'
import type { MonthlyPointsSummary } from './records'
import { NOT_DUE, UNSCORED, scoreText } from './scores'
import { isElderly } from './stages'

/** The signed-in member's points: the month that the service calls current, and the months of a year. */
export function usePanel() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { GET_SCORE_MONTH_API } = usePointsEndpoints()

  const summary = useDetail<Partial<MonthlyPointsSummary>>(async () => {
    const query = { Token, ApplyTime: '', ScoreType: SCORE_SCHEDULE_APPLY }
    const answer = unlessRefused(await getWrapped(GET_SCORE_MONTH_API, query))
    // An answer without an entity becomes an empty object, so its scores read as absent rather
    // than as a failure.
    return answer.ok ? { item: entityOf(answer.body) ?? {} } : answer
  })

  const { year, list } = useOwnMonths({ single: true, placeholder: '暂无数据' })
  const elderly = ref(false)
  // An empty list leaves the flag as it was, so changing to a year without rows doesn't alter the
  // wording.
  watch(
    () => list.rows[0],
    (row) => row && (elderly.value = isElderly(row)),
  )

  return {
    summary: summary.item,
    summaryState: summary.state,
    year,
    list,
    refresh: () => Promise.all([summary.refresh(), list.refresh()]),
    shownScore: (score: unknown) => scoreText(score, elderly.value ? NOT_DUE : UNSCORED),
  }
}
