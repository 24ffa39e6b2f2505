/*
 * Browser journeys through the pages under goverment: cases, guide, news, posts and the share
 * sheet. Each test opens a page with its role, works it by visible texts, and then reads from the
 * sandbox what the services were asked, so both the screen and the request are checked. The
 * queries come back as strings without the callback and with tokens masked, which lets tests
 * compare them whole. Faults, held answers and refusals have to be set up before the tap or
 * opening that causes the request.
 */
import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import { PHOTO, handOver } from './forms'
import { expect, test } from './journey'
import { CLERK, PLATFORM_ADMINISTRATOR, VISITOR } from './people'
import { store, storedUser } from './phone'
import { answer, button, drag, leave, listItem, pressBack, shownIn, tap, toasted } from './screen'
import { SYSTEM_ERROR, type Sandbox, holdAnswer, loseAnswer, refuseOnce, sent } from './services'

/**
 * The two offices tell the sources apart: their names stand in the rows and details, so a test can
 * see which service an entry came from.
 */
const OWN_OFFICE = '青石镇便民服务中心'
const PUBLIC_OFFICE = '云江省政务服务中心'

const view = shownIn('goverment/goverment_')
/**
 * Takes direct children only, so that lists nested inside a row are not counted as rows.
 */
const rows = (page: Page, name: string) => view(page, name).locator('.part > li')

/** The queries that an address has received, in the order of their fields; tokens stand as "…". */
const asked = async (sandbox: Sandbox, path: string) =>
  (await sandbox.requests(path)).map(({ fields }) =>
    fields
      .filter(([name]) => name !== 'callback')
      .map(([name, value]) => `${name}=${/^(Token|uuid)$/.test(name) ? '…' : value}`)
      .join('&'),
  )

/**
 * Edits the user kept in the page's storage: reads it, merges the changes into its EntityT, and
 * writes it back under the key. The merge is shallow, so a list given here replaces the stored one
 * whole. Somebody has to be signed in already, and the caller opens its next page afterwards.
 */
async function changeUser(page: Page, changes: object) {
  const user = await storedUser(page)
  Object.assign(user.EntityT, changes)
  await store(page, 'local:UserLoginResposeStr', JSON.stringify(user))
}

// The role decides which service is expected. A clerk has none here and is served by their own
// office; the other three are served by the public one. Somebody signed out has no phone, yet is
// expected to ask with the same role 00 as a visitor.
for (const { who, phone, role } of [
  { who: 'a clerk', phone: CLERK },
  { who: 'an administrator', phone: PLATFORM_ADMINISTRATOR, role: '31' },
  { who: 'a visitor', phone: VISITOR, role: '00' },
  { who: 'somebody signed out', role: '00' },
])
  test(`cases, guide and news come from the service that is meant for ${who}`, async ({
    page,
    signIn,
    openPage,
    sandbox,
  }) => {
    if (phone) await signIn(phone)
    // The string 00 is not empty and therefore counts as true, so visitors get the public office
    // just as role 31 does.
    const office = role ? PUBLIC_OFFICE : OWN_OFFICE

    await openPage('goverment/goverment_bjcx_main')
    await expect(rows(page, 'bjcx').first()).toContainText(office)
    await expect(view(page, 'bjcx').locator('.figures li')).toHaveText(['6件办理中', '14件已办结'])
    // Compares the first query whole, including the order of its fields. A visitor's must read
    // roleId=00&Sn=&PageSize=6&PageIndex=1, while a clerk's carries a masked token and the region
    // in place of the role.
    expect((await asked(sandbox, role ? 'bsfw/list' : 'get/business'))[0]).toBe(
      `${role ? `roleId=${role}` : 'format=json&Token=…&Regionid=360821'}&Sn=&PageSize=6&PageIndex=1`,
    )

    await openPage('goverment/goverment_bszn_main')
    await tap(page, '社会保障')
    await page.getByText('社会保障卡申领').click()
    const entry = view(page, 'bszn_detail')
    await expect(entry.locator('h1')).toHaveText(['社会保障卡申领'])
    await expect(entry.locator('.origin')).toContainText(office)
    await expect(entry.locator('.article-body img')).toHaveCount(1)
    await expect(entry.locator('.files button')).toHaveText(['申请表.pdf'])

    await openPage('goverment/goverment_xxgk_main')
    // For a clerk the list is mixed: five rows are from the public office, and the next step still
    // has to find one from their own. With a role, ten rows are public.
    await expect(rows(page, 'xxgk').filter({ hasText: PUBLIC_OFFICE })).toHaveCount(role ? 10 : 5)
    await rows(page, 'xxgk').filter({ hasText: office }).first().click()
    await expect(view(page, 'xxgk_detail').locator('.origin')).toContainText(office)
  })

