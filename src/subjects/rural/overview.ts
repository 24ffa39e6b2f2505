/*
 * Loads the overview page through one paged list, whose loader fetches slides, products and
 * recommendations in turn. Only the recommendations become the list's rows; slides and products go
 * to refs of their own, where a failed fetch leaves what was shown before. The first round also
 * starts filling the category cache when a level is missing.
 */
import { ref } from 'vue'
import { usePagedList } from '@/components/pagedList'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import type { Advert } from './home'
import { hasCategories, useCategories } from './kinds'
import { type Listing, useListings } from './listings'
import type { RuralRecommendation } from './records'
import { SHORT_TIMEOUT, useRuralRequests } from './requests'
import { openProduct, openTravel, openWorker } from './windows'

/** The page before the four markets: adverts, the newest products, and what the cloud recommends. */
export function useOverview() {
  const win = useWindow()
  const { fetchRows, fetchPage } = useRuralRequests()
  const { advPhoneListUrl, ovoProductListUrl, recommendListUrl } = useRuralEndpoints()
  const { product } = useListings()
  const { initTypeData } = useCategories()

  const adverts = ref<Advert[]>()
  const newest = ref<Listing[]>([])
  let opening = true

  function recommended({ type, guid, pname, img, locaname }: RuralRecommendation): Listing {
    const open = type === 'ycyp' ? openProduct : type === 'xcly' ? openTravel : openWorker
    return { id: guid, name: pname, picture: img, place: locaname, open: () => open(win, guid, pname) }
  }

  const list = usePagedList(
    async () => {
      const slides = await fetchRows(advPhoneListUrl, {}, SHORT_TIMEOUT)
      // Of five slides three are kept. A failed first fetch gives an empty list, which differs
      // from the undefined of a page still loading.
      adverts.value = slides?.slice(0, 3).map(({ atturl }) => ({ picture: atturl })) ?? adverts.value ?? []
      const four = { regionCode: '', pageSize: '4', pageIndex: '1', keyWord: '' }
      const products = await fetchRows(ovoProductListUrl, four, SHORT_TIMEOUT)
      if (products?.length) newest.value = products.map(product)
      const page = await fetchPage(recommendListUrl, {}, recommended, { timeout: SHORT_TIMEOUT })
      // Not awaited, so the recommendations don't wait for it; `initTypeData` writes the cache
      // that the pickers read.
      if (opening && !hasCategories()) void initTypeData()
      opening = false
      return page
    },
    { single: true },
  )

  return { adverts, newest, list }
}
