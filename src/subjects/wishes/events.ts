import { ownEvent } from '@/runtime/events'

/** The list shows its first page anew. */
export const refreshDatas = ownEvent('refreshDatas')
export const setTitle = ownEvent<{ Title: string; DATA_TYPE: number }>('setTitle')
/** The list asks which wishes to show: all, open or fulfilled ones. */
export const showFilterType = ownEvent('showFilterType')
export const getAllData = ownEvent('getAllData')

/** The detail loads the wish, its receivers and its dynamics anew. */
export const refresh = ownEvent('refresh')
