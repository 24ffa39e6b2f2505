/*
 * Tests a place picker from the form that opens it to the place that the form receives, with real
 * windows and a fake phone position and map service. `pickerWith` registers three small pages,
 * opens the form and waits until the list has chosen a place. It returns the list, the requested
 * addresses and `confirm`, which taps the button in the header. The windows' stack and the pages
 * are shared by the tests, so each run clears the stack at its end.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { setPages } from '@/runtime/pages'
import { phone } from '@/runtime/phone'
import { setSettings } from '@/runtime/settings'
import { stack, topWindow } from '@/runtime/tree'
import PhoneScreen from '@/runtime/view/PhoneScreen.vue'
import { closeNode, openWindow } from '@/runtime/windows'
import PickerWindow from './PickerWindow.vue'
import { PLACE_PICKER } from './constants'
import { type PlaceList, useAnswer, usePlaceList } from './picker'
import type { PickedLocation } from './records'
import { usePlacePicker } from './windows'

const WAIT = { timeout: 4000 }
const NO_REGION = { province: '', city: '', district: '', adcode: '', cityCode: '' }
const SCHOOL = { name: '小学', address: '学府街6号', location: '116.41,39.91' }
const REGION = { pname: '甲省', cityname: '乙市', adname: '丙县', adcode: '360821', citycode: '0799' }
/**
 * The empty list in `city` stands for a missing text, as the map service sends it.
 */
const PARK = {
  formatted_address: '甲省乙市滨江街',
  addressComponent: { province: '甲省', city: [], district: '丙县', adcode: '360821' },
  aois: [{ name: '公园', location: '116.42,39.92' }],
}

/**
 * A page that only runs `setup` and draws nothing, for windows whose composables matter and not
 * their looks.
 */
const page = (setup: () => unknown) =>
  defineComponent(() => {
    setup()
    return () => null
  })

/** A form that has opened the picker, whose list shows the one place that the map service knows. */
async function pickerWith(poi: object) {
  const picked: PickedLocation[] = []
  const asked: URL[] = []
  // Assigned when the inner page of the picker is set up, hence undefined at first.
  let places: PlaceList | undefined
  setSettings({ map: { service: 'https://map.example', key: 'key', datum: 'GCJ-02' } })
  vi.spyOn(phone, 'position').mockResolvedValue({ ok: true, longitude: 116.404, latitude: 39.915 })
  // One reply serves all requests: the list reads `pois` from it and the address lookup
  // `regeocode`.
  vi.stubGlobal('fetch', (address: string) => {
    asked.push(new URL(address))
    return Response.json({ status: '1', count: '1', pois: [poi], regeocode: PARK })
  })
  const pages = {
    form: page(() => usePlacePicker((place) => picked.push(place))()),
    'party/location/location_main': defineComponent(
      ({ resource }: { resource: string }) =>
        () =>
          h(PickerWindow, { page: 'location_sub_3', resource }),
      { props: { resource: { type: String, required: true } } },
    ),
    'party/location/location_sub_3': page(() => useAnswer((places = usePlaceList(PLACE_PICKER)))),
  }
  // `setPages` expects loaders by file path, so `form` becomes `./pages/form.vue` with a function
  // that delivers the component.
  const files = Object.entries(pages).map(([path, view]) => [
    `./pages/${path}.vue`,
    async () => ({ default: view }),
  ])
  setPages(Object.fromEntries(files))
  const screen = document.createElement('div')
  const app = createApp(PhoneScreen)
  app.mount(screen)
  onTestFinished(() => {
    stack.forEach(closeNode)
    stack.length = 0
    app.unmount()
    vi.unstubAllGlobals()
  })
  openWindow('form', {}, { still: true })
  await vi.waitUntil(() => places?.chosen, WAIT)

  async function confirm() {
    // The button is found by its text, because it belongs to the window around the page and not to
    // the list.
    const sure = [...screen.querySelectorAll('button')].find(({ textContent }) =>
      textContent.includes('确定'),
    )!
    // A new window ignores taps for a moment.
    await vi.waitUntil(() => (sure.click(), topWindow()?.page === 'form'), WAIT)
    // The tap is repeated until the form is on top again. The tests compare the whole list of
    // picked places, so they would also notice a place that was delivered twice.
    return picked
  }
  return { places: places!, asked, confirm }
}

// In the second case the latitude 0 reaches the form as an empty text, just like the missing
// address and region, while the longitude stays a number.
it.each([
  [
    'all that is known of a place',
    { ...SCHOOL, ...REGION },
    {
      name: '小学',
      address: '学府街6号',
      lng: 116.41,
      lat: 39.91,
      province: '甲省',
      city: '乙市',
      district: '丙县',
      adcode: '360821',
      cityCode: '0799',
    },
  ],
  [
    'empty texts for what is missing or zero',
    { name: '小学', address: [], location: '116.41,0' },
    { name: '小学', address: '', lng: 116.41, lat: '', ...NO_REGION },
  ],
])('gives the form %s', async (_what, poi, place) => {
  const { confirm } = await pickerWith(poi)
  expect(await confirm()).toEqual([place])
})

it('looks around the converted position, and gives a tapped area with address and region of the point', async () => {
  const { places, asked, confirm } = await pickerWith({ ...SCHOOL, ...REGION })
  // The phone reports 116.404, 39.915. The first request must carry the converted position with
  // six decimals.
  expect(asked[0]?.searchParams.get('location')).toBe('116.410244,39.916404')
  // The point lies beside the park's own location, 116.42, 39.92. The result must have the park's
  // name and coordinates, but the address and region of the point.
  places.moveTo({ lng: 116.421, lat: 39.921 })
  await vi.waitUntil(() => places.chosen, WAIT)
  expect(await confirm()).toEqual([
    {
      name: '公园',
      address: '甲省乙市滨江街',
      lng: 116.42,
      lat: 39.92,
      ...NO_REGION,
      province: '甲省',
      district: '丙县',
      adcode: '360821',
    },
  ])
})
