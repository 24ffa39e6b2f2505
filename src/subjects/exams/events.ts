import { ownEvent } from '@/runtime/events'

/** A paper was handed in: its detail loads anew. */
export const refresh = ownEvent('refresh')
