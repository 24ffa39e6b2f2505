/*
 * Checks what text fields make of input that doesn't come key by key: pasted numbers and texts,
 * and words still being composed. `paste` and `compose` act on whatever has the focus, so a test
 * focuses or fills its field first. The results are read from the field and, in several tests,
 * from the request that is sent afterwards.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { field } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, CLERK, MEMBER } from './people'
import { store, storedUser } from './phone'
import { button, leave, listItem, shown, tap, tapTwice, toasted } from './screen'
import { lastSent } from './services'

/**
 * Goes through the real clipboard and the key chord, so the page handles a genuine paste. The
 * permissions are needed before the text can be written.
 */
async function paste(page: Page, text: string) {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.evaluate((text) => navigator.clipboard.writeText(text), text)
  await page.keyboard.press('ControlOrMeta+V')
}

/** Types as a Chinese keyboard does: the letters stand in the field until a word is chosen for them. */
async function compose(page: Page, text: string) {
  // Uses the browser's debugging protocol, which Chromium offers. The word stays unfinished until
  // the returned function is called; tests that ignore it leave the composition open on purpose.
  const tools = await page.context().newCDPSession(page)
  await tools.send('Input.imeSetComposition', {
    text,
    selectionStart: text.length,
    selectionEnd: text.length,
  })
  return (word: string) => tools.send('Input.insertText', { text: word })
}

test('a number copied from the contacts replaces the one in its field, and is corrected in its midst', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(MEMBER, 'owner/owner_user_reback')
  const phone = field(page, '电话号码')
  await expect(phone).toHaveValue(MEMBER)
  await phone.focus()
  // Holds invisible direction marks and spaces around eleven digits. The field is already full and
  // nothing is selected, yet the pasted number replaces the old one whole.
  await paste(page, '\u202d139 0000 0005\u202c')
  await expect(phone).toHaveValue('13900000005')
  // A full field takes no more.
  await page.keyboard.type('6')
  await expect(phone).toHaveValue('13900000005')
  // Unless it stands in the place of the old one.
  await phone.selectText()
  // Twelve digits remain without the hyphen, one more than in the mobile number, and none may be
  // cut off.
  await paste(page, '0796-82312345')
  await expect(phone).toHaveValue('079682312345')
  await phone.selectText()
  await paste(page, '13900000005')

  // Puts the cursor behind 13 and deletes the 9. Of ' 77' the space is dropped, the first 7 makes
  // the number complete again and the second finds the field full.
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'Delete']) await page.keyboard.press(key)
  await page.keyboard.type(' 77')
  await expect(phone).toHaveValue('13700000005')
  await field(page, '反馈内容').fill('很好用')
  await tap(page, '提交')
  await toasted(page, '发布成功!')
  expect(await lastSent(sandbox, 'feedback/save')).toMatchObject({ phone: '13700000005' })
})

test('a number that the record holds in groups is sent without them, and Back doesn’t ask about it', async ({
  page,
  openAs,
  openPage,
}) => {
  await openAs(MEMBER, 'owner/owner_about')
  const user = await storedUser(page)
  // Alters the stored user before the form opens and reads it. Removing the spaces must not count
  // as a change made by the user.
  user.EntityT.Mobile = '138 0000 0001'
  await store(page, 'local:UserLoginResposeStr', JSON.stringify(user))
  await openPage('owner/owner_user_reback')
  await expect(field(page, '电话号码')).toHaveValue(MEMBER)
  await leave(shown(page, 'owner/owner_user_reback'))
})

test('a number waits for the word that is being composed, and the cross empties a field in the midst of it', async ({
  page,
  openPage,
  sandbox,
}) => {
  await openPage('service/v2/employee_endowment')
  const [identity, number] = [field(page, '身份证号'), field(page, '个人编号')]
  await identity.fill('11010519491231002')
  const choose = await compose(page, 'x')
  await expect(identity).toHaveValue('11010519491231002x')
  // The letter stays as typed while it is being composed; once chosen, the full-width Ｘ becomes a
  // plain capital X.
  await choose('Ｘ')
  await expect(identity).toHaveValue('11010519491231002X')

  await number.fill('12')
  await compose(page, 'san')
  // The cross must drop the unfinished letters along with the 12. The 3 typed next stands alone,
  // which also shows that the field still has the focus.
  await tap(page, '清除')
  await expect(number).toHaveValue('')
  await page.keyboard.type('3')
  await tap(page, '查询')
  await toasted(page, '未查询到参保信息')
  expect(await lastSent(sandbox, 'insurance/query')).toMatchObject({
    usercard: '11010519491231002X',
    usernum: '3',
  })
})

const GROUP = { fromTag: 'zhfw', GroupID: 21, PeopleCount: 6 } as const

// Each row becomes a test of its own: screen, person, parameters, label of the field and name of
// the button that sends.
for (const [path, person, extras, label, send] of [
  ['party/ztdr/ztdr_comment_parent', MEMBER, { guid: guid('theme day 101 3') }, '评论', '发布'],
  ['party/dxdy_send', CLERK, GROUP, '短信内容', '发送'],
  ['goverment/goverment_mqsd_detail', CLERK, { mqsdId: guid('post 7') }, '写评论', '发布'],
] as const)
  test(`the first tap in ${path} sends a word that is still being composed, the second does nothing`, async ({
    page,
    openAs,
  }) => {
    await openAs(person, path, extras)
    await page.getByLabel(label).focus()
    // The returned function isn't called, so the first tap itself has to finish the word.
    await compose(page, '明天降温')
    await tapTwice(button(page, send))
    // `count` looks once, at this moment. A retrying expectation would simply wait until a wrongly
    // shown toast had faded.
    expect(await page.getByText('内容不能为空').count()).toBe(0)
    await expect(listItem(page, '明天降温')).toBeVisible()
    await tap(page, send)
    await toasted(page, '内容不能为空')
  })

test('a text pasted into the editor comes in at once, with its lines and signs', async ({ page, openAs }) => {
  await openAs(ADMINISTRATOR, 'party/party_dwgk_fabu')
  const content = field(page, '内容')
  await content.click()
  // The handle keeps the page's own array alive, so events that arrive after this call can still
  // be counted through it.
  const changes = await page.evaluateHandle(() => {
    const changes: Event[] = []
    addEventListener('input', (event) => changes.push(event))
    return changes
  })
  await paste(page, '一、人数 <b>30</b>\n\n二、地点\n三、时间')
  // Comparing the inner text keeps the line breaks, and the tags must appear as written instead of
  // turning into bold type.
  await expect(content).toHaveText('一、人数 <b>30</b>\n\n二、地点\n三、时间', { useInnerText: true })
  // One event for the whole text: a paste put in line by line would give more.
  expect(await changes.evaluate(({ length }) => length)).toBe(1)
})
