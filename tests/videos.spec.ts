/*
 * Watches lessons under a stopped clock and checks the reports about the time spent. When a video
 * is left, one record goes to the study service and, for members, another to the remote education
 * service; until they are delivered they wait in the page's storage, from where a later start can
 * send them. Other journeys cover refused tokens, films that fail, the question asked on mobile
 * data and the playlist.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { GROUP_MEMBER, MEMBER, REGISTERED } from './people'
import { noted, onMobileData, putAway, timeOf } from './phone'
import { dialog, pressBack, shown, tap, toTab, toasted } from './screen'
import { type Sandbox, refuseOnce, sent } from './services'

const HOST = 'home/splb/video_player_main'
const LESSONS = 'party/party_v2/micro_party_class/micro_party_class_index'
const FIRST = { videoId: 9001, videoColumnId: 322 }
const [STUDY, REMOTE] = ['study/record', 'saveRecord']
const DATA_QUESTION = '检测到你正在使用数据流量，是否继续观看？'

/**
 * Keeps repeated sendings, so a retry shows up as a second equal entry.
 */
const playTimes = async (sandbox: Sandbox) => (await sent(sandbox, REMOTE)).map(({ playTime }) => playTime)
const title = (page: Page) => page.locator('.window-body > header h2')

/** Stops the page's time. The function returned moves it on by the seconds watched. */
async function stopTime(page: Page) {
  let now = await timeOf(page)
  await page.clock.setFixedTime(now)
  return async function watchFor(seconds: number) {
    // Calls add up, because now is kept between them. Only the fixed date counts as time watched;
    // the five seconds run afterwards fire due timers without moving that date.
    await page.clock.setFixedTime((now += seconds * 1000))
    await page.clock.runFor(5000)
  }
}

test('a watched video plays and leaves its records; a short visit only adds to the total', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  const watchFor = await stopTime(page)
  await openPage(HOST, FIRST)
  await expect(title(page)).toHaveText('党史第一讲')
  await expect(page.getByText('1.2万次播放')).toBeVisible()
  await expect(page.getByRole('listitem')).toHaveCount(5)
  await expect(page.getByRole('listitem').getByText('党史第一讲')).toHaveCount(0)
  await page.locator('video').click()
  // Starting at 60 and waiting for more than 60 shows that the film really plays and not only that
  // the jump worked.
  await page.locator('video').evaluate((video: HTMLVideoElement) => {
    video.currentTime = 60
    return video.play()
  })
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(60)
  await page.locator('video').dblclick()
  await expect(page.locator('video:fullscreen')).toBeVisible()
  await page.evaluate(() => document.exitFullscreen())

  const [detail] = await sandbox.requests('findOne/9001')
  expect(detail!.headers.authorization).toMatch(/^Bearer \S+/)
  expect(detail!.headers.access_token).toBeUndefined()
  expect(await sent(sandbox, 'findAllByColumn')).toMatchObject([{ columnId: 288, offset: 0 }])
  expect(await sandbox.requests('oauth/token')).toHaveLength(1)

  await watchFor(90)
  await tap(page, '返回')
  await expect(shown(page, HOST)).toHaveCount(0)
  // 90 seconds are 1.50 minutes of study, with 2 as the whole number of minutes, while the other
  // service gets the plain 90 seconds.
  await expect
    .poll(() => sent(sandbox, STUDY))
    .toMatchObject([
      {
        'RecordEntity[ClassroomGuid]': '9001',
        'RecordEntity[StudyTime]': '1.50',
        'RecordEntity[MaxTime]': '2',
      },
    ])
  await expect
    .poll(() => sent(sandbox, REMOTE))
    .toMatchObject([{ programId: 9001, playTime: '90', programRequired: 0, source: 4, addUser: '李明辉' }])
  // A delivered record has to leave the storage, or the next start would report it again.
  await expect
    .poll(() => Promise.all([noted(page, 'studyRecords'), noted(page, 'remoteEduRecords')]))
    .toEqual([null, null])

  await openPage(HOST, FIRST)
  await expect(title(page)).toBeVisible()
  // One second short of a minute: the visit raises the total from 90 to 149, but sends no second
  // study record.
  await watchFor(59)
  await tap(page, '返回')
  await expect.poll(() => noted(page, 'wspLearnTime')).toBe('149')
  expect(await sent(sandbox, STUDY)).toHaveLength(1)
})

