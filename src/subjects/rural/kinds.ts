import { ref } from 'vue'
import { settings } from '@/core/settings'
import { cache } from '@/runtime/stores'
import { useRuralEndpoints } from './endpoints'
import type { GoodsCategory, Kind, LabourType, TravelType } from './records'
import { useRuralRequests } from './requests'

// The homes fetch the kinds of their markets and cache them. Lists and pickers only read the cache, but for
// the picker of trades: a worker can't be published without one.

const INDEX = 'ajax_cache_supplyType_index'
const levelKey = (level: number) => `ajax_cache_supplyType_level${level}`
const TRAVEL_TYPES = 'ajax_cache_travelType'
const LABOUR_TYPES = 'ajax_cache_laborType'

/** The tile that opens all categories. */
export const BROWSE_ALL = '9527'

function cached<Row>(key: string) {
  const rows = cache.get<Row[]>(key)
  return Array.isArray(rows) ? rows : undefined
}

const levels = () => [1, 2, 3].map((level) => cached<GoodsCategory>(levelKey(level)))

export const hasCategories = () => levels().every(Boolean)

export interface Category extends Kind {
  unitname: string
  /** The names of the categories above it, then its own. */
  path: string[]
  children: Category[]
}

/** The cached categories, each below its parent; one without a parent is left out. */
export function categoryTree() {
  const all = levels()
  const below = (path: string[], parent?: GoodsCategory): Category[] =>
    (all[path.length] ?? [])
      .filter(({ pid }) => !parent || String(pid) === String(parent.id))
      .map((one) => ({
        id: String(one.id),
        name: one.name,
        unitname: one.unitname ?? '',
        path: [...path, one.name],
        children: below([...path, one.name], one),
      }))
  return all.every(Boolean) ? below([]) : []
}

/** The goods categories of village products and of supply and demand, and the tiles of their homes. */
export function useCategories() {
  const { fetchRows } = useRuralRequests()
  const { goodsCatList } = useRuralEndpoints()
  const tiles = ref(cached<Kind>(INDEX))

  async function initTypeData() {
    const top = await fetchRows(goodsCatList, { pid: 0, type: 0 })
    if (top?.length) {
      const browseAll = { id: BROWSE_ALL, name: '分类', img: settings().outside.RURAL_CATEGORIES_IMG_URL }
      tiles.value = [
        ...top.slice(0, 4).map(({ id, name, img }) => ({ id: String(id), name, img })),
        browseAll,
      ]
      cache.set(levelKey(1), top)
      cache.set(INDEX, tiles.value)
      const all = await fetchRows(goodsCatList, { pid: 0, type: 1 })
      if (all?.length)
        for (const level of [2, 3])
          cache.set(
            levelKey(level),
            all.filter((one) => Number(one.level) === level),
          )
    }
    tiles.value ??= []
  }

  return { tiles, initTypeData }
}

const travelKind = ({ guid, typename, typeimg }: TravelType): Kind => ({
  id: guid,
  name: typename,
  img: typeimg,
})
const labourKind = ({ cat_id, name, image }: LabourType): Kind => ({ id: String(cat_id), name, img: image })

export const cachedTravelTypes = () => cached<TravelType>(TRAVEL_TYPES)?.map(travelKind)
export const cachedLabourTypes = () => cached<LabourType>(LABOUR_TYPES)?.map(labourKind)

function useTypes<Row>(
  key: string,
  kindOf: (row: Row) => Kind,
  fetchTypes: () => Promise<Row[] | undefined>,
) {
  const tiles = ref(cached<Row>(key)?.map(kindOf))
  async function initTypeData() {
    const rows = await fetchTypes()
    if (rows?.length) cache.set(key, rows)
    tiles.value = rows?.length ? rows.map(kindOf) : (tiles.value ?? [])
  }
  return { tiles, initTypeData }
}

export type Kinds = ReturnType<typeof useTypes>

export function useTravelTypes() {
  const { fetchRows } = useRuralRequests()
  const { dsTravelTypeList } = useRuralEndpoints()
  return useTypes(TRAVEL_TYPES, travelKind, () => fetchRows(dsTravelTypeList, { pageSize: 6 }))
}

export function useLabourTypes() {
  const { fetchRows } = useRuralRequests()
  const { labourCategoryListUrl } = useRuralEndpoints()
  return useTypes(LABOUR_TYPES, labourKind, () => fetchRows(labourCategoryListUrl))
}
