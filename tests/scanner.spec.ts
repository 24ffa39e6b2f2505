import { rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Page } from '@playwright/test'
import encodeQR from 'qr'
import { RIVER } from '../sandbox/seed/branches'
import { guid, identityNumber } from '../sandbox/seed/identifiers'
import { readCode } from './codes'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, REGISTERED } from './people'
import { button, shown } from './screen'

// The camera reads its film anew each time it is opened.
const film = join(tmpdir(), `camera-${process.pid}.y4m`)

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
test.afterAll(() => rm(film, { force: true }))

const WIDTH = 640
const HEIGHT = 480

/** A code on a grey wall, one byte a point. */
function photograph(text: string) {
  const points = Buffer.alloc(WIDTH * HEIGHT, 120)
  const modules = text ? encodeQR(text, 'raw', { border: 4 }) : []
  const side = Math.floor(HEIGHT / modules.length)
  modules.forEach((row, y) =>
    row.forEach((dark, x) => {
      for (let line = y * side; line < (y + 1) * side; line++)
        points.fill(dark ? 20 : 230, line * WIDTH + x * side, line * WIDTH + (x + 1) * side)
    }),
  )
  return points
}

const inFrontOfCamera = (text: string) =>
  writeFile(
    film,
    Buffer.concat([
      Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\nFRAME\n`),
      photograph(text),
      Buffer.alloc((WIDTH * HEIGHT) / 2, 128),
    ]),
  )

/** A grey bitmap: head, palette, then the lines from below. */
function picture(text: string) {
  const head = Buffer.alloc(54 + 1024)
  head.write('BM')
  head.writeUInt32LE(head.length + WIDTH * HEIGHT, 2)
  head.writeUInt32LE(head.length, 10)
  head.writeUInt32LE(40, 14)
  head.writeInt32LE(WIDTH, 18)
  head.writeInt32LE(-HEIGHT, 22)
  head.writeUInt16LE(1, 26)
  head.writeUInt16LE(8, 28)
  for (let grey = 0; grey < 256; grey++) head.fill(grey, 54 + grey * 4, 57 + grey * 4)
  return { name: 'code.bmp', mimeType: 'image/bmp', buffer: Buffer.concat([head, photograph(text)]) }
}

async function scan(page: Page, text: string) {
  await inFrontOfCamera(text)
  await page.getByRole('button', { name: '扫一扫、拍照' }).click()
  await page.getByText('扫一扫', { exact: true }).click()
}

const scanner = (page: Page) => shown(page, 'public/scan_scan')
const site = (page: Page) => page.locator('iframe').contentFrame()

/** The platform has no handler for codes of others. */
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
  await button(page, '关闭').click()
  await expect(scanner(page)).toHaveCount(0)
  await expect(shown(page, 'index')).toBeVisible()

  const code = new URL('/sandbox/party-branch/userloginqrcode.ashx?qrguid=7', baseURL).href
  await scan(page, code)
  await button(page, '取消登录').click()
  await expect(scanner(page)).toHaveCount(0)
  await expect(shown(page, 'public/moru_wsdzb_login')).toHaveCount(0)

  await sandbox.fault('userloginqrcode', { times: 1, reply: { status: 0, msg: '二维码已失效' } })
  await scan(page, code)
  await button(page, '登录管理后台').click()
  await expect(page.getByText('二维码已失效')).toBeVisible()
  await button(page, '登录管理后台').click()
  await expect(page.getByText('扫码登录成功！')).toBeVisible()
  const [request] = await sandbox.requests('userloginqrcode')
  const Token = await page.evaluate(() => JSON.parse(localStorage['local:UserLoginResposeStr']).Token)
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
  await button(page, '完成').click()
  expect((await sandbox.requests('earn/integral')).map(({ fields }) => fields.at(-1))).toEqual([
    ['TaskCode', 'task_005'],
  ])

  await scan(page, code)
  await expect(page.getByText('您已签到，请勿重复签到')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)

  await sandbox.fault('shyk/v1/post/sign', { status: 500 })
  const { hosts } = await (await page.request.get('/settings.json')).json()
  const site = hosts.QRCODE_PR_BF.replace('{origin}', new URL(page.url()).origin)
  await scan(page, `${site}?shykrandom=A-1`)
  await expect(page.getByText('服务器异常，正在修复，您可能需要等待片刻')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
  const [request] = await sandbox.requests('shyk/v1/post/sign')
  expect(request?.fields).toContainEqual(['Guid', 'A-1'])
})

test('an administrator takes a member of another branch in', async ({ page, signIn }) => {
  await signIn(ADMINISTRATOR)
  const code = `LDDYQRCODEPR*&${identityNumber('1987-02-10', 19)}$@${guid('person 9')}`
  await scan(page, code)
  await expect(page.getByText('成功添加到本支部')).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
  await button(page, '完成').click()

  await scan(page, code)
  await expect(page.getByRole('alertdialog')).toContainText('该党员已在本支部')
  await button(page, '确定').click()
  await expect(scanner(page)).toHaveCount(0)
})

test('a member scanned from the inflow list stands in it afterwards', async ({ page, signIn, openPage }) => {
  await signIn(ADMINISTRATOR)
  await openPage('owner/my_branch/owner_my_branch_move_main')
  await expect(page.getByText('曾慧敏')).toBeVisible()
  await inFrontOfCamera(`LDDYQRCODEPR*&${identityNumber('1987-02-10', 19)}$@${guid('person 9')}`)
  await button(page, '扫码添加').click()
  await button(page, '完成').click()
  await expect(page.getByText('何俊峰')).toBeVisible()
})

test('who may not use a code is told so, and a text for nobody is shown', async ({ page, signIn }) => {
  await signIn(REGISTERED)
  await withoutHandler(page)
  for (const [code, text] of [
    ['SHYKQRCODEPR*&1', '对不起，您没有权限参加此次会议！'],
    ['LDDYQRCODEPR*&1$@2', '对不起，您没有权限！'],
    ['"两行\n文字"', '"两行文字"'],
  ] as const) {
    await scan(page, code)
    await expect(page.getByRole('alertdialog')).toContainText(text)
    await button(page, '确定').click()
    await expect(scanner(page)).toHaveCount(0)
  }
})

test('a code is read from the album; without one the scanner closes', async ({ page, signIn }) => {
  const choose = async (text: string) => {
    await scan(page, '')
    await button(page, '更多').click()
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('从相册中选取二维码').click()
    await (await chooser).setFiles(picture(text))
  }
  await signIn(MEMBER)
  await withoutHandler(page)
  await choose(`"文字'`)
  await expect(page.getByRole('alertdialog')).toContainText(/^文字/)
  await button(page, '确定').click()

  await choose('')
  await expect(page.getByRole('alertdialog')).toContainText('很抱歉，无法识别图片中的二维码')
  await button(page, '确定').click()
  await expect(scanner(page)).toHaveCount(0)
})

test('a console code asks a signed-out user to sign in', async ({ page, openPage, baseURL }) => {
  await inFrontOfCamera(new URL('/sandbox/party-branch/userloginqrcode.ashx?qrguid=7', baseURL).href)
  await openPage('public/scan_scan')
  await expect(shown(page, 'login').getByRole('button', { name: '返回' })).toBeVisible()
  await expect(scanner(page)).toHaveCount(0)
})

test("a participant who scans a training plan's code is on its sign-in list", async ({
  page,
  signIn,
  openPage,
}) => {
  const plan = { classGradeId: 1, trainingPlanId: 4 }
  await signIn(ADMINISTRATOR)
  await openPage('party/party_v2/train/train_class_publish', { ...plan, identify: 1 })
  await button(page, '签到二维码').click()
  const code = await readCode(page.getByRole('img', { name: '培训签到二维码' }))

  await signIn(MEMBER)
  await scan(page, code)
  await expect(site(page).getByText('签到成功')).toBeVisible()
  await openPage('party/party_v2/train/signIn_first_parent', plan)
  await expect(page.getByRole('tab')).toHaveText(['已签到(1人)', '未签到(4人)'])
  await expect(shown(page, 'party/party_v2/train/signIn_list')).toContainText('李明辉')
})
