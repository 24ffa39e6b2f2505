/*
 * Books members' dues at the newer and at the older desk, from the list of debtors, by hand or
 * from transfers on the bank statement, and checks which months reach the service. Registrations
 * are compared with the entries that months builds, one for each month. The phones of a test share
 * one sandbox, so what a payer does on one is found by the collector on another. Many tests change
 * what the service knows between opening a form and sending it, because a form must not book on
 * outdated knowledge.
 */
import type { Page } from '@playwright/test'
import { choose, typeAmount } from './forms'
import { expect, test } from './journey'
import { ADMINISTRATOR, COLLECTOR, DEBTOR } from './people'
import { APPLE_PHONE } from './phone'
import { answer, button, drag, listItem, pressBack, shown, tap, toTab, toasted } from './screen'
import { type Sandbox, loseAnswer, refuseOnce, sent } from './services'

/**
 * The first is a page of the app, the other two are parts of request addresses. They serve both to
 * place a fault and to find what was sent.
 */
const DESK = 'party/v2/dues/dues_index'
const REGISTER = 'post/partymember/payment/register'
const STATEMENT = 'get/bank/trace/list'

// The months owed are counted from this date: whoever has paid up to March owes April, May and
// June, which is 3.
test.use({ startsAt: '2016-06-15T10:20' })

/**
 * The amount is that of one month, not the sum: months(10, [4, 4, 0]) stands for 30 over three
 * months. In the expectations below, 4 goes with months before the current one, 0 with the month
 * that was current when the form was opened, 5 with later months and 1 with an exemption. Whatever
 * is in more is expected in each entry.
 */
const months = (PaymentAmount: number | string, types: number[], more = {}) => ({
  PaymentEntityList: types.map((PaymentType) => ({ PaymentAmount, PaymentType, ...more })),
})

async function pickAt(page: Page, field: string, option: string) {
  // Some pickers are found by their title, others by the text they show. Where several match, the
  // last in the page is taken.
  await page.getByTitle(field).or(page.getByText(field)).last().click()
  await choose(page, option)
}

test('the collector books an unpaid member, is refused once, and deletes the latest month', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, DESK)
  const row = shown(page, DESK).locator('.row', { hasText: '徐大勇' })
  await row.click()
  // The refusal must leave the form as it is. The second tap then sends the same once more, so two
  // equal requests are recorded, of which the second is booked.
  await refuseOnce(sandbox, REGISTER, '账期已锁定', 500)
  await tap(page, '登记')
  await toasted(page, '账期已锁定')
  await tap(page, '登记')
  await expect(shown(page, 'party/v2/dues/dues_mark')).toHaveCount(0)
  const booked = months(10, [4, 4, 0], { PartyMemberID: 5014, RegisterType: 0 })
  expect(await sent(sandbox, REGISTER)).toMatchObject([booked, booked])
  await expect(row).toHaveCount(0)

  await tap(page, '登记明细')
  const records = shown(page, 'party/v2/dues/dues_mark_list_content')
  await expect(records.locator('.section-title')).toHaveText(['2016年06月', '2016年05月'])
  // The click demands a single match, so just one of the member's months has a button. After the
  // deletion there is one again, now on the month before. Back at the desk only June is owed.
  const deletable = listItem(records, '徐大勇').getByRole('button')
  await deletable.click()
  await tap(page, '确认删除')
  await toasted(page, '删除成功')
  await expect(deletable).toHaveCount(1)
  await pressBack(page)
  await expect(row).toContainText('本月未缴')
})

test('a transfer of the statement is booked over the months that it divides into', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, DESK)
  await tap(page, '卡流水')
  // Money that went out is turned away at once. The next transfer names nobody that can be
  // matched, but its form opens all the same and wants a month to be chosen.
  await page.getByText('￥-12860.00').click()
  await toasted(page, '为转出记录无法登记')
  await page.getByText('代父亲交党费').click()
  await toasted(page, '无法匹配成员信息！')
  await tap(page, '登记')
  await answer(page, '请选择缴费日期')
  await tap(page, '返回')

  // This payer owes from March on. Up to May that makes three months, and 100 can't be split
  // evenly; up to June it makes four months of 25.
  await page.getByText('￥100.00').click()
  await pickAt(page, '结束年月', '05月')
  await tap(page, '登记')
  await answer(page, '金额无法平均分配')
  await pickAt(page, '结束年月', '06月')
  await tap(page, '登记')
  await expect
    .poll(() => sent(sandbox, REGISTER))
    .toMatchObject([months(25, [4, 4, 4, 0], { RegisterType: 1, PaymentID: 'T100', SelfRemark: '党费' })])

  // The form would offer the months that follow.
  await page.getByText('￥100.00').click()
  await answer(page, '这笔转账已经登记', '不再登记')
  await expect(shown(page, 'party/v2/dues/dues_mark')).toHaveCount(0)
})

