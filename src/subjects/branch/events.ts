declare module '@/runtime/events' {
  interface Events {
    /** The party home counts the unread notices again. */
    refreshUnReadData: void
    /** Something was deleted that the older party homes show. */
    refreshDataList: void
  }
}

/** The party home's window. */
export const PARTY_HOME = 'wsdzb'