test('a clerk without addresses of their own reaches no staff service', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(CLERK, 'goverment/goverment_ftrq')
  await expect(view(page, 'ftrq')).toContainText('工作传真:暂无')
  // Empties just this list and leaves the rest of the stored user as it was, so the clerk is still
  // signed in when the next page looks for an address.
  await changeUser(page, { SystemUrlEntityList: [] })
  await openPage('goverment/goverment_bjcx_main')
  await expect(page.getByText(SYSTEM_ERROR)).toBeVisible()
  // The error text alone would not prove that nothing was sent. The second path makes sure that
  // the public service isn't asked in place of the staff one.
  expect([...(await asked(sandbox, 'get/business')), ...(await asked(sandbox, 'bsfw'))]).toEqual([])
})

test('a guide entry without an address never shows the one before it', async ({
  page,
  openPage,
  sandbox,
}) => {
  const DataList = [{ Id: 2, NewsTitle: '没有地址的事项' }]
  await openPage('goverment/goverment_bszn_main')
  await tap(page, '户籍办理')
  // An entry with content is read first, so that there is something which could wrongly remain on
  // the detail page.
  await page.getByText('居住证申领').click()
  await expect(page.getByText('一、所需材料')).toBeVisible()
  // From here on the list answers with an entry that has an Id and a title but no address. The
  // fault comes after the first entry was read, since that one needs the real list.
  await sandbox.fault('v1/get/bszn/list', { reply: { StateCode: 200, DataList } })
  await openPage('goverment/goverment_bszn_class')
  await page.getByText('没有地址的事项').click()
  await expect(view(page, 'bszn_detail')).toContainText('暂时没有内容')
})

test('cases are found by their number', async ({ page, openAs, sandbox }) => {
  await openAs(CLERK, 'goverment/goverment_bjcx_main')
  await tap(page, '请输入查件号查询')
  // Locators are looked up anew at each use, so these two follow the page through all the searches
  // below.
  const [search, found] = [view(page, 'bjcx_search'), rows(page, 'bjcx_search')]
  const look = async (text: string) => {
    await search.getByRole('textbox').fill(text)
    await tap(page, '搜索')
  }
  await expect(search).toContainText('请在上方输入查件号查询')
  await look('')
  await expect(search.getByRole('status')).toHaveText('请输入查件号')
  // Blanks inside a number are dropped: the row found is that of 2026120119.
  await look('2026 120 119')
  await expect(found).toHaveText([/查件号:2026120119.*基层代办员:马春花办理状态:办理中/])
  // Blanks alone are refused with another message than an empty field, and the row of the search
  // before stays in the list.
  await look('  ')
  await toasted(page, '请输入正确的查件号')
  await expect(found).toHaveCount(1)
  await look('12号')
  await expect(search.getByRole('status')).toHaveText('请输入正确的查件号')
  await look('999')
  await expect(search).toContainText('该查件号无数据，请重新输入!')
  // A refusal brings the service's own words as a toast, while the page keeps the text for a
  // number without data.
  await refuseOnce(sandbox, 'get/business', '无此办件')
  await look('998')
  await toasted(page, '无此办件')
  await expect(search).toContainText('该查件号无数据，请重新输入!')

  // Part of a number is enough. These nine digits match ten cases: six come with the first page,
  // and bringing the last row into sight loads the other four, which the query with PageIndex=2
  // confirms.
  await look('202612011')
  await expect(found).toHaveCount(6)
  await found.last().scrollIntoViewIfNeeded()
  await expect(found).toHaveCount(10)
  expect((await asked(sandbox, 'get/business')).at(-1)).toContain('Sn=202612011&PageSize=6&PageIndex=2')
})

