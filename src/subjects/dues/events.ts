import { ownEvent } from '@/runtime/events'
import type { PageWindow } from '@/runtime/window'
import type { DuesMember } from './records'

/** The picker tells the page that opened it. */
export const memberSelectCallBack = ownEvent<{ memberinfo: DuesMember }>('memberSelectCallBack')

/** The result of a payment was left. */
export const back = ownEvent('back')

/** Every list of who owes what loads anew: a row that stayed could be paid a second time. */
export function tellDuesChange(win: PageWindow) {
  for (const list of ['payment_index', 'payment_unpaylist_content', 'dues_index'])
    win.fire(list, 'refreshData')
}
