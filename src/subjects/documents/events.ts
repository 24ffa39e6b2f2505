import { ownEvent } from '@/runtime/events'

/** All documents, or those that the member hasn't signed. */
export type View = typeof ALL | typeof UNSIGNED
export const ALL = 0
export const UNSIGNED = 1

/** The list tells its host which view it shows. */
export const typeId = ownEvent<{ typeId: View }>('typeId')
/** Asks the list to show a view. */
export const getNewData = ownEvent<{ typeId: View }>('getNewData')
/** "发布" was tapped in the form's header. */
export const postDatas = ownEvent<void>('postDatas')
