/*
 * Reads, answers, publishes and deletes documents through the screens, then compares the requests
 * that the sandbox has recorded with what was typed. The locators list, card and detail are shared
 * by the tests and look the page up again at each use, so they stay right when a list is reloaded.
 * Where the service has to answer differently, its answers are rewritten, refused or lost on the
 * way; such a change must be in place before the step that asks for the data. The last test does
 * the same for the older forms that publish news.
 */
import type { Page, Route } from '@playwright/test'
import { addPhoto, field, handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, MEMBER, REGISTERED } from './people'
import { noted, store } from './phone'
import { answer, button, dialog, fromMenu, listItem, pressBack, shown, site, tap, toasted } from './screen'
import { holdAnswer, html, lastSent, loseAnswer, neverSet, refuseOnce, sent } from './services'

const FIRST = '关于开展冬季集中学习的通知'

/**
 * Tests open party/gwyd_list, but the items are looked for in this content page, which is what
 * stands on the screen then.
 */
const list = (page: Page) => shown(page, 'party/gwyd_list_content_read')
const card = (page: Page, title: string) => listItem(list(page), title)
const detail = (page: Page) => shown(page, 'party/doc_content')

test('reading a document signs it, and study notes answer it', async ({ page, openAs, sandbox }) => {
  await openAs(MEMBER, 'party/gwyd_list')
  await expect(card(page, FIRST)).toContainText('未读')
  // The card was awaited first. On a list that is still empty, a count of 0 would pass at once and
  // prove nothing.
  await expect(button(list(page), /发布|删除/)).toHaveCount(0)
  await card(page, FIRST).click()
  await expect(detail(page)).toContainText('中共清河县委组织部文件云组发〔2026〕12号')
  await expect(button(page, '冬季学习安排.pdf')).toBeVisible()

  const writeNotes = async () => {
    await tap(page, '更多')
    await expect(button(page, '删除')).toHaveCount(0)
    await tap(page, '学习心得')
  }
  await writeNotes()
  // This title is lost when the form is left, whereas the content is kept. That is why publishing
  // after the return is refused for an empty field, although the content is there again.
  await page.getByLabel('标题').fill('不会保留')
  await field(page, '内容').fill('受益匪浅😀')
  await pressBack(page)
  await answer(page, '填写的内容还没有保存')
  await writeNotes()
  await expect(field(page, '内容')).toHaveText('受益匪浅😀')
  await tap(page, '发布')
  await toasted(page, '标题或内容不能为空')
  await page.getByLabel('标题').fill(' 心得 ')
  // Each picture is awaited by its number before the next is added, so that exactly three are
  // there, in a known order, when the notes are sent.
  for (const count of [1, 2, 3]) {
    await addPhoto(page)
    await button(page, `查看图片${count}`).waitFor()
  }
  await tap(page, '发布')
  await toasted(page, '发布成功!')

  const [reading] = await sent(sandbox, 'documentdetail/guid')
  const saves = await sandbox.requests('studyexperience/save')
  const [notes] = await sent(sandbox, 'studyexperience/save')
  expect(saves).toHaveLength(1)
  // The notes name the document by the Guid that it was read with. The blanks around the title are
  // cut off, and the emoji is sent as its character number, 128512. Three pictures make one text
  // with two bars between the paths and none at the end; the first path is also the theme picture.
  expect(notes).toMatchObject({
    documentGuid: reading?.Guid,
    documentTitle: FIRST,
    trueName: '李明辉',
    newsTitle: '心得',
    newsContent: '受益匪浅&#128512;',
    imgFileList: expect.stringMatching(/^(\/uploads\/[^|]+\|){2}\/uploads\/[^|]+$/),
    themeImgUrl: String(notes?.imgFileList).split('|')[0],
    attachFileList: '',
  })
  // The Token that the document was read with may appear neither in the saved notes nor in the
  // uploads.
  expect(JSON.stringify([saves, await sandbox.requests('kovi/post/upload')])).not.toContain(reading?.Token)

  await pressBack(page)
  await expect(card(page, FIRST)).not.toContainText('未读')
  await list(page).getByRole('listitem').last().scrollIntoViewIfNeeded()
  await card(page, '【示例】').click()
  await expect(shown(page, 'party/moban_news_content')).toContainText('民主评议党员')
})

