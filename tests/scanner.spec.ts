/*
 * Holds codes in front of the app's scanner and checks what each one sets off: a console sign-in,
 * a meeting or training sign-in, a new branch member, or just a text on the screen. `photograph`
 * draws a code as grey pixels, which `inFrontOfCamera` writes as a film for the browser's fake
 * camera and `picture` wraps as an album file. The film has to be written before the camera opens.
 * Other tests send the app to the background and take away its session, database or camera there.
 */
import { rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import encodeQR from 'qr'
import { RIVER } from '../sandbox/seed/branches'
import { guid, identityNumber } from '../sandbox/seed/identifiers'
import { handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, REGISTERED } from './people'
import { putAway, settled, store, storedUser } from './phone'
import { answer, button, dialog, readCode, shown, site, tap, toasted } from './screen'
import { SYSTEM_ERROR, refuseOnce, sent } from './services'

// The film that the browser plays as its camera. It is read anew each time the camera is opened.
const film = join(tmpdir(), `camera-${process.pid}.y4m`)

// The flags replace the camera with the film and grant access to it without a prompt. The film's
// name contains the process id, so workers running side by side don't overwrite each other's code.
// `args` replaces any list set before; the other launch options are kept.
test.use({
  launchOptions: async ({ launchOptions }, use) =>
    use({
      ...launchOptions,
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        `--use-file-for-fake-video-capture=${film}`,
      ],
    }),
})
// `force` keeps this from failing when no test has written a film.
test.afterAll(() => rm(film, { force: true }))

/**
 * The width is a multiple of 4, so the bitmap's lines need no padding, and both sizes are even, as
 * the film's halved colour planes require.
 */
const WIDTH = 640
const HEIGHT = 480

/** A frame of the film: a code on a grey wall, one byte per pixel. */
function photograph(text: string) {
  const points = Buffer.alloc(WIDTH * HEIGHT, 120)
  // An empty text gives no modules, so nothing is drawn and the wall stays plain. Tests use this
  // to open the scanner without a code in view.
  const modules = text ? encodeQR(text, 'raw', { border: 4 }) : []
  // Whole pixels per module keep the edges sharp. A code of 21 modules with its border of 4 on
  // each side has 29, so each is 16 pixels wide and the code covers 464 of the 480 lines.
  const side = Math.floor(HEIGHT / modules.length)
  modules.forEach((row, y) =>
    row.forEach((dark, x) => {
      for (let line = y * side; line < (y + 1) * side; line++)
        points.fill(dark ? 20 : 230, line * WIDTH + x * side, line * WIDTH + (x + 1) * side)
    }),
  )
  return points
}

/**
 * Writes a film of a single frame: the brightness plane, then two colour planes of a quarter of
 * its size each. These are 153600 bytes in all, and 128 means no colour.
 */
