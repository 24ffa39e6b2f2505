import { ownEvent } from '@/runtime/events'

/** Fired at the list: it loads again from the first page. */
export const refreshDatas = ownEvent('refreshDatas')
export const setTitle = ownEvent<{ Title: string; DATA_TYPE: number }>('setTitle')
/** Fired at the list: it asks which wishes to show (all, open or fulfilled ones). */
export const showFilterType = ownEvent('showFilterType')
export const getAllData = ownEvent('getAllData')
