import type { PageWindow } from '@/runtime/window'

// The party home shows something of nearly every subject, and they all tell it of their changes.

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

/** For whoever adds, changes or removes something that the party home may show. */
export const tellPartyHome = (win: PageWindow) => win.fire(PARTY_HOME, 'refreshDataList')