test('a post with a photo and a topic is published, liked, commented on and deleted', async ({
  page,
  openAs,
  sandbox,
}) => {
  // Triples the time limit, as this one journey goes through publishing, liking, commenting and
  // deleting.
  test.slow()
  await openAs(CLERK, 'goverment/goverment_mqsd_main')
  await tap(page, '发布')
  await tap(page, '发表')
  await toasted(page, '还是说点什么吧，不能什么也不说!')

  const text = page.getByPlaceholder('说点什么吧...')
  await text.fill('路灯 <b>坏了</b>\n')
  await page.getByRole('radio', { name: '#环境整治#' }).check()
  // The second topic takes the place of the first in the text, so only one stands behind the typed
  // words, after their line break.
  await page.getByRole('radio', { name: '#道路出行#' }).check()
  await expect(text).toHaveValue('路灯 <b>坏了</b>\n#道路出行#')

  const buffer = readFileSync(PHOTO)
  await tap(page, '添加图片')
  // Real picture bytes under a name with a blank and a number sign, two characters that have a
  // meaning or need escaping in addresses.
  await handOver(page, '相册', { name: '路灯 #1.jpg', mimeType: 'image/jpeg', buffer })
  await tap(page, /^完成/)
  await toasted(page, '图片上传完成!')
  const [upload] = await sandbox.requests('moru/upload/')
  expect(upload).toMatchObject({ fields: [['format', 'json']], files: [{ field: 'FileName' }] })

  await tap(page, '发表')
  await expect(page.getByText('信息发布成功!')).toBeVisible()
  await tap(page, '确定')
  // What is sent differs from what was typed: the blank and the line break are gone, the markup
  // stays as it was, and the topic is given a second time in a field of its own. The file size
  // must be that of the upload recorded above.
  expect((await sent(sandbox, 'post/diary'))[0]).toMatchObject({
    ListFile: [{ FileType: 'jpg', FileSize: upload!.files[0]!.size }],
    NewsContent: '路灯<b>坏了</b>#道路出行#',
    TopicName: '#道路出行#',
  })

  // The row is found by its visible text, so the tags must show as characters. Were they taken as
  // markup, the text would lack them and no row would match.
  const post = rows(page, 'mqsd').filter({ hasText: '路灯<b>坏了</b>' })
  const like = post.getByRole('button', { name: '点赞' })
  await expect(post.locator('p > .red')).toHaveText('#道路出行#')
  await expect(post.locator('.mosaic img')).toHaveCount(1)
  // Like, take it back, like again. A count of nought shows as no text rather than as a 0.
  for (const count of ['1', '', '1']) {
    await like.click()
    await expect(like).toHaveText(count)
  }

  await post.getByRole('button', { name: '评论' }).click()
  const [detail, input] = [view(page, 'mqsd_detail'), page.getByPlaceholder('写评论,最多100字...')]
  await expect(input).toBeFocused()
  await input.fill('  ')
  await input.press('Enter')
  await toasted(page, '评论内容不能为空')
  await input.fill('很 好')
  await pressBack(page)
  // Going back with an unsent comment asks first. Cancelling keeps both the page and the text,
  // which the next tap then publishes without its blank.
  await answer(page, '内容尚未发布', '取消')
  await tap(detail, '发布')
  await expect(detail.getByRole('listitem')).toHaveText(['周文博', '周文博:很好'])
  await expect(input).toHaveValue('')
  // A comment whose answer got lost shows above what was typed.
  await input.fill('谢谢')
  await loseAnswer(page, 'diary/comm')
  await tap(detail, '发布')
  await expect(detail.getByRole('listitem').last()).toHaveText('周文博:谢谢')
  // The field is emptied by hand, because text left in it would bring up the question answered
  // above and hold the journey on this page.
  await input.fill('')
  await pressBack(page)

  // Only the first deletion is refused. The post must survive it, since the second pass of the
  // loop looks for the delete button in the same row.
  await refuseOnce(sandbox, 'del/diary', '删除失败', 200)
  for (const outcome of ['删除失败', '删除成功']) {
    await tap(post, '删除')
    await tap(page, '确认删除')
    await toasted(page, outcome)
  }
  await expect(post).toHaveCount(0)
  expect((await asked(sandbox, 'del/diary')).at(-1)).toBe('Token=…&DiaryID=8')
})

test('posts are liked one beside the other, and stay in sight while they load anew', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(CLERK, 'goverment/goverment_mqsd_main')
  // Both lists are split by the pressed state and looked up anew each time, so a post moves from
  // the first to the second once its like counts.
  const likes = rows(page, 'mqsd').getByRole('button', { name: '点赞', pressed: false })
  const liked = rows(page, 'mqsd').getByRole('button', { name: '点赞', pressed: true })
  await expect(likes).toHaveCount(5)
  // Holds back the answer to the first like until the returned function is called. The last post's
  // like is answered meanwhile, so one post is marked before the release and two after it.
  const likeFirst = await holdAnswer(sandbox, 'diary/comm')
  await likes.first().click()
  await likes.last().click()
  await expect(liked).toHaveCount(1)
  await likeFirst()
  await expect(liked).toHaveCount(2)

  await tap(page, '发布')
  await expect(page.getByPlaceholder('说点什么吧...')).toBeVisible()
  const reload = await holdAnswer(sandbox, 'diaryphoto/list')
  await leave(view(page, 'mqsd_fabu'))
  const firstPages = async () =>
    (await asked(sandbox, 'diaryphoto/list')).filter((query) => query.endsWith('PageIndex=1'))
  // One request for the first page came from opening the list, the second from returning to it.
  // Waiting for both makes sure that the reload is under way, and still unanswered, when the posts
  // are looked at.
  await expect.poll(firstPages).toHaveLength(2)
  await expect(liked.first()).toBeVisible()
  await expect(liked.last()).toBeInViewport()
  // Released only after the checks; earlier, the new rows could already be the ones in sight.
  await reload()
})

