/*
 * Drives the branch pages in a browser as a member, an administrator or a secretary, against a
 * sandbox service. A test usually opens a page as one person, arms a refusal, a failure or a lost
 * answer for a coming request, works the form, waits for the toast or dialog, and then compares
 * what the sandbox recorded. The small locators at the top tie a search to one page of the folder.
 * Steps within a test build on the ones before, so their order matters: a fault has to be armed
 * before the tap that meets it.
 */
import type { Page } from '@playwright/test'
import { guid } from '../sandbox/seed/identifiers'
import { addPhoto, choiceRow, choose, field } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, CLERK, COMMITTEE, MEMBER, OTHER_SECRETARY, REGISTERED } from './people'
import { allStored, putAway } from './phone'
import {
  answer,
  button,
  drag,
  leaveByHeader,
  listItem,
  pressBack,
  sheet,
  shownIn,
  tap,
  toTab,
  toasted,
} from './screen'
import { failOnce, lastSent, loseAnswer, refuseOnce, sent } from './services'

const BRANCH = 'owner/my_branch/owner_my_branch'
/**
 * Besides filling the form, this exact text is searched for in the phone's storage, and it has to
 * arrive unmasked in the saved record.
 */
const CARD = '360102199203040016'

/**
 * Bound once to the folder, so callers pass just the last part of a page's path.
 */
const part = shownIn('owner/my_branch/')
const list = (page: Page) => part(page, 'owner_my_branch_content')
const hub = (page: Page) => part(page, 'owner_my_branch_edit')
const member = (page: Page, name: string) => listItem(list(page), name)

/**
 * The sheet's title is checked before an option is picked, so a row that opens the wrong sheet
 * fails here and not later as a puzzling value.
 */
async function pickUnderTitle(page: Page, label: string, option: string) {
  await choiceRow(page, label).click()
  await expect(sheet(page)).toHaveAccessibleName(label)
  await choose(page, option)
}

/**
 * Stops short of pressing 添加, so a caller can still flip the switch, send the form or walk away
 * from it. The phone is a parameter because the course of the form depends on whether that number
 * is already taken.
 */
async function fillNewMember(page: Page, phone: string) {
  await tap(page, '添加党员')
  await field(page, '姓名').fill('钱小满')
  await pickUnderTitle(page, '性别', '女')
  await pickUnderTitle(page, '民族', '回族')
  await field(page, '手机号').fill(phone)
  await field(page, '身份证号').fill(CARD)
  await pickUnderTitle(page, '政治面貌', '预备党员')
}

test('a member reads the branch and its members, and changes nothing', async ({ page, openAs }) => {
  await openAs(MEMBER, BRANCH)
  await expect(member(page, '赵红梅')).toContainText('党费归集员')
  // A count of zero would also pass on a page that has not loaded, so the row awaited above has to
  // come first. The anchors make the pattern match whole button names.
  await expect(button(page, /^(管理|添加党员|流入党员)$/)).toHaveCount(0)
  await member(page, '张国强').click()
  await expect(choiceRow(page, '手机号')).toContainText('138******0006')
  // Four digits, ten asterisks, three digits and a final digit or X make the 18 places of an
  // identity number.
  await expect(choiceRow(page, '身份证号')).toHaveText(/号\s*\d{4}\*{10}\d{3}[\dX]$/)
  // Counting enabled buttons catches a control for editing whatever it is called, which a search
  // by name would miss.
  await expect(part(page, 'owner_my_branch_detail').getByRole('button', { disabled: false })).toHaveCount(1)
})

