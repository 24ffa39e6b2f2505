import { ownEvent } from '@/runtime/events'

/** The signed-in member has earned points. */
export const getUserTotalIntegral = ownEvent('getUserTotalIntegral')

export const OWN_POINTS = 'owner/vanguard_party/vanguard_party_index'

// Ids of windows.
export const PANEL = 'pannel_content'
export const OWN_MONTHS = 'myapply_score_list'
export const STAGE_LIST = 'pannel_score_list'
export const RANKING = 'rank_score_list'
export const PUBLICITY = 'publish_score_list'
export const FORM = 'score_apply_fabu_sub'
export const STANDARDS = 'standard/standard_index'
export const standardList = (dataType: string) => `standard_score_list.${dataType}`

export const closeSystemAlert = ownEvent('closeSystemAlert')

/** A title window asks its list to open the picker; the list tells it the chosen month (yyyy年MM月) or year. */
export const showDateDialog = ownEvent('showDateDialog')
export const setDate = ownEvent<{ ApplyTime?: string; mYear?: string }>('setDate')
/** Fired at the own months: a month of that year is being saved. */
export const showYear = ownEvent<{ mYear: string }>('showYear')

/** The header's "确定", at the form and at a list of items. */
export const postApplyData = ownEvent('postApplyData')
export const confirmScores = ownEvent('saveResult')

export interface CategoryResult {
  IntegralType: number
  totalScore: number
  /** The category's records, as JSON. */
  RecordList: string
  PackageGuid?: string
  PlusScoreReason?: string
}

/** Fired at the form by the pages that it opens. */
export const saveResult = ownEvent<CategoryResult>('saveResult')
export const saveResultVote = ownEvent<{ PackageGuid: string }>('saveResultVote')
/** How many items a category has, and their sum in the stage being scored. */
export const displayTotalCount = ownEvent<{ totalCount: number; total: number }>('displayTotalCount')

/** Fired by the popup in which a score is typed. */
export const selectInfo = ownEvent<{ selectvalue: string }>('selectInfo')
export const closeScoreAlert = ownEvent('closeScoreAlert')

/** Fired at the standards tab: whether the month has been evaluated, and whether the standard is being edited. */
export const initApply = ownEvent<{ IsApply: number }>('initApply')
export const showEditState = ownEvent('showEditState')
export const hideEditState = ownEvent('hideEditState')
/** Fired by that tab at its lists. */
export const showPublishBtn = ownEvent('showPublishBtn')
export const hidePublishBtn = ownEvent('hidePublishBtn')
