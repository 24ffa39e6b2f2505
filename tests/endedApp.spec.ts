/*
 * Checks that what a user has entered in a form is there again after a reload or an ended app, and
 * is gone once it was sent or dropped. The tests fill a form, bring about an ending such as a
 * refusal, a lost or held answer or endApp, and open the same form again, with openPage in the
 * same tab or otherTab in another. The sandbox's list of requests shows what really went out. A
 * tab that is still open keeps its draft to itself, so tabs are ended or closed before another one
 * is expected to show their text.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, field, handOver, pick } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, CLERK, REGISTERED } from './people'
import { endApp, store, storedUser } from './phone'
import { answer, button, pressBack, tap, toasted } from './screen'
import { holdAnswer, loseAnswer, refuseOnce, sent } from './services'

// Phones end a browser in the background, and ask nobody. Then the app starts anew, as when its page is loaded again.

const LETTER = 'party/party_v2/work_room/room_post_msg'
const DRAFTED = 'party/party_dwgk_fabu'
const SENDING = 'milbox/add'
const TEXT = '村口的路灯坏了三个月'

const letter = (page: Page) => field(page, '反映内容')
/**
 * Names the delegate whom the form writes to. The tests write to delegate 0, and open delegate 1
 * only to see that the text doesn't turn up there.
 */
const to = (delegate: number) => ({ EnterGuid: guid(`room entry 0 ${delegate}`) })

/** What comes back does so a moment after its form stands, once the other tabs are known. */
async function whole(page: Page) {
  await expect(page.getByRole('textbox').first()).toBeVisible()
  // Only the wait for the reply matters here. The result is dropped with void, so nothing has to
  // be carried out of the page.
  await page.evaluate(async () => void (await navigator.locks.query()))
}

/**
 * The wait comes first because an empty text would otherwise match at once, before a draft had its
 * moment to come back.
 */
async function expectLetter(page: Page, text: string) {
  await whole(page)
  await expect(letter(page)).toHaveValue(text)
}

test('a letter comes back until it has surely arrived, but only to its delegate, and in one tab alone', async ({
  page,
  openAs,
  openPage,
  otherTab,
  sandbox,
}) => {
  // The other delegate's form is opened first, so that the page ends on the form of delegate 0
  // with the text in it. The steps after a call go on from there.
  async function comesBack(text: string) {
    await openPage(LETTER, to(1))
    await expectLetter(page, '')
    await openPage(LETTER, to(0))
    await expectLetter(page, text)
  }
  await openAs(REGISTERED, LETTER, to(0))
  await letter(page).fill(TEXT)
  await comesBack(TEXT)

  // The first tab still shows the letter, so a second one on the same form has to begin empty.
  const other = await otherTab(LETTER, to(0))
  await expectLetter(other, '')
  await other.close()

  await refuseOnce(sandbox, SENDING, '请稍后再试')
  await tap(page, '确定')
  await toasted(page, '请稍后再试')
  await comesBack(TEXT)

  // Each ending starts from the filled form of delegate 0 and returns what the form must hold when
  // opened again: the text where the letter may not have arrived, nothing after a success or a
  // discard. They run in this order on one page.
  const endings = {
    async 'its answer got lost, and the user has left to look'() {
      await loseAnswer(page, SENDING)
      await tap(page, '确定')
      await answer(page, '内容可能已经提交')
      await pressBack(page)
      // Waits until the form has really gone. Otherwise the next load could overtake the step
      // back, and the ending would be a mere reload.
      await expect(letter(page)).toHaveCount(0)
      return TEXT
    },
    async 'the app was ended while it was sent'() {
      await holdAnswer(sandbox, SENDING)
      // Earlier endings have sent letters to the same address, so the new one is told by the count
      // going up by one. Loading the page before that could end the app before anything was sent.
      const before = (await sent(sandbox, SENDING)).length
      await tap(page, '确定')
      await expect.poll(async () => (await sent(sandbox, SENDING)).length).toBe(before + 1)
      return TEXT
    },
    async 'it was sent'() {
      await tap(page, '确定')
      await toasted(page, '发送成功!')
      return ''
    },
    async 'the user has dropped it'() {
      await pressBack(page)
      await answer(page, '还没有保存')
      return ''
    },
  }
  for (const [name, end] of Object.entries(endings))
    await test.step(name, async () => {
      // Filled anew in each round, because an ending that returns nothing leaves the form empty
      // for the next.
      await letter(page).fill(TEXT)
      await comesBack(await end())
    })
})

