/*
 * Journeys through the home page of a group of companies, seen by its member, by others and by its
 * administrator. They go from the columns on that page into lists, articles and the tree of
 * organisations, and then compare the requests that the sandbox received. What somebody sees
 * depends on who signed in, so each test starts by opening the page in a role or without one.
 */
import type { Page } from '@playwright/test'
import { addPhoto } from './forms'
import { expect, test } from './journey'
import { GROUP_ADMINISTRATOR, GROUP_MEMBER, MEMBER } from './people'
import { button, pressBack, section, shown, tap, toTab, toasted } from './screen'
import { sent } from './services'

const HOME = 'party/party_v2/enterprises/enterprises_index_main'

/**
 * The columns' buttons share one name, so the search is narrowed to the section first.
 */
const openAll = (page: Page, name: string) =>
  section(page, name).getByRole('button', { name: '全部' }).click()

test("the group's member reads its columns and walks through its organisations", async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(GROUP_MEMBER, HOME)
  await expect(section(page, '改革攻坚').getByRole('listitem')).toHaveCount(2)
  await openAll(page, '脱贫攻坚')
  await toTab(page, '结对帮扶到村到户')
  const row = shown(page, 'dcdh').locator('li')
  await row.click()
  await expect(page.getByRole('article')).toContainText('每名党员联系两户')
  await expect(row).toContainText('13次阅读')
  // The last request counts, because the home page may have asked the same service for its own
  // columns before.
  expect((await sent(sandbox, 'get/news/list')).at(-1)).toMatchObject({
    OrganizCode: '36.900.',
    ClassID: '79',
    IsLogin: '1',
  })

  await openPage(HOME)
  await openAll(page, '组织概况')
  const trail = page.getByRole('navigation', { name: '组织层级' }).getByRole('button')
  await tap(page, '清河电站党支部')
  await expect(trail).toHaveText(['云江能源集团党委', '清河电站党支部'])
  await expect(page.getByText('清河电站党支部成立于')).toBeVisible()
  // A short text is shown whole and needs no button; the longer one of the group, to which the
  // trail leads back, has it.
  await expect(button(page, '展开全文')).toHaveCount(0)
  // Tapping an earlier step drops those behind it, so the trail shrinks from two entries to one.
  await trail.first().click()
  await expect(trail).toHaveCount(1)
  await tap(page, '展开全文')
  await expect(page.getByRole('article').locator('img')).toHaveCount(2)
  await expect(page.getByRole('article').getByRole('button')).toHaveText(['年度学习计划.pdf'])

  // What a file is shows in its name, not in its address.
  const FileEntityList = [
    { FileName: '大坝.JPG', FileUrl: 'https://files.example/1' },
    { FileName: '说明.pdf', FileUrl: '/files/2.png' },
  ]
  const EntityT = { NewsContent: '<p>概况</p>', FileEntityList }
  // The first file has a picture's ending, in capitals, in its name alone, and the second has one
  // in its address alone. Only the first may become an image; the other stays a button.
  await sandbox.fault('organiz/news/id', { reply: { StateCode: 200, EntityT } })
  // Answers for the invented address with a local picture, and must be set before the page asks
  // for it.
  await page.route('https://files.example/1', (route) =>
    route.fulfill({ path: 'sandbox/pictures/landscape-3.jpg' }),
  )
  await openPage('party/party_v2/group_profile/group_profile_data')
  await expect(page.getByRole('article').locator('img')).toHaveCount(1)
  await expect(page.getByRole('article').getByRole('button')).toHaveText(['说明.pdf'])
})

test('others see the headings only, and must sign in to go on', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openPage(HOME)
  await openAll(page, '改革攻坚')
  await expect(shown(page, 'login')).toBeVisible()
  await pressBack(page)

  await openAs(MEMBER, HOME)
  await expect(button(page, '全部')).toHaveCount(4)
  // The exact text shows that nothing but heading and button is there, and the last check that the
  // profile wasn't even requested.
  await expect(section(page, '组织概况')).toHaveText('组织概况全部')
  await expect(page.getByRole('listitem')).toHaveCount(0)
  await openAll(page, '改革攻坚')
  await expect(page.getByRole('listitem')).toHaveCount(3)
  expect(await sandbox.requests('organiz/news/id')).toEqual([])
})

test('a title that is too long is cut first, and published at the second tap', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(GROUP_ADMINISTRATOR, 'party/poverty/poverty_fabu')
  await page.getByLabel('标题').fill('帮'.repeat(60))
  await page.getByPlaceholder('请输入内容').fill('新修了水渠')
  await addPhoto(page)
  await tap(page, '发布')
  await toasted(page, '标题过长，已自动截取至50字')
  await tap(page, '发布')
  await toasted(page, '发布成功!')
  // Matching an array also checks its length: one entry means that the first tap only cut the
  // title, from 60 characters to 50, and sent nothing.
  expect(await sent(sandbox, 'post/news')).toMatchObject([
    { ClassID: 72, NewsTitle: '帮'.repeat(50), ThemeImgUrl: expect.stringMatching(/^\/uploads\//) },
  ])
  await openPage(HOME)
  await expect(section(page, '脱贫攻坚')).toContainText('帮帮帮')
})