const inFrontOfCamera = (text: string) =>
  writeFile(
    film,
    Buffer.concat([
      Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`),
      photograph(text),
      Buffer.alloc((WIDTH * HEIGHT) / 2, 128),
    ]),
  )

/** A code as a grey bitmap file: header, palette, then the lines from the lowest up. */
function picture(text: string) {
  // 14 bytes of file header and 40 of image header, then 256 palette entries of 4 bytes, so the
  // pixels begin at 1078. Fields that aren't written stay 0, which stands for no compression and a
  // full palette.
  const head = Buffer.alloc(54 + 1024)
  head.write('BM')
  head.writeUInt32LE(head.length + WIDTH * HEIGHT, 2)
  head.writeUInt32LE(head.length, 10)
  head.writeUInt32LE(40, 14)
  head.writeInt32LE(WIDTH, 18)
  // The negative height says that the lines run from the top down, the order in which `photograph`
  // delivers them.
  head.writeInt32LE(-HEIGHT, 22)
  head.writeUInt16LE(1, 26)
  head.writeUInt16LE(8, 28)
  // Makes each pixel value its own shade of grey. Entry 120 fills bytes 534 to 536; the fourth
  // byte of an entry is reserved and stays 0.
  for (let grey = 0; grey < 256; grey++) head.fill(grey, 54 + grey * 4, 57 + grey * 4)
  return { name: 'code.bmp', mimeType: 'image/bmp', buffer: Buffer.concat([head, photograph(text)]) }
}

/**
 * The film comes first, as the camera reads it on opening. The exact match is needed because the
 * button's name also contains 扫一扫.
 */
async function scan(page: Page, text: string) {
  await inFrontOfCamera(text)
  await page.getByRole('button', { name: '扫一扫、拍照' }).click()
  await page.getByText('扫一扫', { exact: true }).click()
}

const scanner = (page: Page) => shown(page, 'public/scan_scan')

/** Removes the address of the service that handles codes which the app doesn't know. */
const withoutHandler = (page: Page) =>
  page.evaluate(() => {
    const list = JSON.parse(localStorage['local:SystemUrlList'])
    localStorage['local:SystemUrlList'] = JSON.stringify({ ...list, spareurl: '' })
  })

test('a code of the branch console signs the user in there; one of a foreign host gets neither request nor token', async ({
  page,
  signIn,
  sandbox,
  baseURL,
}) => {
  const asked: string[] = []
  // Listens to the browser itself, since the sandbox's own record can't show a request to another
  // host. It has to be in place before the scan.
  page.on('request', (request) => asked.push(request.url()))
  await signIn(MEMBER)

  await scan(page, 'https://elsewhere.example/userloginqrcode.ashx?qrguid=7&a=中文')
  await expect(
    site(page).getByText('https://elsewhere.example/userloginqrcode.ashx?qrguid=7&a=中文'),
  ).toBeVisible()
  expect(asked.filter((address) => new URL(address).hostname === 'elsewhere.example')).toEqual([])
  const [handled] = await sandbox.requests('scan/qrcode/deal')
  expect(handled?.fields.map(([name]) => name)).toEqual([
    'qrData',
    'token',
    'oldToken',
    'longitude',
    'latitude',
    'deviceId',
  ])
  await tap(page, '关闭')
  await expect(scanner(page)).toHaveCount(0)
  await expect(shown(page, 'index')).toBeVisible()

  const code = new URL('/sandbox/party-branch/userloginqrcode.ashx?qrguid=7', baseURL).href
  await scan(page, code)
  await tap(page, '取消登录')
  await expect(scanner(page)).toHaveCount(0)
  await expect(shown(page, 'public/moru_wsdzb_login')).toHaveCount(0)

  // Only the first confirmation is turned down. The question stays open, so the second tap
  // succeeds without a new scan.
  await sandbox.fault('userloginqrcode', { times: 1, reply: { status: 0, msg: '二维码已失效' } })
  await scan(page, code)
  await tap(page, '登录管理后台')
  await expect(page.getByText('二维码已失效')).toBeVisible()
  await tap(page, '登录管理后台')
  await expect(page.getByText('扫码登录成功！')).toBeVisible()
  const [request] = await sandbox.requests('userloginqrcode')
  const { Token } = await storedUser(page)
  expect(request?.fields).toEqual([
    ['Token', Token],
    ['qrguid', '7'],
  ])
  await expect(scanner(page)).toHaveCount(0)
  await expect(shown(page, 'index')).toBeVisible()
})

test('a member signs in to a meeting once', async ({ page, signIn, sandbox }) => {
  await signIn(MEMBER)
  const code = `SHYKQRCODEPR*&${guid(`meeting ${RIVER} 0`)}`
  await scan(page, code)
  await expect(page.getByText('签到成功')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
  await tap(page, '完成')
  // Comparing the whole list also proves that a single request for points was sent.
  expect((await sandbox.requests('earn/integral')).map(({ fields }) => fields.at(-1))).toEqual([
    ['TaskCode', 'task_005'],
  ])

  await scan(page, code)
  await expect(page.getByText('您已签到，请勿重复签到')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)

  await refuseOnce(sandbox, 'v2/post/singin', '会议已结束', 200)
  await scan(page, code)
  await expect(page.getByText('会议已结束')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)

  await sandbox.fault('shyk/v1/post/sign', { status: 500 })
  const { hosts } = await (await page.request.get('/settings.json')).json()
  // In this test `site` is an address and hides the imported helper. It comes from the app's
  // settings, so the code matches whatever host they name.
  const site = hosts.QRCODE_PR_BF.replace('{origin}', new URL(page.url()).origin)
  await scan(page, `${site}?shykrandom=A-1`)
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
  const [request] = await sandbox.requests('shyk/v1/post/sign')
  expect(request?.fields).toContainEqual(['Guid', 'A-1'])
})

// `late` holds the answer back until it is released, `lost` fails with 500, and `never there` is
// held and not released, so the scan gives up after 3 seconds. Inside the loop `answer` is this
// word, not the imported helper.
for (const [answer, outcome] of [
  ['late', '签到成功'],
  ['lost', '签到成功'],
  ['never there', '请以党员身份登录后再扫码'],
] as const)
  test(`a sign-in has ended over night: when the answer to the new one is ${answer}, a scan reads ${outcome}`, async ({
    page,
    signIn,
    sandbox,
    advance,
    setTime,
  }) => {
    await signIn(MEMBER)
    await settled(sandbox, advance)
    // The session is spoilt while the app is in the background, so that it finds the ended token
    // and the new time on its return. That brings the second `user/login`; the first was the
    // sign-in above.
    await putAway(page, true)
    const ended = { ...(await storedUser(page)), Token: 'ended' }
    await store(page, 'local:UserLoginResposeStr', JSON.stringify(ended))
    await setTime('2026-12-27T08:30')
    const held = answer !== 'lost'
    await sandbox.fault('user/login', { times: 1, ...(held ? { held } : { status: 500 }) })
    await putAway(page, false)
    await expect.poll(() => sandbox.requests('user/login')).toHaveLength(2)
    await scan(page, `https://moru.example/?NoDecode&1004&${guid(`meeting ${RIVER} 0`)}&1`)
    // Only a held answer leaves the scan waiting; the failed one is over at once.
    if (held) await expect(page.locator('.waiting')).toBeVisible()
    if (answer === 'late') await sandbox.release()
    if (answer === 'never there') await advance(3000)
    await expect(site(page).getByText(outcome)).toBeVisible()
  })

test('an administrator takes a member of another branch in', async ({ page, signIn }) => {
  await signIn(ADMINISTRATOR)
  const code = `LDDYQRCODEPR*&${identityNumber('1987-02-10', 19)}$@${guid('person 9')}`
  await scan(page, code)
  await expect(page.getByText('成功添加到本支部')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
  await tap(page, '完成')

  await scan(page, code)
  await answer(page, '该党员已在本支部')
  await expect(scanner(page)).toHaveCount(0)
})

test('a member scanned from the inflow list stands in it afterwards', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'owner/my_branch/owner_my_branch_move_main')
  await expect(page.getByText('曾慧敏')).toBeVisible()
  // The list opens the scanner with its own button, so only the film is prepared here; `scan`
  // would start from another button.
  await inFrontOfCamera(`LDDYQRCODEPR*&${identityNumber('1987-02-10', 19)}$@${guid('person 9')}`)
  await tap(page, '扫码添加')
  await tap(page, '完成')
  await expect(page.getByText('何俊峰')).toBeVisible()
})