for (const Mobile of ['138 0000 0004', 13800000004])
  test(`a letter comes back where the user's record holds their phone as ${JSON.stringify(Mobile)}`, async ({
    page,
    openAs,
    openPage,
  }) => {
    await openAs(REGISTERED, 'index')
    const user = await storedUser(page)
    const record = { ...user, EntityT: { ...user.EntityT, Mobile } }
    // The app's own record is replaced in storage, and the page load that follows makes the app
    // start with it. The draft is then written and read back under the same altered record.
    await store(page, 'local:UserLoginResposeStr', JSON.stringify(record))
    await openPage(LETTER, to(0))
    await letter(page).fill(TEXT)
    await openPage(LETTER, to(0))
    await expectLetter(page, TEXT)
    // Both ways of holding the number, with spaces or as a number, must show as the same eleven
    // digits.
    await expect(field(page, '联系电话')).toHaveValue('13800000004')
  })

test('what may have arrived comes back for three days, and what surely hasn’t at any time', async ({
  openAs,
  otherTab,
  setTime,
  sandbox,
}) => {
  // These endings get the tab they act on, and return what the form must hold once three days have
  // passed. Before that, the text is expected after any of them.
  const endings = {
    async 'its answer got lost, and the user has left to look'(tab: Page) {
      await loseAnswer(tab, SENDING)
      await tap(tab, '确定')
      await answer(tab, '内容可能已经提交')
      await pressBack(tab)
      await expect(letter(tab)).toHaveCount(0)
      return ''
    },
    async 'the app was ended while it was sent'(tab: Page) {
      // Counted before the tap, so that letters sent by earlier endings don't pass for this one.
      const before = (await sent(sandbox, SENDING)).length
      await holdAnswer(sandbox, SENDING)
      await tap(tab, '确定')
      await expect.poll(async () => (await sent(sandbox, SENDING)).length).toBe(before + 1)
      return ''
    },
    async 'it was refused'(tab: Page) {
      await refuseOnce(sandbox, SENDING, '请稍后再试')
      await tap(tab, '确定')
      await toasted(tab, '请稍后再试')
      return TEXT
    },
    // After the lost answer alone the text would be gone after three days. The refusal of the next
    // try makes it stay, so the latest outcome decides.
    async 'its answer got lost, and the next try was refused'(tab: Page) {
      await loseAnswer(tab, SENDING)
      await tap(tab, '确定')
      await answer(tab, '内容可能已经提交')
      await refuseOnce(sandbox, SENDING, '请稍后再试')
      await tap(tab, '确定')
      await toasted(tab, '请稍后再试')
      return TEXT
    },
    'it was never sent': async () => TEXT,
  }
  // Sets the clock before the tab opens, so that the form starts at that time. Closing the tab
  // lets go of the draft, which the next tab could otherwise not show.
  async function expectNext(time: string, text: string) {
    await setTime(time)
    const next = await otherTab(LETTER, to(0))
    await expectLetter(next, text)
    await next.close()
  }
  // The first tab stays on a page without the letter form, so that it holds no draft which the
  // other tabs should get.
  await openAs(REGISTERED, 'owner/owner_about')
  // The outer entries() numbers the endings from 0, and each gets a month of its own. The ending
  // at 1 writes on 2027-02-01 at 10:00; the text is still there on the 4th at 09:00, after 71
  // hours, and is checked against the ending's result at 11:00, after 73. The written-out 0 before
  // the month holds for up to nine endings.
  for (const [month, [name, end]] of Object.entries(endings).entries())
    await test.step(name, async () => {
      await setTime(`2027-0${month + 1}-01T10:00`)
      const tab = await otherTab(LETTER, to(0))
      await whole(tab)
      await letter(tab).fill(TEXT)
      const later = await end(tab)
      await endApp(tab)
      await tab.close()
      await expectNext(`2027-0${month + 1}-04T09:00`, TEXT)
      await expectNext(`2027-0${month + 1}-04T11:00`, later)
    })
})

