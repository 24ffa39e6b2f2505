declare module '@/runtime/events' {
  interface Events {
    /** The party home counts the unread notices again. */
    refreshUnReadData: void
    /** Something has changed that the party home shows. */
    refreshDataList: void
  }
}

/** The party home's window. */
export const PARTY_HOME = 'wsdzb'
