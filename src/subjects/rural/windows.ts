/*
 * Gathers the page addresses of the rural markets, so that callers needn't know paths or parameter
 * names. The market entries open under a fixed window id, the detail pages without one. Each
 * function works on the window that it is given and keeps no state.
 */
import type { IconName } from '@/components/icons'
import type { PageWindow } from '@/runtime/window'

/**
 * Building the list opens nothing: `win` is used only when an entry's `open` is called.
 */
export const ruralHomes = (win: PageWindow): { label: string; icon: IconName; open: () => void }[] => [
  { label: '一村一品', icon: 'trophy', open: () => win.open('service/ovop/ovop_main', {}, { id: 'ovop' }) },
  {
    label: '乡村旅游',
    icon: 'location',
    open: () => win.open('service/travel/travel_main', {}, { id: 'travel' }),
  },
  {
    label: '劳务用工',
    icon: 'users',
    open: () => win.open('service/labor_employment/labor_employment_main', {}, { id: 'labor' }),
  },
  {
    label: '供求信息',
    icon: 'wallet',
    open: () => win.open('service/supply/supply_main', {}, { id: 'supply' }),
  },
]

export const openProduct = (win: PageWindow, goodsId: string, goodsname: string) =>
  win.open('service/ovop/ovop_detail', { goodsId, goodsname })

export const openSupply = (win: PageWindow, goodsId: string, goodsname: string) =>
  win.open('service/supply/supply_detail', { goodsId, goodsname })

/**
 * The key is `goodsName` here but `goodsname` for a supply. Shorthand turns the parameter names
 * into keys, so renaming a parameter changes what the page receives.
 */
export const openDemand = (win: PageWindow, goodsId: string, goodsName: string) =>
  win.open('service/supply/demand_detail', { goodsId, goodsName })

export const openTravel = (win: PageWindow, travelid: string, travelname: string) =>
  win.open('service/travel/travel_detail', { travelid, travelname })

export const openWorker = (win: PageWindow, workId: string, name: string) =>
  win.open('service/labor_employment/labor_detail', { workId, name })