test('drafts of one form that two tabs held come back each as a whole', async ({
  page,
  openAs,
  openPage,
  otherTab,
}) => {
  // Title and text carry the same name, so a draft mixed from both tabs would show as 甲标题 beside
  // 乙正文.
  async function write(tab: Page, name: string) {
    await tab.getByLabel('标题').fill(`${name}标题`)
    await field(tab, '内容').fill(`${name}正文`)
  }
  await openAs(ADMINISTRATOR, DRAFTED)
  await write(page, '甲')
  const other = await otherTab(DRAFTED)
  await write(other, '乙')
  // Closed so that its draft is free to come back in the first tab, after that tab's own.
  await other.close()
  // Publishing the first draft uses it up, and the next load of the form brings the second.
  // Without the publishing, the loop would meet 甲 again.
  for (const name of ['甲', '乙']) {
    await openPage(DRAFTED)
    await expect(page.getByLabel('标题')).toHaveValue(`${name}标题`)
    await expect(field(page, '内容')).toHaveText(`${name}正文`)
    await tap(page, '发布')
    await toasted(page, '发布成功!')
  }
})

test('what is written on after a lost answer comes back with all that stands beside it', async ({
  page,
  openAs,
  otherTab,
}) => {
  await openAs(ADMINISTRATOR, DRAFTED)
  await page.getByLabel('标题').fill('十二月党费决算')
  await field(page, '内容').fill('收支平衡')
  await loseAnswer(page, 'post/news')
  await tap(page, '发布')
  await answer(page, '内容可能已经提交')
  // Only the text is changed after the lost answer. The title, untouched since then, must still be
  // saved along with it.
  await field(page, '内容').fill('收支平衡，略有结余')
  await endApp(page)

  const next = await otherTab(DRAFTED)
  await expect(next.getByLabel('标题')).toHaveValue('十二月党费决算')
  await expect(field(next, '内容')).toHaveText('收支平衡，略有结余')
})

/** Two forms whose photos are uploaded at once, and three that hold the phone's own; with the field for the text. */
const ILLUSTRATED = [
  [DRAFTED, '标题'],
  ['party/ztdr/ztdr_summary_publish', '活动内容', { guid: guid('theme day 101 2') }],
  ['party/dwgk_send', '内容'],
  ['public/send_article', '内容'],
  ['service/supply/supply_publish', '标题'],
] as const

for (const [form, label, extras] of ILLUSTRATED)
  test(`what ${form} held comes back with its photo`, async ({ page, openAs, openPage }) => {
    const photo = button(page, '删除图片1')
    // The labelled box is an input or textarea on some forms and an editable element on others,
    // which has no value but text content.
    const text = () => field(page, label).evaluate((box) => ('value' in box ? box.value : box.textContent))
    await openAs(ADMINISTRATOR, form, extras)
    await field(page, label).fill('十二月党费决算')
    // Here the button asks for the file straight away, while the other forms first offer a choice
    // with 拍照 in it.
    if (form === 'party/dwgk_send') await handOver(page, '添加图片')
    else {
      await tap(page, '添加图片')
      await handOver(page, '拍照')
    }
    await expect(photo).toBeVisible()

    await openPage(form, extras)
    // The text is read just once below, without retries, so the photo's return also serves as the
    // wait for the draft.
    await expect(photo).toBeVisible()
    expect(await text()).toBe('十二月党费决算')
  })

test('a post with a photo comes back until it really goes out, and its photo is only sent with it', async ({
  page,
  openAs,
  openPage,
  otherTab,
  sandbox,
}) => {
  const form = 'service/supply/supply_publish'
  const uploads = async () => (await sandbox.requests('uploadImges')).length
  // Ends the given tab and returns the one in which the post has come back, so that the test goes
  // on from tab to tab.
  async function comesBack(ended: Page) {
    await endApp(ended)
    const next = await otherTab(form)
    await expect(button(next, '删除图片1')).toBeVisible()
    await expect(field(next, '标题')).toHaveValue('临江脐橙')
    return next
  }
  // The market's home loads the categories.
  await openAs(CLERK, 'service/supply/supply_main')
  // A price in sight shows that the market's data has come, so the page isn't left too early.
  await expect(page.getByText('￥').first()).toBeVisible()
  await openPage(form)
  await field(page, '标题').fill('临江脐橙')
  await tap(page, '添加图片')
  await handOver(page, '拍照')
  await toasted(page, '图片上传成功')

  const second = await comesBack(page)
  // The count is still that of the first upload: coming back alone must not send the photo again.
  expect(await uploads()).toBe(1)
  await tap(second, /^分类/)
  await tap(second, '脐橙')
  for (const [label, text] of Object.entries({ 描述: '自家果园', 数量: '500', 价格: '4', 联系人: '周文博' }))
    await field(second, label).fill(text)
  // Held so that the app ends during the upload that belongs to publishing, before the post itself
  // can go out. That upload is the second, and the return in the third tab must add none.
  await holdAnswer(sandbox, 'uploadImges')
  await tap(second, '发布')
  await tap(second, '是')
  await expect.poll(uploads).toBe(2)

  const third = await comesBack(second)
  expect(await uploads()).toBe(2)
  await tap(third, '发布')
  await tap(third, '是')
  await toasted(third, '发布成功')
})