test('who may not use a code is told so, and a text for nobody is shown', async ({ page, signIn }) => {
  for (const [who, code, text] of [
    [REGISTERED, 'SHYKQRCODEPR*&1', '对不起，您没有权限参加此次会议！'],
    [MEMBER, 'LDDYQRCODEPR*&1$@2', '对不起，您没有权限！'],
    [MEMBER, '"两行\n文字"', '"两行文字"'],
  ] as const) {
    // Run for each case, as each signs in anew. The third code belongs to no feature, and its text
    // is expected on the screen without the line break.
    await signIn(who)
    await withoutHandler(page)
    await scan(page, code)
    await expect(dialog(page)).toContainText(text)
    await tap(page, '确定')
    await expect(scanner(page)).toHaveCount(0)
  }
})

test('a code is read from the album; without one the scanner closes', async ({ page, signIn }) => {
  const choose = async (text: string) => {
    // The blank wall keeps the camera from finding a code before the album is opened.
    await scan(page, '')
    await tap(page, '更多')
    await handOver(page, '从相册中选取二维码', picture(text))
  }
  await signIn(MEMBER)
  await withoutHandler(page)
  await choose(`"文字'`)
  await expect(dialog(page)).toContainText(/^文字/)
  await tap(page, '确定')

  await choose('')
  await answer(page, '很抱歉，无法识别图片中的二维码')
  await expect(scanner(page)).toHaveCount(0)
})