test.describe('an administrator', () => {
  test.beforeEach(async ({ openAs }) => {
    await openAs(ADMINISTRATOR, BRANCH)
  })

  test('edits a member, is kept from some phones, and removes a member', async ({
    page,
    sandbox,
    advance,
  }) => {
    // Both refusals come on opening the phone row, before a number can be typed. Going back at the
    // end of a pass puts the list in front again for the next name.
    for (const [name, refusal] of [
      ['赵红梅', '该用户已是归集员，不能修改手机号码！'],
      ['王秀兰', '暂不支持自己修改自己的号码！'],
    ] as const) {
      await member(page, name).click()
      await choiceRow(page, '手机号').click()
      await answer(page, refusal)
      await tap(part(page, 'owner_my_branch_detail'), '返回')
    }

    await member(page, '宋立新').click()
    await expect(field(page, '流入支部')).toHaveValue('云江市高新区物流园党支部')
    await field(page, '姓名').fill('宋')
    await tap(page, '完成')
    await toasted(page, '姓名不正确，请重填！')
    await field(page, '姓名').fill('宋立心')
    await page.getByRole('switch').click()
    // Armed after the one-character name has been turned down, so that the refusal falls to a form
    // the page accepts. The name and the switch must then still stand as entered.
    await refuseOnce(sandbox, 'v1/put/partymember', '档案已锁定')
    await tap(page, '完成')
    await toasted(page, '档案已锁定')
    await expect(field(page, '姓名')).toHaveValue('宋立心')
    await expect(page.getByRole('switch')).not.toBeChecked()
    await field(page, '姓名').fill('宋立新')
    await tap(page, '完成')
    await expect(member(page, '宋立新')).toHaveText(/宋立新$/)
    // The last request is taken because an earlier attempt was refused. With the switch off, 暂无
    // replaces the branch name the form had loaded, and the pattern for the identity number proves
    // that no masked digits were sent back.
    expect((await sent(sandbox, 'v1/put/partymember')).at(-1)).toMatchObject({
      IdCard: expect.stringMatching(/^\d{17}[\dX]$/),
      IsFlowMember: 0,
      InflowOganizName: '暂无',
    })

    await member(page, '宋立新').click()
    await tap(page, '删除该党员')
    await tap(page, '确定删除')
    await toasted(page, '请选择删除的理由！')
    await page.getByText('组织关系转出').click()
    await refuseOnce(sandbox, 'delete/partymember', '请稍后再删')
    // Listening starts before the tap, since a response that arrived earlier would be missed. The
    // reasons are loaded again around the refused deletion. Waiting for that response and moving
    // the clock on gives the new list its chance to drop the chosen reason before the radio is
    // checked.
    const reasons = page.waitForResponse(/reason\/list/)
    await tap(page, '确定删除')
    await answer(page, '确定要删除该党员吗?')
    await toasted(page, '请稍后再删')
    await (await reasons).finished()
    await advance(100)
    await expect(page.getByRole('radio', { name: '组织关系转出' })).toBeChecked()
    await tap(page, '确定删除')
    await answer(page, '确定要删除该党员吗?')
    await expect(part(page, 'owner_my_branch_detail')).toHaveCount(0)
    // A row that stays is awaited first, because an empty list would also show no trace of the
    // removed member.
    await expect(member(page, '徐大勇')).toBeVisible()
    await expect(member(page, '宋立新')).toHaveCount(0)
  })

  test('adds a member by a free phone, with nothing of a taken one tried before', async ({
    page,
    sandbox,
  }) => {
    // CLERK serves as a phone number here, one that already has an account, so 添加 ends in a
    // question and the form goes on to ask for a code.
    await fillNewMember(page, CLERK)
    await page.getByRole('switch').click()
    await tap(page, '添加')
    await answer(page, `您输入的手机号${CLERK}已存在`)
    await tap(page, '获取验证码')
    await toasted(page, '获取验证码成功')
    await field(page, '验证码').fill('123456')
    // The code above was meant for the taken number. Typing another number has to remove the code
    // field, and the request compared at the end shows whether anything of the old check was
    // carried along.
    await field(page, '手机号').fill('13700000021')
    await expect(field(page, '验证码')).toHaveCount(0)
    await failOnce(sandbox, 'addto/partymember')
    await tap(page, '添加')
    await answer(page, '添加党员失败')
    // The form is closed after the failure and sent again right after reopening, with nothing
    // filled in, so success depends on the draft having been kept.
    await leaveByHeader(part(page, 'owner_add_partymeber'))
    await tap(page, '添加党员')
    await tap(page, '添加')
    await toasted(page, '添加成功')
    // slice(-1) keeps the last request in an array, so a missing request fails the comparison. The
    // switch gives 100 when on, against 0 when off in the edit above, and /./ asks for a token of
    // at least one character.
    expect((await sent(sandbox, 'addto/partymember')).slice(-1)).toMatchObject([
      {
        Mobile: '13700000021',
        ValidateMobileToken: expect.stringMatching(/./),
        GenderCode: 2,
        NationName: '回族',
        IsFlowMember: 100,
        InflowOganizName: '暂无',
        ValidateCodeToken: '',
        ValidateCode: '',
        ValidateMemberGuid: '',
      },
    ])
    await expect(part(page, 'owner_add_partymeber')).toHaveCount(0)
    await member(page, '唐玉洁').scrollIntoViewIfNeeded()
    await expect(member(page, '钱小满')).toContainText('流动党员')
  })

  test('adds a member whose phone has an account, in two sittings', async ({ page, sandbox, openPage }) => {
    await fillNewMember(page, REGISTERED)
    await tap(page, '添加')
    // Cancelling keeps the form as it was, and the next 添加 raises the same question. Agreeing to
    // it leads on to the button that fetches a code.
    await answer(page, '已存在', '取消')
    await tap(page, '添加')
    await answer(page, '已存在')
    await tap(page, '获取验证码')
    await toasted(page, '获取验证码成功')
    // The draft has to outlive the sitting, yet the identity number must not be readable in
    // storage. The save in the second sitting still has to carry it in full.
    expect(await allStored(page)).not.toContain(CARD)

    await openPage(BRANCH)
    await tap(page, '添加党员')
    // A code has gone out to this number, so the restored form locks it; another number would no
    // longer fit the code.
    await expect(choiceRow(page, '手机号')).toBeDisabled()
    await expect(button(page, '验证码已发送')).toBeVisible()
    await tap(page, '添加')
    await toasted(page, '请输入短信验证码')
    await field(page, '验证码').fill(await sandbox.smsCode(REGISTERED))
    await tap(page, '添加')
    await expect(member(page, '钱小满')).toBeVisible()
    // Matching against an array also fixes its length: the two sittings together may send one
    // single addition. The guid ties the new member to the account that owns the phone.
    expect(await sent(sandbox, 'addto/partymember')).toMatchObject([
      { IdCard: CARD, ValidateMemberGuid: guid('person 4') },
    ])

    // A successful save has to clear the draft, otherwise the next new member would start with
    // this one's details.
    await tap(page, '添加党员')
    await expect(field(page, '姓名')).toHaveValue('')
    await expect(button(page, '重新填写')).toHaveCount(0)
  })

  test('changes a phone in two sittings; a code counts only for the phone it went to', async ({
    page,
    sandbox,
    openPage,
  }) => {
    const tryPhone = async (phone: string) => {
      await choiceRow(page, '手机号 ').click()
      await field(page, '新手机号').fill(phone)
      await tap(page, '确定')
    }
    // Loads the branch afresh, so a change of phone that is still open afterwards must come from
    // what was kept and not from the page's memory.
    const reopen = async () => {
      await openPage(BRANCH)
      await member(page, '马春花').click()
    }
    await member(page, '朱永福').click()
    // A free number is saved at once, with no code asked for, and the detail page closes by
    // itself.
    await tryPhone('13700000022')
    await toasted(page, '修改成功')
    await expect(part(page, 'owner_my_branch_detail')).toHaveCount(0)

    await member(page, '马春花').click()
    await tryPhone(REGISTERED)
    await answer(page, '你输入的手机号已存在')
    // The first request for a code loses its answer. The button must remain usable, so the second
    // tap can succeed.
    await loseAnswer(page, 'get/mobile/verify')
    await tap(page, '获取验证码')
    await toasted(page, '服务器异常')
    await tap(page, '获取验证码')
    await toasted(page, '获取验证码成功！')

    await reopen()
    // This number is taken too, but the code went to a different one. The page must therefore
    // offer to fetch a code and not claim that one has been sent.
    await tryPhone(CLERK)
    await answer(page, '你输入的手机号已存在')
    await expect(button(page, '获取验证码')).toBeVisible()

    await reopen()
    // The name is typed before the phone change is finished and saved after it, which shows that
    // confirming the code does not reload the form over unsaved input.
    await field(page, '姓名').fill('马春华')
    await choiceRow(page, '手机号修改验证未完成').click()
    await expect(button(page, '验证码已发送')).toBeVisible()
    await field(page, '验证码').fill(await sandbox.smsCode(REGISTERED))
    await tap(page, '确定修改')
    await expect(part(page, 'member_check_phone')).toHaveCount(0)
    await expect(choiceRow(page, '手机号修改验证未完成')).toHaveCount(0)
    await expect(choiceRow(page, '手机号')).toHaveText(/138\*{6}0004/)
    await tap(page, '完成')
    await expect(part(page, 'owner_my_branch_detail')).toHaveCount(0)
    // Exactly two changes are expected, so the number tried in between must not have been sent.
    expect(await sent(sandbox, 'modify/mobilephone')).toMatchObject([
      { Mobile: '13700000022', ValidateCodeToken: '', ValidateCode: '' },
      { Mobile: REGISTERED, ValidateMemberGuid: guid('person 4') },
    ])
    await expect(member(page, '马春华')).toBeVisible()
  })

  test('is asked before leaving what is not saved, and can begin a form or a change of phone anew', async ({
    page,
    sandbox,
    advance,
  }) => {
    const UNSAVED = '填写的内容还没有保存'
    await member(page, '马春花').click()
    await choiceRow(page, '身份证号').click()
    // They look the number up meanwhile.
    await putAway(page, true)
    // Coming back after six minutes makes the page read the member again. The count is taken while
    // the page is still away, so the one extra request can be put down to the return.
    await advance(6 * 60_000)
    const asked = async () => (await sandbox.requests('get/partymeber/memberguid')).length
    const before = await asked()
    await putAway(page, false)
    await expect.poll(asked).toBe(before + 1)
    // Sixteen digits are too few and are refused, but the entry is kept: after the question is
    // cancelled, the row still shows it.
    await page.getByPlaceholder('请输入新的身份证号').fill('3601021992030400')
    await tap(page, '确定')
    await toasted(page, '身份证有误，请重填！')
    await pressBack(page)
    await answer(page, UNSAVED, '取消')
    await expect(choiceRow(page, '身份证号')).toContainText('3601021992030400')

    await choiceRow(page, '手机号').click()
    await field(page, '新手机号').fill(REGISTERED)
    await tap(page, '确定')
    await answer(page, '你输入的手机号已存在')
    await tap(page, '获取验证码')
    await toasted(page, '获取验证码成功！')
    // The code page can be left without a question, while going back from the number page asks.
    // Agreeing there does not give up the change: its row is still on the detail page until 取消修改
    // is confirmed.
    await leaveByHeader(part(page, 'member_check_phone'))
    await tap(part(page, 'member_input_phone'), '返回')
    await answer(page, UNSAVED)
    await choiceRow(page, '手机号修改验证未完成').click()
    await tap(page, '取消修改')
    await answer(page, '确定要取消修改手机号吗？')
    await expect(choiceRow(page, '手机号修改验证未完成')).toHaveCount(0)
    await tap(part(page, 'owner_my_branch_detail'), '返回')
    await answer(page, UNSAVED)

    await fillNewMember(page, REGISTERED)
    await pressBack(page)
    await answer(page, UNSAVED, '取消')
    await tap(page, '添加')
    await answer(page, '已存在')
    // Closing the form stores its draft.
    await leaveByHeader(part(page, 'owner_add_partymeber'))
    // Reopening brings the draft back together with 重新填写, which empties the form once confirmed.
    await tap(page, '添加党员')
    await tap(page, '重新填写')
    await answer(page, '确定要重新填写吗？')
    await expect(field(page, '手机号')).toHaveValue('')
    await leaveByHeader(part(page, 'owner_add_partymeber'))

    await tap(page, '管理')
    await choiceRow(page, '支部简介').click()
    await expect(field(page, '简介')).toContainText('成立于')
    await leaveByHeader(part(page, 'selector_party_introduction'))
    // The first visit changes nothing and is left without a question. Removing a single picture on
    // the second is enough to be asked.
    await choiceRow(page, '支部简介').click()
    await tap(page, '删除图片1')
    await pressBack(page)
    await answer(page, UNSAVED)
    await expect(part(page, 'selector_party_introduction')).toHaveCount(0)
  })

  test("a member's positions and role switches are out of sight, and work", async ({ page, sandbox }) => {
    await member(page, '马春花').click()
    // A normal Playwright click waits for the element to be visible, so the event is dispatched
    // directly. Dispatching waits until the element exists, which matters because toBeHidden would
    // also pass for a missing one. Waiting for .waiting to go keeps a click from landing during
    // the previous request.
    const unseen = async (label: string) => {
      const control = part(page, 'owner_my_branch_detail').getByText(label, { exact: true })
      await expect(page.locator('.waiting')).toHaveCount(0)
      await control.dispatchEvent('click')
      await expect(control).toBeHidden()
    }
    await unseen('党费归集员')
    await toasted(page, '设置归集员需要原归集员先解绑归集卡!')
    await unseen('支部管理员')
    await toasted(page, '设置成功')
    await unseen('党内职务')
    for (const name of ['纪检委员', '组织委员']) await page.getByRole('checkbox', { name }).check()
    await tap(page, '确定')
    await tap(page, '完成')
    await toasted(page, '修改成功')
    await expect(member(page, '马春花')).toContainText('支部管理员')
    // One request in all: the administrator switch takes effect by itself, and the two ticked
    // positions travel as one comma-separated string with the form. The refused collector switch
    // sends nothing to dues/collection.
    expect(await sent(sandbox, 'v1/put/partymember')).toMatchObject([{ Position: '3,5' }])
    expect(await sent(sandbox, 'dues/collection')).toEqual([])
  })

  test('names administrators and gives up the own role', async ({ page, sandbox }) => {
    await tap(page, '管理')
    await choiceRow(page, '党费归集员').click()
    await page.getByRole('radio', { name: '李明辉' }).check()
    await tap(page, '完成')
    // Two dialogs follow each other: the confirmation, then the notice that the present collector
    // must unbind a card first. The empty record shows that the page stops there.
    await answer(page, '确定要设置李明辉为支部党费归集员吗？')
    await answer(page, '设置新的归集员，需要赵红梅先解绑归集卡后才能操作!')
    expect(await sent(sandbox, 'collection/edite')).toEqual([])
    await tap(part(page, 'selector_party_member'), '返回')

    await choiceRow(page, '支部管理员').click()
    const role = (name: string) => page.getByRole('switch', { name })
    await role('李明辉').click()
    await expect(role('李明辉')).toBeChecked()
    await expect(role('张国强')).toHaveCount(0)
    // Two places are taken by now, the administrator's own and the one just given, so a third
    // switch has to spring back.
    await role('徐大勇').click()
    await toasted(page, '基层支部只能设置2名支部管理员')
    await expect(role('徐大勇')).not.toBeChecked()
    await role('王秀兰').click()
    await answer(page, '放弃后您将不能再管理本支部', '取消')
    await expect(role('王秀兰')).toBeChecked()
    await role('王秀兰').click()
    await answer(page, '放弃后您将不能再管理本支部')
    await expect(role('王秀兰')).not.toBeChecked()
    // The record is read once and not retried, so the last request must have ended first. The
    // three entries fit the two switches turned on and the one turned off; the cancelled attempt
    // adds none.
    await expect(page.locator('.waiting')).toHaveCount(0)
    expect((await sent(sandbox, 'organiz/manage')).map(({ DataTypeID }) => DataTypeID)).toEqual([
      '0',
      '0',
      '1',
    ])

    await pressBack(page)
    await expect(hub(page)).toHaveCount(0)
    await expect(member(page, '李明辉')).toContainText('支部管理员')
    await expect(button(page, /^(管理|添加党员|流入党员)$/)).toHaveCount(0)
  })

  test('changes short name, type, contact and the introduction with its pictures', async ({
    page,
    sandbox,
  }) => {
    await tap(page, '管理')
    await choiceRow(page, '支部简称').click()
    await field(page, '支部简称').fill('临江先锋党支部')
    await tap(page, '完成')
    await choiceRow(page, '组织类别').click()
    await expect(page.getByRole('radio', { name: '农村党支部' })).toBeChecked()
    // The present type is already selected, so pressing 完成 without a new choice is turned down.
    await tap(page, '完成')
    await toasted(page, '请选择新的组织类别后再提交！')
    await page.getByRole('radio', { name: '社区党支部' }).check()
    await tap(page, '完成')
    await answer(page, '确定要将组织类别设置成社区党支部吗？')
    await choiceRow(page, '联系人').click()
    await page.getByRole('radio', { name: '张国强' }).check()
    await tap(page, '完成')
    await answer(page, '确定要设置张国强为支部联系人吗？')
    // The pattern also fixes the order of the rows: short name, contact, type. The contact's phone
    // appears in full here, while the member view masks it.
    await expect(hub(page)).toContainText(/临江先锋党支部.*13800000006.*社区党支部/)

    await choiceRow(page, '支部简介').click()
    await field(page, '简介').fill(' ')
    await tap(page, '完成')
    await toasted(page, '请填写信息后再提交')
    await field(page, '简介').fill('依江而建的村庄')
    await tap(page, '删除图片1')
    await addPhoto(page, '添加图片', 'sandbox/pictures/landscape-5.jpg')
    await failOnce(sandbox, 'newsdesc')
    await tap(page, '完成')
    await toasted(page, '服务器异常')
    await tap(page, '完成')
    await expect(choiceRow(page, '支部简介')).toContainText('依江而建的村庄')
    // Index 1 is the second attempt, after the one that failed. Removing the first picture leaves
    // the document and room-1.jpg, and the added photo follows with its upload address, so both
    // attempts must keep all three files.
    expect((await sent(sandbox, 'newsdesc'))[1]?.FileEntityList).toMatchObject([
      { FileName: '年度学习计划.pdf' },
      { FileName: 'room-1.jpg' },
      { FileUrl: expect.stringContaining('/uploads/') },
    ])

    await leaveByHeader(hub(page))
    await tap(page, '临江先锋党支部')
    const view = part(page, 'owner_my_branch_show_v2')
    await expect(view).toContainText(/社区党支部.*依江而建的村庄.*年度学习计划.pdf/)
    // Three files were saved, but the document is listed by name, which leaves two images.
    await expect(view.locator('.article-body img')).toHaveCount(2)
  })

  test('removes a floating member by a swipe', async ({ page }) => {
    await tap(page, '流入党员')
    await choiceRow(page, '曾慧敏').click()
    const detail = part(page, 'owner_my_branch_move_detail')
    await expect(detail).toContainText(/138\*{6}\d{4}.*流出支部.*清河电站/)
    await leaveByHeader(detail)

    // The button already exists before the swipe, just outside the screen, so its place in the
    // viewport is tested and not its presence. Dragging 120 to the left must bring at least nine
    // tenths of it into view.
    await expect(button(page, '删除')).not.toBeInViewport()
    await drag(choiceRow(page, '曾慧敏'), { x: -120 })
    await expect(button(page, '删除')).toBeInViewport({ ratio: 0.9 })
    await tap(page, '删除')
    await answer(page, '确定要删除该流动党员？')
    await expect(page.getByText('暂时没有内容')).toBeVisible()
  })
})

