import type { Fields } from '@/runtime/request'

/** How one map page differs from the others. */
export interface PickerKind {
  zoom: number
  /** Milliseconds that the phone has to find its position. */
  timeout: number
  filter: Fields
  /** The search box, and a marker that can be dragged. */
  searches?: boolean
  /** A tap on the map, or dragging it, lists the places there. */
  followsMap?: boolean
  /** Shows the phone's address. */
  tellsAddress?: boolean
}

const types =
  '餐饮服务|购物服务|生活服务|体育休闲服务|住宿服务|风景名胜|商务住宅|政府机构及社会团体|科教文化服务|交通设施服务|公司企业|道路附属设施|地名地址信息|公共设施'

export const WORK_ROOM_PICKER: PickerKind = {
  zoom: 17,
  timeout: 20_000,
  filter: { types, citylimit: true, children: 1, extensions: 'base' },
  searches: true,
}

export const PLACE_PICKER: PickerKind = { ...WORK_ROOM_PICKER, followsMap: true }

export const EARLIER_PICKER: PickerKind = {
  ...PLACE_PICKER,
  zoom: 16,
  timeout: 30_000,
  filter: { types, extensions: 'all' },
  tellsAddress: true,
}

export const SIGN_IN_PICKER: PickerKind = {
  zoom: 16,
  timeout: 10_000,
  filter: {
    types:
      '餐饮服务|购物服务|生活服务|体育休闲服务|医疗保健服务|住宿服务|风景名胜|商务住宅|政府机构及社会团体|科教文化服务|金融保险服务|公司企业|道路附属设施|地名地址信息|公共设施',
    citylimit: true,
  },
  tellsAddress: true,
}
