import { ownEvent } from '@/runtime/events'

/** The sign-in screen closes. */
export const closePage = ownEvent('closePage')
