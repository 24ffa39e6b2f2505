import { ownEvent } from '@/runtime/events'

/** Fired at the player when the user leaves the page around it. */
export const beBack = ownEvent('beBack')
