import { ref } from 'vue'
import { type Load, usePagedList } from '@/components/pagedList'
import { type Kinds, hasCategories, useCategories } from './kinds'
import type { Listing } from './listings'

export interface Advert {
  picture: string
  caption?: string
  open?: () => unknown
}

interface HomeRules {
  /** Undefined when they can't be loaded. */
  adverts: () => Promise<Advert[] | undefined>
  newest: Load<Listing>
}

/** Adverts, tiles and newest posts of a market. `round` loads all three, in the market's own order. */
function useHome(
  { adverts: fetchAdverts, newest }: HomeRules,
  { tiles }: Kinds,
  round: (opening: boolean, initAdvData: () => Promise<void>) => ReturnType<Load<Listing>>,
) {
  const adverts = ref<Advert[]>()
  const initAdvData = async () => void (adverts.value = (await fetchAdverts()) ?? adverts.value ?? [])
  let rounds = 0

  const list = usePagedList((index) => (index === 1 ? round(rounds++ === 0, initAdvData) : newest(index)))
  return { adverts, tiles, list }
}

export type MarketHome = ReturnType<typeof useHome>

/**
 * For village products, and supply and demand. Loads the categories on every visit, and once more if there are
 * still none.
 */
export function useGoodsHome(rules: HomeRules) {
  const categories = useCategories()
  return useHome(rules, categories, async (opening, initAdvData) => {
    if (opening) await categories.initTypeData()
    await initAdvData()
    if (!opening || !hasCategories()) await categories.initTypeData()
    return rules.newest(1)
  })
}

/** For travel and labour. The cached types are used until the user pulls the home down. */
export function useTypesHome(types: Kinds, rules: HomeRules) {
  return useHome(rules, types, async (opening, initAdvData) => {
    if (!opening || !types.tiles.value) await types.initTypeData()
    const page = await rules.newest(1)
    void initAdvData()
    return page
  })
}
