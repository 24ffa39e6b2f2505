/*
 * Follows wishes through the service windows: drafting, publishing, taking, reporting on them and
 * marking them as fulfilled. The first journey plays the publisher and two receivers on separate
 * phones, whose pages meet only through the sandbox. The others look at single rules, such as who
 * may take part, how an unfinished text is kept and how a long list of receivers is read.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, pickPlace } from './forms'
import { expect, test } from './journey'
import { COLLECTOR, GROUP_MEMBER, MEMBER, REGISTERED, TEACHER } from './people'
import { IN_TOWN } from './phone'
import { button, drag, fromMenu, leave, shownIn, tap, toasted } from './screen'
import { sent } from './services'

const view = shownIn('party/service/')
const first = (page: Page) => view(page, 'party_service_list').locator('li').first()
const dynamics = (page: Page) => page.getByRole('region', { name: '心愿动态' }).getByRole('listitem')

test.use(IN_TOWN)

test('a wish goes from its draft over two receivers and their dynamics to its fulfilment', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  test.slow()
  await openAs(MEMBER, 'party/service/party_service')
  await fromMenu(page, '心愿菜单', '发布心愿')
  await page.getByLabel('联系人').fill('李'.repeat(25))
  await page.getByPlaceholder('请填写被服务人姓名').fill('刘奶奶')
  // Raises the number of people from one to two, which gives the 还缺2人 in the list and the two
  // places taken further down.
  await tap(page, '增加')
  await tap(page, '发布')
  await toasted(page, '请填写被服务人地址')
  await pickPlace(page, '地址')
  await page.getByLabel('心愿标题').fill('修水管😀')
  await page.getByPlaceholder('请填写心愿故事').fill('厨房漏水')
  await addPhoto(page)
  await tap(page, '发布')
  await toasted(page, '联系人名字过长，已自动截取至20字')
  // The shortened name stops this attempt at publishing. Leaving now has to keep the form as a
  // draft, which is published after it is opened again.
  await leave(view(page, 'wxy_fabu'))

  await fromMenu(page, '心愿菜单', '发布心愿')
  await expect(page.getByLabel('心愿标题')).toHaveValue('修水管😀')
  await tap(page, '发布')
  await expect(first(page)).toContainText(/修水管😀.*还缺2人/)
  expect(await sent(sandbox, 'post/microaspiration')).toMatchObject([
    {
      Contacts: '李'.repeat(20),
      ContactNumber: MEMBER,
      NeedPeopleCount: 2,
      SignAddress: expect.stringMatching(/^云江省安澜市清河县青石镇/),
      SignPosition: '临江村党群服务中心',
      MicroTitle: '修水管&#128512;',
      FileEntityList: [{ FileType: 'jpg' }],
    },
  ])
  // A published draft must not come back: the form starts anew, with the member's own name and no
  // title.
  await fromMenu(page, '心愿菜单', '发布心愿')
  await expect(page.getByLabel('联系人')).toHaveValue('李明辉')
  await expect(page.getByLabel('心愿标题')).toHaveValue('')
  await leave(view(page, 'wxy_fabu'))
  await first(page).click()
  await expect(page.getByText('被服务人：刘奶奶')).toBeVisible()

  // The two have to come one after the other. The first leaves a place free and sees 已领取; the
  // second takes the last one and sees 领取结束.
  for (const [phone, after] of [
    [COLLECTOR, '已领取'],
    [TEACHER, '领取结束'],
  ] as const) {
    const other = await otherPhone(phone, 'party/service/party_service')
    await first(other).click()
    await expect(other.getByText('被服务人：刘***')).toBeVisible()
    await expect(button(other, '发动态')).toHaveCount(0)
    await tap(other, '领取心愿')
    await expect(button(other, after)).toBeDisabled()
    await tap(other, '发动态')
    await other.getByPlaceholder('说点什么吧...').fill(`我来了${phone}`)
    await tap(other, '确认')
    await expect(dynamics(other).first()).toContainText(phone)
    // The second receiver also sees the first one's entry, but may delete only their own.
    await expect(button(dynamics(other), '删除')).toHaveCount(1)
    await leave(view(other, 'wxy_detail'))
    await fromMenu(other, '心愿菜单', '我的领取')
    await expect(other.getByRole('heading', { name: '我的领取' })).toBeVisible()
    await expect(first(other)).toContainText('修水管')
  }

  // The publisher's page was loaded before the two others took the wish.
  await tap(page, '领取心愿')
  // The service refuses the third receiver, and the page has to catch up with the state it missed.
  await toasted(page, '领取人数已满')
  await expect(button(page, '领取结束')).toBeDisabled()
  await tap(page, '心愿达成')
  await expect(button(page, '已达成')).toBeDisabled()
  // Newest first: fulfilment adds an entry of its own above the two reports.
  await expect(dynamics(page)).toContainText(['#心愿达成#感谢', TEACHER, COLLECTOR])
  await expect(button(page, '发动态')).toHaveCount(0)
  await leave(view(page, 'wxy_detail'))
  await expect(first(page)).toContainText('心愿达成')
})

test('a receiver beyond the twenty shown counts as one, and a dynamic begun stays with its wish', async ({
  page,
  openAs,
  openPage,
}) => {
  const MicroGuid = guid('wish 帮果农抢收最后一批脐橙')
  const text = page.getByPlaceholder('说点什么吧...')
  await openAs(MEMBER, 'party/service/wxy_detail', { MicroGuid })
  await tap(page, '领取心愿')
  await toasted(page, '领取成功')
  // Opened afresh, so 已领取 has to come from the service's data even though the list shown stops at
  // 20 of 24.
  await openPage('party/service/wxy_detail', { MicroGuid })
  await expect(button(page, '已领取')).toBeDisabled()
  await expect(page.getByRole('region', { name: '有24人领取' }).getByRole('listitem')).toHaveCount(20)
  await tap(page, '更多...')
  await expect(view(page, 'wxy_person_content').getByRole('listitem')).toHaveCount(24)
  await leave(view(page, 'wxy_person'))

  await tap(page, '发动态')
  await text.fill('  ')
  await tap(page, '确认')
  await toasted(page, '动态不能为空')
  await text.fill('周六去摘橙子')
  // Goes to another wish with the text still unsent. The field there must be empty, and the text
  // must be back on return.
  await openPage('party/service/wxy_detail', { MicroGuid: guid('wish 检修老屋的电线') })
  await tap(page, '领取心愿')
  await tap(page, '发动态')
  await expect(text).toHaveValue('')
  await openPage('party/service/wxy_detail', { MicroGuid })
  await tap(page, '发动态')
  await expect(text).toHaveValue('周六去摘橙子')
})

test('who is no member can only read', async ({ page, openAs }) => {
  await openAs(REGISTERED, 'party/service/party_service_list_column_main')
  await first(page).click()
  await expect(page.getByText('被服务人：刘***')).toBeVisible()
  await expect(page.locator('footer, [aria-label=心愿菜单]')).toHaveCount(0)
})

test("the group company's members may ask for more people", async ({ page, openAs }) => {
  await openAs(GROUP_MEMBER, 'party/service/wxy_fabu')
  await expect(page.getByRole('slider')).toHaveAttribute('max', '1200')
})

test('a finger on the slider sets the number, and leaves it when it scrolls the form', async ({
  page,
  openAs,
}) => {
  await openAs(MEMBER, 'party/service/wxy_fabu')
  const slider = page.getByRole('slider')
  await drag(slider, { x: 60 })
  // The value is read back instead of being written out, since how far 60 pixels reach depends on
  // the slider's width.
  const chosen = await slider.inputValue()
  expect(chosen).not.toBe('1')
  await drag(slider, { y: -150 })
  await expect(slider).toHaveValue(chosen)
})

test('the 51st receiver of a wish can report on it', async ({ page, openAs, sandbox }) => {
  // Fifty entries fill the first reply, so the member appears only in the second and the page has
  // to ask on. The loop registers the member's reply first and this one last, which makes this one
  // the first to be served.
  const others = Array.from({ length: 50 }, (_, at) => ({ PartyMemberGUID: `other ${at}`, TrueName: '党员' }))
  // The newest fault comes first.
  for (const EntityListT of [[{ PartyMemberGUID: guid('person 1'), TrueName: '李明辉' }], others])
    await sandbox.fault('microaspiration/member/list', { reply: { StateCode: 200, EntityListT }, times: 1 })
  await openAs(MEMBER, 'party/service/wxy_detail', { MicroGuid: guid('wish 帮果农抢收最后一批脐橙') })
  await expect(button(page, '发动态')).toBeVisible()
})