/** The branch's account has only this transfer; 徐大勇 owes three months. */
const transferred = (sandbox: Sandbox, AMT: string, TranDate = '20160614', DFName = '徐大勇') =>
  sandbox.fault(STATEMENT, {
    reply: {
      StateCode: 200,
      EntityListT: [{ TraceID: 'T7', DFName, AMT, TranMsg: '党费', TranDate, Status: '0' }],
    },
  })

test('a transfer for a quarter is booked on its three months, and its payer owes nothing', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  // The statement is replaced before the page opens, since that is when it is loaded.
  await transferred(sandbox, '30.00')
  await openAs(COLLECTOR, 'party/v2/dues/dues_card_water_head')
  await page.getByText('￥30.00').click()
  await tap(page, '登记')
  await expect
    .poll(() => sent(sandbox, REGISTER))
    .toMatchObject([months(10, [4, 4, 0], { PartyMemberID: 5014, PaymentID: 'T7' })])
  // The other name is awaited first. Otherwise the absence of the payer could merely mean that the
  // list isn't there yet.
  const payer = await otherPhone(DEBTOR, 'party/v2/payment_index')
  await expect(shown(payer, 'party/v2/payment_index')).toContainText('马春花')
  await expect(payer.getByText('徐大勇')).toHaveCount(0)
})

test('a transfer for more than half a year is booked on all months owed, and none is asked for again', async ({
  page,
  openAs,
  openPage,
  sandbox,
  setTime,
}) => {
  const rows = shown(page, DESK).locator('.row')
  await openAs(COLLECTOR, DESK)
  await expect(rows.filter({ hasText: '徐大勇' })).toContainText('3个月未缴')
  // The three months owed in June have grown to eight, April to November. The sum of 100 gives
  // 12.5 for each: seven late months and the current one.
  await setTime('2016-11-15T09:00')
  await transferred(sandbox, '100.00', '20161114')
  await openPage('party/v2/dues/dues_card_water_head')
  await page.getByText('￥100.00').click()
  await pickAt(page, '结束年月', '11月')
  await tap(page, '登记')
  await expect
    .poll(() => sent(sandbox, REGISTER))
    .toMatchObject([months(12.5, [4, 4, 4, 4, 4, 4, 4, 0], { PartyMemberID: 5014, PaymentID: 'T7' })])
  await openPage(DESK)
  // This member owed May and June at the start and now owes seven months. His row also shows that
  // the list is loaded before the payer is found missing from it.
  await expect(rows.filter({ hasText: '李明辉' })).toContainText('7个月未缴')
  await expect(rows.filter({ hasText: '徐大勇' })).toHaveCount(0)
})

test('a transfer’s months follow its sum until they are chosen, and are asked for where the dues were raised', async ({
  page,
  openAs,
  sandbox,
}) => {
  // At 10 a month, 20 reaches from April to May, and 10 only to April. Once June is chosen by
  // hand, neither 30 nor 10 moves the end any more.
  await transferred(sandbox, '20.00')
  await openAs(COLLECTOR, 'party/v2/dues/dues_card_water_head')
  await page.getByText('￥20.00').click()
  const last = page.getByTitle('结束年月')
  await expect(last).toHaveText('2016年05月')
  await typeAmount(page, '10')
  await expect(last).toHaveText('2016年04月')
  await pickAt(page, '结束年月', '06月')
  await typeAmount(page, '30')
  await typeAmount(page, '10')
  await expect(last).toHaveText('2016年06月')
  await tap(page, '返回')

  // With dues of 12.00 a sum of 30 covers no whole number of months, so the form doesn't pick an
  // end by itself. When June is chosen, the transfer is divided as it came, 10 for each of three
  // months, and not booked at the new amount.
  const raised = { PartyMemberID: 5014, TrueName: '徐大勇', WSJFEndTime: '2016年3月', WSJFAmount: '12.00' }
  await sandbox.fault('reservepartymember/list', { reply: { StateCode: 200, EntityListT: [raised] } })
  await transferred(sandbox, '30.00')
  // Pulling the list down loads the statement again, now with the other transfer.
  await drag(shown(page, 'party/v2/dues/dues_card_water_head'), { y: 250 })
  await page.getByText('￥30.00').click()
  await tap(page, '登记')
  await answer(page, '请选择缴费日期')
  await pickAt(page, '结束年月', '06月')
  await tap(page, '登记')
  await expect.poll(() => sent(sandbox, REGISTER)).toMatchObject([months(10, [4, 4, 0])])
})