test('a secretary names a collector, then hands the post on and with it the right to manage', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(OTHER_SECRETARY, BRANCH)
  await tap(page, '管理')
  // The collector has to be named first: handing on the secretary's post closes the management
  // page and takes the 管理 button away.
  for (const [post, name] of [
    ['党费归集员', '董月娥'],
    ['支部书记', '郑海波'],
  ] as const) {
    await choiceRow(page, post).click()
    await page.getByRole('radio', { name }).check()
    await tap(page, '完成')
    await answer(page, `确定要设置${name}为`)
  }
  await expect(hub(page)).toHaveCount(0)
  await expect(member(page, '郑海波')).toContainText('支部书记')
  await expect(member(page, '董月娥')).toContainText('党费归集员')
  await expect(button(page, '管理')).toHaveCount(0)
  const renewals = await sandbox.requests('login/partymeber/memberguid')
  expect(renewals.map(({ method }) => method)).toContain('GET')
  // Unlike the partial matches elsewhere, toEqual fails on an extra field, so the three that are
  // of no interest are left out by name.
  expect(await sent(sandbox, 'secretary/edite', { without: ['Token', 'format', 'callback'] })).toEqual([
    {
      OrgCode: '36.010.002.',
      OlderSecretaryGuid: guid('person 13'),
      SecretaryGuid: guid('person 12'),
      Secretary: '郑海波',
    },
  ])
})

