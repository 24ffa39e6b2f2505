import { ref } from 'vue'
import { type Load, usePagedList } from '@/components/pagedList'
import { useWindow } from '@/runtime/window'
import type { Home } from './events'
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
  /** The window and event by which the home is told that its newest posts have changed. */
  home?: Home
}

/** Adverts, tiles and newest posts of a market. `round` loads all three, in the market's own order. */
function useHome(
  { adverts: fetchAdverts, newest, home }: HomeRules,
  { tiles }: Kinds,
  round: (opening: boolean, initAdvData: () => Promise<void>) => ReturnType<Load<Listing>>,
) {
  const adverts = ref<Advert[]>()
  const initAdvData = async () => void (adverts.value = (await fetchAdverts()) ?? adverts.value ?? [])
  let rounds = 0
  let onlyPosts = false

  const list = usePagedList((index) => {
    const whole = index === 1 && !onlyPosts
    onlyPosts = false
    return whole ? round(rounds++ === 0, initAdvData) : newest(index)
  })
  if (home)
    useWindow().on(home.event, () => {
      onlyPosts = true
      void list.refresh()
    })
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
