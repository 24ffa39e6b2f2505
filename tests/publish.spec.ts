/*
 * Drives the publishing forms like a user and compares what the screen shows, what the service
 * received and what draft the phone keeps. Most tests work on the form behind `form`, reached from
 * `list` or opened directly, and fill it through `addFromGallery`, `attach` or the camera. Faults,
 * held answers and lost answers have to be set up before the tap that sends the request. Since
 * requests go out after the tap returns, the tests poll or wait for a visible result before they
 * count what was sent.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { asFiles, handOver, pasteMarkup, photos } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR } from './people'
import { noted, store, willHear } from './phone'
import { answer, button, dialog, fromMenu, listItem, pressBack, shown, tap, toasted } from './screen'
import { failOnce, holdAnswer, lastSent, loseAnswer, sent } from './services'

const IMAGES = 'uploads/stream/img'
const SUMMED_UP = guid('theme day 101 3')

const list = (page: Page) => shown(page, 'party/dwgk_list_content')
const form = (page: Page) => shown(page, 'party/party_dwgk_fabu')
const thumbnails = (page: Page) => button(form(page), /^查看图片/)

/** Opens the app's gallery, where earlier picks are ticked, and adds pictures from the phone. */
async function addFromGallery(page: Page, files: ReturnType<typeof asFiles>) {
  const gallery = page.getByRole('dialog', { name: '选择图片' })
  // The wait starts before any click, because the chooser may open by itself as soon as the
  // gallery does, and an event that has passed can't be awaited any more.
  const chooser = page.waitForEvent('filechooser')
  await form(page).getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  await gallery.waitFor()
  // Without earlier picks the phone's own file chooser opens by itself.
  if (await gallery.getByRole('checkbox').count())
    await gallery.getByRole('button', { name: '添加图片' }).click()
  await (await chooser).setFiles(files)
  // The button is returned unclicked, so that callers can first check its count, such as 完成 6/6.
  // As a locator it is looked up anew at each use, which is why one `done` also serves galleries
  // opened later.
  return button(gallery, /^完成/)
}

/**
 * The content is filler; the size alone decides whether the form takes the file.
 */
async function attach(page: Page, name: string, size: number) {
  await handOver(page, /^附件/, { name, mimeType: 'application/pdf', buffer: Buffer.alloc(size, 1) })
}