test('each video gets its own minutes, also for somebody who is no member', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(REGISTERED)
  const watchFor = await stopTime(page)
  // A reply that is no JSON still means that the record has arrived.
  await sandbox.fault(STUDY, { text: 'ok' })
  await openPage(HOST, FIRST)
  await expect(title(page)).toBeVisible()
  await watchFor(60)
  // Changing to another row has to close the first video's record at 60 seconds; otherwise one
  // video would get all 180.
  await page.getByRole('listitem').first().click()
  await expect(title(page)).toHaveText('怎样开好支部党员大会')
  await watchFor(120)
  await tap(page, '返回')

  await expect
    .poll(() => sent(sandbox, STUDY))
    .toMatchObject([
      { 'RecordEntity[ClassroomGuid]': '9001', 'RecordEntity[StudyTime]': '1.00' },
      { 'RecordEntity[ClassroomGuid]': '9002', 'RecordEntity[StudyTime]': '2.00' },
    ])
  await expect.poll(() => noted(page, 'studyRecords')).toBeNull()
  // Somebody who is no member gets study records but no remote education record.
  expect(await sent(sandbox, REMOTE)).toEqual([])
})

test('study time survives a closed app and a lost connection, and counts once', async ({
  page,
  context,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  const watchFor = await stopTime(page)
  await openPage(HOST, FIRST)
  await expect(title(page)).toBeVisible()
  await watchFor(75)
  // The player is left without its back button, so the 75 seconds have to come from what was
  // stored on the way.
  await openPage('index')
  await expect(shown(page, 'index')).toBeVisible()
  await expect.poll(() => playTimes(sandbox)).toEqual(['75'])

  // Vue ignores a tap in the very millisecond in which the rows were drawn, so the clock must move.
  await expect(page.getByText('次播放')).toBeVisible()
  await watchFor(1)
  await page.locator('.news', { hasText: '次播放' }).first().click()
  await expect(title(page)).toBeVisible()
  await watchFor(100)
  // The connection goes before the way back, so the record cannot be sent and must wait in storage
  // until it returns.
  await context.setOffline(true)
  await pressBack(page)
  await expect.poll(() => noted(page, 'remoteEduRecords')).toContain('"100"')
  await context.setOffline(false)
  await expect.poll(() => playTimes(sandbox)).toEqual(['75', '100'])
  await expect.poll(() => sent(sandbox, STUDY)).toHaveLength(2)
  // 75 and 100 make 175; the one second that passed on the main screen was not spent watching and
  // stays out.
  expect(await noted(page, 'wspLearnTime')).toBe('175')
})

test('a record needs nothing but its own address, and goes again after a refusal, never after a lost answer', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(MEMBER)
  const watchFor = await stopTime(page)
  await openPage(HOST, FIRST)
  await expect(title(page)).toBeVisible()
  await watchFor(80)
  // Blocks the start page, so the records have to go out without loading it.
  await page.route(
    ({ pathname }) => pathname === '/',
    (route) => route.abort(),
  )
  // The two failures differ: the study record gets no answer and may have arrived, while the 503
  // is a clear refusal.
  await sandbox.fault(STUDY, { never: true, times: 1 })
  await sandbox.fault(REMOTE, { status: 503, times: 1 })
  await tap(page, '返回')
  await expect.poll(() => sent(sandbox, STUDY)).toHaveLength(1)
  await expect.poll(() => playTimes(sandbox)).toEqual(['80'])
  await expect.poll(() => noted(page, 'remoteEduRecords')).toContain('"80"')
  await page.unrouteAll()

  await openPage('index')
  // The refused 80 seconds go again at the next start. The study record is given up, as a second
  // one could count the same minutes twice.
  await expect.poll(() => playTimes(sandbox)).toEqual(['80', '80'])
  expect(await noted(page, 'studyRecords')).toBeNull()
  expect(await sent(sandbox, STUDY)).toHaveLength(1)
})

test('minutes that another tab has reported meanwhile are not reported again', async ({
  page,
  signIn,
  openPage,
  otherTab,
  sandbox,
}) => {
  await signIn(MEMBER)
  const watchFor = await stopTime(page)
  await openPage(HOST, FIRST)
  await expect(title(page)).toBeVisible()
  await watchFor(70)
  // Opening the app in a second tab sends the 70 seconds noted so far. The first tab must then
  // report only the following 65, not 135.
  const other = await otherTab(HOST, FIRST)
  await expect(title(other)).toBeVisible()
  await expect.poll(() => playTimes(sandbox)).toEqual(['70'])
  await watchFor(65)
  await other.close()
  await tap(page, '返回')
  await expect.poll(() => playTimes(sandbox)).toEqual(['70', '65'])
})

