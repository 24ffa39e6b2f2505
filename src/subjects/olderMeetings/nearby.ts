/*
 * Lists the places around the phone page by page and keeps track of the chosen one. Each load
 * locates the phone, asks the map service for places within a radius of 1000 and turns the answer
 * into `NearbyPlace` rows. Failures become placeholder texts of the list.
 */
import { computed, shallowRef } from 'vue'
import { usePagedList } from '@/components/pagedList'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { textOf } from '@/subjects/places/addresses'
import { mapEndpoints } from '@/subjects/places/endpoints'
import { useMapService } from '@/subjects/places/mapService'
import type { Poi } from '@/subjects/places/records'
import { PLACE_TYPES } from './constants'
import type { NearbyPlace } from './events'

export const fullAddress = ({ pname, cityname, adname, address }: Poi) =>
  [pname, cityname, adname, address].map(textOf).join('')

function placeOf(poi: Poi): NearbyPlace {
  // Longitude comes first: `120.1,30.2` gives longitude 120.1 and latitude 30.2, as texts. An
  // empty location leaves both empty.
  const [longitude = '', latitude = ''] = textOf(poi.location).split(',')
  return { name: textOf(poi.name), address: textOf(poi.address), latitude, longitude, selPoiInfo: poi }
}

/** The places around the phone, without a map. The first is chosen until the user taps another. */
export function useNearbyPlaces() {
  const win = useWindow()
  const { locate } = useMapService()
  const tapped = shallowRef<NearbyPlace>()
  let loads = 0

  const list = usePagedList<NearbyPlace>(
    async (page) => {
      // True for the very first load only, even if that one fails; later loads leave out the sort
      // by weight.
      const opening = loads++ === 0
      const here = await locate()
      if (!here.ok) {
        const off = here.reason === 'denied'
        return { ok: false, placeholder: off ? '请先开启位置服务！' : '获取地址失败,请稍后再试！' }
      }
      const answer = await win.request(mapEndpoints().PLACES_AROUND_API, {
        timeout: 10_000,
        form: {
          key: settings().map.key,
          radius: 1000,
          ...(opening && { sortrule: 'weight' }),
          page,
          types: PLACE_TYPES,
          location: `${here.lng},${here.lat}`,
        },
      })
      const pois = answer.ok && answer.body.pois
      if (Array.isArray(pois)) return { rows: pois.map(placeOf) }
      return { ok: false, placeholder: opening ? '获取地址失败请稍后再试！' : '获取地址失败,请稍后再试！' }
    },
    { stays: true },
  )

  // Rows are compared as objects, so once the tapped place is no longer in the list, the first row
  // is chosen again, or `undefined` if there are none.
  return {
    list,
    tapped,
    chosen: computed(() => list.rows.find((row) => row === tapped.value) ?? list.rows[0]),
  }
}