test('of the transfers of the 1st only those are asked about that a card payment may have registered', async ({
  page,
  openAs,
  openPage,
  otherPhone,
  sandbox,
  setTime,
  advance,
}) => {
  const statement = 'party/v2/dues/dues_card_water_head'
  const transfer = page.getByText('￥30.00')
  // Late on the last evening of June one member is booked by the collector and another pays by
  // card. Only the card payment can turn up as a transfer on the 1st of July, so only its payer's
  // transfer raises the question; the other one leads straight to the form.
  await setTime('2016-06-30T21:00')
  await openAs(COLLECTOR, DESK)
  await page.getByText('马春花').click()
  await tap(page, '登记')
  await expect(shown(page, 'party/v2/dues/dues_mark')).toHaveCount(0)
  const payer = await otherPhone(DEBTOR, 'party/v2/payment_index')
  await tap(payer, '缴纳')
  await expect(payer.getByText('9900***********0014')).toBeVisible()
  await tap(payer, '缴费')
  await expect(payer.getByText('成功付款')).toBeVisible()

  await setTime('2016-07-01T09:00')
  await transferred(sandbox, '30.00', '20160701')
  await openPage(statement)
  await transfer.click()
  await answer(page, '这是2016年07月的转账。如果已经登记过', '不再登记')
  await transferred(sandbox, '30.00', '20160701', '马春花')
  await openPage(statement)
  await transfer.click()
  await expect(button(page, '姓名 马春花')).toBeVisible()

  // A service that is too slow to tell makes no question of all of them.
  await transferred(sandbox, '30.00', '20160701')
  await openPage(statement)
  await sandbox.fault('payment/register/list', { held: true })
  await transfer.click()
  // This is the third tap on a transfer and the third request. It has to be on its way before the
  // clock moves, or the three seconds would pass before the app begins to wait.
  await expect.poll(() => sent(sandbox, 'payment/register/list')).toHaveLength(3)
  await advance(3000)
  await expect(button(page, '姓名 徐大勇')).toBeVisible()
})

test('whoever misses the answer to a registration doesn’t book the month that follows', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await transferred(sandbox, '10.00')
  await openAs(COLLECTOR, 'party/v2/dues/dues_card_water_head')
  await page.getByText('￥10.00').click()
  // The service books April but the app never learns of it. Before sending again it looks up how
  // far the dues are paid, finds April and stops, so May isn't booked by mistake. One request is
  // recorded, and the other phone still shows two months owed.
  await loseAnswer(page, REGISTER)
  await tap(page, '登记')
  await answer(page, '内容可能已经提交')
  await tap(page, '登记')
  await answer(page, '本次未登记。党费已缴至2016年04月')
  await expect(shown(page, 'party/v2/dues/dues_mark')).toHaveCount(0)
  expect(await sent(sandbox, REGISTER)).toMatchObject([months(10, [4], { EndYearMonth: '2016年4月' })])
  const payer = await otherPhone(DEBTOR, 'party/v2/payment_index')
  const row = shown(payer, 'party/v2/payment_index').locator('.row', { hasText: '徐大勇' })
  await expect(row).toContainText('2个月未缴')
})

