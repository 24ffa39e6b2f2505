/*
 * Walks through the work-room pages in a browser as a signed-out visitor, a resident, a member, a
 * representative and a secretary, and checks what each is offered or refused. The tests act
 * through the screen helpers, then compare the page with the requests that `sent` reads back from
 * the sandbox. One test often changes person with `openAs`, so its later steps rely on what the
 * earlier ones stored, such as an application that must exist before it can be approved.
 */
import type { Page } from '@playwright/test'
import settings from '../public/settings.json' with { type: 'json' }
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, choose } from './forms'
import { expect, test } from './journey'
import { MEMBER, REGISTERED, ADMINISTRATOR as REPRESENTATIVE, SECRETARY } from './people'
import { IN_TOWN, timeOf } from './phone'
import {
  answer,
  button,
  dialog,
  drag,
  fromMenu,
  leaveByHeader,
  listItem,
  pressBack,
  sheet,
  shownIn,
  tap,
  toTab,
  toasted,
} from './screen'
import { neverSet, sent } from './services'

const DIRECTORY = 'party/party_v2/work_room/work_room_main'
const HOME = 'party/party_v2/work_room/room_index'
/**
 * Serves twice: it opens the room's home page, and is expected again in the request that adds a
 * development.
 */
const ROOM = { WorkroomGuid: guid('room 0') }
const { COMMON_TOKEN } = settings.tokens

/**
 * The folder is given once here, so the tests name a page by the last part of its path, such as
 * `room_index`.
 */
const named = shownIn('party/party_v2/work_room/')
/**
 * Rows compared with an array by `toHaveText` must match it in number and order, so a one-item
 * array also proves that nothing else is listed.
 */
const rows = (page: Page, name: string) => named(page, name).getByRole('listitem')
/**
 * The buttons within a single person's row show what the current user may do with that person.
 */
const offers = (page: Page, name: string) => listItem(page, name).getByRole('button')

/** Checks that there is nothing to publish, change or delete in the room's developments. */
async function readsOnly(page: Page) {
  // Needs the room's home page open, and leaves it on this tab: callers must change tab or go back
  // before they go on.
  await toTab(page, '工作动态')
  await listItem(page, '代表接待日').click()
  await tap(page, '更多')
  // The full list of buttons is compared, so an extra one for changing or deleting would fail
  // here.
  await expect(sheet(page).getByRole('button')).toHaveText(['字体设置', '取消'])
  await tap(page, '取消')
  await leaveByHeader(named(page, 'room_developments_detail'))
  await expect(button(page, '发布')).toHaveCount(0)
}

test('without a position, and while one is awaited, the directory shows the home district', async ({
  page,
  openPage,
  advance,
}) => {
  // Runs before the page's own scripts, so the app's first request for a position already meets
  // this replacement. It answers nothing and keeps the failure callback as `refuse`, which lets
  // the test hold the request open and deny it later.
  await page.addInitScript(() => {
    navigator.geolocation.getCurrentPosition = (_, fail) => {
      Object.assign(window, {
        refuse: () => fail?.({ code: 1, PERMISSION_DENIED: 1 } as GeolocationPositionError),
      })
    }
  })
  await openPage(DIRECTORY)
  await advance(1000)
  await expect(rows(page, 'work_room_sub')).toHaveText([/澜江新城/])
  await page.evaluate('refuse()')
  await expect(rows(page, 'work_room_sub')).toHaveText([/澜江新城/])
})

