import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { field, handOver } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, REGISTERED } from './people'
import { answer, button, pressBack, tap, toasted } from './screen'
import { holdAnswer, loseAnswer, refuseOnce, sent } from './services'

// Phones end a browser in the background, and ask nobody. Then the app starts anew, as when its page is loaded again.

const LETTER = 'party/party_v2/work_room/room_post_msg'
const DRAFTED = 'party/party_dwgk_fabu'
const SENDING = 'milbox/add'
const TEXT = '村口的路灯坏了三个月'

const letter = (page: Page) => field(page, '反映内容')
const to = (delegate: number) => ({ EnterGuid: guid(`room entry 0 ${delegate}`) })

/** What comes back does so a moment after its form stands, once the other tabs are known. */
async function expectLetter(page: Page, text: string) {
  await expect(letter(page)).toBeVisible()
  await page.evaluate(async () => void (await navigator.locks.query()))
  await expect(letter(page)).toHaveValue(text)
}

test('a letter comes back after the app was ended, but only to its delegate, and never twice', async ({
  page,
  openAs,
  openPage,
  otherTab,
  sandbox,
}) => {
  async function comesBack(text: string) {
    await openPage(LETTER, to(1))
    await expectLetter(page, '')
    await openPage(LETTER, to(0))
    await expectLetter(page, text)
  }
  await openAs(REGISTERED, LETTER, to(0))
  await letter(page).fill(TEXT)
  await comesBack(TEXT)

  const other = await otherTab(LETTER, to(0))
  await expectLetter(other, '')
  await other.close()

  await refuseOnce(sandbox, SENDING, '请稍后再试')
  await tap(page, '确定')
  await toasted(page, '请稍后再试')
  await comesBack(TEXT)

  const endings = {
    async 'its answer got lost'() {
      await loseAnswer(page, SENDING)
      await tap(page, '确定')
      await answer(page, '内容可能已经提交')
    },
    async 'the app was ended while it was sent'() {
      await holdAnswer(sandbox, SENDING)
      const before = (await sent(sandbox, SENDING)).length
      await tap(page, '确定')
      await expect.poll(async () => (await sent(sandbox, SENDING)).length).toBe(before + 1)
    },
    async 'it was sent'() {
      await tap(page, '确定')
      await toasted(page, '发送成功!')
    },
    async 'the user has dropped it'() {
      await pressBack(page)
      await answer(page, '还没有保存')
    },
  }
  for (const [name, end] of Object.entries(endings))
    await test.step(name, async () => {
      await letter(page).fill(TEXT)
      await end()
      await comesBack('')
    })
})

test('drafts of one form that two tabs held come back each as a whole', async ({
  page,
  openAs,
  openPage,
  otherTab,
}) => {
  async function write(tab: Page, name: string) {
    await tab.getByLabel('标题').fill(`${name}标题`)
    await field(tab, '内容').fill(`${name}正文`)
  }
  await openAs(ADMINISTRATOR, DRAFTED)
  await write(page, '甲')
  const other = await otherTab(DRAFTED)
  await write(other, '乙')
  await other.close()
  for (const name of ['甲', '乙']) {
    await openPage(DRAFTED)
    await expect(page.getByLabel('标题')).toHaveValue(`${name}标题`)
    await expect(field(page, '内容')).toHaveText(`${name}正文`)
    await tap(page, '发布')
    await toasted(page, '发布成功!')
  }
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
    const text = () => field(page, label).evaluate((box) => ('value' in box ? box.value : box.textContent))
    await openAs(ADMINISTRATOR, form, extras)
    await field(page, label).fill('十二月党费决算')
    if (form === 'party/dwgk_send') await handOver(page, '添加图片')
    else {
      await tap(page, '添加图片')
      await handOver(page, '拍照')
    }
    await expect(photo).toBeVisible()

    await openPage(form, extras)
    await expect(photo).toBeVisible()
    expect(await text()).toBe('十二月党费决算')
  })