test('dues that somebody has paid by card for another are booked for that other', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
}) => {
  await openAs(DEBTOR, 'party/v2/payment_index')
  await page.getByText('马春花').click()
  await expect(page.getByText('9900***********0014')).toBeVisible()
  // The card payment succeeds but its registration is refused. That leaves a transfer of 40.00 on
  // the statement which nobody has booked: four months of 10, March to June.
  await refuseOnce(sandbox, REGISTER, '登记失败')
  await tap(page, '缴费')
  await expect(page.getByText('成功付款40.00元')).toBeVisible()

  const older = await otherPhone(COLLECTOR, 'party/dues/card_water_head')
  // Both desks take the member from the transfer's message, which names the one paid for and not
  // the one who paid.
  await older.getByText('代缴:马春花').click()
  await expect(button(older, '姓名 马春花')).toBeVisible()
  const desk = await otherPhone(COLLECTOR, 'party/v2/dues/dues_card_water_head')
  await desk.getByText('代缴:马春花').click()
  await tap(desk, '登记')
  await expect(shown(desk, 'party/v2/dues/dues_mark')).toHaveCount(0)
  // The refused registration was recorded as well, so the collector's is the last one.
  expect((await sent(sandbox, REGISTER)).at(-1)).toMatchObject(
    months(10, [4, 4, 4, 0], { PartyMemberID: 5015, RegisterType: 1 }),
  )
})

test('a transfer that the older desk has registered is asked about in the next month, and no other', async ({
  page,
  openAs,
  openPage,
  sandbox,
  setTime,
}) => {
  const desks = ['party/dues/card_water_head', 'party/v2/dues/dues_card_water_head'] as const
  await openAs(COLLECTOR, desks[0])
  const transfer = page.getByText('￥100.00')
  await transfer.click()
  await tap(page, '提交')
  await answer(page, '党费登记成功')
  await setTime('2016-07-02T09:00')
  // The older desk registered the transfer in June. In July either desk has to ask about it before
  // a form opens, and the single request below shows that declining books nothing.
  for (const desk of desks) {
    await openPage(desk)
    await transfer.click()
    await answer(page, '这是2016年06月的转账。如果已经登记过，继续登记将重复登记。', '不再登记')
    await expect(button(page, /^姓名/)).toHaveCount(0)
  }
  expect(await sent(sandbox, REGISTER)).toHaveLength(1)

  // This transfer is of June too but was never registered, so it is booked without a question.
  await transferred(sandbox, '10.00')
  await openPage(desks[1])
  await page.getByText('￥10.00').click()
  await tap(page, '登记')
  await expect.poll(() => sent(sandbox, REGISTER)).toHaveLength(2)
})

test('a transfer is registered also while the statement is slow to load again', async ({
  page,
  openAs,
  sandbox,
  advance,
}) => {
  await openAs(COLLECTOR, DESK)
  await tap(page, '卡流水')
  const transfer = page.getByText('￥100.00')
  await expect(transfer).toBeVisible()
  // The first load has succeeded by now. The tap starts a second one that never ends, and after
  // three seconds the form must open with the transfer as it was loaded first.
  await sandbox.fault(STATEMENT, { held: true })
  await transfer.click()
  await expect.poll(() => sent(sandbox, STATEMENT)).toHaveLength(2)
  await advance(3000)
  await expect(shown(page, 'party/v2/dues/dues_mark')).toBeVisible()
})

test('nobody is booked for months that they have paid since the collector’s list was loaded', async ({
  page,
  context,
  openAs,
  otherPhone,
  sandbox,
}) => {
  // The list is loaded before the payment on the other phone, so the row tapped further down still
  // claims three months that are no longer owed.
  await openAs(COLLECTOR, DESK)
  const row = shown(page, DESK).locator('.row', { hasText: '徐大勇' })
  await expect(row).toContainText('3个月未缴')
  const payer = await otherPhone(DEBTOR, 'party/v2/payment_index')
  await tap(payer, '缴纳')
  await expect(payer.getByText('9900***********0014')).toBeVisible()
  await tap(payer, '缴费')
  await expect(payer.getByText('成功付款')).toBeVisible()

  await row.click()
  await expect(button(page, '姓名 徐大勇')).toBeVisible()
  await context.setOffline(true)
  await tap(page, '登记')
  await toasted(page, '当前网络不可用')
  await context.setOffline(false)
  const untold = { PartyMemberID: 5014, TrueName: '徐大勇', WSJFEndTime: '' }
  // The check of the months can fail in two ways: by an error, or by a record whose paid-up month
  // is empty. Either counts as unknown and raises a question, and declining leaves the form open
  // for the next try.
  for (const fault of [{ status: 500 }, { reply: { StateCode: 200, EntityListT: [untold] } }]) {
    await sandbox.fault('reservepartymember/list', { ...fault, times: 1 })
    await tap(page, '登记')
    await answer(page, '暂时无法核对徐大勇的缴费月份', '不再登记')
  }
  await tap(page, '登记')
  await answer(page, '本次未登记。党费已缴至2016年06月')
  await expect(shown(page, 'party/v2/dues/dues_mark')).toHaveCount(0)
  await expect(row).toHaveCount(0)
  // The one registration recorded is the payer's own.
  expect(await sent(sandbox, REGISTER)).toHaveLength(1)
})