test.describe('in town', () => {
  // Holds for the three tests of this group only; those further down open a room directly.
  test.use(IN_TOWN)

  test('a signed-out resident looks through rooms and letters, and can answer none', async ({
    page,
    openPage,
    sandbox,
  }) => {
    await openPage('index')
    await toTab(page, '服务')
    await tap(page, '生活服务')
    await tap(page, '代表工作室')
    await expect(rows(page, 'work_room_sub')).toHaveCount(10)
    // An array of one also proves that a single request was made. The district goes out by name
    // with an empty code here, while a district chosen by hand is sent with its code, as the end
    // of this test shows.
    expect(await sent(sandbox, 'workroom/list')).toMatchObject([
      { Token: COMMON_TOKEN, AdCode: '', DistrictName: '清河县', PageIndex: '1' },
    ])
    await expect(button(page, /^(消息|申请工作室)$/)).toHaveCount(0)

    await listItem(page, '临江村党代表').click()
    await expect(rows(page, 'room_member_list')).toHaveCount(4)
    await expect(button(page, /^(入驻|写信)$/)).toHaveCount(0)
    await readsOnly(page)
    await toTab(page, '受理查询')
    await tap(page, '请输入联系方式或姓名查询')
    // Both words carry spaces, inside the number and after the name, and must still find their
    // letter.
    for (const [word, letter] of [
      ['138 0000 0002', /长椅/],
      ['陈思雨 ', /路灯/],
    ] as const) {
      await page.getByRole('textbox').fill(word)
      await tap(page, '搜索')
      // The check is retried until it holds, so the first search's row can't pass for the
      // second's: it doesn't match the new pattern.
      await expect(rows(page, 'msg_search_list_content')).toHaveText([letter])
    }
    await rows(page, 'msg_search_list_content').click()
    await expect(named(page, 'room_msg_rep_or_detail')).toContainText('暂未回复')
    await expect(button(page, '确定')).toHaveCount(0)

    await tap(named(page, 'room_msg_rep_or_detail'), '返回')
    await tap(page, '清除')
    // With the word cleared, pulling the list down must bring three letters instead of the one
    // found before.
    await drag(rows(page, 'msg_search_list_content').first(), { y: 250 })
    await expect(rows(page, 'msg_search_list_content')).toHaveCount(3)
    await tap(named(page, 'msg_search_index'), '返回')
    // Going back from another tab first returns to the members' tab; only the second step back
    // leaves the room.
    await tap(named(page, 'room_index'), '返回')
    await expect(page.getByRole('tab', { selected: true })).toHaveText('代表成员')
    await tap(named(page, 'room_index'), '返回')

    await page.getByRole('button', { name: '当前:' }).click()
    await choose(page, '澜江区')
    await expect(rows(page, 'work_room_sub')).toHaveText([/澜江新城/])
    await expect(page.getByRole('button', { name: '当前:' })).toContainText('澜江区')
    // Read after the new rows have appeared, so the request for the chosen district is surely the
    // last one.
    expect((await sent(sandbox, 'workroom/list')).at(-1)).toMatchObject({ AdCode: '360802', PageIndex: '1' })
  })

  test('a room is applied for, approved, changed and deleted', async ({ page, openAs, sandbox }) => {
    await openAs(MEMBER, DIRECTORY)
    await tap(page, '申请工作室')
    // The spaces are typed on purpose: the request below must hold the name without them.
    await page.getByLabel('工作室名称').fill('党 代表 之家')
    await tap(page, '完成')
    await toasted(page, '工作室地址不能为空或包含特殊符号')
    await page.getByRole('button', { name: '工作室地址' }).click()
    // A place must be marked before it is confirmed, since the address expected next comes from
    // it.
    await expect(page.getByRole('radio', { checked: true })).toBeAttached()
    await tap(page, '确定')
    await expect(page.getByLabel('详细地址')).toHaveValue(/^青石镇/)
    await page.getByLabel('职务').fill('镇党代表')
    await tap(page, '完成')
    await toasted(page, '党代表证不能为空')
    await addPhoto(page, /党代表证/)
    await tap(page, '完成')
    await answer(page, '工作室申请成功,请等待审核!')
    // Exactly one request: the two attempts refused for a lacking address and photo must not have
    // reached the service.
    expect(await sent(sandbox, 'workroom/add')).toMatchObject([
      { RoomName: '党代表之家', District: '清河县', AdCode: '360821', Longitude: expect.any(Number) },
    ])
    await expect(button(page, '编辑工作室')).toBeVisible()
    await expect(button(page, '申请工作室')).toHaveCount(0)

    // Puts the sandbox two minutes (120,000 ms) ahead of the page's time, after which the approval
    // is expected among the messages.
    await sandbox.clock((await timeOf(page)) + 120_000)
    await tap(page, '消息')
    await expect(rows(page, 'room_main_tips_list_content')).toHaveText([/党代表之家”的申请已通过/])
    await tap(page, '删除')
    await tap(page, '确认删除')
    await expect(named(page, 'room_main_tips')).toContainText('暂时没有内容')
    await tap(named(page, 'room_main_tips'), '返回')

    await tap(page, '编辑工作室')
    await page.getByLabel('工作室名称').fill('连心站')
    await tap(page, '完成')
    await tap(page, '确定')
    await expect(listItem(page, '连心站')).toBeVisible()
    // Only the name was changed. Position and photo go out empty when not chosen anew, while the
    // district's code and the duties are sent again as they were.
    expect(await sent(sandbox, 'workroom/edite')).toMatchObject([
      { Longitude: '', AdCode: '360821', Duties: '镇党代表', Dredentials: '' },
    ])

    // A place whose district the map service doesn't tell.
    const pavilion = { name: '凉亭', address: '江边小路', location: '114.98,27.11' }
    // The reply must be set before the address is opened. It offers a single place, without
    // province, district or code.
    await sandbox.fault('place/around', { reply: { status: '1', count: '1', pois: [pavilion] } })
    await tap(page, '编辑工作室')
    await page.getByRole('button', { name: '工作室地址' }).click()
    await expect(page.getByRole('radio', { checked: true })).toContainText('凉亭')
    await tap(page, '确定')
    await tap(page, '完成')
    await answer(page, '工作室修改成功!')
    // Index 1 is the second change, after the renaming. Address and longitude come from the new
    // place, with "114.98" of its location sent as a number; province, district and code must be
    // filled although the place lacks them.
    expect((await sent(sandbox, 'workroom/edite'))[1]).toMatchObject({
      Address: '江边小路',
      Longitude: 114.98,
      Province: '云江省',
      District: '清河县',
      AdCode: '360821',
    })

    await tap(page, '编辑工作室')
    await tap(page, '删除')
    await tap(page, '确定')
    // Once the room is gone, its former owner may apply again.
    await expect(button(page, '申请工作室')).toBeVisible()
  })

  test('the right in one room is not carried into the next', async ({ page, signIn, sandbox }) => {
    await signIn(SECRETARY)
    await toTab(page, '党务')
    await tap(page, '党代表')
    await listItem(page, '临江村党代表').click()
    await expect(button(page, '审核')).toBeVisible()
    await tap(named(page, 'room_index'), '返回')

    // Set only after the first room has shown its right to approve, which needs this answer. In
    // the next room the answer never comes, so a button there could only stem from the right left
    // over.
    await sandbox.fault('enterlist', { never: true })
    await listItem(page, '云山村党代表').click()
    await toTab(page, '工作动态')
    // Waits for the filled list first: on a page not yet drawn, the missing button would prove
    // nothing.
    await expect(rows(page, 'room_developments_list_content')).toHaveCount(3)
    await expect(button(page, '发布')).toHaveCount(0)
  })
})

