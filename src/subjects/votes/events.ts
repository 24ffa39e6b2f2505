import { ownEvent } from '@/runtime/events'

export const VOTE_LIST = 'online_vote_sub'

/** A vote's picture was uploaded: its address, and its path on the file server. */
export const getThemePic = ownEvent<{ themePic: string; relativeUrl: string }>('getThemePic')