test('nobody is booked at the old amount once their dues were raised', async ({ page, openAs, sandbox }) => {
  const raised = { PartyMemberID: 5014, TrueName: '徐大勇', WSJFEndTime: '2016年3月', WSJFAmount: '20.00' }
  // At 20.00 a month the newer desk takes April to June together, which makes 60.00. The older one
  // takes the late months April and May by themselves, 40.00.
  for (const [desk, send, sum] of [
    [DESK, '登记', '60.00'],
    ['party/dues/party_fee_head', '提交', '40.00'],
  ] as const) {
    await openAs(COLLECTOR, desk)
    await page.getByText('徐大勇').click()
    await expect(button(page, '姓名 徐大勇')).toBeVisible()
    // The amount rises only after the form has opened with the old one. The first tap must book
    // nothing and put the new sum into the form, which the second tap sends.
    await sandbox.fault('reservepartymember/list', { reply: { StateCode: 200, EntityListT: [raised] } })
    await tap(page, send)
    await answer(page, '徐大勇的党费标准有变化，本次未登记')
    await expect(page.getByLabel('金额', { exact: true })).toHaveValue(sum)
    // The second try is refused on purpose, so that the member still owes the same months when the
    // next desk has its turn.
    await refuseOnce(sandbox, REGISTER, '账期已锁定')
    await tap(page, send)
    await toasted(page, '账期已锁定')
    // With the faults gone the next desk opens with the old amount again, as its case requires.
    await sandbox.clearFaults()
  }
  expect(await sent(sandbox, REGISTER)).toMatchObject([months(20, [4, 4, 0]), months(20, [4, 4])])
})

test('a month that is registered already is booked again only on purpose', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, DESK)
  await tap(page, '卡流水')
  await page.getByText('缴纳:王秀兰').click()
  // Two questions stand in the way of a second booking: one about the transfer, when it is tapped,
  // and one about the member's months, when the form is sent. Declining the latter sends nothing
  // and keeps the form, so the same tap can be answered the other way.
  await answer(page, '这是2016年05月的转账', '继续登记')
  await tap(page, '登记')
  await answer(page, '王秀兰的党费已缴至2016年06月', '不再登记')
  expect(await sent(sandbox, REGISTER)).toEqual([])
  await tap(page, '登记')
  await answer(page, '王秀兰的党费已缴至2016年06月', '继续登记')
  await expect.poll(() => sent(sandbox, REGISTER)).toMatchObject([months(10, [4], { RegisterType: 1 })])
})

test('nothing is booked while the phone has a wrong date, nor for the months that it showed then', async ({
  page,
  openAs,
  sandbox,
}) => {
  for (const [desk, send, told] of [
    [DESK, '登记', '徐大勇的缴费月份有变化，本次未登记。党费已缴至2016年03月。请核对'],
    ['party/dues/party_fee_head', '提交', '手机的日期已更正，请返回后重新登记'],
  ] as const) {
    // Only the page's clock is moved, while the service stays in June. The form therefore offers
    // months up to August.
    await page.clock.setSystemTime(Date.parse('2016-08-15T10:20'))
    await openAs(COLLECTOR, desk)
    await page.getByText('徐大勇').click()
    await expect(button(page, '姓名 徐大勇')).toBeVisible()
    await tap(page, send)
    await answer(page, '现在是2016年06月，手机上却是2016年08月。本次未登记')
    // The date is right again, but the form still holds the months from before. It may not send
    // them: the newer desk corrects them and asks for a check, the older one wants the form to be
    // opened anew.
    await page.clock.setSystemTime(Date.parse('2016-06-15T10:20'))
    await tap(page, send)
    await expect(page.getByText(told)).toBeVisible()
  }
  expect(await sent(sandbox, REGISTER)).toEqual([])
})

