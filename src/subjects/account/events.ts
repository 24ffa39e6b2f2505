import { ownEvent } from '@/runtime/events'

/** Closes the sign-in screen. */
export const closePage = ownEvent('closePage')