test('the posts keep their place when the form was only looked at, and a comment without an answer shows', async ({
  page,
  openAs,
}) => {
  await openAs(CLERK, 'goverment/goverment_mqsd_main')
  await rows(page, 'mqsd').last().scrollIntoViewIfNeeded()
  // Counts from zero, so this is the thirteenth row, far enough down to show whether the place is
  // kept.
  const post = rows(page, 'mqsd').nth(12)
  await post.scrollIntoViewIfNeeded()
  await tap(page, '发布')
  await leave(view(page, 'mqsd_fabu'))
  await expect(post).toBeInViewport()

  await rows(page, 'mqsd').getByRole('button', { name: '评论' }).last().click()
  await page.getByPlaceholder('写评论,最多100字...').fill('已安排处理')
  await loseAnswer(page, 'diary/comm')
  await tap(view(page, 'mqsd_detail'), '发布')
  // Exactly one: the comment has to appear although its answer was lost, and must not be listed
  // twice.
  await expect(listItem(page, '已安排处理')).toHaveCount(1)
  await pressBack(page)
  await expect(post).toBeInViewport()
})

test('the public reads recommended posts, and can do nothing else', async ({ page, openPage, sandbox }) => {
  await openPage('goverment/goverment_mqsd_main')
  await expect(rows(page, 'mqsd')).toHaveCount(10)
  await expect(button(page, '发布')).toHaveCount(0)
  await page.getByText('合作社的脐橙开园了').first().click()
  await expect(view(page, 'mqsd_detail').locator('.mosaic img')).toHaveCount(4)
  await expect(button(page, '点赞')).toHaveCount(0)

  // Opened directly, since the list offers the public no button for it. The form can be filled in,
  // but sending ends in a message and no request may have gone out.
  await openPage('goverment/goverment_mqsd_fabu')
  await page.getByPlaceholder('说点什么吧...').fill('你好')
  await tap(page, '发表')
  await toasted(page, '没有权限！')
  expect(await sandbox.requests('post/diary')).toEqual([])
})

test('a merged list lives on while one of its services is down', async ({
  page,
  signIn,
  openPage,
  sandbox,
}) => {
  await signIn(CLERK)
  // Set before the page opens, so that its first load already lacks this source. The ten rows left
  // have no like button; those belong to the five from the other service.
  await sandbox.fault('diaryphoto/list', { status: 500 })
  await openPage('goverment/goverment_mqsd_main')
  await expect(rows(page, 'mqsd')).toHaveCount(10)
  await expect(button(page, '点赞')).toHaveCount(0)
  expect(await asked(sandbox, 'mqsd/list')).toEqual(['roleID=21&Token=…&pageSize=10&pageIndex=1'])

  // The first fault has to go before the second is set, or both sources would be down. Pulling the
  // list down then loads it again, with the two roles exchanged.
  await sandbox.clearFaults()
  await sandbox.fault('mqsd/list', { status: 500 })
  await drag(rows(page, 'mqsd').first(), { y: 200 })
  await expect(rows(page, 'mqsd')).toHaveCount(5)
  await expect(button(page, '点赞')).toHaveCount(5)
})

const MESSAGE = { title: '民情速递', content: '路灯', href: 'https://example.org/1' }

// The handed-over item depends on the target. One target gets title and address run together as
// text and no url; the other two get the content and the url apart. The last case has the phone
// refuse.
for (const { name, shared, refusal, told } of [
  { name: '微信好友', shared: { text: '路灯', url: MESSAGE.href }, told: '分享到"系统分享"成功！' },
  { name: '新浪微博', shared: { text: '民情速递https://example.org/1' }, told: '分享到"系统分享"成功！' },
  {
    name: 'QQ',
    shared: { text: '路灯', url: MESSAGE.href },
    refusal: 'NotAllowedError',
    told: '手机未允许分享',
  },
])
  test(`the share sheet hands its item for ${name} to the phone`, async ({ page, openPage }) => {
    // Has to be in place before the page opens, as it runs ahead of the page's own scripts. The
    // refusal is passed as an argument because the function runs in the browser, where the test's
    // variables don't exist.
    await page.addInitScript((refusal) => {
      navigator.share = async (shared) => {
        // Kept before the refusal is thrown, so the item can be compared in the refused case too.
        Object.assign(window, { shared })
        if (refusal) throw new DOMException('', refusal)
      }
    }, refusal)
    await openPage('goverment/share', MESSAGE)
    await tap(page, name)
    await toasted(page, told)
    expect(await page.evaluate('window.shared')).toEqual({ title: MESSAGE.title, ...shared })
  })
