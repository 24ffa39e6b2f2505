import type { PageWindow } from '@/runtime/window'
import type { Way } from './viewer'

export const DETAIL = 'party/ztdr/ztdr_detail'
export const NOTICE_FORM = 'party/ztdr/ztdr_notice_publish'

/** Views, likes or comments have changed: the list that led to the theme day loads anew, and the ranking behind it. */
export function refreshOrigin(win: PageWindow, resource?: string) {
  if (!resource) return
  win.fire(resource, 'refreshData')
  if (resource.includes('ztdr_common_list')) win.fire('party/ztdr/active_branch_list', 'refreshData')
}

/** Both lists from which an administrator publishes and edits. */
export function refreshOwnLists(win: PageWindow) {
  win.fire('party/ztdr/my_branch_ztdr_list', 'refreshData')
  win.fire('party/ztdr/my_ztdr_list', 'refreshData')
}

export const openGuide = (win: PageWindow, type: number, jiYao?: boolean) =>
  win.open('party/ztdr/guide_page', { type, jiYao }, { popup: { clear: true } })

/** The extras of the sign-in statistics, handed down to their tabs. */
export interface StatisticsExtras extends Way {
  guid?: string
}