test('an outsider applies, is taken in by the creator and removed again', async ({ page, openAs }) => {
  await openAs(MEMBER, HOME, ROOM)
  await expect(offers(page, '张国强')).toHaveText(['写信'])
  await readsOnly(page)
  await expect(button(page, '入驻')).toHaveCount(0)
  // Back from the developments to the members' tab, where the button to join is offered.
  await pressBack(page)
  await tap(page, '入驻')
  await page.getByLabel('职务').fill('村民小组长')
  await tap(page, '确定')
  await toasted(page, '请上传您的党代表证扫描件')
  await addPhoto(page, /党代表证/)
  await tap(page, '确定')
  await toasted(page, '保存成功!')
  // Still four: an applicant isn't listed as a member before being approved.
  await expect(rows(page, 'room_member_list')).toHaveCount(4)

  await openAs(SECRETARY, HOME, ROOM)
  await tap(page, '审核')
  await listItem(page, '李明辉').click()
  // The address shows that the picture was uploaded and reached the person who decides.
  await expect(page.getByAltText('党代表证')).toHaveAttribute('src', /uploads/)
  await tap(page, '同意')
  // The approved applicant must leave the list, and the other one stay.
  await expect(rows(page, 'room_member_apply_list')).toHaveText([/赵红梅/])

  await openAs(MEMBER, HOME, ROOM)
  await expect(offers(page, '李明辉')).toHaveText(['来信', '编辑'])
  await expect(offers(page, '张国强')).toHaveCount(0)
  await expect(button(page, /^(入驻|审核)$/)).toHaveCount(0)
  await tap(page, '编辑')
  // Members may change their own entry but not remove it; the creator does that below.
  await expect(button(page, '删除')).toHaveCount(0)
  await page.getByLabel('职务').fill('镇党代表😀')
  await tap(page, '确定')
  await expect(listItem(page, '李明辉')).toContainText('镇党代表😀')

  await openAs(SECRETARY, HOME, ROOM)
  await offers(page, '李明辉').click()
  await tap(page, '删除')
  await toasted(page, '处理成功')
  await expect(rows(page, 'room_member_list')).toHaveCount(4)
})

