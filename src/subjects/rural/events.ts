import { ownEvent } from '@/runtime/events'

/** The category picker's answer; `name` is the path of three names. */
export const setGoodsCat = ownEvent<{ catId: string; name: string; unitname: string }>('setGoodsCat')

// The answers of the worker form's pick page.
export const setInfo = ownEvent<{ openerId: number; dataInfo: string }>('setInfo')
export const setTypeInfo = ownEvent<{ infoName: string; infoCatId: string }>('setTypeInfo')
