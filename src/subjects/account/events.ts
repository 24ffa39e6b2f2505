declare module '@/runtime/events' {
  interface Events {
    /** The sign-in screen closes. */
    closePage: void
    /** The signed-in user's record has changed: the tab "我" shows it. */
    ownerload: void
  }
}

export const OWNER_TAB = 'owner/owner_index'
