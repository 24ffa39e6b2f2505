import type { PageWindow } from '@/runtime/window'
import type { Way } from './viewer'

export const DETAIL = 'party/ztdr/ztdr_detail'
export const NOTICE_FORM = 'party/ztdr/ztdr_notice_publish'

/** Reloads the list that led to a theme day, and the ranking behind it, when views, likes or comments have changed. */
export function refreshOrigin(win: PageWindow, resource?: string) {
  if (!resource) return
  win.fire(resource, 'refreshData')
  if (resource.includes('ztdr_common_list')) win.fire('party/ztdr/active_branch_list', 'refreshData')
}

/** Reloads both lists from which an administrator publishes and edits. */
export function refreshOwnLists(win: PageWindow) {
  win.fire('party/ztdr/my_branch_ztdr_list', 'refreshData')
  win.fire('party/ztdr/my_ztdr_list', 'refreshData')
}

export const openGuide = (win: PageWindow, type: number, jiYao?: boolean) =>
  win.open('party/ztdr/guide_page', { type, jiYao }, { popup: { clear: true } })

/** The extras of the sign-in statistics, which are passed on to their tabs. */
export interface StatisticsExtras extends Way {
  guid?: string
}
