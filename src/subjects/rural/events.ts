import { ownEvent } from '@/runtime/events'

// Fired at a market's home, to reload its newest posts.
const sendGoods = ownEvent('sendGoods')
const sendTravel = ownEvent('sendTravel')
const refresh = ownEvent('refresh')

export const SUPPLY_HOME = { window: 'supply_sub', event: sendGoods }
export const TRAVEL_HOME = { window: 'travel_sub', event: sendTravel }
export const LABOUR_HOME = { window: 'labor_employment_sub', event: refresh }

export type Home = typeof SUPPLY_HOME

/** The category picker's answer; `name` is the path of three names. */
export const setGoodsCat = ownEvent<{ catId: string; name: string; unitname: string }>('setGoodsCat')

// The answers of the worker form's pick page.
export const setInfo = ownEvent<{ openerId: number; dataInfo: string }>('setInfo')
export const setTypeInfo = ownEvent<{ infoName: string; infoCatId: string }>('setTypeInfo')
