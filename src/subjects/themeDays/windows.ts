import type { PageWindow } from '@/runtime/window'
import type { Way } from './viewer'

export const DETAIL = 'party/ztdr/ztdr_detail'
export const NOTICE_FORM = 'party/ztdr/ztdr_notice_publish'
export const PLAN_LIST = 'party/ztdr/my_branch_plan_list'

export const openGuide = (win: PageWindow, type: number, jiYao?: boolean) =>
  win.open('party/ztdr/guide_page', { type, jiYao }, { popup: { clear: true } })

/** The extras of the sign-in statistics, which are passed on to their tabs. */
export interface StatisticsExtras extends Way {
  guid?: string
}

/** The extras of the forms of notices and plans: with 1 the form changes this item, which it loads itself. */
export interface Edited {
  identify?: number
  item?: { Guid: string; PlanTime?: string }
}