test('a document goes to the whole branch, and can be deleted', async ({ page, openAs, sandbox }) => {
  await openAs(ADMINISTRATOR, 'party/gwyd_list')
  // Unless the app has stored its own list by now, it could later write over the outdated one that
  // is put there next.
  await page.waitForFunction(() => localStorage.getItem('cache:user_cache_menList'))
  // Since the list was opened the whole branch has changed.
  await store(page, 'cache:user_cache_menList', '[{"MemberName":"已转出"}]')
  await tap(page, '发布')
  // The list has a button of the same name, which opens this form, so the search is limited to the
  // form.
  const send = button(shown(page, 'party/wjxx_fabu'), '发布')
  await page.getByLabel('文件标题').fill('关于春节值班的通知')
  await field(page, '内容').fill('请按表值班。')
  await send.click()
  await toasted(page, '文件文号不能为空')
  await page.getByLabel('文件文号').fill('临支〔2026〕1号')
  await addPhoto(page)
  await handOver(page, /^附件/, 'sandbox/pictures/study-plan.pdf')
  await toasted(page, '附件上传完成!')
  // While the answer is held, the second tap of the double click meets a request that is still
  // open. The comparison below allows for a single one, as toMatchObject also checks the length of
  // a list.
  const release = await holdAnswer(sandbox, 'detaildocument/paytymember')
  await send.dblclick()
  await release()
  await expect(list(page).getByRole('listitem').first()).toContainText('关于春节值班的通知')

  // The test asks for the members itself, at the address and with the Token that the app used
  // last. The document must go to precisely these, in this order, and not to the outdated list put
  // into the store.
  const members = await sandbox.requests('partymeber/list')
  const { Token } = await lastSent(sandbox, 'partymeber/list')
  const reply = await page.request.get(`/sandbox${members.at(-1)?.path}?Token=${Token}&PageSize=500`)
  const branch: { PartyMemberGUID: string; TrueName: string }[] = (await reply.json()).EntityListT
  expect(await sent(sandbox, 'detaildocument/paytymember')).toMatchObject([
    {
      Token,
      RedHead: '',
      DetailMemberList: branch.map((one) => ({ MemberGUID: one.PartyMemberGUID, MemberName: one.TrueName })),
      AttachEntityList: [{ FileName: 'study-plan.pdf' }],
    },
  ])
  // Picture and attachment go up with the public token from the settings, not with the user's, and
  // each into its own folder.
  const { tokens } = await (await page.request.get('/settings.json')).json()
  expect(await sent(sandbox, 'egovgudo/uploads')).toMatchObject([
    { Token: tokens.PUBLIC_TOKEN, FolderName: 'images' },
    { Token: tokens.PUBLIC_TOKEN, FolderName: 'accessory' },
  ])
  // Once the document is out, nothing of the form's content remains noted for the next one.
  expect(await noted(page, 'wjxx_content')).toBeNull()

  await card(page, '春节值班').click()
  await expect(detail(page).getByRole('article').locator('img')).toBeVisible()
  await expect(detail(page)).not.toContainText('临支〔2026〕1号')
  await fromMenu(page, '更多', '删除')
  await page.getByRole('alertdialog', { name: '是否删除' }).getByRole('button', { name: '删除' }).click()
  await expect(detail(page)).toHaveCount(0)
  await expect(card(page, '春节值班')).toHaveCount(0)

  // The first document was deleted from its own page, this one is deleted from the list, where the
  // question is worded differently.
  await tap(card(page, FIRST), '删除')
  await tap(page, '确认删除')
  await expect(card(page, FIRST)).toHaveCount(0)
})

test('a document that was never marked as a sample can be deleted', async ({ page, openAs }) => {
  // The field is taken out before the list is opened. A document without it must count as no
  // sample and keep its delete button.
  await neverSet(page, 'documentdetail/list', 'IsExample')
  await openAs(ADMINISTRATOR, 'party/gwyd_list')
  await expect(button(card(page, FIRST), '删除')).toBeVisible()
  await card(page, FIRST).click()
  await fromMenu(page, '更多', '删除')
  await page.getByRole('alertdialog', { name: '是否删除' }).getByRole('button', { name: '删除' }).click()
  await expect(card(page, FIRST)).toHaveCount(0)
})