for (const [phone, width, userAgent] of [
  ['an iPhone', 0, APPLE_PHONE.userAgent],
  ['an Android phone', 1, undefined],
] as const)
  test.describe(() => {
    // The user agent holds for a whole group, so each phone needs a group of its own; undefined
    // leaves the usual one.
    test.use({ userAgent })
    test(`the keypad takes a screen reader's touch and click as one tap on ${phone}`, async ({
      page,
      openAs,
    }) => {
      await openAs(COLLECTOR, 'party/v2/dues/dues_mark')
      const amount = page.getByLabel('金额', { exact: true })
      await amount.click()
      for (const key of '30') {
        // A screen reader sends a touch and then a click for one tap, and the size of the touch
        // differs between the phones, 0 or 1. If both events counted, the amount would read 3300.
        await button(page, key).dispatchEvent('pointerdown', { width, height: width })
        await button(page, key).dispatchEvent('click')
      }
      await expect(amount).toHaveValue('30')
    })
  })

test('by hand a member is picked, whose own dues are booked for each month', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, DESK)
  const amount = page.getByLabel('金额', { exact: true })
  await shown(page, DESK).locator('.row', { hasText: '李明辉' }).click()
  // Two months are owed here, 10 each. Picking another member must replace the month as well as
  // the amount: she owes from March, so one month gives 10.00, and an end in May gives 30.00 for
  // three.
  await expect(amount).toHaveValue('20.00')
  await page.getByRole('button', { name: '姓名 李明辉' }).click()
  await shown(page, 'party/v2/partymember_list_content').getByText('马春花').click()
  await expect(page.getByTitle('结束年月')).toHaveText('2016年03月')
  await expect(amount).toHaveValue('10.00')
  await pickAt(page, '结束年月', '05月')
  await expect(amount).toHaveValue('30.00')
  await tap(page, '登记')
  await expect
    .poll(() => sent(sandbox, REGISTER))
    .toMatchObject([months(10, [4, 4, 4], { PartyMemberID: 5015 })])
})

test('by hand a member is picked and exempted', async ({ page, openAs, sandbox }) => {
  await openAs(COLLECTOR, DESK)
  await tap(page, '记一笔')
  await page.getByRole('button', { name: '姓名 李明辉' }).click()
  await shown(page, 'party/v2/partymember_list_content').getByText('朱永福').click()
  // An amount of 0 isn't turned away as empty. It is booked as one entry of type 1 for the current
  // month.
  await page.getByLabel('金额', { exact: true }).click()
  await tap(page, '0')
  await page.locator('.beside').click({ position: { x: 20, y: 20 } })
  await tap(page, '登记')
  await expect
    .poll(() => sent(sandbox, REGISTER))
    .toMatchObject([months(0, [1], { PartyMemberID: 5016, EndYearMonth: '2016年6月' })])
})

test('whoever has paid the old month owes the new one', async ({ page, openAs, openPage, setTime }) => {
  await openAs(COLLECTOR, DESK)
  const row = (name: string) => shown(page, DESK).locator('.row', { hasText: name })
  await expect(row('徐大勇')).toContainText('3个月未缴')
  await expect(row('赵红梅')).toHaveCount(0)

  // Five minutes into July the debtor's three months have become four, and whoever was paid up to
  // June now owes one.
  await setTime('2016-07-01T00:05')
  await openPage(DESK)
  await expect(row('徐大勇')).toContainText('4个月未缴')
  await expect(row('赵红梅')).toContainText('本月未缴')
  await row('赵红梅').click()
  await tap(page, '登记')
  await expect(row('赵红梅')).toHaveCount(0)

  // July was booked above, so August to January are owed: six months, counted across the turn of
  // the year.
  await setTime('2017-01-01T00:05')
  await openPage(DESK)
  await expect(row('赵红梅')).toContainText('6个月未缴')
})

