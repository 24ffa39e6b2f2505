import { ownEvent } from '@/runtime/events'

/** The signed-in user's record has changed: the tab "我" shows it. */
export const ownerload = ownEvent('ownerload')
/** The head photo has changed: the personal centre shows it. */
export const ownerload2 = ownEvent('ownerload2')

export const OWNER_TAB = 'owner/owner_index'
export const PERSONAL_CENTRE: string = 'personal_center'