test('no document goes out without the members: they are asked for again', async ({
  page,
  openAs,
  sandbox,
}) => {
  // The fault comes before the form is opened, so there are no members to send to at the first
  // try. After it is cleared the same form is sent again without being reopened, which works only
  // if the members are asked for anew.
  await sandbox.fault('partymeber/list', { status: 500 })
  await openAs(ADMINISTRATOR, 'party/gwyd_list')
  await tap(page, '发布')
  const send = button(shown(page, 'party/wjxx_fabu'), '发布')
  for (const name of ['文件标题', '文件文号', '内容'])
    await page.getByRole('textbox', { name }).fill('夏收值班')
  await send.click()
  await toasted(page, '无法获取支部成员信息')
  await sandbox.clearFaults()
  // The document reaches the service but the app doesn't hear of it. So it sends the user to the
  // list, where the document must stand exactly once.
  await loseAnswer(page, 'detaildocument/paytymember')
  await send.click()
  await expect(dialog(page)).toContainText('请先到文件列表查看')
  await tap(dialog(page), '确定')
  await pressBack(page)
  await expect(card(page, '夏收值班')).toHaveCount(1)
})

test('notes on one document aren’t offered for another', async ({ page, openAs }) => {
  const form = 'party/wjxx_xxxd_fabu'
  // Just the DocumentGUID differs between the openings. The order a, b, a shows both sides: the
  // second document starts empty, and the first still has its notes afterwards.
  const of = (DocumentGUID: string) => ({ WJData: { DocumentGUID } })
  await openAs(MEMBER, form, of('a'))
  await field(page, '内容').fill('第一份的心得')
  await openAs(MEMBER, form, of('b'))
  await expect(field(page, '内容')).toHaveText('')
  await openAs(MEMBER, form, of('a'))
  await expect(field(page, '内容')).toHaveText('第一份的心得')
})

const DETAIL = '/moru/v1/get/documentdetail/guid'

test('a document is read and signed at whatever address the service names', async ({ page, openAs }) => {
  const other = '/moru/v2/get/wjxx/content'
  await page.route(/documentdetail\/list/, async (route) => {
    const response = await route.fetch()
    // In the list the address stands encoded inside a link, so the encoded form is what has to be
    // replaced.
    const body = (await response.text()).replaceAll(encodeURIComponent(DETAIL), encodeURIComponent(other))
    await route.fulfill({ response, body })
  })
  // The new address is turned back into the one that the sandbox knows, so the document is served
  // and its reading is recorded as usual.
  await page.route(`**${other}?*`, async (route) => {
    const response = await route.fetch({ url: route.request().url().replace(other, DETAIL) })
    await route.fulfill({ response })
  })
  await openAs(MEMBER, 'party/gwyd_list')
  await card(page, FIRST).click()
  await expect(detail(page)).toContainText('云组发〔2026〕12号')
  await pressBack(page)
  await expect(card(page, FIRST)).not.toContainText('未读')
})

test('a document that is only the film of another site leads to it', async ({ page, openAs }) => {
  // The first frame names its site without a protocol, the second has a script for an address.
  // Only the first may become a link: the click below demands a single match and would fail with
  // two.
  const DocumentContent =
    '<p><iframe src="//film.example/1" allowfullscreen></iframe></p><iframe src="javascript:alert(1)"></iframe>'
  await page.route(`**${DETAIL}?*`, async (route) => {
    const response = await route.fetch()
    // The pattern takes the whole JSON string, passing over escaped quotes inside it. Its
    // replacement is a stringified object without the outer braces, which leaves a pair of the
    // same shape.
    const text = /"DocumentContent":"(?:[^"\\]|\\.)*"/
    const body = (await response.text()).replace(text, JSON.stringify({ DocumentContent }).slice(1, -1))
    await route.fulfill({ response, body })
  })
  // The other site is answered here, so the test needs no network beyond the sandbox.
  await page.route('http://film.example/1', (route) => route.fulfill(html('<button>播放</button>')))
  await openAs(MEMBER, 'party/gwyd_list')
  await card(page, FIRST).click()
  await detail(page).getByRole('link').click()
  await expect(site(page).getByRole('button', { name: '播放' })).toBeVisible()
  await pressBack(page)
  await expect(detail(page).getByRole('link')).toHaveText('点击观看视频')
  // The detail may still be loading again.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