test('an administrator reads the statistics, without amounts, and books nothing', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(ADMINISTRATOR, DESK)
  await tap(page, '记一笔')
  await toasted(page, '无权访问')
  // The statistics fail once. Then the page must offer to load again, and not show zeros that
  // could be taken for real figures.
  await sandbox.fault('month/statistics', { status: 500, times: 1 })
  await tap(page, '统计分析')
  const month = shown(page, 'party/v2/dues/dues_count_month')
  await expect(button(page, '重新加载')).toBeVisible()
  await expect(month).not.toContainText('0/0/0')
  await tap(page, '重新加载')
  // The figures are paid, unpaid and all members: 10 and 5 make 15 in June, 13 and 2 in April. For
  // April the request runs from the first to the last day of the month.
  await expect(month).toContainText('10/5/15')
  await pickAt(page, '2016年06月', '04月')
  await expect(month).toContainText('13/2/15')
  expect((await sent(sandbox, 'month/statistics')).at(-1)).toMatchObject({
    StartTime: '2016-04-01',
    EndTime: '2016-04-30',
  })
  // The thirteen who paid in April are listed with dashes in place of their amounts.
  await expect(month.getByRole('row', { name: /2016年4月 ￥--/ })).toHaveCount(13)
  await expect(month).not.toContainText(/￥\d/)

  await toTab(page, '年缴纳情况')
  await expect(page.locator('.value')).toHaveText([
    '1298.75',
    '1088.25',
    '867.75',
    '647.25',
    '1268.75',
    '1038.25',
  ])
})

test('the older desk registers late and prepaid months, and deletes only in this month', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, 'party/dues/party_fee_head')
  // This desk books late months apart from the current one. The first form covers April and May;
  // after it the same member is listed with June only.
  await page.getByText('3个月未缴').click()
  await expect(button(page, '姓名 徐大勇')).toBeVisible()
  await tap(page, '提交')
  await answer(page, '党费登记成功')

  await listItem(page, '徐大勇本月未缴').click()
  await expect(page.getByLabel('基数')).toHaveValue('2000.00')
  // The wage base follows the amount: 45 at 1.0% makes 4500.00, where the form had begun with
  // 2000.00.
  await page.getByLabel('金额').fill('45')
  await tap(page, '提交')
  await answer(page, '党费登记成功')

  await tap(page, '记一笔')
  await pickAt(page, '请选择党员', '王秀兰')
  // This member has paid up to June, so an end in September means three months ahead. 100 doesn't
  // divide by three, 30.6 gives 10.2 for each.
  await pickAt(page, '结束年月', '09月')
  await page.getByLabel('金额').fill('100')
  await tap(page, '提交')
  await answer(page, '缴费金额不能平均分配')
  await page.getByLabel('金额').fill('30.6')
  await tap(page, '提交')
  await answer(page, '党费登记成功')
  // Three requests are laid out as one list of six entries: two late months, the current one and
  // three prepaid. The types count in the comparison: divided amounts are numbers, the typed one
  // is a text, and the prepaid months are written without a leading zero.
  const entries = (await sent(sandbox, REGISTER)).flatMap((one) => one.PaymentEntityList)
  expect(entries).toMatchObject([
    { PaymentAmount: 10, PaymentType: 4, EndYearMonth: '2016年04月', PaymentDate: '2016-4-1' },
    { PaymentAmount: 10, PaymentType: 4, EndYearMonth: '2016年05月' },
    { PaymentAmount: '45.00', PaymentType: 0, WageBase: '4500.00', Proportion: '1.0%', SelfRemark: '党费' },
    ...[7, 8, 9].map((month) => ({ PaymentAmount: 10.2, PaymentType: 5, EndYearMonth: `2016年${month}月` })),
  ])

  await page.getByText('5月 已缴纳').click()
  // The same gesture is made on an entry of May and on one of June. A question is answered only
  // for June, the current month.
  await page.getByText('2个月党费补缴').click({ button: 'right' })
  await page.getByText('6月 已缴纳:11人').click()
  await page.getByText('￥45.00').click({ button: 'right' })
  await answer(page, '是否删除徐大勇的登记记录', '删除')
  await answer(page, '删除成功')
  await page.getByText('6月 已缴纳:10人').click()
  // The deletion takes effect although its answer is lost. The count falls from 11 to 10 with the
  // first deletion and to 9 with this one, which shows that the list is loaded again after the
  // warning.
  await loseAnswer(page, 'delete/partymember/payment/register')
  await page.getByText('缴纳:林振华').click({ button: 'right' })
  await answer(page, '是否删除林振华的登记记录', '删除')
  await answer(page, '操作可能已经生效')
  await page.getByText('6月 已缴纳:9人').click()
  // A remaining entry is awaited first, so that the missing one isn't looked for in an empty list.
  await expect(page.getByText('缴纳:韩德贵')).toBeVisible()
  await expect(page.getByText('缴纳:林振华')).toHaveCount(0)
})