test('an item goes from a first word to the list, through every refusal on the way', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  test.slow()
  // Holds a tag and a final full stop on purpose: the stop is dropped when the words reach the
  // text, and the tag has to stay plain text, sent as &lt;b&gt;.
  await willHear(page, '请大家<b>监督。')
  await openAs(ADMINISTRATOR, 'party/dwgk_list')
  await list(page).getByRole('listitem').last().scrollIntoViewIfNeeded()
  await tap(list(page), '发布')
  const content = form(page).getByRole('textbox', { name: '内容' })
  const publish = button(form(page), '发布')

  // The text is still there when the form is opened again.
  await content.fill('十二月账目已上墙。')
  await tap(form(page), '返回')
  await tap(list(page), '发布')
  await expect(content).toHaveText('十二月账目已上墙。')
  await form(page).getByRole('button', { name: '语音输入' }).click()
  await expect(content).toHaveText('十二月账目已上墙。请大家<b>监督')

  // Only six of the seven pictures are taken, and the service refuses the third: the first two stay.
  let uploads = 0
  // Counts the uploads over both rounds. The first sends three and ends at the refused third; the
  // second sends the four pictures that are missing, so the sum is 3 + 4 = 7. Had the first round
  // gone on after the refusal, or the second sent the two finished pictures again, it would be
  // higher.
  await page.route(`**/${IMAGES}/**`, async (route) => {
    if (++uploads !== 3) return route.continue()
    // Checked while the third request is still unanswered, since the progress text needn't outlast
    // the upload.
    await expect(page.getByText('上传图片 3/6')).toBeVisible()
    return route.fulfill({ json: { StateCode: 400, StateInfo: '图片审核未通过' } })
  })
  const pictures = asFiles(await photos(page, 7, 900, 600))
  const done = await addFromGallery(page, pictures)
  await expect(page.getByText('最多只能选择6张图片')).toBeVisible()
  await dialog(page).getByRole('button').click()
  await expect(page.getByRole('checkbox', { name: /^图片/ })).toHaveCount(6)
  await done.click()
  await expect(page.getByText('图片审核未通过')).toBeVisible()
  await expect(thumbnails(page)).toHaveCount(2)
  await addFromGallery(page, pictures.slice(2, 6))
  await expect(done).toHaveText('完成 6/6')
  await done.click()
  await expect(page.getByText('图片上传完成!')).toBeVisible()
  await expect(thumbnails(page)).toHaveCount(6)
  // With six pictures no place is left, so the button to add more has to be gone.
  await expect(form(page).getByRole('button', { name: '添加图片' })).toHaveCount(0)
  expect(uploads).toBe(7)

  // One byte more than 2 × 1024 × 1024 = 2,097,152. The next file has exactly that size and is
  // accepted, so the limit itself still counts as allowed.
  await attach(page, 'too-large.pdf', 2_097_153)
  await expect(page.getByText('文件不能大于2M，请重新选择')).toBeVisible()
  await advance(1000)
  await attach(page, 'accounts.pdf', 2_097_152)
  await expect(page.getByText('附件上传完成!')).toBeVisible()
  await expect(button(form(page), /^附件/)).toContainText('已选择1个文件')
  await expect(form(page)).toContainText('2MB')

  const refusal = { reply: { StateCode: 400, StateInfo: '服务繁忙，请稍后再试' }, times: 1 }
  // The refusal is spent by one request. The first tap has no title and must stop in the form: had
  // it reached the service, the refusal would be used up before the tap that expects it.
  await sandbox.fault('post/news', refusal)
  await publish.click()
  await expect(page.getByText('标题或内容不能为空')).toBeVisible()
  await form(page).getByPlaceholder('请输入标题').fill('十二月财务公开')
  await publish.click()
  await expect(page.getByText(refusal.reply.StateInfo)).toBeVisible()
  await expect(thumbnails(page)).toHaveCount(6)
  // A refused post must not cost the user the text, so the draft stays until the service has
  // accepted the item.
  expect(await noted(page, 'dwgk_content')).toContain('十二月账目已上墙')

  // Two quick taps publish once, and back does nothing until the answer has come.
  const release = await holdAnswer(sandbox, 'post/news')
  // A dispatched event skips Playwright's wait for a button that can be clicked. The second tap
  // therefore arrives even if the first has already disabled the button, as a quick finger's
  // would.
  await publish.dispatchEvent('click')
  await publish.dispatchEvent('click')
  // Two posts are the refused one and one from the double tap. The count is taken again after the
  // answer, when a late second post would show up as a third.
  await expect.poll(() => sent(sandbox, 'post/news')).toHaveLength(2)
  await pressBack(page)
  await release()
  await expect(page.getByText('发布成功!')).toBeVisible()
  await expect(list(page).getByRole('listitem').first()).toContainText('十二月财务公开')
  await expect(list(page).getByRole('listitem').first()).toBeInViewport()
  const posts = await sent(sandbox, 'post/news')
  expect(posts).toHaveLength(2)
  const fields = posts[1]!
  expect(fields).toMatchObject({
    NewsTitle: '十二月财务公开',
    ClassID: 60,
    Identifer: 'news_1002',
    IsPublic: '0',
  })
  // Typed and spoken text arrive as one string, with the angle brackets escaped, so that nobody
  // who reads the item gets them as markup.
  expect(fields.NewsContent).toBe('十二月账目已上墙。请大家&lt;b&gt;监督')
  expect(fields.FileEntityList).toHaveLength(6)
  expect(fields.AttachEntityList).toMatchObject([{ FileName: 'accounts.pdf', FileSize: 2_097_152 }])
  expect(await noted(page, 'dwgk_content')).toBeNull()
})

