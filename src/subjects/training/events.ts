import { ownEvent } from '@/runtime/events'

/** The theme picker answers the plan editor. */
export const getTheme = ownEvent<{ theme: string }>('getTheme')