test('a refused token is renewed once; a film that is gone says so', async ({ page, openPage, sandbox }) => {
  await page.route('**/lesson.mp4', (route) => route.fulfill({ status: 404 }))
  await openPage('home/splb/video_player', FIRST)
  await expect(page.getByRole('listitem')).toHaveCount(5)
  // After a reset the service no longer accepts the token.
  await sandbox.reset()
  await page.getByRole('listitem').first().click()
  await expect(title(page)).toHaveText('怎样开好支部党员大会')
  // The refused call leads to one new token; a loop of refusals and renewals would show up as more
  // requests.
  expect(await sandbox.requests('oauth/token')).toHaveLength(1)
  await expect(page.getByText('视频获取失败！')).toBeVisible()
  await page.unrouteAll()
  await tap(page, '重试')
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.duration))
    .toBe(120)

  // The connection breaks in the middle.
  await page.locator('video').evaluate((video: HTMLVideoElement) => {
    video.currentTime = 60
    video.dispatchEvent(new Event('error'))
  })
  // The retry has to go on from the place reached, not from the beginning.
  await tap(page, '重试')
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThanOrEqual(60)
})

test('a courseware token that stays refused is no reason to sign in: the member may try again', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Set without a number of times, the fault also refuses the renewed token, until the faults are
  // cleared.
  await sandbox.fault('findOne', { status: 401 })
  await openAs(MEMBER, 'home/splb/video_player', FIRST)
  const state = page.locator('.load-state:visible')
  await expect(state).toHaveText(/^服务器异常.*重新加载$/)
  await sandbox.clearFaults()
  await tap(page, '重新加载')
  await expect(title(page)).toHaveText('党史第一讲')
})

test('on mobile data no film is fetched before the user agrees', async ({
  page,
  signIn,
  openPage,
  sandbox,
  advance,
}) => {
  await onMobileData(page)
  await signIn(GROUP_MEMBER)
  await openPage(LESSONS)
  await toTab(page, '视频')
  const first = shown(page, 'bxkj').getByRole('listitem').first()
  await first.click()
  await expect(title(page)).toHaveText('党史第一讲')
  await expect
    .poll(async () => (await sent(sandbox, 'findAllByColumn')).at(-1))
    .toMatchObject({ columnId: 288, offset: 1, sort: 'createDate' })
  await shown(page, 'home/splb/video_player_h5').getByRole('listitem').first().click()
  await expect(page.getByText(DATA_QUESTION)).toBeVisible()
  // Declining leaves the video that is already open in place instead of closing the window.
  await tap(page, '不观看')
  await expect(title(page)).toHaveText('党史第一讲')
  await pressBack(page)
  await expect(first).toContainText('12346次播放')

  await toTab(page, '禾溪讲堂')
  const lecture = shown(page, 'vqkj').getByRole('listitem').first()
  await lecture.click()
  await expect(dialog(page)).toBeVisible()
  // Whoever comes back after a while is asked once.
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await advance(1000)
  // One refusal has to be enough. The player then closes, because no film was agreed to.
  await tap(page, '不观看')
  await expect(shown(page, 'home/splb/video_player')).toHaveCount(0)
  // Covers the whole journey up to here: opening two videos and picking another from the list must
  // not have fetched a film.
  expect(await sandbox.requests('lesson.mp4')).toEqual([])

  await lecture.click()
  await tap(page, '继续观看')
  await expect(title(page)).toHaveText('安全生产班组讲堂')
  await expect(page.locator('video')).toHaveJSProperty('paused', false)
})

test('a playlist opens from the video list and goes on with its rows', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('party/party_learn_list_head')
  await expect(page.getByRole('listitem')).toHaveCount(10)
  await refuseOnce(sandbox, 'videoList.action', '系统繁忙')
  await page.getByRole('button', { name: '上拉加载更多' }).scrollIntoViewIfNeeded()
  await toasted(page, '系统繁忙')
  await expect(page.getByRole('button', { name: '加载失败，点击重试' })).toBeVisible()
  // This refusal meets the opening of the video, so the list has to stay usable for the second
  // tap.
  await refuseOnce(sandbox, 'VideoData.action', '视频已下架', 404)
  await page.getByText('党史第一讲').click()
  await toasted(page, '视频已下架')
  await page.getByText('党史第一讲').click()
  const playlist = shown(page, 'home/splb/splb_list_info')
  await expect(playlist.getByRole('heading', { level: 2 })).toHaveText('党史第一讲')
  await playlist.getByRole('listitem').nth(1).click()
  await expect(playlist.getByRole('heading', { level: 2 })).toHaveText('发展党员的五个阶段')
  // The playlist asks for each chosen video by its id: 9001 on opening, then 9003 for the second
  // row.
  expect(await sent(sandbox, 'VideoWyData')).toEqual([{ Id: '9001' }, { Id: '9003' }])
})
