import { isSet } from '@/core/flags'
import {
  NO_EVALUATE_VALUE,
  SCORE_SCHEDULE_APPLY,
  SCORE_SCHEDULE_EVAL_FINAL,
  SCORE_SCHEDULE_EVAL_FIRST,
  SCORE_SCHEDULE_EVAL_OHTER,
} from './constants'
import type { usePointsEndpoints } from './endpoints'
import type { EvaluationExtras, MemberMonthPoints, ScoringExtras, StageScores } from './records'
import { isScore } from './scores'

// All that differs between the four stages of a month. The pages ask here and hold no rule of their own.

type Api = keyof ReturnType<typeof usePointsEndpoints>
type DetailApi = Extract<Api, `${string}_COMMON_DETAIL_API`>
type ItemsApi = Extract<Api, `${string}_${'DETAIL' | 'MUTUAL'}_LIST_API`>
type SaveApi = Extract<Api, `${'POST' | 'UPDATE'}_${string}`>

/** One value for a month that this stage hasn't scored yet, and one for changing its scores afterwards. */
type ByTurn<Name> = [first: Name, later: Name]

export interface OpinionFacts {
  branch: string
  name: string
  month: string
  total: number
}

export interface Stage {
  code: number
  name: string
  /** Who scores. */
  caption: string
  field: keyof StageScores
  detail: ByTurn<DetailApi>
  items: ByTurn<ItemsApi>
  save: ByTurn<SaveApi>
  /** The earlier stage whose item scores are proposed. */
  startsFrom?: { field: keyof StageScores; name: string }
  opinion?: { field: 'FirstReason' | 'FinalReason'; label: string; text: (facts: OpinionFacts) => string }
  /** Reasons why a member's month can't be opened in this stage. The first that applies is shown. */
  refusals: (row: MemberMonthPoints) => [stop: boolean, text: string][]
  /** The score that this stage has given already; in the mutual evaluation, the user's own. */
  held: (row: MemberMonthPoints) => number
  editable: (row: MemberMonthPoints, administrator: boolean) => boolean
  /** Whether the month is waiting for this stage. */
  due: (row: MemberMonthPoints) => boolean
}

export const VETOED = '已一票否决'
export const ELDERLY = '(老年党员)'

export const isElderly = (row: MemberMonthPoints) => isSet(row.IsOldPartyMembers)
export const isVetoed = (row: { NoPass?: number }) => isSet(row.NoPass)

const FROM_SELF = { field: 'SelfScore', name: '自评' } as const

export const SELF: Stage = {
  code: SCORE_SCHEDULE_APPLY,
  name: '自评',
  caption: '党员每月自评',
  field: 'SelfScore',
  detail: ['GET_SELF_COMMON_DETAIL_API', 'GET_SELF_COMMON_DETAIL_API'],
  items: ['GET_SELF_COMMON_DETAIL_LIST_API', 'GET_SELF_COMMON_DETAIL_LIST_API'],
  save: ['POST_SCORE_APPLY_API', 'UPDATE_SCORE_APPLY_API'],
  refusals: () => [],
  held: () => NO_EVALUATE_VALUE,
  editable: (row) => !isScore(row.FirstScore),
  due: () => false,
}

export const MUTUAL: Stage = {
  code: SCORE_SCHEDULE_EVAL_OHTER,
  name: '互评',
  caption: '党员每月互评',
  field: 'AvgScore',
  detail: ['GET_SELF_COMMON_DETAIL_API', 'GET_MUTUAL_COMMON_DETAIL_API'],
  items: ['GET_SELF_COMMON_DETAIL_LIST_API', 'GET_SCORE_MUTUAL_LIST_API'],
  // Twice the same: the service can't change a mutual evaluation.
  save: ['POST_SCORE_MUTUAL_API', 'POST_SCORE_MUTUAL_API'],
  startsFrom: FROM_SELF,
  refusals: (row) => [
    [isElderly(row), '该用户是老年党员，不需要进行互评'],
    [!isScore(row.SelfScore), '该用户还未完成自评，无法进行互评'],
    [isScore(row.FinalScore), '该用户已完成终评，不需要进行互评'],
  ],
  held: (row) => row.MyAvgScore,
  editable: (row) => !isScore(row.MyAvgScore),
  due: (row) => !isScore(row.MyAvgScore) && isScore(row.SelfScore) && !isElderly(row),
}