// A token belongs only to an address that reads from the service. Each row breaks this in its own
// way: a foreign host, a query brought along, a path that posts, and a path under get that ends in
// del.
for (const [whose, address] of [
  ['a stranger’s address', `https://stranger.example${DETAIL}`],
  ['an address with fields of its own', `/sandbox/documents${DETAIL}?DocumentGUID=1&a=1`],
  ['an action of the platform', '/sandbox/party-branch/moru/v1/post/organiz/manage'],
  ['an action among what is read', '/sandbox/party-branch/moru/v1/get/themeparty/list/del'],
] as const)
  test(`${whose} gets no token`, async ({ page, signIn, openPage, baseURL }) => {
    await signIn(MEMBER)
    const { pathname } = new URL(address, baseURL)
    // The wait begins before the page is opened, and only the path is compared, since the query is
    // what the app adds to.
    const asked = page.waitForRequest((request) => new URL(request.url()).pathname === pathname)
    await page.route(`**${pathname}?*`, (route) => route.abort())
    const ContentUrl = encodeURIComponent(new URL(address, baseURL).href)
    await openPage('party/doc_content', { Guid: '1', ContentUrl })
    // A missing token and an empty one both count as none.
    expect(new URL((await asked).url()).searchParams.get('Token') ?? '').toBe('')
    await expect(button(page, '重新加载')).toBeVisible()
  })

test('whoever has no branch reads the province’s documents', async ({ page, openAs }) => {
  await openAs(REGISTERED, 'party/gwyd_list')
  await expect(list(page).getByRole('listitem')).toHaveCount(15)
  await expect(list(page).getByRole('heading').first()).not.toBeEmpty()
  await expect(list(page)).not.toContainText('未读')
  // These open in party/news_content, not in the page that detail looks for, and the list shows no
  // unread marks for them.
  await list(page).getByRole('listitem').first().click()
  await expect(shown(page, 'party/news_content').getByRole('article')).toBeVisible()
})

test('the older openness forms publish: one picture goes up first, as text', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_dwgk_update')
  await page.getByLabel('标题').fill('多图')
  await field(page, '内容').fill('正文')
  await tap(page, '发布')
  await toasted(page, '发布成功!')

  await openPage('party/dwgk_send')
  await page.getByLabel('标题').fill('单图')
  // The first five characters, line break included, count towards the limit of 500. So of the 520
  // that follow 495 remain and 0 can still be typed. Escaping comes after the counting: in the
  // sent text the < has become &lt; and the break <br>.
  await field(page, '内容').fill(`人数<b\n${'字'.repeat(520)}`)
  await toasted(page, '超过500字')
  await expect(page.getByText('还可输入0字')).toBeVisible()
  // Making a photo smaller takes a while: nothing may be sent without it.
  const worker = new Promise<Route>((hold) => void page.route('**/pictures.worker-*.js', hold))
  await handOver(page, /添加图片/)
  const held = await worker
  await expect(page.locator('.waiting-mask')).toBeVisible()
  await held.continue()
  await button(page, '查看图片1').waitFor()
  // The picture goes up before the news, so a refusal here must keep the news back. The empty rest
  // of the list below proves it: two forms, two requests, none from the refused try.
  await refuseOnce(sandbox, 'uploads/img/list', '空间已满')
  await tap(page, '发布')
  await toasted(page, '空间已满')
  await tap(page, '发布')
  await toasted(page, '发布成功!')

  const [many, single, ...more] = await sent(sandbox, 'post/news')
  expect(more).toEqual([])
  // Without a file the field is left out altogether, not sent empty.
  expect(many).not.toHaveProperty('AttachEntityList')
  expect(single?.ThemeImgUrl).toMatch(/^\/sandbox\/files\/uploads\//)
  expect(single?.NewsContent).toBe(
    `人数&lt;b<br>${'字'.repeat(495)}<img src='${single?.ThemeImgUrl}'/><br />`,
  )
})