test('a photo or attachment that a poor network loses arrives all the same, but the post itself goes out once', async ({
  page,
  openAs,
  openPage,
  sandbox,
  advance,
}) => {
  /** The first request arrives, but breaks before its answer. */
  async function losing(address: string, add: () => Promise<unknown>, arrived = '上传完成!') {
    await loseAnswer(page, address)
    await add()
    await expect.poll(async () => (await sandbox.requests(address)).length).toBeGreaterThan(0)
    // Moves the app's clock on, so that the repeat goes out without a real wait.
    await advance(1000)
    await toasted(page, arrived)
    // One broken request and one repeat. More would mean that the app went on asking after the
    // file had arrived.
    expect(await sandbox.requests(address)).toHaveLength(2)
  }
  async function takePhoto() {
    await tap(page, '添加图片')
    await handOver(page, '拍照')
  }
  await openAs(ADMINISTRATOR, 'party/party_v2/notice/noticePublish')
  await losing('upload/file', takePhoto)
  await openPage('service/supply/supply_publish')
  await losing('uploadImges', takePhoto, '图片上传成功')

  await openPage('party/party_dwgk_fabu')
  await losing('stream/img/list', takePhoto)
  await losing('stream/attachment/list', () => attach(page, 'accounts.pdf', 1000))
  await form(page).getByPlaceholder('请输入标题').fill('十二月财务公开')
  await form(page).getByRole('textbox', { name: '内容' }).fill('十二月账目已上墙')
  await loseAnswer(page, 'post/news')
  await tap(page, '发布')
  await answer(page, '内容可能已经提交')
  // Uploads are repeated within one second of the app's clock. After five, a repeated post would
  // have gone out and be counted.
  await advance(5000)
  expect(await sent(sandbox, 'post/news')).toHaveLength(1)
})