// Safari loses it in the background, and then only a page load brings it back.
for (const [loss, transaction] of [
  ['fails', "() => { throw new DOMException('', 'UnknownError') }"],
  ['is silent', '() => ({ objectStore: () => new Proxy({}, { get: () => () => ({}) }) })'],
] as const)
  test(`with a database that ${loss} since the app was away, a code is read from the album and a photo sent`, async ({
    page,
    signIn,
    sandbox,
    advance,
  }) => {
    await signIn(MEMBER)
    await withoutHandler(page)
    await putAway(page, true)
    // Changing the prototype also reaches connections that are already open. One variant throws at
    // once; the other returns requests whose events never come, so only a time limit can end the
    // wait.
    await page.evaluate(`IDBDatabase.prototype.transaction = ${transaction}`)
    await putAway(page, false)
    await scan(page, '')
    await tap(page, '更多')
    await handOver(page, '从相册中选取二维码', picture('文字'))
    if (loss === 'is silent') {
      await expect(page.locator('.waiting')).toBeVisible()
      await advance(60_000)
    }
    await answer(page, '文字')

    // Nobody waits for it again.
    await page.getByText('我', { exact: true }).click()
    await page.getByText('李明辉').click()
    await page.getByText('头像').click()
    await handOver(page, '相册')
    await tap(page, '使用')
    await toasted(page, '头像修改成功')
    expect(await sent(sandbox, 'headphoto')).toHaveLength(1)
  })

test('the camera is on again after the album, also where the browser tells of no choice', async ({
  page,
  signIn,
  advance,
}) => {
  await signIn(MEMBER)
  await withoutHandler(page)
  await scan(page, '')
  await tap(page, '更多')
  // Waiting starts before the tap so that the event can't be missed. No file is ever set, and the
  // focus event below is the only hint that the album was closed.
  const album = page.waitForEvent('filechooser')
  await tap(page, '从相册中选取二维码')
  await album
  await inFrontOfCamera('文字')
  await page.evaluate(() => dispatchEvent(new Event('focus')))
  await advance(2000)
  await expect(dialog(page)).toContainText('文字')
})

test('a console code asks a signed-out user to sign in', async ({ page, openPage, baseURL }) => {
  // The page is opened directly, so the film must be ready beforehand.
  await inFrontOfCamera(new URL('/sandbox/party-branch/userloginqrcode.ashx?qrguid=7', baseURL).href)
  await openPage('public/scan_scan')
  await expect(button(shown(page, 'login'), '返回')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
})

test('who comes back to the scanner, even after a video call, scans on', async ({ page, signIn }) => {
  await signIn(MEMBER)
  await scan(page, '')
  const camera = scanner(page).locator('video')
  const isPaused = () => camera.evaluate((view: HTMLVideoElement) => view.paused)
  await expect.poll(isPaused).toBe(false)
  await putAway(page, true)
  await camera.evaluate((view: HTMLVideoElement) => view.pause())
  await putAway(page, false)
  await expect.poll(isPaused).toBe(false)

  await putAway(page, true)
  // Stopped tracks can't be played again, unlike the paused video before, so the app has to ask
  // for a new camera stream.
  await camera.evaluate((view: HTMLVideoElement) =>
    (view.srcObject as MediaStream).getTracks().forEach((track) => track.stop()),
  )
  // The call isn't over yet.
  await page.evaluate(() => {
    const { mediaDevices } = navigator
    mediaDevices.getUserMedia = () => {
      // The replacement removes itself on its first call, which uncovers the browser's own method.
      // So the first return fails and the next one gets the camera.
      Reflect.deleteProperty(mediaDevices, 'getUserMedia')
      return Promise.reject(new DOMException('', 'NotReadableError'))
    }
  })
  await putAway(page, false)
  await expect(page.getByText('无法打开相机')).toBeVisible()
  await putAway(page, true)
  // The new code is put up while the app is away; reading it proves that the camera was really
  // opened again.
  await inFrontOfCamera(`SHYKQRCODEPR*&${guid(`meeting ${RIVER} 0`)}`)
  await putAway(page, false)
  await expect(page.getByText('签到成功')).toBeVisible()
})

test("a participant who scans a training plan's code is on its sign-in list", async ({
  page,
  openAs,
  signIn,
  openPage,
}) => {
  const plan = { classGradeId: 1, trainingPlanId: 4 }
  await openAs(ADMINISTRATOR, 'party/party_v2/train/train_class_publish', { ...plan, identify: 1 })
  await tap(page, '签到二维码')
  // Read from the image on the page, not built here, so the code that the app draws and the one it
  // understands are tested together.
  const code = await readCode(page.getByRole('img', { name: '培训签到二维码' }))

  await signIn(MEMBER)
  await scan(page, code)
  await expect(site(page).getByText('签到成功')).toBeVisible()
  await openPage('party/party_v2/train/signIn_first_parent', plan)
  // The plan has five participants: one scan moves one of them over and leaves four.
  await expect(page.getByRole('tab')).toHaveText(['已签到(1人)', '未签到(4人)'])
  await expect(shown(page, 'party/party_v2/train/signIn_list')).toContainText('李明辉')
})
