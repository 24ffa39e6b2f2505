import type { PageWindow } from '@/runtime/window'
import * as events from './events'

/**
 * Passes the events of a page with tabs on to its lists. A list that isn't open yet needs none: it loads current
 * data.
 */
export function relayTo(win: PageWindow, lists: string[]) {
  const toAll = (fire: (list: string) => void) => lists.forEach(fire)
  for (const event of [events.getActiveList, events.getPartyActiveList])
    win.on(event, () => toAll((list) => win.fire(list, 'refreshData')))
  win.on(events.updateNum, (numbers) => toAll((list) => win.fire(list, events.numUpdate, numbers)))
  for (const [told, relayed] of [
    [events.updateList, events.leaveOrBqRefreshData],
    [events.deleteList, events.deleteRefreshData],
    [events.draftUpdateList, events.draftRefreshData],
  ] as const)
    win.on(told, ({ guid }) => toAll((list) => win.fire(list, relayed, { guid })))
}
