/*
 * Lists the rooms of one district page by page and picks the user's own room out of the same
 * replies. `area` starts as the home district; `show` replaces it and restarts the list, whose
 * requests read it anew. A new area comes either from the `refreshList` event or from the picker
 * that `chooseZone` opens.
 */
import { ref } from 'vue'
import { pageOf, usePagedList } from '@/components/pagedList'
import { failureText } from '@/core/messages'
import { entityOf, succeeded } from '@/core/replies'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { useMapService } from '@/subjects/places/mapService'
import type { District } from '@/subjects/places/records'
import { areaCodes, areaColumns } from './areas'
import { chooseZone, refreshList, sure } from './events'
import type { WorkRoom } from './records'
import { PageSize, useRoomRequests } from './requests'

/**
 * The rooms of one district, and the user's own room wherever it is. With `waits` nothing loads until the host has
 * told the district.
 */
export function useDirectory(waits: boolean) {
  const win = useWindow()
  const map = useMapService()
  const { api, openToken, getWrapped } = useRoomRequests()
  let area = settings().HOME_DISTRICT
  let provinces: District[] = []
  /** Null once it is known that the user has none. */
  const ownRoom = ref<WorkRoom | null>()

  const list = usePagedList(
    async (PageIndex) => {
      const answer = await getWrapped(api.workroomList, {
        Token: openToken,
        Longitude: '',
        Latitude: '',
        AdCode: area.adcode,
        CityCode: '',
        City: area.city,
        DistrictName: area.district,
        Province: area.province,
        PageSize,
        PageIndex,
      })
      if (!answer.ok) return answer
      const own = entityOf(answer.body)
      // A successful reply settles the matter, with null for no room. After a failed one a room
      // already known is kept, and only an undecided value becomes null.
      if (succeeded(answer.body)) ownRoom.value = own?.Guid ? own : null
      else ownRoom.value ??= null
      return pageOf(answer, PageSize)
    },
    { waits },
  )

  function show(next: typeof area) {
    area = next
    void list.restart()
  }

  async function choose() {
    // The districts are loaded on first use and kept. If none came, the next choice asks again.
    if (!provinces.length) {
      win.wait()
      provinces = await map.districts()
      win.doneWaiting()
    }
    if (!provinces.length) return win.toast(failureText())
    // Closing the picker gives an empty array, so all three parts are undefined and the area
    // stays.
    const [province, city, district] =
      (await win.pickColumns(areaColumns(provinces), areaCodes(provinces, area), '', ['省', '市', '区县'])) ??
      []
    if (!province || !city || !district) return
    show({
      province: province.text,
      city: city.text,
      district: district.text,
      adcode: String(district.value),
    })
    // Only a choice made here is reported to the host; an area that arrives through `refreshList`
    // is shown without this event.
    win.fireHost(sure, area)
  }

  win.on(refreshList, show)
  win.on(chooseZone, choose)

  return { list, ownRoom }
}