test('a resident writes a letter, and only its addressee answers it', async ({ page, openAs, sandbox }) => {
  await openAs(REGISTERED, HOME, ROOM)
  await offers(page, '王秀兰').click()
  await page.getByLabel('联系电话').fill('12345')
  await page.getByRole('textbox', { name: '反映内容' }).fill(' 水渠<b>堵了😟 ')
  await tap(page, '确定')
  await toasted(page, '请填写正确的联系电话')
  await tap(named(page, 'room_post_msg'), '返回')
  await expect(dialog(page)).toContainText('还没有保存')
  // Cancelling keeps the form with its text, so only the telephone number is filled in again.
  await tap(page, '取消')
  await page.getByLabel('联系电话').fill(REGISTERED)
  await tap(page, '确定')
  await toasted(page, '发送成功!')
  // The refused number sent nothing, hence one letter. Its text loses the outer spaces, keeps
  // `<b>` as typed, and carries the emoji as a decimal character reference: U+1F61F is 128543.
  expect(await sent(sandbox, 'milbox/add')).toMatchObject([
    { Token: COMMON_TOKEN, UserName: '陈思雨', Question: '水渠<b>堵了&#128543;' },
  ])

  // Hides the imported `answer` within this test. It needs the list of letters in view and leaves
  // the outcome to the caller, because the secretary is refused and the addressee succeeds.
  async function answer() {
    await listItem(page, '水渠<b>堵了😟').click()
    await page.getByPlaceholder('点击填写回复内容').fill('明天来疏通')
    await tap(page, '确定')
  }
  await openAs(SECRETARY, HOME, ROOM)
  await toTab(page, '受理查询')
  await answer()
  await toasted(page, '只有收信的代表可以操作')

  await neverSet(page, 'milbox/detail', 'IsRep')
  await openAs(REPRESENTATIVE, HOME, ROOM)
  await tap(page, '来信')
  await answer()
  await toasted(page, '回复成功')
  await expect(named(page, 'room_msg_rep_or_detail')).toContainText('明天来疏通')
  // A letter that has its reply can't be answered a second time.
  await expect(button(page, '确定')).toHaveCount(0)
  await pressBack(page)
  await expect(listItem(page, '水渠')).toContainText('已回复')
})

test('a development is cut before it is sent, changed with its whole text, and deleted', async ({
  page,
  openAs,
  sandbox,
}) => {
  await neverSet(page, 'dynamic/detail', 'Guid')
  await openAs(REPRESENTATIVE, HOME, ROOM)
  await toTab(page, '工作动态')
  await tap(page, '发布')
  // A locator is looked up anew at each use, so this one also serves the form for changes later
  // on.
  const content = page.getByPlaceholder('请填写内容')
  const publish = () => tap(named(page, 'room_developments_fabu'), '发布')
  // The opening has 6 characters and is padded with 1,494 more to exactly 1,500. The one added
  // when filling makes 1,501, the smallest excess that must be cut.
  const text = '气温<30度'.padEnd(1500, '好')
  await page.getByPlaceholder('请填写标题').fill('防暑走访')
  await content.fill(`${text}多`)
  await addPhoto(page)
  await publish()
  await toasted(page, '内容过长，已自动截取至1500字')
  // The first attempt only cuts the text and says so; the second one sends it.
  await publish()
  await listItem(page, '防暑走访').click()
  expect(await sent(sandbox, 'dynamic/add')).toMatchObject([{ ...ROOM, DynamicDesc: text }])

  await fromMenu(page, '更多', '修改')
  // The form must get back all 1,500 characters, with the `<` intact.
  await expect(content).toHaveValue(text)
  await page.getByPlaceholder('请填写标题').fill('高温慰问')
  await publish()
  const detail = named(page, 'room_developments_detail')
  await expect(detail).toContainText(/高温慰问.*气温<30度/)
  // The picture must outlast a change that touched only the title.
  await expect(detail.locator('.article-body img')).toHaveCount(1)

  await leaveByHeader(detail)
  await listItem(page, '高温慰问').click()
  await fromMenu(page, '更多', '删除')
  await tap(dialog(page), '删除')
  await expect(rows(page, 'room_developments_list_content')).toHaveCount(3)
})