export const FIRST: Stage = {
  code: SCORE_SCHEDULE_EVAL_FIRST,
  name: '初评',
  caption: '支委每月核实',
  field: 'FirstScore',
  detail: ['GET_SELF_COMMON_DETAIL_API', 'GET_FIRST_COMMON_DETAIL_API'],
  items: ['GET_SELF_COMMON_DETAIL_LIST_API', 'GET_SCORE_FIRST_DETAIL_LIST_API'],
  save: ['POST_SCORE_FIRST_API', 'UPDATE_SCORE_FIRST_API'],
  startsFrom: FROM_SELF,
  opinion: {
    field: 'FirstReason',
    label: '初评意见',
    text: ({ branch, name, month, total }) =>
      `根据${branch}党员积分评定标准，经支委会核实，初评${name}同志${month}的党员积分为${total}分。`,
  },
  refusals: (row) => [
    [isVetoed(row), VETOED],
    [isElderly(row), '该用户是老年党员，不需要进行初评'],
    [!isScore(row.SelfScore), '该用户还未完成自评，无法进行初评'],
    [isScore(row.FinalScore), '该用户已完成终评，无法进行初评'],
  ],
  held: (row) => row.FirstScore,
  editable: (_, administrator) => administrator,
  due: (row) =>
    !isScore(row.FirstScore) &&
    !isScore(row.FinalScore) &&
    isScore(row.SelfScore) &&
    !isElderly(row) &&
    !!(Number(row.MyAvgScore) || Number(row.AvgScore)),
}

const decided = ({ name, month }: OpinionFacts) =>
  `党员积分评定标准及支委初评情况，经支部党员大会评议，评定${name}同志${month}的党员积分`

export const vetoOpinion = (facts: OpinionFacts) =>
  `根据${facts.branch}支部${decided(facts)}实行一票否决项，党员积分清零。`

export const FINAL: Stage = {
  code: SCORE_SCHEDULE_EVAL_FINAL,
  name: '终评',
  caption: '党员大会评定',
  field: 'FinalScore',
  detail: ['GET_FIRST_COMMON_DETAIL_API', 'GET_FINAL_COMMON_DETAIL_API'],
  items: ['GET_SCORE_FIRST_DETAIL_LIST_API', 'GET_SCORE_FINAL_DETAIL_LIST_API'],
  save: ['POST_SCORE_FINAL_API', 'UPDATE_SCORE_FINAL_API'],
  startsFrom: { field: 'FirstScore', name: '初评' },
  opinion: {
    field: 'FinalReason',
    label: '终评意见',
    text: (facts) => `根据${facts.branch}${decided(facts)}为${facts.total}分，无一票否决项。`,
  },
  refusals: (row) =>
    isScore(row.FinalScore) || isElderly(row)
      ? []
      : [
          [!isScore(row.SelfScore), '该用户还未完成自评，无法进行终评'],
          [!isScore(row.FirstScore), '该用户还未完成初评，无法进行终评'],
        ],
  held: (row) => row.FinalScore,
  editable: (_, administrator) => administrator,
  due: (row) => !isScore(row.FinalScore) && (isScore(row.FirstScore) || isElderly(row)),
}

const STAGES = [SELF, MUTUAL, FIRST, FINAL]

export const stageOf = (code: number | undefined) => STAGES[Number(code)] ?? SELF

export const getScheduleName = (code: unknown) => STAGES.find((stage) => stage.code === code)?.name ?? ''

/** The extras with which the form opens a member's month. */
export function openingOf(stage: Stage, row: MemberMonthPoints, administrator: boolean) {
  const held = stage.held(row)
  const direct = stage === FINAL && isElderly(row) && !(row.SelfScore > 0 && row.FirstScore > 0)
  return {
    CommGuid: row.CommGuid ?? '',
    ScoreType: stage.code,
    LastEvaluate: isScore(held) ? Number(held) : NO_EVALUATE_VALUE,
    EditState: stage.editable(row, administrator) ? 1 : 0,
    IsOldPartyMembers: direct ? 1 : 0,
  }
}

/** Whether this is the final evaluation of an elderly member without any earlier stage. */
export const isDirect = (extras: EvaluationExtras | ScoringExtras) =>
  stageOf(extras.ScoreType) === FINAL && !!extras.IsOldPartyMembers

/** Whether the form changes an evaluation that exists already. */
export const isChange = ({ ScoreType, ApplyTime, LastEvaluate }: EvaluationExtras) =>
  stageOf(ScoreType) === SELF ? !!ApplyTime : isScore(LastEvaluate)

export const detailApi = (extras: EvaluationExtras) =>
  stageOf(extras.ScoreType).detail[isChange(extras) ? 1 : 0]

export function saveApi(extras: EvaluationExtras): SaveApi {
  const [first, later] = stageOf(extras.ScoreType).save
  return isChange(extras) ? later : isDirect(extras) ? 'POST_ADMIN_FORCED_FINAL_API' : first
}

/** Undefined when the items come from the standard itself. A score of 0 counts as not given here. */
export function itemsApi(extras: ScoringExtras) {
  const stage = stageOf(extras.ScoreType)
  if ((stage === SELF && extras.isApply === true) || isDirect(extras)) return undefined
  return stage.items[Number(extras.LastEvaluate) > 0 ? 1 : 0]
}
