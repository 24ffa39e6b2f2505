import type { PageWindow } from '@/runtime/window'
import * as events from './events'

/** Hands what a page with tabs is told on to its lists. One that isn't open yet loads what is true then. */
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