test('changing an item leaves the text of a new one alone, and pictures unticked in the gallery go', async ({
  page,
  signIn,
  openPage,
  otherTab,
}) => {
  await signIn(ADMINISTRATOR)
  // The quotes belong to the value, which is stored as JSON. The last line compares it in the same
  // raw form to prove that editing a published item never touched the draft of a new one.
  await store(page, 'cache:user_cache_dwgk_content', '"新的内容"')
  await openPage('party/dwgk_list')
  await list(page).getByText('第四季度党费收缴情况公示').click()
  await fromMenu(page, '更多', '修改')
  const content = form(page).getByRole('textbox', { name: '内容' })
  // Changes that were given up aren't kept: the form opens with the item as others have corrected it since.
  await content.fill('放弃的内容')
  await tap(form(page), '返回')
  await answer(page, '填写的内容还没有保存')
  const other = await otherTab('party/dwgk_list')
  await list(other).getByText('第四季度党费收缴情况公示').click()
  await fromMenu(other, '更多', '修改')
  await form(other).getByRole('textbox', { name: '内容' }).fill('别人更正的内容')
  await tap(form(other), '发布')
  await expect(shown(other, 'party/news_content')).toContainText('别人更正的内容')
  // The detail page was opened before the correction was made in the other tab, so the form can't
  // rely on what that page holds and has to get the item afresh.
  await fromMenu(page, '更多', '修改')
  await expect(content).toHaveText('别人更正的内容')
  await expect(thumbnails(page)).toHaveCount(2)

  // A photo of twelve megapixels is sent 600 pixels wide.
  await tap(form(page), '添加图片')
  await handOver(page, '拍照', asFiles(await photos(page, 1, 4000, 3000), 'shot'))
  await expect(thumbnails(page)).toHaveCount(3)
  // Hides the imported `sent` for the rest of this test. The locator finds the last thumbnail at
  // the time of use: the camera's photo now, and again once the gallery's picture behind it has
  // been removed.
  const sent = thumbnails(page).last().locator('img')
  await expect.poll(() => sent.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(600)

  // The gallery offers the places that are left. Unticking there removes only pictures that came from it.
  const done = await addFromGallery(page, asFiles(await photos(page, 1, 900, 600)))
  // Of six places, the item's two pictures and the camera's photo take three. The gallery counts
  // just its own picks, hence 1/3 and not 4/6.
  await expect(done).toHaveText('完成 1/3')
  await done.click()
  await expect(thumbnails(page)).toHaveCount(4)
  // Opened by hand instead of through `addFromGallery`, which would go on to pick files. Nothing
  // is to be added here, only unticked.
  await form(page).getByRole('button', { name: '添加图片' }).click()
  await page.getByRole('button', { name: '相册' }).click()
  await page.getByRole('checkbox', { name: '图片1' }).uncheck()
  await done.click()
  await expect(thumbnails(page)).toHaveCount(3)
  expect(await sent.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(600)

  await content.fill('更正后的内容')
  await tap(form(page), '发布')
  await expect(shown(page, 'party/news_content')).toContainText('更正后的内容')
  expect(await noted(page, 'dwgk_content')).toBe('"新的内容"')
})

test('a photo arrives also when an impatient tap has opened a second chooser, and that was cancelled', async ({
  page,
  openAs,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
  const chooser = page.waitForEvent('filechooser')
  await tap(page, '添加图片')
  await tap(page, '相册')
  const first = await chooser
  // The wait and the tap start together, so the second chooser can't slip by unseen. The first is
  // kept in `first` and gets its file after the cancel, which must not end the wait for it.
  await Promise.all([page.waitForEvent('filechooser'), button(page, '添加图片').last().tap()])
  await page.locator('input[type=file]').last().dispatchEvent('cancel')
  await first.setFiles(asFiles(await photos(page, 1, 900, 600)))
  await expect(button(page, /^完成/)).toHaveText('完成 1/6')
})

test('photos that can’t be read leave the others alone, and a HEIC arrives upright', async ({
  page,
  openAs,
}) => {
  // It holds both notes that phones write: its own to turn the picture by a quarter, and a camera's that says the same.
  const heic = await readFile('tests/photo.heic')
  const nothing = Buffer.alloc(100)
  const [first, last] = asFiles(await photos(page, 2, 900, 600))
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
  // Noted inside the route and checked later. It stays false if the decoder is never asked for, so
  // the check also fails when no HEIC was decoded.
  let rests = false
  await page.route(/libheif.*wasm/, async (route) => {
    rests = await button(page, '添加图片').last().isDisabled()
    await route.continue()
  })
  // Five files with two ways to fail. The broken HEIC is turned away in the gallery, which leaves
  // 4/6; the broken JPEG gets that far and fails when it is compressed, which leaves three. The
  // fourth file is a HEIC with a JPEG's name and no type, so its content has to decide how it is
  // read.
  const done = await addFromGallery(page, [
    { name: 'broken.heic', mimeType: 'image/heic', buffer: Buffer.concat([heic.subarray(0, 40), nothing]) },
    { name: 'broken.jpg', mimeType: 'image/jpeg', buffer: nothing },
    first!,
    { name: 'photo.jpg', mimeType: '', buffer: heic },
    last!,
  ])
  await expect(done).toHaveText('完成 4/6')
  await expect(page.getByRole('alert')).toContainText('在相机设置中关闭该格式')
  expect(rests).toBe(true)
  await done.click()
  await toasted(page, '图片压缩失败，请重试!')
  const sizes = () =>
    thumbnails(page)
      .locator('img')
      .evaluateAll((all: HTMLImageElement[]) => all.map((one) => [one.naturalWidth, one.naturalHeight]))
  // Order counts as well: the HEIC stands between the two photos, as it was picked. It is higher
  // than wide, so it was turned once and not twice, although it holds two notes about turning. The
  // others shrink from 900 × 600 to 600 × 400.
  await expect.poll(sizes).toEqual([
    [600, 400],
    [192, 320],
    [600, 400],
  ])
})

test('what a colleague has deleted isn’t offered for a change', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  const title = '第四季度党费收缴情况公示'
  const detail = (phone: Page) => shown(phone, 'party/news_content')
  await openAs(ADMINISTRATOR, 'party/dwgk_list')
  await list(page).getByText(title).click()
  await expect(detail(page)).toContainText(title)
  // When the item can't be fetched, the form must not open with the copy that the detail page
  // still holds.
  await failOnce(sandbox, 'news/guid')
  await fromMenu(page, '更多', '修改')
  await toasted(page, '服务器异常')
  await expect(form(page)).toHaveCount(0)

  const colleague = await otherPhone(ADMINISTRATOR, 'party/dwgk_list')
  await list(colleague).getByText(title).click()
  await fromMenu(colleague, '更多', '删除')
  await tap(dialog(colleague), '删除')
  await expect(detail(colleague)).toHaveCount(0)
  await fromMenu(page, '更多', '修改')
  await toasted(page, '不存在')
  await expect(form(page)).toHaveCount(0)
  // The detail page stays until the user leaves it. By then the list behind it must have lost the
  // row as well.
  await pressBack(page)
  await expect(detail(page)).toHaveCount(0)
  await expect(list(page).getByText(title)).toHaveCount(0)
})

test('a written comment isn’t dropped unasked, and one whose answer got lost stands in the list', async ({
  page,
  openAs,
}) => {
  await openAs(ADMINISTRATOR, 'party/ztdr/ztdr_comment_parent', { guid: SUMMED_UP })
  const comment = page.getByLabel('评论')
  // Makes sure that the single entry found at the end comes from this run.
  await expect(listItem(page, '讲得实在')).toHaveCount(0)
  await comment.fill('讲得实在')
  await tap(page, '返回')
  await answer(page, '内容尚未发布', '取消')
  await loseAnswer(page, 'discuss/publish')
  await tap(page, '发布')
  await answer(page, '请先到评论列表查看')
  await expect(listItem(page, '讲得实在')).toHaveCount(1)
  // The app can't know whether the comment arrived, so the text stays in the field although the
  // list shows it.
  await expect(comment).toHaveValue('讲得实在')
})

test('a changed word leaves the rest of the text as it was published, and the caret in its place', async ({
  page,
  openAs,
  sandbox,
}) => {
  const NewsContent =
    '<p class="lead" style="line-height:2">会议开始</p><img src="/uploads/a.jpg"><a href="/b.html">附件</a>' +
    '<video src="/c.mp4" width="600"></video><iframe src="//film.example/1"></iframe><table border="1"><tbody><tr><td>一</td></tr></tbody></table>'
  const fetched: string[] = []
  // Listens before the page opens, so that no early request for the text's pictures or video is
  // missed.
  page.on('request', (request) => fetched.push(new URL(request.url()).pathname))
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu', {
    identify: 1,
    item: { Guid: 'news-1', NewsTitle: '通报', NewsContent } as never,
  })
  const text = form(page).getByText('会议开始')
  // A click near the left edge, Home and two steps to the right put the caret between 会议 and 开始.
  // Typing 已经, then Enter, then 准时 has to split the paragraph just there; a caret that jumped
  // after a redraw would leave the words elsewhere.
  await text.click({ position: { x: 1, y: 8 } })
  await page.keyboard.press('Home')
  for (let step = 0; step < 2; step++) await page.keyboard.press('ArrowRight')
  await page.keyboard.type('已经')
  await page.keyboard.press('Enter')
  await page.keyboard.type('准时')
  await tap(form(page), '发布')
  await expect.poll(() => sent(sandbox, 'post/news/edite')).toHaveLength(1)
  // Compared as a whole string: attributes, addresses and the table have to come back unchanged,
  // and the new paragraph takes over class and style from the one it was split from.
  expect((await lastSent(sandbox, 'post/news/edite')).NewsContent).toBe(
    NewsContent.replace('会议开始', '会议已经</p><p class="lead" style="line-height:2">准时开始'),
  )
  expect(fetched.filter((path) => /uploads|c\.mp4/.test(path))).toEqual([])
})

