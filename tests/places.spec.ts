/*
 * Tests the map pickers against the sandbox's town: choosing a place, loading the map's tiles, and
 * signing in to a notice at the chosen place. The checks read the checked radio button of the
 * list, which has to follow the map, and the requests that reached the sandbox. Map gestures are
 * measured from the middle, so the helpers first wait until the map stands still. The tests in the
 * group have a position and the permission to use it; the last one runs without them.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { expect, test } from './journey'
import { MEMBER } from './people'
import { IN_TOWN } from './phone'
import { answer, button, drag, shown, tap, toasted } from './screen'
import { sent } from './services'

const AT_THE_PHONE = '临江村党群服务中心'

const chosen = (page: Page) => page.getByRole('radio', { checked: true })
const map = (page: Page) => page.getByRole('application', { name: '地图' })

/** Waits until the map has glided to its marker. */
async function markerInTheMiddle(page: Page) {
  const off = async () => {
    const [pin, area] = [(await page.locator('.map-pin').boundingBox())!, (await map(page).boundingBox())!]
    // Distance in pixels from the map's middle to the point 22 right of and 43 below the corner of
    // the marker's box. In a map of 400 by 400 at the origin, a marker at 178, 157 gives 0.
    return Math.hypot(pin.x + 22 - area.x - area.width / 2, pin.y + 43 - area.y - area.height / 2)
  }
  await expect(page.locator('.leaflet-pan-anim')).toHaveCount(0)
  await expect.poll(off).toBeLessThan(2)
}

/**
 * `right` counts from the middle, so a negative value taps to the left: -180 in a map 400 wide
 * taps at x = 20.
 */
async function tapMap(page: Page, right: number) {
  await markerInTheMiddle(page)
  const { width, height } = (await map(page).boundingBox())!
  await map(page).click({ position: { x: width / 2 + right, y: height / 2 } })
}

test.describe('in town', () => {
  test.use(IN_TOWN)

  test('the picker follows a tap, a drag, a search and the position', async ({ page, openPage, sandbox }) => {
    await openPage('party/location/location_main')
    await expect(chosen(page)).toContainText(AT_THE_PHONE)
    await expect(map(page).locator('.leaflet-tile-loaded').first()).toBeVisible()

    await tapMap(page, -180)
    await expect(chosen(page)).toContainText('青石镇人民政府云江省安澜市清河县青石镇红旗街42号')
    await expect(page.getByRole('radio', { name: '青石镇人民政府' })).toHaveCount(1)

    await markerInTheMiddle(page)
    // Not from the middle: that would drag the marker.
    await map(page).dragTo(map(page), {
      sourcePosition: { x: 80, y: 40 },
      targetPosition: { x: 330, y: 40 },
      steps: 8,
    })
    await expect(chosen(page)).toContainText('邮政支局')
    await page.getByRole('radio').last().scrollIntoViewIfNeeded()
    await expect.poll(() => page.getByRole('radio').count()).toBeGreaterThan(20)
    await expect(chosen(page)).toContainText('邮政支局')
    // Scrolling to the end has to ask for the second page of the same search. The two latest
    // requests may therefore differ in `page` alone.
    const [first, second] = (await sent(sandbox, 'place/around')).slice(-2)
    expect(second).toEqual({ ...first, page: '2' })

    const box = page.getByPlaceholder('输入搜索关键字')
    await box.fill('纪念馆')
    await tap(page, '搜索')
    await expect(page.getByRole('radio')).toHaveText([/革命纪念馆/])
    await box.fill('没有这个地方')
    await tap(page, '搜索')
    await expect(page.getByText('查询不到该地址，请重新输入!')).toBeVisible()
    await expect(box).toHaveValue('')
    await expect(button(page, '搜索')).toHaveCount(0)
    await tap(page, '确定')

    await tap(page, '定位')
    await expect(chosen(page)).toContainText(AT_THE_PHONE)
  })

  test('parts of the map that got lost come back', async ({ page, openPage, advance }) => {
    const lost = new Set<string>()
    await page.route('**/map/tiles/**', (route) => {
      const address = route.request().url()
      // The first request for each tile is aborted and noted, and a repeated one goes through.
      if (lost.has(address)) return route.continue()
      lost.add(address)
      return route.abort()
    })
    await openPage('party/location/location_main')
    await expect(chosen(page)).toContainText(AT_THE_PHONE)
    const parts = map(page).locator('.leaflet-tile')
    // While no tile has been asked for, `lost.size` yields 0, which isn't `true`, so an empty map
    // can't pass as 0 equal to 0.
    await expect.poll(async () => lost.size && lost.size === (await parts.count())).toBe(true)
    await advance(3000)
    await expect(map(page).locator('.leaflet-tile-loaded')).toHaveCount(lost.size)
  })

  test('in the picker of work rooms only the marker moves the list', async ({ page, openPage, sandbox }) => {
    await openPage('party/location/location_main_workroom')
    await expect(chosen(page)).toContainText(AT_THE_PHONE)
    await tapMap(page, -180)
    await drag(page.locator('.map-pin'), { x: 170 })
    await expect(chosen(page)).toContainText('农村信用社')
    // A second request would mean that the tap had looked up an address too.
    expect(await sandbox.requests('geocode/regeo')).toHaveLength(1)
  })

  test('a member signs in to a notice at the chosen place', async ({ page, openAs, openPage, sandbox }) => {
    await openAs(MEMBER, 'party/location/location_meeting_singin_main')
    await expect(page.getByText('[当前]云江省安澜市清河县青石镇红旗街54号')).toBeVisible()
    await tap(page, '确定')
    await toasted(page, '获取位置失败，请稍后再试！')

    const NoticeGuid = guid('meeting 101 8')
    await openPage('party/location/location_meeting_singin_main', { info: `SHYKQRCODEPR*&${NoticeGuid}` })
    const hall = page.getByRole('radio', { name: '临江村文化礼堂' })
    await hall.click()
    // The list is pulled down from its very top. The sign-in afterwards must still send the hall
    // that was chosen before.
    await page.locator('.window-body').evaluate((list) => list.scrollTo({ top: 0 }))
    await drag(hall, { y: 150 })
    await tap(page, '确定')
    await expect(page.getByText('签到成功')).toBeVisible()
    await expect(shown(page, 'party/location/location_meeting_singin_main')).toHaveCount(0)
    // The first two fields are left out. The others are compared as pairs, so their order counts
    // too, and the coordinates may be off by less than 0.0005.
    expect((await sandbox.requests('v2/post/singin')).map(({ fields }) => fields.slice(2))).toEqual([
      [
        ['NoticeGuid', NoticeGuid],
        ['SignPosition', '临江村文化礼堂'],
        ['SignAddress', '青石镇人民街54号'],
        ['Longitude', expect.closeTo(114.9733, 3)],
        ['Latitude', expect.closeTo(27.1068, 3)],
        ['AdCode', '360821'],
        ['DistrictName', '清河县'],
      ],
    ])
  })
})

test('without a position the picker says so and closes', async ({ page, openPage }) => {
  await openPage('party/location/location_main')
  await answer(page, '位置权限申请失败')
  await expect(shown(page, 'party/location/location_main')).toHaveCount(0)
})