test('in a large branch the chosen secretary stays chosen after a refusal, far up in the list', async ({
  page,
  openAs,
  sandbox,
}) => {
  // The test answers the list itself with twenty rows for any page asked for. Names carry page and
  // place, so 3-20 is the last row of the third page, the sixtieth overall.
  await page.route('**/partymeber/list?*', (route) => {
    const index = new URL(route.request().url()).searchParams.get('PageIndex')
    const rows = Array.from({ length: 20 }, (_, at) => `${index}-${at + 1}`)
    const EntityListT = rows.map((row) => ({ PartyMemberGUID: row, TrueName: `党员${row}` }))
    return route.fulfill({ json: { StateCode: 200, EntityListT } })
  })
  await openAs(ADMINISTRATOR, 'owner/my_branch/selector_party_member', { openerId: 'secretary_name' })
  const members = page.getByRole('radio')
  // Scrolling to the last row loads the next page. The count is awaited first, so that last()
  // means the end of the full list, and at 60 the scrolling stops.
  for (const count of [20, 40, 60]) {
    await expect(members).toHaveCount(count)
    if (count < 60) await members.last().scrollIntoViewIfNeeded()
  }
  await page.getByRole('radio', { name: '党员3-20' }).check()
  await members.first().scrollIntoViewIfNeeded()
  // After a refusal the list no longer holds the chosen row, yet the second 完成 must still ask
  // about 3-20. The choice therefore has to be kept apart from the rows on screen, and two rounds
  // show that it survives more than one refusal.
  for (const refusal of ['支部正在换届', '换届尚未结束']) {
    await refuseOnce(sandbox, 'secretary/edite', refusal)
    await tap(page, '完成')
    await answer(page, '确定要设置党员3-20为支部书记吗？')
    await toasted(page, refusal)
    await expect(page.getByRole('radio', { name: '党员3-20' })).toHaveCount(0)
  }
})