test('the older desk shows a new month with its own figures', async ({ page, openAs, setTime }) => {
  await openAs(COLLECTOR, 'party/dues/party_fee_head')
  // The pattern wants a sum that doesn't begin with 0, so June's figures have to be loaded before
  // the month turns on another page. After the return July must start at 0.00 with all 15 unpaid,
  // not with June's sum under a new name.
  await expect(page.getByText(/￥[1-9][\d.]+\s*2016年6月/)).toBeVisible()
  await tap(page, '卡流水')
  await setTime('2016-07-01T00:02')
  await pressBack(page)
  await expect(page.getByText(/￥0.00\s*2016年7月/)).toBeVisible()
  await expect(page.getByText('未缴纳人数:15人')).toBeVisible()
})

test('the older form never turns to another member by itself', async ({ page, openAs, sandbox }) => {
  await openAs(COLLECTOR, 'party/dues/party_fee_head')
  await listItem(page, '朱永福本月未缴').click()
  await expect(button(page, '姓名 朱永福')).toBeVisible()
  await page.getByLabel('金额').fill('20')
  await expect(page.getByLabel('备注')).toHaveValue('离退休干部、职工中的党员')
  await pickAt(page, '姓名', '李明辉')
  await expect(page.getByLabel('备注')).toHaveValue('2016-05到2016-05，1个月党费补缴')

  // The service now knows only the member whom the form was opened for, not the one picked since.
  // After the refusal the form must be left without a member, and not fall back on the one who
  // remains.
  const stayed = { PartyMemberID: 5016, TrueName: '朱永福' }
  await sandbox.fault('reservepartymember/list', { reply: { StateCode: 200, EntityListT: [stayed] } })
  await refuseOnce(sandbox, REGISTER, '本支部没有该党员')
  await tap(page, '提交')
  await answer(page, '找不到这位党员，可能已经转出', '继续登记')
  await toasted(page, '本支部没有该党员')
  await expect(button(page, '姓名 请选择党员')).toBeVisible()
})

test('the older form books the months and the member that it shows', async ({
  page,
  openAs,
  otherPhone,
  sandbox,
  setTime,
}) => {
  await openAs(COLLECTOR, 'party/dues/party_fee_head')
  await listItem(page, '朱永福本月未缴').click()
  await expect(button(page, '姓名 朱永福')).toBeVisible()
  // The month turns while the form is open. It shows June, so June is what must be booked, still
  // as type 0.
  await setTime('2016-07-01T08:00')
  await tap(page, '提交')
  await answer(page, '党费登记成功')

  await listItem(page, '胡晓玲').click()
  await pickAt(page, '姓名', '李明辉')
  // The form was opened for one member and turned to another, whose two late months make 20.00.
  // This waits until his sum is there before the other desk books him.
  await expect(page.getByLabel('金额')).toHaveValue('20.00')
  const desk = await otherPhone(COLLECTOR, DESK)
  await shown(desk, DESK).locator('.row', { hasText: '李明辉' }).click()
  await tap(desk, '登记')
  await expect(shown(desk, 'party/v2/dues/dues_mark')).toHaveCount(0)
  await tap(page, '提交')
  // The other phone has booked May to July for him in the meantime, so the form on this one is
  // outdated. Declining keeps the record at two requests: June for the first member, and the three
  // months from the other desk.
  await answer(page, '李明辉的党费已缴至2016年07月', '不再登记')
  expect(await sent(sandbox, REGISTER)).toMatchObject([
    months('10.00', [0], { EndYearMonth: '2016年06月' }),
    months(10, [4, 4, 0], { PartyMemberID: 5001 }),
  ])
})
