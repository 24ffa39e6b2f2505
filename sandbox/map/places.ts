/*
 * Answers the map service's searches for places, addresses and districts from the seed's town.
 * Each route is wrapped in `keyed`, which checks the key first. The place routes share `nearest`,
 * which sorts all places by their distance from the call's point; the searches filter that list
 * and cut a page from it.
 */
import type { Call, Routes } from '../frame/call'
import { settings } from '../frame/settings'
import { BLOCK, COUNTRY, REGION, SIDE, places, toDegrees, toPixels, type District } from '../seed/town'

/**
 * A wrong key gives a reply with status "0" rather than an error, and `answer` isn't run.
 */
const keyed = (answer: (call: Call) => object) => (call: Call) =>
  call.text('key') === settings.map.key
    ? { status: '1', info: 'OK', ...answer(call) }
    : { status: '0', info: '地图服务密钥无效' }

/**
 * All places, the nearest to the call's point first. The town repeats all over the map; a place is taken from its
 * nearest copy.
 */
function nearest(call: Call) {
  const [lng = NaN, lat = NaN] = call.text('location').split(',').map(parseFloat)
  // The sum is finite only if both numbers are, so a missing or unreadable half makes the search
  // start from the centre in the settings.
  const from = toPixels(Number.isFinite(lng + lat) ? { lng, lat } : settings.map.centre)
  return places
    .map((place) => {
      // Moves the place by whole towns towards the point. With the place at 0.1 and the point at
      // 0.9 of a side, round(0.8) = 1 moves it to 1.1, which is 0.2 away instead of 0.8.
      const x = place.x + Math.round((from.x - place.x) / SIDE) * SIDE
      const y = place.y + Math.round((from.y - place.y) / SIDE) * SIDE
      const point = toDegrees({ x, y })
      return {
        ...place,
        location: `${point.lng.toFixed(6)},${point.lat.toFixed(6)}`,
        distance: Math.hypot(x - from.x, y - from.y),
        inside: Math.max(Math.abs(x - from.x), Math.abs(y - from.y)) < BLOCK / 2 - 20,
      }
    })
    .sort((one, other) => one.distance - other.distance)
}

/**
 * `count` is the number of all places found, as text, not that of the page.
 */
function pageOf(call: Call, found: ReturnType<typeof nearest>) {
  const { province: pname, city: cityname, district: adname, adcode, citycode } = REGION
  return {
    count: String(found.length),
    pois: call
      .page(found, call.number('page', 1), call.number('offset', 20))
      .map(({ name, address, location }) => ({
        name,
        address,
        location,
        pname,
        cityname,
        adname,
        adcode,
        citycode,
      })),
  }
}

/**
 * The district itself comes first, then everything below it, at any depth.
 */
const withAllBelow = (one: District): District[] => [one, ...one.districts.flatMap(withAllBelow)]

/**
 * Returns copies, so that the seed's tree stays whole. Depth 1 keeps the direct districts but
 * empties their own lists; depth 0 keeps none.
 */
const cut = (one: District, depth: number): District => ({
  ...one,
  districts: depth > 0 ? one.districts.map((below) => cut(below, depth - 1)) : [],
})

export const routes: Routes = {
  '/v3/place/around': keyed((call) =>
    pageOf(
      call,
      nearest(call).filter(({ distance }) => distance <= call.number('radius', 1000)),
    ),
  ),
  '/v3/place/text': keyed((call) =>
    pageOf(
      call,
      nearest(call).filter(({ name, address }) => (name + address).includes(call.text('keywords'))),
    ),
  ),
  '/v3/geocode/regeo': keyed((call) => {
    // The list isn't filtered here, so its first entry exists as long as the town has places. An
    // area is reported only for a place with grounds, and only if the point lies within them.
    const { name, address, location, grounds, inside } = nearest(call)[0]!
    return {
      regeocode: {
        formatted_address: REGION.province + REGION.city + REGION.district + address,
        addressComponent: REGION,
        aois: grounds && inside ? [{ id: name, name, location }] : [],
      },
    }
  }),
  '/v3/config/district': keyed((call) => ({
    districts: withAllBelow(COUNTRY)
      .filter(({ name, adcode }) => [name, adcode].includes(call.text('keywords') || COUNTRY.name))
      .map((one) => cut(one, call.number('subdistrict', 1))),
  })),
}
