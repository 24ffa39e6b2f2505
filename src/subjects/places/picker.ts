/*
 * Feeds a map picker with pages of places and keeps one of them chosen. Each request goes through
 * `show`, which stores a closure in `firstPage` and restarts the list; the list then calls back
 * for page 1 and later for further pages. The identity of that closure also serves as a token: an
 * answer that arrives after the user has asked for something else must not move the page counters
 * or the map. A change of the chosen place moves marker and centre, and `useAnswer` finally sends
 * that place to the window that opened the picker.
 */
import { computed, onBeforeMount, reactive, ref, shallowRef, watch } from 'vue'
import type { FailedPage } from '@/components/failure'
import { type RowsPage, usePagedList } from '@/components/pagedList'
import { clearFocus } from '@/runtime/keyboard'
import { isIOS } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import type { PickerKind } from './constants'
import { getLocation, sure } from './events'
import { type PointAddress, useMapService } from './mapService'
import type { Point } from './point'
import type { Place, Region } from './records'

const NO_POSITION = '位置权限申请失败，请尝试在手机应用权限管理中打开权限'
const NO_POSITION_TITLE = '权限申请失败'
const NOT_FOUND = '查询不到该地址，请重新输入!'

type Page = Promise<RowsPage<Place> | FailedPage>

const failure = (text: string): FailedPage => ({ ok: false, placeholder: text, toast: text })

/** The places of a map page, one of them chosen: first those around the phone, then wherever the user looks. */
export function usePlaceList(kind: PickerKind) {
  const win = useWindow()
  const service = useMapService()
  const keywords = ref('')
  const position = shallowRef<Point>()
  const here = shallowRef<PointAddress>()
  const marker = shallowRef<Point>()
  const centre = shallowRef<Point>()
  const tapped = shallowRef<Place>()
  let nearbyCentre: Point | undefined
  /** A search by keywords keeps to the city of the places that were listed last. */
  let city: string | undefined
  let nearIndex = 1
  let cityIndex = 1
  /** Loads the first page of what the user asked for last. */
  let firstPage: () => Page = aroundPhone

  // Further pages depend on the search box alone, even if the user has changed it since the first page.
  const list = usePagedList<Place>(
    (index) => {
      if (index === 1) return firstPage()
      const typed = keywords.value.trim()
      return typed ? searchByKeywords(typed, cityIndex + 1) : searchNearBy(nearbyCentre, nearIndex + 1)
    },
    { waits: true, stays: true },
  )

  // A tapped place that isn't among the rows any more gives way to the first row, so a new list
  // chooses its top entry by itself.
  const chosen = computed(() => list.rows.find((row) => row === tapped.value) ?? list.rows[0])
  watch(chosen, (place) => place && goTo(place))
  onBeforeMount(list.refresh)

  function goTo({ lng, lat }: Point) {
    marker.value = centre.value = { lng, lat }
  }

  // `firstPage` and the counters are set before the restart, because the list asks for page 1
  // through them.
  function show(first: () => Page) {
    clearFocus()
    firstPage = first
    nearIndex = cityIndex = 1
    void list.restart()
  }

  async function searchNearBy(point: Point | undefined, page: number, leading?: Place): Page {
    // Without a centre there is nothing to ask for, so the list ends empty without a request.
    if (!point) return { rows: [], ends: true }
    const asked = firstPage
    const answer = await service.placesNear(point, page, kind.filter)
    if (!answer.ok) return failure(answer.text)
    if (asked === firstPage) [nearIndex, cityIndex] = [page, 1]
    // An empty page or an empty city code keeps the former city for the next search by keywords.
    city = answer.places[0]?.cityCode || city
    // The leading place is put on top, so a neighbour of the same name is dropped to avoid showing
    // it twice.
    const others = answer.places.filter(({ name }) => name !== leading?.name)
    return { rows: leading ? [leading, ...others] : others, ends: !answer.more }
  }

  async function searchByKeywords(typed: string, page: number): Page {
    const asked = firstPage
    const answer = await service.placesNamed(typed, page, { ...kind.filter, city })
    const found = answer.ok && answer.places.length > 0
    if (asked === firstPage) {
      // After page 3 of a search the counters are 3 and 1, and the next page by keywords is 4.
      if (found) [cityIndex, nearIndex] = [page, 1]
      else keywords.value = ''
    }
    return found
      ? { rows: answer.places, ends: !answer.more }
      : { rows: [], ends: true, placeholder: NOT_FOUND }
  }

  async function aroundPhone(): Page {
    const asked = firstPage
    const found = await service.locate(kind.timeout)
    if (!found.ok) {
      // If the user has searched elsewhere meanwhile, the position isn't needed.
      if (asked === firstPage) void withoutPosition()
      return { ok: false, placeholder: NO_POSITION }
    }
    position.value = found
    // The phone's position is recorded in any case, but it becomes the centre only if the user
    // hasn't moved on while it was sought.
    if (asked === firstPage) nearbyCentre = centre.value = found
    if (kind.tellsAddress) {
      const address = await service.addressAt(found)
      if (!address.ok) return failure(address.text)
      here.value = address
    }
    return searchNearBy(found, 1)
  }

  // Leaves the picker once the message is closed, except where iOS shows a confirmation and the
  // user declines it.
  async function withoutPosition() {
    if (kind.tellsAddress && isIOS()) {
      if (!(await win.confirm(NO_POSITION, NO_POSITION_TITLE, '确认'))) return
    } else await win.alert(NO_POSITION, NO_POSITION_TITLE)
    win.leave()
  }

  // The area at the point leads the list and is thereby chosen until the user taps another row.
  async function around(point: Point): Page {
    const address = await service.addressAt(point)
    return address.ok ? searchNearBy(point, 1, address.area) : failure(address.text)
  }

  return reactive({
    kind,
    list,
    keywords,
    chosen,
    marker,
    centre,
    position,
    here,
    choose(place: Place) {
      // `goTo` is called here as well as by the watcher, which stays silent if the tapped row was
      // already the chosen one.
      clearFocus()
      tapped.value = place
      goTo(place)
    },
    type: (text: string) => (keywords.value = text),
    moveMarker: (point: Point) => (marker.value = point),
    moveTo(point: Point) {
      nearbyCentre = marker.value = point
      show(() => around(point))
    },
    search() {
      const typed = keywords.value.trim()
      if (typed) show(() => searchByKeywords(typed, 1))
    },
    // The arrow function gives every call a new identity, so that a repeated request counts as a
    // new one.
    locate: () => show(() => aroundPhone()),
  })
}

export type PlaceList = ReturnType<typeof usePlaceList>

/** On the event "sure", sends the chosen place to the window that asked, and closes the picker. */
export function useAnswer(places: PlaceList, regionAt?: (place: Place) => Promise<Region | undefined>) {
  const win = useWindow()
  win.on(sure, async ({ resource }) => {
    const place = places.chosen
    if (!place) return
    const { name, address, lat, lng } = place
    // The region looked up replaces the place's own; without a lookup, or if it yields nothing,
    // the place's fields are used.
    const { province, city, district, adcode, cityCode } = (await regionAt?.(place)) ?? place
    const region = { province, city, district, adcode, cityCode }
    win.fire(resource, getLocation, { name, address, lat: lat || '', lng: lng || '', ...region })
    win.leave()
  })
}
