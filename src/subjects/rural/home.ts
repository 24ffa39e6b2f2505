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
  /** Nothing when they can't be had. */
  adverts: () => Promise<Advert[] | undefined>
  newest: Load<Listing>
  /** How the home hears that its newest posts have changed. */
  home?: Home
}

/** Adverts, tiles and newest posts. `round` asks for all three in the market's order, on opening and on a pull. */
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

/** Village products and supply and demand: each visit renews the categories, and tries twice while there are none. */
export function useGoodsHome(rules: HomeRules) {
  const categories = useCategories()
  return useHome(rules, categories, async (opening, initAdvData) => {
    if (opening) await categories.initTypeData()
    await initAdvData()
    if (!opening || !hasCategories()) await categories.initTypeData()
    return rules.newest(1)
  })
}

/** Travel and labour: cached types serve until the home is pulled down. */
export function useTypesHome(types: Kinds, rules: HomeRules) {
  return useHome(rules, types, async (opening, initAdvData) => {
    if (!opening || !types.tiles.value) await types.initTypeData()
    const page = await rules.newest(1)
    void initAdvData()
    return page
  })
}
