/*
 * Follows the search for columns: what each role finds and may open, what the history keeps, how a
 * spoken name gets into the field, and what the page of all columns offers. The helpers find the
 * history and the results on whatever search page is open, so journeys open that page again
 * between visits. The roles are tried against a history written straight into the browser's
 * storage, which claims rights that the user may not have.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { CLERK, MEMBER, REGISTERED, VISITOR } from './people'
import { willHear } from './phone'
import { pressBack, shown, tap } from './screen'

const visited = (page: Page) => page.locator('.history button')
const results = (page: Page) => page.locator('.list button')

async function search(page: Page, text: string) {
  await page.getByPlaceholder('搜索栏目').fill(text)
  await page.keyboard.press('Enter')
}

/** Stores a history of columns that an earlier user was allowed to open. */
const leaveHistory = (page: Page, ...names: string[]) =>
  page.evaluate(
    (log) => localStorage.setItem('local:ACCESS_LOG', JSON.stringify(log)),
    names.map((ColumnName) => ({ ColumnName, ColumnUrl: '', canVisit: 'true' })),
  )

const OPEN_TO_ALL = ['党务公开', '微党课']
const WORK_ROOMS = 'party/party_v2/work_room/work_room_main'

// For rooms and points, a path is the page that must open, 'login' the sign-in, and '' a refusal
// by message. The clerk, for example, gets into the work rooms but is refused the points, though
// the history allows both. A row without a phone stays signed out.
for (const { who, phone, found, rooms, points } of [
  { who: 'a signed-out user', found: OPEN_TO_ALL, rooms: 'login', points: 'login' },
  { who: 'a visitor', phone: VISITOR, found: OPEN_TO_ALL, rooms: '', points: '' },
  { who: 'a registered user', phone: REGISTERED, found: OPEN_TO_ALL, rooms: '', points: '' },
  { who: 'a clerk', phone: CLERK, found: OPEN_TO_ALL, rooms: WORK_ROOMS, points: '' },
  {
    who: 'a member',
    phone: MEMBER,
    found: [...OPEN_TO_ALL, '党员积分'],
    rooms: WORK_ROOMS,
    points: 'party/party_v2/score/score_index',
  },
])
  test(`${who} finds and opens what their roles allow, whatever the history says`, async ({
    page,
    openPage,
    signIn,
  }) => {
    // Either way a page of the app is loaded before the history is written, because storage
    // belongs to the address of the open page.
    if (phone) await signIn(phone)
    else await openPage('public/search')

    await leaveHistory(page, '党代表工作室', '党员积分')
    for (const [name, leadsTo] of [
      ['党代表工作室', rooms],
      ['党员积分', points],
    ] as const) {
      await openPage('public/search')
      await visited(page).getByText(name).click()
      if (leadsTo) await expect(shown(page, leadsTo)).toBeVisible()
      else await expect(page.getByText('无权限访问该栏目')).toBeVisible()
    }
    await openPage('public/search')
    // The brackets and the space behind them must not count: 党 alone is what the names have in
    // common. For a member this gives three columns, without 党代表工作室, which the history could open.
    await search(page, '【党】 ')
    await expect(results(page)).toHaveText(found)
  })

test('the history keeps what was opened, newest first, and goes with its user', async ({
  page,
  openAs,
  signIn,
  openPage,
}) => {
  await signIn(MEMBER)
  await page.getByRole('button', { name: '搜索栏目' }).click()
  await expect(page.getByPlaceholder('搜索栏目')).toBeFocused()
  await search(page, '没有的')
  await expect(page.getByText('未检索到有关栏目')).toBeVisible()
  // The list isn't empty when nothing is found: these four columns stand there, and the loop below
  // opens its columns from the same list without any search.
  await expect(results(page)).toHaveText(['先锋头条', '先锋手机报', '智慧生活', '微党课'])
  // 微党课 is opened twice to show that a repeated visit moves a column to the front and adds no
  // second entry: 微党课, then 智慧生活 before 微党课, then 微党课 before 智慧生活.
  for (const name of ['微党课', '智慧生活', '微党课']) {
    await openPage('public/search')
    await results(page).getByText(name).click()
    // The visit must have left the search page before the next round opens it again.
    await expect(page.getByPlaceholder('搜索栏目')).toBeHidden()
  }
  await openPage('public/search')
  await expect(visited(page)).toHaveText(['微党课', '智慧生活'])

  await openAs(REGISTERED, 'public/search')
  await expect(page.getByText('暂无历史记录')).toBeVisible()
})

test('a spoken name is written into the field', async ({ page, openPage }) => {
  // Prepared before the page opens. The full stop at the end of what is heard must not get into
  // the field.
  await willHear(page, '文件学习。')
  await openPage('public/search')
  await page.getByRole('button', { name: '语音输入' }).click()
  await expect(page.getByPlaceholder('搜索栏目')).toHaveValue('文件学习')
  await expect(page.getByRole('heading', { name: '你可以这样说' })).toBeVisible()
  await tap(page, '搜索')
  await expect(results(page)).toHaveText(['文件学习'])
})

test('the page of all columns shows a member more, and asks others to sign in', async ({
  page,
  openPage,
  signIn,
}) => {
  await openPage('public/index_more_columns')
  await expect(page.getByText('网上投票箱')).toBeVisible()
  // A count of zero passes at once on an empty page, so the line before first waits for a column
  // that everybody sees.
  await expect(page.getByText(/党员积分|党代表/)).toHaveCount(0)
  await tap(page, '三会一课')
  await expect(shown(page, 'login')).toBeVisible()

  await signIn(MEMBER)
  await tap(page, '更多栏目')
  await tap(page, '党代表')
  await expect(shown(page, WORK_ROOMS)).toBeVisible()
  // Returns to the page of all columns, where the column that led to the sign-in before now opens.
  await pressBack(page)
  await tap(page, '三会一课')
  await expect(shown(page, 'kivo/party/shyk/party_first_parent')).toBeVisible()
})
