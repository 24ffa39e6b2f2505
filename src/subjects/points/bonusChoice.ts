/*
 * Lets the user tick at most one bonus item and hands the result to the evaluation form. The list
 * loads the standard's bonus items and ticks those found in the records the form passed in;
 * `toggle` then replaces these records. On `confirmScores` the score, the reason and the records
 * go back to the form, and the window closes.
 */
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { entityOf, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { entitiesToUtf16 } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { DEFAULT_PAGE_SIZE_LARGE, SCORE_TYPE_PLUS } from './constants'
import { usePointsEndpoints } from './endpoints'
import { FORM, confirmScores, saveResult } from './events'
import { parseList } from './itemScores'
import type { ItemToScore, PointsItemRecord } from './records'
import { SELF, type Stage } from './stages'
import { standardQuery } from './standards'

type Bonus = ItemToScore & { ticked: boolean }

/** The choice of a bonus: one item of the standard or none. It counts in full, and its text becomes the reason. */
export function useBonusChoice(stage: Stage, RecordList?: string) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { GET_SCORE_STANDARD_LIST_API } = usePointsEndpoints()

  let records = parseList<PointsItemRecord>(RecordList)
  let PlusScoreReason = ''

  function asBonus({ Guid, Integraldesc, Integralno, ...item }: ItemToScore): Bonus {
    // In the self evaluation an item is identified by its own `Guid`, in the other stages by the
    // `IntegralGuid` it carries.
    const IntegralGuid = stage === SELF ? Guid : item.IntegralGuid
    // Records without an id are skipped, since two missing ids would otherwise count as a match.
    const ticked = records.some(
      ({ IntegralGuid: id }) => id && (id === IntegralGuid || id === item.IntegralGuid),
    )
    return { IntegralGuid, Integraldesc: entitiesToUtf16(Integraldesc), Integralno, ticked }
  }

  const list = usePagedList(async (index) => {
    const answer = unlessRefused(
      await getWrapped(GET_SCORE_STANDARD_LIST_API, standardQuery(Token, SCORE_TYPE_PLUS, index)),
    )
    if (!answer.ok) return answer
    const rows = listed(entityOf(answer.body)?.Templatelist).map(asBonus)
    // A full page of 500 rows may have a successor; 499 rows end the list.
    return { rows, ends: rows.length < DEFAULT_PAGE_SIZE_LARGE }
  })

  function toggle(row: Bonus) {
    const ticked = !row.ticked
    // Ticking one row unticks the others; tapping the ticked row leaves none.
    for (const each of list.rows) each.ticked = each === row && ticked
    const record = {
      IntegralGuid: row.IntegralGuid,
      IntegralScore: row.Integralno,
      IntegralType: SCORE_TYPE_PLUS,
    }
    records = ticked ? [record] : []
    if (ticked) PlusScoreReason = row.Integraldesc
  }

  win.on(confirmScores, () => {
    // With nothing ticked the bonus is 0.
    const totalScore = list.rows.findLast(({ ticked }) => ticked)?.Integralno ?? 0
    // If the items couldn't be loaded, the form keeps its bonus.
    if (list.rows.length)
      win.fire(FORM, saveResult, {
        IntegralType: SCORE_TYPE_PLUS,
        totalScore,
        PlusScoreReason,
        RecordList: JSON.stringify(records),
      })
    win.leave()
  })

  return { list, toggle }
}
