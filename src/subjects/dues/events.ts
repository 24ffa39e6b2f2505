import { ownEvent } from '@/runtime/events'
import type { PageWindow } from '@/runtime/window'
import type { DuesMember } from './records'

/** From the member picker to the page that opened it. */
export const memberSelectCallBack = ownEvent<{ memberinfo: DuesMember }>('memberSelectCallBack')

/** The user has closed the result of a payment. */
export const back = ownEvent('back')

/** Reloads every list of unpaid dues: an outdated row could be paid a second time. */
export function tellDuesChange(win: PageWindow) {
  for (const list of ['payment_index', 'payment_unpaylist_content', 'dues_index'])
    win.fire(list, 'refreshData')
}
