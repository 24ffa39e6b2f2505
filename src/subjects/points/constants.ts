import { TAG_USER_CACHE } from '@/core/records'

// The stages of a month's evaluation, in order. Requests and records hold them in `ScoreType`.
export const SCORE_SCHEDULE_APPLY = 0
export const SCORE_SCHEDULE_EVAL_OHTER = 1
export const SCORE_SCHEDULE_EVAL_FIRST = 2
export const SCORE_SCHEDULE_EVAL_FINAL = 3

// The categories of the standard. Requests and records hold them in `IntegralType`.
export const SCORE_TYPE_BASE = 0
export const SCORE_TYPE_PLUS = 2
export const SCORE_TYPE_MINUS = 3

/** By code: the name, the field of its total in an evaluation, and what its list of standards is called. */
export const CATEGORIES = [
  { name: '基础分', label: '基础分', field: 'ApplyScore', dataType: 'base' },
  { name: '履职分', label: '履职分', field: 'TaskScore', dataType: 'resume' },
  { name: '表彰加分', label: '加分', field: 'PlusScore', dataType: 'commend' },
  { name: '扣分', label: '扣分', field: 'MinusScore', dataType: 'deduct' },
] as const

export const getScoreTypeName = (type: number | string) => CATEGORIES[parseInt(String(type))]?.name ?? ''

/** A score that hasn't been given yet. */
export const NO_EVALUATE_VALUE = -1
/** For lists that are loaded in one request. */
export const DEFAULT_PAGE_SIZE_LARGE = 500
/** Points exist from this month on. */
export const FIRST_MONTH = '2017-01'

/** Storage key of the stage in which the user is working. */
export const TAG_SCORE_APPLY_TYPE_INFO = `${TAG_USER_CACHE}TAG_SCORE_APPLY_TYPE_INFO`