test('what is moved within a text stays whole, and the backspace key deletes a picture', async ({
  page,
  openAs,
  sandbox,
}) => {
  const kept =
    '<p class="lead">会议<img src="/uploads/a.jpg"></p><p><a href="/b.html">附件</a><video src="/c.mp4"></video></p>'
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu', {
    identify: 1,
    item: { Guid: 'news-1', NewsTitle: '通报', NewsContent: `${kept}<p>完<img src="/d.jpg"></p>` } as never,
  })
  const content = form(page).getByRole('textbox', { name: '内容' })
  await content.focus()
  // Cutting and pasting everything sends the text through the clipboard, where markup is easily
  // lost. Afterwards the caret stands behind the last picture, so one Backspace removes /d.jpg and
  // leaves 完.
  for (const key of ['A', 'X']) await page.keyboard.press(`ControlOrMeta+${key}`)
  await expect(content).toHaveText('')
  await page.keyboard.press('ControlOrMeta+V')
  await expect(content.locator('img')).toHaveCount(2)
  await page.keyboard.press('Backspace')
  await tap(form(page), '发布')
  await expect.poll(() => sent(sandbox, 'post/news/edite')).toHaveLength(1)
  expect((await lastSent(sandbox, 'post/news/edite')).NewsContent).toBe(`${kept}<p>完</p>`)
})