test('who has left the branch is still in its dues and its ranking', async ({ page, openAs, openPage }) => {
  await openAs(ADMINISTRATOR, BRANCH)
  await member(page, '谢雨晴').click()
  await tap(page, '删除该党员')
  await page.getByText('组织关系转出').click()
  await tap(page, '确定删除')
  await answer(page, '确定要删除该党员吗?')
  await expect(member(page, '谢雨晴')).toHaveCount(0)

  await openPage('party/v2/dues/dues_count_month')
  // The name may stand in several rows, and toBeVisible accepts a single element, hence first().
  await expect(page.getByRole('row', { name: /谢雨晴/ }).first()).toBeVisible()
  await openPage('party/party_v2/score/score_index')
  await toTab(page, '积分排行')
  await expect(page.getByRole('listitem').filter({ hasText: '谢雨晴' })).toBeVisible()
})

test('two administrators undo nothing of each other, and a failed save keeps what was entered', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, BRANCH)
  await tap(page, '管理')
  // Waiting for the old text makes sure this page has loaded it before the other phone changes it.
  await expect(choiceRow(page, '支部简介')).toContainText('成立于')
  const other = await otherPhone(COMMITTEE, 'owner/my_branch/selector_party_introduction')
  await field(other, '简介').fill('依江而建的村庄')
  await tap(other, '完成')
  await toasted(other, '修改成功')

  const form = part(page, 'selector_party_introduction')
  // With the load failed there must be no 完成, or an empty form could overwrite the introduction.
  // Loading again has to bring the colleague's text, not the one seen earlier.
  await failOnce(sandbox, 'organiz/news/id')
  await choiceRow(page, '支部简介').click()
  await expect(button(form, '完成')).toHaveCount(0)
  await tap(form, '重新加载')
  await expect(field(page, '简介')).toHaveText('依江而建的村庄')
  await tap(page, '删除图片1')
  // The colleague saves a second time while this form is open with just a picture removed. The
  // request must combine both: the newer text from there and the shorter file list from here.
  await other.goto('/?page=owner/my_branch/selector_party_introduction')
  await field(other, '简介').fill('依江而建，九十户人家')
  await tap(other, '完成')
  await toasted(other, '修改成功')
  await tap(form, '完成')
  await toasted(page, '修改成功')
  expect(await lastSent(sandbox, 'newsdesc')).toMatchObject({
    NewsContent: expect.stringContaining('九十户人家'),
    FileEntityList: [{ FileName: '年度学习计划.pdf' }, { FileName: 'room-1.jpg' }],
  })
  await leaveByHeader(hub(page))

  await member(page, '马春花').click()
  await field(page, '姓名').fill('马春华')
  await other.goto(`/?page=${BRANCH}`)
  await member(other, '马春花').click()
  await choiceRow(other, '手机号').click()
  await field(other, '新手机号').fill('13700000022')
  await tap(other, '确定')
  await toasted(other, '修改成功')
  // Three attempts with the same entry: one refused, one whose answer is lost, one that succeeds.
  // The name has to survive both failures, and the last request must also carry the phone number
  // the colleague changed in the meantime.
  await refuseOnce(sandbox, 'v1/put/partymember', '档案已锁定')
  await tap(page, '完成')
  await toasted(page, '档案已锁定')
  await loseAnswer(page, 'v1/put/partymember')
  await tap(page, '完成')
  await toasted(page, '没有收到答复')
  await expect(field(page, '姓名')).toHaveValue('马春华')
  await tap(page, '完成')
  await expect(member(page, '马春华')).toBeVisible()
  expect(await lastSent(sandbox, 'v1/put/partymember')).toMatchObject({
    PartyMemberName: '马春华',
    Mobile: '13700000022',
  })
})

