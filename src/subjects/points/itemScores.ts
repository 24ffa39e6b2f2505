import { parseJson } from '@/core/json'
import { listed } from '@/core/replies'
import { NO_EVALUATE_VALUE, SCORE_TYPE_BASE, SCORE_TYPE_PLUS, getScoreTypeName } from './constants'
import type { ItemToScore, PointsItemRecord, ScoringExtras } from './records'
import { isScore, scoreOptions, sum } from './scores'
import { SELF, isDirect, stageOf } from './stages'

// The rules by which one category is scored item by item.

export interface ScoredItem extends ItemToScore {
  IntegralGuid: string
  /** In the stage being scored. */
  score: number
}

/** Reads records that another window has passed on as JSON. Unreadable ones give an empty list. */
export const parseList = <Entry>(json: unknown) => listed(parseJson<Entry[]>(json)).filter(Boolean)

const recordOf = (records: PointsItemRecord[], item: ItemToScore) =>
  records.findLast((record) => {
    const id = record.IntegralGuid || record.Guid
    return id && (id === item.Guid || id === item.IntegralGuid)
  })

/** The score of an item without a record. Readers see only one that the stage has given. */
function proposed(item: ItemToScore, extras: ScoringExtras) {
  const { startsFrom, field } = stageOf(extras.ScoreType)
  if (extras.EditState !== 1) return item[field] ?? NO_EVALUATE_VALUE
  const full = isDirect(extras) || (!startsFrom && (extras.IntegralType ?? SCORE_TYPE_BASE) < SCORE_TYPE_PLUS)
  const score = full ? item.Integralno : startsFrom && item[startsFrom.field]
  return isScore(score) ? Number(score) : 0
}

function newRecord({ IntegralGuid, Integraldesc, Integralno, score }: ScoredItem, extras: ScoringExtras) {
  const { IntegralType = SCORE_TYPE_BASE } = extras
  return { IntegralGuid, Integraldesc, Integralno, IntegralScore: score, IntegralType }
}

/**
 * Gives each item the score in its record. An item without one gets the score that the stage proposes, and a new
 * record.
 */
export function scoreItems(items: ItemToScore[], records: PointsItemRecord[], extras: ScoringExtras) {
  const ofStandard = stageOf(extras.ScoreType) === SELF || isDirect(extras)
  return items.map((item): ScoredItem => {
    // Outside the standard, an item's `Guid` may not be that of the standard's item.
    const IntegralGuid = (!ofStandard && item.IntegralGuid) || item.Guid || item.IntegralGuid || ''
    const record = recordOf(records, item)
    if (record) {
      record.IntegralGuid ||= record.Guid
      // Later stages keep the maximum that applied when the member evaluated the month.
      const Integralno =
        stageOf(extras.ScoreType) === SELF ? item.Integralno : (record.Integralno ?? item.Integralno)
      return { ...item, IntegralGuid, Integralno, score: record.IntegralScore }
    }
    const scored = { ...item, IntegralGuid, score: proposed(item, extras) }
    const skipped = isDirect(extras) && { SelfScore: scored.score, FinalScore: scored.score }
    records.push({ ...newRecord(scored, extras), ...skipped })
    return scored
  })
}

export function rescore(item: ScoredItem, score: number, records: PointsItemRecord[], extras: ScoringExtras) {
  item.score = score
  const former = recordOf(records, item)
  if (former) records.splice(records.indexOf(former), 1)
  const IntegralGuid = item.Guid || item.IntegralGuid
  records.push({ ...newRecord(item, extras), IntegralGuid, AddTime: item.AddTime })
}

export function totalOf(items: ScoredItem[]) {
  const scores = items.map(({ score }) => score).filter(isScore)
  return scores.length ? sum(scores) : NO_EVALUATE_VALUE
}

/** The scores to choose from, highest first: those in steps from the maximum, and the present one. Without a maximum there are none. */
export function itemOptions(most: number, category: number, present: number = NO_EVALUATE_VALUE) {
  if (!isScore(most) || !Number(most)) return []
  const options = scoreOptions(Number(most), 0, most > 20 ? -1 : -0.5, category)
  if (!isScore(present) || options.some(({ value }) => value === present)) return options
  return [...options, ...scoreOptions(present, present, 1, category)].sort((a, b) => b.value - a.value)
}

export function scoringTip({ ScoreType, IntegralType = SCORE_TYPE_BASE }: ScoringExtras) {
  const { name, startsFrom } = stageOf(ScoreType)
  const lead = `为了简化您的${name}操作，系统自动初始化`
  if (startsFrom) return `${lead}为该党员的${startsFrom.name}分，点击分值处即可修改。`
  const each = `${lead}每一项${getScoreTypeName(IntegralType)}`
  return IntegralType < SCORE_TYPE_PLUS
    ? `${each}为满分，点击分值处即可修改。`
    : `${each}为0分，点击分值处即可修改`
}
