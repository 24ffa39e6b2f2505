import { computed, reactive } from 'vue'
import type { Checks } from '@/components/action'
import { isUnfit } from '@/core/checks'
import { withoutBlanks } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { streetOf } from '@/subjects/places/addresses'
import { usePlacePicker } from '@/subjects/places/windows'
import type { WorkRoom } from './records'

export const textCheck = (text: string, name: string): Checks[number] => [
  isUnfit(text),
  `${name}不能为空或包含特殊符号`,
]

export type RoomForm = ReturnType<typeof useRoomForm>

/** Name and place of a new room, or of the `stored` one. */
export function useRoomForm(stored?: WorkRoom) {
  const win = useWindow()
  const room = reactive({
    RoomName: stored?.RoomName ?? '',
    Province: stored?.Province ?? '',
    City: stored?.City ?? '',
    District: stored?.District ?? '',
    Address: stored?.Address ?? '',
    // Empty unless the user chooses a new place. The service then keeps the stored position.
    Longitude: '' as number | '',
    Latitude: '' as number | '',
    AdCode: stored?.Adcode ?? '',
    placed: !!stored,
  })

  const locationService = usePlacePicker(
    (place) =>
      Object.assign(room, {
        // The map may not know a place's region. The former one stays then: without a region the room would not be
        // listed.
        ...(place.province && {
          Province: place.province,
          City: place.city,
          District: place.district,
          AdCode: place.adcode,
        }),
        Address: streetOf(place),
        Longitude: place.lng,
        Latitude: place.lat,
        placed: true,
      }),
    stored ? 'location_main' : 'location_main_workroom',
  )

  return reactive({
    room,
    region: computed(() => [room.Province, room.City, room.District].join(' ').trim()),
    locationService,
    checks: (): Checks => [textCheck(room.RoomName, '工作室名称'), textCheck(room.Address, '工作室地址')],
    /** The name and address for requests; `position` returns where that is on the map. */
    names: () => ({
      RoomName: withoutBlanks(room.RoomName),
      Province: room.Province,
      City: room.City,
      District: room.District,
      Address: withoutBlanks(room.Address),
    }),
    position: () => ({
      Longitude: room.Longitude,
      Latitude: room.Latitude,
      AdCode: room.AdCode,
      CityCode: stored?.CityCode ?? '',
      DistrictName: room.District,
    }),
    saved: (text: string) => win.closeWithAlert(text),
  })
}
