import { ownEvent } from '@/runtime/events'

/** The player's host is being left. */
export const beBack = ownEvent('beBack')
