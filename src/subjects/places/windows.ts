import { type PageWindow, useWindow } from '@/runtime/window'
import { getLocation } from './events'
import type { PickedLocation } from './records'

/** Returns the function that opens the picker. `picked` is called when the user has confirmed a place. */
export function usePlacePicker(
  picked: (place: PickedLocation) => void,
  picker: 'location_main' | 'location_main_workroom' = 'location_main',
) {
  const win = useWindow()
  win.on(getLocation, picked)
  return () => win.open(`party/location/${picker}`, { resource: win.id })
}

/** Shows a stored place on the map. */
export function showPlace(
  win: PageWindow,
  { lat, lon, name }: { lat: string | number; lon: string | number; name?: string },
) {
  win.open('party/location/location_detail', { lat: String(lat), lon: String(lon), name })
}
