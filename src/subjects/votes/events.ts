import { ownEvent } from '@/runtime/events'

/** A vote's picture was uploaded: its address, and its path on the file server. */
export const getThemePic = ownEvent<{ themePic: string; relativeUrl: string }>('getThemePic')
