/*
 * Asks the map service for places, addresses and districts and turns its loosely typed replies
 * into records with plain texts and numbers. The requests all pass through `ask`, which adds the
 * key and makes a text for the user out of a failure or a refusal. `search` adds paging for the
 * two place lists. `locate` asks the phone instead and converts the position, so that its result
 * can be given straight to `addressAt` or `placesNear`.
 */
import { markRaw } from 'vue'
import { REFUSED, failureText } from '@/core/messages'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import { type PositionAnswer, phone } from '@/runtime/phone'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { textOf } from './addresses'
import { pointText, readPoint, toGcj02 } from './coordinates'
import { type MapReply, type PlacesReply, mapEndpoints } from './endpoints'
import type { Point } from './point'
import type { Place, Poi, Region } from './records'

/** What was asked for, or a text for the user. */
export type MapAnswer<Found> = ({ ok: true } & Found) | { ok: false; text: string }

export interface PlacesPage {
  places: Place[]
  more: boolean
}

export interface PointAddress extends Region {
  address: string
  /** The park, school or estate that the point lies in. */
  area?: Place
}

const RADIUS = 1000
const PAGE_SIZE = 20

/**
 * Takes a missing or malformed list as empty and drops empty entries, so that callers can read the
 * fields of each row.
 */
const listed = <Row>(rows?: Row[]) => (Array.isArray(rows) ? rows.filter(Boolean) : [])

const regionOf = (poi: Poi): Region => ({
  province: textOf(poi.pname),
  city: textOf(poi.cityname),
  district: textOf(poi.adname),
  adcode: textOf(poi.adcode),
  cityCode: textOf(poi.citycode),
})

/**
 * Undefined without a readable location, since a place that can't be put on the map is of no use.
 * "116.41,39.91" becomes `lng` 116.41 and `lat` 39.91.
 */
function placeOf(poi: Poi): Place | undefined {
  const point = readPoint(textOf(poi.location))
  // A place never changes, so nothing needs to watch its fields.
  return (
    point && markRaw({ name: textOf(poi.name), address: textOf(poi.address), ...point, ...regionOf(poi) })
  )
}

export function useMapService() {
  const win = useWindow()
  const { map, sandbox } = settings()
  const { PLACES_AROUND_API, PLACES_NAMED_API, ADDRESS_API, DISTRICTS_API } = mapEndpoints()

  async function ask<Reply extends MapReply>(
    address: Address<Reply>,
    fields: Fields,
  ): Promise<MapAnswer<{ reply: Reply }>> {
    const answer = await win.request(address, { query: { key: map.key, ...fields } })
    if (!answer.ok) return { ok: false, text: failureText() }
    // The status may come as a number or a text, so it is converted before the comparison.
    if (Number(answer.body.status) !== 1) return { ok: false, text: textOf(answer.body.info) || REFUSED }
    return { ok: true, reply: answer.body }
  }

  async function search(
    address: Address<PlacesReply>,
    fields: Fields,
    page: number,
  ): Promise<MapAnswer<PlacesPage>> {
    const answer = await ask(address, { ...fields, offset: PAGE_SIZE, page })
    if (!answer.ok) return answer
    const { pois, count } = answer.reply
    // An empty array makes `flatMap` leave out a place without a location. A page can therefore
    // hold fewer than 20 places although more follow.
    const places = listed(pois).flatMap((poi) => placeOf(poi) ?? [])
    // Counts what was asked for, not what was kept. With a count of 45, page 2 gives 40 < 45 and
    // there is more; page 3 gives 60 and ends the list. A missing count becomes NaN, which also
    // ends it.
    return { ok: true, places, more: page * PAGE_SIZE < Number(count) }
  }

  return {
    /** The phone's position, in the coordinate system of the map. */
    async locate(timeout = 20_000): Promise<({ ok: true } & Point) | Extract<PositionAnswer, { ok: false }>> {
      const found = await win.whileOpen(phone.position(timeout, true))
      // A developer's computer may have no way to find it.
      if (!found.ok) return sandbox && found.reason !== 'denied' ? { ok: true, ...map.centre } : found
      // Only a position from the phone is converted. The centre from the settings, returned above,
      // is used as it stands.
      const point = { lng: found.longitude, lat: found.latitude }
      return { ok: true, ...(map.datum === 'GCJ-02' ? toGcj02(point) : point) }
    },

    async addressAt(point: Point): Promise<MapAnswer<PointAddress>> {
      const answer = await ask(ADDRESS_API, { location: pointText(point), radius: RADIUS, extensions: 'all' })
      if (!answer.ok) return answer
      const { formatted_address, addressComponent, aois } = answer.reply.regeocode ?? {}
      const address = textOf(formatted_address)
      if (!address) return { ok: false, text: '无数据,请稍后重试!' }
      const { province, city, district, adcode, citycode } = addressComponent ?? {}
      // Renames the address fields to those of a `Poi`, so that `regionOf` and `placeOf` can read
      // them with the same handling of missing texts.
      const region = { pname: province, cityname: city, adname: district, adcode, citycode }
      // Only the first area is used. It has no address or region of its own here, so it gets those
      // of the point, but keeps its own location.
      const [area] = listed(aois)
      return {
        ok: true,
        address,
        ...regionOf(region),
        area: area && placeOf({ ...region, name: area.name, address, location: area.location }),
      }
    },

    /** `filter` holds the service's own fields, such as `types`. */
    placesNear: (centre: Point, page: number, filter: Fields = {}) =>
      search(PLACES_AROUND_API, { location: pointText(centre), radius: RADIUS, ...filter }, page),

    placesNamed: (keywords: string, page: number, filter: Fields = {}) =>
      search(PLACES_NAMED_API, { keywords, ...filter }, page),

    /** What lies in the district with that name or code, or in the country, `depth` levels down. None when it fails. */
    async districts(within = '', depth = 3) {
      const answer = await ask(DISTRICTS_API, { keywords: within, subdistrict: depth })
      const found = answer.ok ? listed(answer.reply.districts) : []
      // A name can match several districts. The first one that has districts below it is taken,
      // and those are returned without the match itself.
      return listed(found.find(({ districts }) => districts?.length)?.districts)
    },
  }
}
