import { ownEvent } from '@/runtime/events'

export const CARD_OVERVIEW = 'owner_bankcard_bind_list'

/** An account was bound or unbound. */
export const refresh = ownEvent('refresh')