test('a member who loads again while the form is being sent keeps what a colleague has corrected', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
  advance,
}) => {
  // Kept as a constant tuple so that both phones can be opened with the same person, page and
  // member.
  const form = [ADMINISTRATOR, `${BRANCH}_detail`, { guid: guid('person 22') }] as const
  await openAs(...form)
  await expect(field(page, '姓名')).toHaveValue('韩德贵')
  const other = await otherPhone(...form)
  await field(other, '姓名').fill('韩德福')
  await tap(other, '完成')
  await toasted(other, '修改成功')

  // Holds one release function per read of the member, in order of arrival. A read reaches the
  // service when the test calls its function. The route is set after both phones have loaded, so
  // their first reads are not held up.
  const answers: (() => void)[] = []
  await page.route('**/get/partymeber/memberguid*', async (route) => {
    await new Promise<void>((resolve) => answers.push(resolve))
    await route.continue()
  })
  await putAway(page, true)
  await advance(6 * 60_000)
  await putAway(page, false)
  await expect.poll(() => answers.length).toBe(1)
  // The return starts the first read and 完成 starts a second, while the field still shows the old
  // name. Awaiting each count keeps the two in a known order.
  await tap(page, '完成')
  await expect.poll(() => answers.length).toBe(2)
  // The first read is let through alone, and its name must appear before the second is released.
  // The save then has to carry the colleague's correction, not the name that stood in the form
  // when 完成 was tapped.
  answers[0]!()
  await expect(field(page, '姓名')).toHaveValue('韩德福')
  answers[1]!()
  await toasted(page, '修改成功')
  expect(await lastSent(sandbox, 'v1/put/partymember')).toMatchObject({ PartyMemberName: '韩德福' })
})
