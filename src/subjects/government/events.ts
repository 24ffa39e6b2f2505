import { ownEvent } from '@/runtime/events'

/** The publishing form has closed: the posts are shown anew, from the top. */
export const refresh = ownEvent('refresh')

/** The user has finished with the share sheet. */
export const maskClick = ownEvent('maskClick')
