import type { PageWindow } from '@/runtime/window'

// The party home shows something of nearly every subject: each tells it when that has changed.

declare module '@/runtime/events' {
  interface Events {
    /** The party home counts the unread notices again. */
    refreshUnReadData: void
    /** Something has changed that the party home shows. */
    refreshDataList: void
  }
}

/** The party home's window. */
export const PARTY_HOME: string = 'wsdzb'

/** To be called after a change of anything that the party home may show. */
export const tellPartyHome = (win: PageWindow) => win.fire(PARTY_HOME, 'refreshDataList')
