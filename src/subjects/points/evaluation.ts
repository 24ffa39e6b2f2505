import type { Checks } from '@/components/action'
import { formateDateYYYYMtoYYYYMM, toMonthValue } from '@/core/months'
import { listed } from '@/core/replies'
import { entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { CATEGORIES, NO_EVALUATE_VALUE, SCORE_TYPE_PLUS } from './constants'
import type { CategoryResult } from './events'
import { parseList } from './itemScores'
import type { EvaluationExtras, PointsEvaluation, PointsItemRecord } from './records'
import { isScore, sum } from './scores'
import { ELDERLY, FINAL, type Stage, isChange, isVetoed, stageOf, vetoOpinion } from './stages'

// How an evaluation is begun, changed, checked and sent. `branch` is the branch's name in the opinions' texts.

/** Keep the order of the fields: the service depends on it. */
export function newEvaluation(extras: EvaluationExtras): PointsEvaluation {
  return {
    Token: '',
    Guid: isChange(extras) ? (extras.CommGuid ?? '') : '',
    PackageGuid: '',
    UserGuid: extras.UserGuid ?? '',
    UserName: (extras.UserName ?? '') + (extras.IsOldPartyMembers === 1 ? ELDERLY : ''),
    ApplyTime: toMonthValue(extras.ApplyTime ?? ''),
    Jobdesc: '',
    ApplyScore: NO_EVALUATE_VALUE,
    TaskScore: NO_EVALUATE_VALUE,
    PlusScore: 0,
    PlusScoreReason: '',
    MinusScore: 0,
    MinusScoreReason: '',
    ScoreCount: 0,
    RecordList: [],
    NoPass: 0,
    ScoreType: stageOf(extras.ScoreType).code,
    Reason: '',
    FirstReason: '',
    FinalReason: '',
  }
}

export const recordsOf = (records: PointsItemRecord[], category: number) =>
  records.filter(({ IntegralType }) => Number(IntegralType) === category)

/** Base and duty may be missing; a missing bonus or deduction is 0. */
const categoryScore = (score: unknown, category: number) =>
  isScore(score) ? Number(score) : category < SCORE_TYPE_PLUS ? NO_EVALUATE_VALUE : 0

const factsOf = ({ UserName, ApplyTime, ScoreCount }: PointsEvaluation, branch: string) => ({
  branch,
  name: UserName.replace(ELDERLY, ''),
  month: formateDateYYYYMtoYYYYMM(ApplyTime),
  total: ScoreCount,
})

/** The opinion that the stage's form proposes, in place of the one that stands there. */
export function autoFillReason(record: PointsEvaluation, branch: string) {
  const { opinion } = stageOf(record.ScoreType)
  if (opinion) record[opinion.field] = opinion.text(factsOf(record, branch))
}

const REASONS = ['Jobdesc', 'PlusScoreReason', 'MinusScoreReason'] as const
const TEXTS = [...REASONS, 'FirstReason', 'FinalReason'] as const

/** Fills the form with the service's record, but keeps the member, the stage and the evaluation's `Guid`. */
export function resetPostData(record: PointsEvaluation, detail: Partial<PointsEvaluation>) {
  record.PackageGuid = detail.PackageGuid ?? ''
  record.ApplyTime = toMonthValue(detail.ApplyTime || record.ApplyTime)
  for (const field of TEXTS) record[field] = entitiesToUtf16(detail[field])
  CATEGORIES.forEach(({ field }, category) => (record[field] = categoryScore(detail[field], category)))
  record.RecordList = CATEGORIES.flatMap((_, category) => recordsOf(listed(detail.RecordList), category))
  record.ScoreCount = Number(detail.ScoreCount) || 0
  record.NoPass = isVetoed(detail) ? 1 : 0
}

/** As a form shows it: services store texts in another way, and may leave out what is empty. */
const shownText = (value: unknown) => (Number(value) === 0 ? '' : entitiesToUtf16(String(value ?? '')).trim())

/** Whether a stage gives other scores or says something else in one than in the other. Both hold all opinions. */
export function differs(
  one: Partial<PointsEvaluation>,
  other: Partial<PointsEvaluation>,
  { opinion }: Pick<Stage, 'opinion'>,
) {
  const scores = CATEGORIES.map(({ field }) => field)
  const own = [...scores, ...REASONS, 'NoPass' as const, ...(opinion ? [opinion.field] : [])]
  return own.some((field) => shownText(one[field]) !== shownText(other[field]))
}

const caculateTotalCount = ({ ApplyScore, TaskScore, PlusScore, MinusScore }: PointsEvaluation) =>
  sum([Math.max(ApplyScore, 0), Math.max(TaskScore, 0), PlusScore, -MinusScore])

/** Takes over the scores of a category. The opinion is written anew, because it names the total. */
export function takeCategory(record: PointsEvaluation, result: CategoryResult, branch: string) {
  const category = result.IntegralType
  const scored = CATEGORIES[category]
  if (!scored) return
  record[scored.field] = categoryScore(result.totalScore, category)
  record.RecordList = CATEGORIES.flatMap((_, each) =>
    each === category ? parseList<PointsItemRecord>(result.RecordList) : recordsOf(record.RecordList, each),
  )
  if (category === SCORE_TYPE_PLUS && result.PlusScoreReason) record.PlusScoreReason = result.PlusScoreReason
  record.ScoreCount = caculateTotalCount(record)
  record.PackageGuid = result.PackageGuid || record.PackageGuid
  autoFillReason(record, branch)
}

/** Sets the scores of a vetoed month to 0. The items' records stay, to show what it would have been worth. */
export function veto(record: PointsEvaluation, PackageGuid: string, branch: string) {
  for (const { field } of CATEGORIES) record[field] = 0
  Object.assign(record, { NoPass: 1, ScoreCount: 0, PackageGuid: PackageGuid || record.PackageGuid })
  record.FinalReason = vetoOpinion(factsOf(record, branch))
}

export const NO_MONTH = '请选择自评时间'

export function checksOf(record: PointsEvaluation): Checks {
  const always: Checks = [
    [!record.ApplyTime, NO_MONTH],
    [!record.Jobdesc.trim(), '请填写工作情况描述'],
  ]
  if (record.ScoreType === FINAL.code && isVetoed(record))
    return [...always, [!record.FinalReason.trim(), '请输入终评意见']]
  return [
    ...always,
    [record.ApplyScore < 0, '请选择基础分'],
    [record.TaskScore < 0, '请选择履职分'],
    [record.PlusScore > 0 && !record.PlusScoreReason.trim(), '请填写加分理由'],
    [record.MinusScore > 0 && !record.MinusScoreReason.trim(), '请填写扣分理由'],
    [!record.RecordList.length, '请选择相关分值情况'],
    [record.ScoreCount < 0, '积分不可为负数'],
  ]
}

/** A copy to send, so that the form still shows the texts as they were typed. */
export function formateData(record: PointsEvaluation, Token: string): PointsEvaluation {
  const storable = (text: string) => utf16toEntities(text.trim())
  const { opinion } = stageOf(record.ScoreType)
  return {
    ...record,
    Token,
    Jobdesc: storable(record.Jobdesc),
    PlusScoreReason: storable(record.PlusScoreReason),
    MinusScoreReason: storable(record.MinusScoreReason),
    Reason: opinion ? storable(record[opinion.field]) : '',
  }
}
