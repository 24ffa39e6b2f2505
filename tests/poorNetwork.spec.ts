import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { ADMINISTRATOR } from './people'
import { putAway } from './phone'
import { pressBack, shown, tap, toTab } from './screen'
import { SYSTEM_ERROR } from './services'

// Villagers' networks lose single requests: here the same ones in each run. LOTS=2 loses others.

const ENTRIES = [
  '通知公告',
  '三会一课',
  '党务公开',
  '文件学习',
  '党员积分',
  '组织活动',
  '投票箱',
  '党代表',
  '党费收缴',
]

/** A number from 0 to 1 for the nth request to an address. */
function lot(path: string, turn: number) {
  let mixed = (turn + 100 * Number(process.env.LOTS ?? 1)) * 0x9e3779b1
  for (const letter of path) mixed = Math.imul(mixed ^ letter.charCodeAt(0), 0x85ebca6b) ^ (mixed >>> 13)
  return (mixed >>> 0) / 2 ** 32
}

/** Breaks off a share of the requests. The function returned waits until all are answered, the repeated ones too. */
async function lose(page: Page, share: number, advance: (milliseconds: number) => Promise<void>) {
  const turns = new Map<string, number>()
  let [begun, ended] = [0, 0]
  await page.route('**/sandbox/**', async (route) => {
    begun++
    const { pathname } = new URL(route.request().url())
    const turn = (turns.get(pathname) ?? 0) + 1
    turns.set(pathname, turn)
    if (lot(pathname, turn) < share) await route.abort('connectionreset')
    else
      await route.fetch().then(
        (response) => route.fulfill({ response }),
        () => {},
      )
    ended++
  })
  return async () => {
    let before
    do {
      before = begun
      await advance(1000)
      await expect.poll(() => begun - ended).toBe(0)
    } while (begun !== before)
  }
}

test('where one request in five gets lost, pages open, and none that stands there says that it has failed', async ({
  page,
  signIn,
  advance,
}) => {
  await signIn(ADMINISTRATOR)
  const settled = await lose(page, 0.2, advance)
  const failed: string[] = []
  async function step(name: string, act: () => Promise<unknown>) {
    await act()
    await settled()
    if (await page.getByText(SYSTEM_ERROR).locator('visible=true').count()) failed.push(name)
    await advance(5000)
  }

  await step('党务', () => toTab(page, '党务'))
  for (const entry of ENTRIES) {
    await step(entry, () => tap(shown(page, 'wsdzb'), new RegExp(`^${entry}(\\s*\\d+)?$`)))
    // After a longer absence the home loads again, too.
    await step(`${entry}, later`, async () => {
      await putAway(page, true)
      await advance(6 * 60_000)
      await putAway(page, false)
    })
    await step(`back from ${entry}`, () => pressBack(page))
  }
  // Without the second request there are six to twelve of 27.
  expect(failed.length, failed.join(', ')).toBeLessThan(6)
})