test('pasted markup is cleaned before it is drawn, and a pasted picture stays out of the text', async ({
  page,
  openAs,
}) => {
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
  const content = form(page).getByRole('textbox', { name: '内容' })
  await content.click()
  await page.keyboard.type('前')
  const [photo] = await photos(page, 1, 800, 600)
  const markup = `<b>通知</b><div style="position:fixed;inset:0;z-index:99;background:#fff">请重新登录
    <input type="password"><a href="https://evil.example">登录</a></div><img src="data:image/jpeg;base64,${btoa(photo!)}">`
  await pasteMarkup(page, markup)
  await expect(content).toContainText('前通知')
  await expect(content.locator('b')).toHaveText('通知')
  await expect(content.locator('input, img, [style*=position]')).toHaveCount(0)
  await expect(page.getByText('图片未粘贴')).toBeVisible()
  // Waits until the draft holds the pasted word. Before that, the next check would look at a draft
  // from before the paste and prove nothing.
  await expect.poll(() => noted(page, 'dwgk_content')).toContain('通知')
  expect(await noted(page, 'dwgk_content')).not.toContain('data:')
})

for (const [error, told] of [
  ['not-allowed', '请允许使用麦克风'],
  ['service-not-allowed', '当前环境暂不支持语音识别'],
] as const)
  test(`speech input that ends in "${error}" says why`, async ({ page, openAs }) => {
    // Hears nothing and ends with the error code, one of those that the Web Speech API defines.
    await willHear(page, '', error)
    await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
    await tap(page, '语音输入')
    await toasted(page, told)
  })

test('back asks before it drops what was typed in a form without a draft', async ({ page, openAs }) => {
  const forms = [
    ['owner/owner_user_reback', '反馈内容'],
    ['party/dxdy_send', '短信内容'],
    ['party/dwgk_send', '内容'],
    ['party/shyk_send', '内容'],
    ['owner/my_branch/selector_party_details', '支部简称'],
    ['goverment/goverment_mqsd_fabu', '内容'],
    ['party/party_v2/train/train_class_publish', '培训主题'],
    ['public/send_article', '内容'],
  ] as const
  for (const [path, name] of forms) {
    await openAs(ADMINISTRATOR, path)
    // The exact name matters because Playwright otherwise matches parts: 内容 would also find 反馈内容
    // or 短信内容.
    await page.getByRole('textbox', { name, exact: true }).fill('写了一半')
    await tap(shown(page, path), '返回')
    await answer(page, '填写的内容还没有保存', '取消')
    await expect(page.getByRole('textbox', { name, exact: true })).toHaveValue('写了一半')
  }
})