test('photos that are still coming back are there for the gallery', async ({ page, openAs, openPage }) => {
  const form = 'service/supply/supply_publish'
  await openAs(CLERK, form)
  await tap(page, '添加图片')
  await handOver(page, '相册')
  await tap(page, /^完成/)
  await toasted(page, '图片上传成功')

  // The promise runs its function at once, so show is the real release before anything can call
  // it. Until then the worker's script is held back, and the photos can't finish coming back.
  let show = () => {}
  const shrinking = new Promise<void>((go) => (show = go))
  await page.route('**/pictures.worker*', (route) => shrinking.then(() => route.continue()))
  // Listening starts before the page loads, or the request could pass unnoticed and the wait would
  // never end.
  const begun = page.waitForRequest('**/pictures.worker*')
  await openPage(form)
  await begun
  // The choice is opened while the photos are still held up, and they are released before the
  // gallery is. No new file is handed over this time, so what the gallery offers must be the photo
  // that came back.
  await tap(page, '添加图片')
  show()
  await tap(page, '相册')
  await tap(page, /^完成/)
  await toasted(page, '图片上传成功')
  await expect(button(page, '删除图片1')).toBeVisible()
})

/** Forms with choices that nobody would look for beside a text that has come back, and what must be sent of them. */
const CHOICES = [
  {
    form: 'party/party_v2/online_vote/online_vote_publish',
    // Both switches are turned so that the request must carry VoteType 1 and IsTrueName 0. A
    // choice lost on the way would show there, though the form looks complete.
    async choose(page: Page) {
      await page.getByLabel('投票标题').fill('年度优秀党员')
      await page.getByRole('switch', { name: '多选投票' }).check()
      await page.getByRole('switch', { name: '记名投票' }).uncheck()
      for (const [place, name] of ['李明辉', '曾慧敏'].entries())
        await page.getByPlaceholder('请输入选项').nth(place).fill(name)
      await page.getByPlaceholder('请输入投票描述').fill('无记名')
      await pick(page, '截止日期')
    },
    published: '发布成功!',
    sends: { 'post/vote': { VoteType: 1, IsTrueName: 0 } },
  },
  {
    form: 'party/ztdr/ztdr_summary_publish_parent',
    extras: { guid: guid('theme day 101 2') },
    // The minute 59 is easy to recognise at the end of EndTime, and the type of meeting goes out
    // in a second request, as meetType 103.
    async choose(page: Page) {
      await field(page, '活动内容').fill('送出绿豆汤六十份')
      await addPhoto(page)
      await pick(page, '结束时间', '59分')
      await page.getByRole('switch').check()
      await pick(page, '会议类型', '支部党员大会')
    },
    published: '发布成功',
    sends: { 'meeting/publish': { EndTime: expect.stringMatching(/:59$/) }, 'to/shyk': { meetType: '103' } },
  },
] as const

// The empty extras stand first, so a form's own extras replace them and a form without any still
// has an object to open with.
for (const { form, extras, choose, published, sends } of CHOICES.map((one) => ({ extras: {}, ...one })))
  test(`${form} sends what was chosen before the app was ended`, async ({
    page,
    openAs,
    otherTab,
    sandbox,
  }) => {
    await openAs(ADMINISTRATOR, form, extras)
    await choose(page)
    // The text stays a draft until the answer is there, so all the rest must.
    const [address] = Object.keys(sends) as [string]
    // Only the first address listed is held. Its request comes first, and the ones after it are
    // expected from the second try.
    await holdAnswer(sandbox, address)
    await tap(page, '发布')
    await expect.poll(() => sent(sandbox, address)).toHaveLength(1)
    await endApp(page)

    const next = await otherTab(form, extras)
    await whole(next)
    await tap(next, '发布')
    await toasted(next, published)
    // The held try was recorded as well, so the last request to each address is compared. It is
    // polled, as a further request can come after the message.
    for (const [path, body] of Object.entries(sends))
      await expect.poll(async () => (await sent(sandbox, path)).at(-1)).toMatchObject(body)
  })
