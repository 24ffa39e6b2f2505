/*
 * Scores the items of one category, from loading them to handing the result to the form. The
 * loader pairs the service's items with the records passed in as JSON, and items without a record
 * get a proposed one. A tap replaces an item's record and sends the new sum to the host.
 * Confirming sends the same records to the form, so everything works on one array that is changed
 * in place.
 */
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { useUnsaved } from '@/components/unsaved'
import { entityOf, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { SCORE_TYPE_BASE } from './constants'
import { usePointsEndpoints } from './endpoints'
import { FORM, confirmScores, displayTotalCount, saveResult } from './events'
import { type ScoredItem, itemOptions, parseList, rescore, scoreItems, totalOf } from './itemScores'
import type { PointsItemRecord, ScoringExtras } from './records'
import { SELF, itemsApi, stageOf } from './stages'

/** Loads the items of one category that apply to a member's month. */
export function usePackage() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { GET_PRIVATE_PACKAGE_API } = usePointsEndpoints()
  return ({ UserGuid, IntegralType = SCORE_TYPE_BASE, ApplyTime }: ScoringExtras) =>
    getWrapped(GET_PRIVATE_PACKAGE_API, { Token, UserGuid, IntegralType, Dtime: ApplyTime })
}

/** One category's items with their scores. The host shows their sum; the form gets them at "确定". */
export function useItemScoring(extras: ScoringExtras) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const endpoints = usePointsEndpoints()
  const loadPackage = usePackage()
  const { Guid, ApplyTime, IntegralType: TempType = SCORE_TYPE_BASE } = extras
  const api = itemsApi(extras)

  // Parsed once and kept while the window lives. When the list loads again, `scoreItems` finds the
  // records made earlier, so scores already chosen survive.
  const records = parseList<PointsItemRecord>(extras.RecordList)
  // Undefined until an answer brings an entity, which tells a failed load from a category with no
  // items.
  let loaded: { PackageGuid: string; totalCount: number } | undefined

  const showTotal = (items: ScoredItem[]) =>
    win.fireHost(displayTotalCount, { totalCount: items.length, total: totalOf(items) })

  const list = usePagedList<ScoredItem>(
    async () => {
      const answer = unlessRefused(
        await (api ? getWrapped(endpoints[api], { Token, Guid, ApplyTime, TempType }) : loadPackage(extras)),
      )
      // Returns before `records` and `loaded` are touched, so a failed reload loses nothing.
      if (!answer.ok) return answer
      const found = entityOf(answer.body)
      const rows = scoreItems(listed(found?.Templatelist), records, extras)
      loaded = found && { PackageGuid: found.PackageGuid ?? '', totalCount: rows.length }
      if (loaded) showTotal(rows)
      return { rows }
    },
    { single: true, stays: true },
  )

  // Counted separately, because loading also changes the records: it adds the proposed scores.
  let changes = 0
  useUnsaved(() => changes)

  async function change(item: ScoredItem) {
    const present = Number(item.score)
    const options = itemOptions(item.Integralno, TempType, present)
    // A maximum of 0 gives no options; the picker then stays closed and the item keeps its score.
    const chosen = options.length ? await win.pick(options, present) : undefined
    if (!chosen) return
    // Choosing the present score again isn't counted, though `rescore` still renews the record.
    if (chosen.value !== present) changes++
    rescore(item, chosen.value, records, extras)
    showTotal(list.rows)
  }

  win.on(confirmScores, () => {
    const own = stageOf(extras.ScoreType) === SELF
    // Later stages need as many records as loaded items; otherwise the window stays open. A
    // self-evaluation may be confirmed without this check.
    if (!own && records.length !== (loaded?.totalCount ?? 0)) return win.toast('还有评分项待评')
    // If the items couldn't be loaded, the form keeps its scores.
    if (loaded) {
      // An empty category totals 0 in a later stage, but `NO_EVALUATE_VALUE` in a self-evaluation.
      const totalScore = own || list.rows.length ? totalOf(list.rows) : 0
      win.fire(FORM, saveResult, {
        IntegralType: TempType,
        totalScore,
        RecordList: JSON.stringify(records),
        PackageGuid: loaded.PackageGuid,
      })
    }
    win.leave()
  })

  return { list, change }
}
