declare module '@/runtime/events' {
  interface Events {
    /** The signed-in user's record has changed: the tab "我" shows it. */
    ownerload: void
    /** The head photo has changed: the personal centre shows it. */
    ownerload2: void
  }
}

export const OWNER_TAB = 'owner/owner_index'
export const PERSONAL_CENTRE = 'personal_center'
