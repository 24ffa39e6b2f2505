/*
 * Drives the dues payment pages in a browser against sandboxed services and checks both what the
 * payer reads and which requests were sent. Most tests set up a service answer, a clock or a
 * second device first, then tap 缴费 and read the dialog or result page that follows. The requests
 * collected by sent() then show whether money was taken, and how often. A payment runs from a
 * debit to a registration, and the phone keeps a ledger entry so that an interrupted one can be
 * settled later. Two pages lead to a debit: the payment form reached from the unpaid list, and an
 * older bank card form.
 */
import type { Page, Route } from '@playwright/test'
import { identityNumber } from '../sandbox/seed/identifiers'
import { choose, pick, typeAmount } from './forms'
import { expect, test } from './journey'
import { COLLECTOR, DEBTOR, MEMBER, TEACHER } from './people'
import { storedKeys } from './phone'
import { answer, button, dialog, fromMenu, listItem, pressBack, sheet, shown, tap, toasted } from './screen'
import { type Sandbox, failOnce, holdAnswer, neverSet, refuseOnce, sent } from './services'

const HOME = 'party/v2/payment_index'
/**
 * DEBIT and REGISTER name paths for the sandbox and are also turned into regular expressions for
 * page.route, so a character with a special meaning in a pattern would change which requests are
 * intercepted.
 */
const DEBIT = 'bank/payment'
const REGISTER = 'v2/post/partymember/payment/register'
const LEDGER = 'dues_open_payments'

// The expected months and sums hang on this date. The debtor's dues are paid up to March 2016, so
// in June three months are open: 3 × 10 yuan = 30.00.
test.use({ startsAt: '2016-06-15T10:20' })

/**
 * Finds the row by the debtor's name, not by who is signed in, so it also serves tests in which
 * another person looks at the list.
 */
const ownRow = (page: Page) => shown(page, HOME).locator('.row', { hasText: '徐大勇' })
const result = (page: Page) => shown(page, 'party/v2/payment_pay_result')

/**
 * Needs the unpaid list on screen with three months still owed, so calling it again after a failed
 * attempt also proves that nothing was booked. It returns once the masked card number is visible,
 * which means the card has loaded before a test changes how the services answer.
 */
async function openPayment(page: Page) {
  await expect(ownRow(page)).toHaveText(/3个月未缴\s*预估￥30.00/)
  await tap(page, '缴纳')
  await expect(page.getByText('9900***********0014')).toBeVisible()
}

/** Waits for the sheet with this text, and taps one of its buttons. */
async function decide(page: Page, text: string, way: string) {
  // One sheet can follow another, so the text is matched before the tap; otherwise the tap could
  // hit a button of the sheet that is just going away.
  await expect(sheet(page)).toContainText(text)
  await tap(sheet(page), way)
}

/** A member whose monthly dues are no longer 10 yuan. */
const raised = (PartyMemberID: number, WSJFEndTime: string) => ({
  PartyMemberID,
  WSJFEndTime,
  WSJFAmount: 20,
})

/**
 * Expects the binding form to be open. The toast is awaited before the code is read, because the
 * sandbox has no fresh code for this phone until the request has been answered. The outcome of the
 * last tap isn't awaited here; callers check for a toast or the new card number.
 */
async function bindCard(page: Page, sandbox: Sandbox, phone: string) {
  await page.getByPlaceholder('请输入个人中国银行卡号').fill('9900123456789012')
  await tap(page, '获取验证码')
  await toasted(page, '验证码获取成功！')
  await page.getByPlaceholder('请输入验证码').fill(await sandbox.smsCode(phone))
  await tap(page, '绑定')
}

/** The service does what is asked, but its answer never reaches the phone. */
const loseAnswer = (page: Page, path: string) =>
  new Promise<void>(
    (arrived) =>
      void page.route(new RegExp(path), (route) => route.fetch().then(() => arrived()), { times: 1 }),
  )

/**
 * Leaves a debit that the service has carried out but the page knows nothing about. The route has
 * to be in place before the tap, and the clock may advance only after the service has answered, or
 * the debit might not exist yet. Since the intercepted request is never fulfilled, the 30 seconds
 * run out the page's own wait.
 */
async function payUnanswered(page: Page, advance: (milliseconds: number) => Promise<void>) {
  const arrived = loseAnswer(page, DEBIT)
  await tap(page, '缴费')
  await arrived
  await advance(30_000)
  await expect(result(page)).toContainText(/扣款结果尚未确认.*付款失败！系统繁忙，稍后重试/)
}

test.describe('a member who is three months behind', () => {
  // Each test in this group therefore starts on the payment form, with the card loaded and April
  // to June 2016 due.
  test.beforeEach(async ({ page, openAs }) => {
    await openAs(DEBTOR, HOME)
    await openPayment(page)
  })

  test('sees the whole sum while typing it, on an enlarged page and with the phone held sideways', async ({
    page,
  }) => {
    const sum = page.getByLabel('金额', { exact: true })
    // The narrow size stands for the enlarged page, the low one for the phone on its side.
    for (const [width, height] of [
      [240, 427],
      [640, 280],
    ] as const) {
      await page.setViewportSize({ width, height })
      await sum.click()
      for (const key of '1200.00') await tap(page, key)
      // Any digit that doesn't fit makes the content wider than the visible field, so a difference
      // of 0 means that the whole sum can be read.
      expect(await sum.evaluate((input) => input.scrollWidth - input.clientWidth)).toBe(0)
      const [field, keys] = [await sum.boundingBox(), await button(page, '1').boundingBox()]
      // The lower edge of the field must not reach below the top of the key, or the keypad would
      // cover the sum being typed.
      expect(field!.y + field!.height).toBeLessThanOrEqual(keys!.y)
      await tap(page, '确认')
    }
  })

  test('pays them with one debit, and isn’t offered them again', async ({ page, sandbox }) => {
    await typeAmount(page, '10')
    await tap(page, '缴费')
    await toasted(page, '金额无法平均分配到3个月')
    // The sum is split in whole fen. 10 yuan is 1000 fen, which three months can't share, so it is
    // turned down before any request. 5001 yuan gives 1667 a month, passes that check and is
    // declined by the bank. That is why two debits are counted below, and not three.
    await typeAmount(page, '5001')
    await tap(page, '缴费')
    await expect(result(page)).toContainText('付款失败！银行卡余额不足')
    await tap(page, '确定')

    await openPayment(page)
    await typeAmount(page, '30.6')
    // The answer is held back so that the double click and the back key both fall into the time
    // when the debit is under way. Neither may cause another debit or lose the result.
    const release = await holdAnswer(sandbox, DEBIT)
    await button(page, '缴费').dblclick()
    await pressBack(page)
    await release()
    await expect(result(page)).toContainText('成功付款30.6元！')
    const debits = await sent(sandbox, DEBIT)
    expect(debits).toHaveLength(2)
    // The debit covers all three months in one sum but carries just the last month. The amount
    // goes out as the text that was typed, 30.6, without being padded to two decimals.
    expect(debits[1]?.RequestPaymentEntity).toMatchObject({
      PaymentCard: '9900100000000000014',
      CollectCard: '9900200000000008866',
      CollectName: '赵红梅',
      PaymentMonth: '201606',
      PaymentAmount: '30.6',
      SelfRemark: '缴纳:徐大勇',
    })
    // Each month becomes an entry of its own that starts and ends in that month, with 30.6 / 3 =
    // 10.2 as a number. The earlier months are dated to their first day at midnight, while the
    // current one has the time of payment; the pattern for it allows any hour and the minutes 20
    // to 29.
    const month = (text: string, PaymentType: number, PaymentDate: unknown) => ({
      PartyMemberID: 5014,
      PaymentAmount: 10.2,
      StartYearMonth: text,
      EndYearMonth: text,
      SelfRemark: '缴纳:徐大勇',
      PaymentType,
      GenerationPaid: 0,
      PaymentDate,
      RegisterType: 0,
    })
    // The outer list has one element, so this also proves that all three months went out in a
    // single registration.
    expect((await sent(sandbox, REGISTER)).map((one) => one.PaymentEntityList)).toEqual([
      [
        month('2016年4月', 4, '2016-04-01 00:00:00'),
        month('2016年5月', 4, '2016-05-01 00:00:00'),
        month('2016年6月', 0, expect.stringMatching(/^2016-06-15 \d\d:2\d$/)),
      ],
    ])

    // This request fails from here on, so the question about a month already paid and the missing
    // row can't rest on a fresh answer to it.
    await sandbox.fault('login/partymeber', { status: 500 })
    await tap(page, '完成')
    await tap(page, '缴纳')
    await answer(page, '本月已经缴纳过党费，是否继续缴费？', '取消')
    await expect(ownRow(page)).toHaveCount(0)
    await tap(page, '明细')
    await expect(listItem(page, '05月党费')).toContainText('已补缴')
  })

  test('is told when the registration fails, can’t pay twice, and registers later', async ({
    page,
    openAs,
    signIn,
    openPage,
    sandbox,
  }) => {
    await refuseOnce(sandbox, REGISTER, '登记失败', 1001)
    await tap(page, '缴费')
    await expect(result(page)).toContainText(/付款成功.*已扣款，尚未登记.*自动登记登记失败/)

    // The open payment belongs to the debtor, so another member on the same phone gets no alert.
    // The debtor's row is still listed because the months were debited but not registered.
    await openAs(MEMBER, HOME)
    await expect(ownRow(page)).toBeVisible()
    await expect(page.getByRole('alert')).toHaveCount(0)
    await signIn(DEBTOR)
    await sandbox.fault('login/partymeber', { reply: { StateCode: 200, EntityT: {} } })
    await openPage(HOME)
    await expect(page.getByRole('alert')).toContainText(/徐大勇的党费 ￥30.00\s*2016年04月至2016年06月/)
    await openPayment(page)
    await tap(page, '缴费')
    await answer(page, '还有一笔缴费没有处理完')
    await tap(page, '重新登记')
    await toasted(page, '党费登记成功')
    // Waiting for another name shows that the list has loaded. Without it, the check for absence
    // on the next line would also pass on a page that is still empty.
    await expect(shown(page, HOME)).toContainText('马春花')
    await expect(page.getByRole('alert').or(ownRow(page))).toHaveCount(0)
    const [first, second] = await sent(sandbox, REGISTER)
    // The retry has to send the stored entries again, payment time included, rather than build new
    // ones at the later moment.
    expect(second?.PaymentEntityList).toEqual(first?.PaymentEntityList)
    expect(await sent(sandbox, DEBIT)).toHaveLength(1)
  })

  test('finds the debit whose answer timed out, and has it registered', async ({
    page,
    sandbox,
    advance,
  }) => {
    await payUnanswered(page, advance)
    expect(await sent(sandbox, REGISTER)).toEqual([])
    // A record that matches by date, remark and amount but has no field for the outcome. It is
    // served once, so the first check warns that success isn't stated and the second reads the
    // sandbox's own record, where that warning is gone.
    const unsure = { TransferDate: '20160615', SelfRemark: '缴纳:徐大勇', PaymentAmount: '30.00' }
    await sandbox.fault('amount/list', { reply: { StateCode: 200, EntityListT: [unsure] }, times: 1 })
    await tap(page, '核对扣款')
    await decide(page, '有1笔30.00元的扣款与这次缴费相符。记录没有注明扣款是否成功', '以后再处理')
    await tap(page, '核对扣款')
    await decide(page, '有1笔30.00元的扣款与这次缴费相符。如果', '这次已扣款')
    await toasted(page, '党费登记成功')
    expect(await sent(sandbox, DEBIT)).toHaveLength(1)
    expect(await sent(sandbox, REGISTER)).toHaveLength(1)
  })

  test('finds a lost debit behind all those that they have sent for others since', async ({
    page,
    advance,
  }) => {
    // Listening has to start before the tap inside payUnanswered, or the request would be missed.
    // Its body is reused below to send further debits that differ in the remark alone.
    const order = page.waitForRequest(new RegExp(DEBIT))
    await payUnanswered(page, advance)
    const { Token, RequestPaymentEntity } = (await order).postDataJSON()
    const data = { Token, RequestPaymentEntity: { ...RequestPaymentEntity, SelfRemark: '代缴:马春花' } }
    // These go straight to the service, past the app, so the phone's ledger doesn't know of them.
    // Fifteen newer records push the lost debit off the first page of the list.
    for (let others = 0; others < 15; others++) await page.request.post((await order).url(), { data })

    // With the second page unreachable, the check must admit that it can't tell. Reporting no
    // debit after reading just the first page would invite the member to pay twice.
    await page.route(/amount\/list.*PageIndex=2/, (route) => route.abort(), { times: 2 })
    await tap(page, '核对扣款')
    await decide(page, '暂时无法查询缴费记录', '以后再处理')
    await tap(page, '核对扣款')
    await decide(page, '有1笔30.00元的扣款与这次缴费相符', '这次已扣款')
    await toasted(page, '党费登记成功')
  })

  test('who has changed the card since a lost debit isn’t told that it is missing', async ({
    page,
    openPage,
    sandbox,
    advance,
  }) => {
    // The debit was made with the card ending in 0014, and a card ending in 9012 replaces it. The
    // records of the new card can't rule out a debit on the old one, so the sheet has to say that
    // the query isn't possible. Confirming the debit then sends the member to the branch collector
    // for the registration.
    await payUnanswered(page, advance)
    await openPage('owner/bankcard/owner_bankcard_add_grk')
    await bindCard(page, sandbox, DEBTOR)
    await toasted(page, '绑定成功')
    await openPage(HOME)
    await tap(page, '核对扣款')
    await decide(page, '这次缴费用的是尾号0014的卡，暂时无法查询缴费记录', '这次已扣款')
    await toasted(page, '请由支部收缴员登记')
  })

  test('may pay again only after confirming that a lost debit never happened', async ({ page, sandbox }) => {
    await sandbox.fault(DEBIT, { status: 502, times: 1 })
    await tap(page, '缴费')
    await tap(page, '核对扣款')
    // Putting the decision off leaves the payment open, so the same question can be asked again.
    // Not until 确认未扣款 is the ledger cleared for a new debit.
    await decide(page, '暂时没有这笔扣款', '以后再处理')
    await tap(page, '核对扣款')
    await decide(page, '暂时没有这笔扣款', '确认未扣款')
    await openPayment(page)
    expect(await sent(sandbox, REGISTER)).toEqual([])
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款30.00元！')
  })

  test('isn’t debited in a second tab, while the first pays and after it has paid', async ({
    page,
    otherTab,
    sandbox,
  }) => {
    const second = await otherTab(HOME)
    await openPayment(second)

    // The promise's own resolve function is the route handler, so awaiting it yields the
    // intercepted request, which stays pending until continue() is called. In between, the second
    // tab must see the open payment and refuse to start another.
    const debit = new Promise<Route>((held) => void page.route(new RegExp(DEBIT), held))
    await tap(page, '缴费')
    await expect(second.getByRole('alert')).toContainText('扣款结果尚未确认')
    await tap(second, '缴费')
    await answer(second, '另一个页面正在处理')
    await (await debit).continue()
    await expect(result(page)).toContainText('成功付款30.00元！')

    // The second tab still shows the form from before the payment. Its tap has to notice that the
    // months are settled, close the form and send nothing.
    await tap(second, '缴费')
    await answer(second, '本次未扣款。党费已缴至2016年06月')
    await expect(second.getByRole('alert').or(ownRow(second))).toHaveCount(0)
    expect(await sent(sandbox, DEBIT)).toHaveLength(1)
  })

  test('isn’t debited for months that another phone has booked meanwhile', async ({
    page,
    sandbox,
    otherPhone,
  }) => {
    const desk = await otherPhone(COLLECTOR, 'party/dues/party_fee_head')
    // Books the row whose text joins the debtor's name and the arrears, so it also checks that the
    // collector's list shows the expected state before each booking.
    async function book(arrears: string) {
      await desk
        .getByRole('listitem')
        .filter({ hasText: `徐大勇${arrears}` })
        .click()
      await expect(button(desk, '姓名 徐大勇')).toBeVisible()
      await tap(desk, '提交')
      await answer(desk, '党费登记成功')
    }

    // Booking this row settles April and May and leaves June, so the open form goes from 30.00 to
    // 10.00 instead of debiting. The second booking takes June as well, and then the form closes.
    await book('3个月未缴')
    await tap(page, '缴费')
    await answer(page, '本次未扣款。现在应缴2016年06月，')
    await expect(button(page, '月份 2016年06月')).toBeVisible()
    await expect(page.getByLabel('金额', { exact: true })).toHaveValue('10.00')

    await book('本月未缴')
    await tap(page, '缴费')
    await answer(page, '本次未扣款。党费已缴至2016年06月')
    await expect(shown(page, 'party/v2/payment_pay')).toHaveCount(0)
    await expect(shown(page, HOME)).toContainText('马春花')
    await expect(ownRow(page)).toHaveCount(0)
    expect(await sent(sandbox, DEBIT)).toEqual([])
  })

  test('isn’t debited at the old amount once the dues were raised, unless they have typed it', async ({
    page,
    sandbox,
  }) => {
    const now = raised(5014, '2016年3月')
    const told = (member: object) => ({ reply: { StateCode: 200, EntityListT: [member] } })
    // A monthly amount of 0 is taken as no information, so the debit goes out at the 30.00 on
    // show. The bank's refusal keeps the months open for the next attempt.
    await sandbox.fault('reservepartymember/list', told({ ...now, WSJFAmount: 0 }))
    await refuseOnce(sandbox, DEBIT, '银行系统维护')
    await tap(page, '缴费')
    await tap(result(page), '确定')

    await openPayment(page)
    // Now the list names 20 yuan a month: 3 × 20 = 60.00. The tap replaces the sum and debits
    // nothing, so the member sees the new amount before agreeing to it with another tap.
    await sandbox.fault('reservepartymember/list', told(now))
    await tap(page, '缴费')
    await answer(page, '本次未扣款。现在应缴2016年04月至2016年06月，请核对金额')
    await expect(page.getByLabel('金额', { exact: true })).toHaveValue('60.00')
    await refuseOnce(sandbox, DEBIT, '银行系统维护')
    await tap(page, '缴费')
    await tap(result(page), '确定')

    await openPayment(page)
    // A typed sum is left alone although the list still says 20 a month. 45 / 3 = 15 can be shared
    // out evenly, so it is debited as typed.
    await typeAmount(page, '45')
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款45元！')
    expect(await sent(sandbox, DEBIT)).toMatchObject([
      { RequestPaymentEntity: { PaymentAmount: '30.00' } },
      { RequestPaymentEntity: { PaymentAmount: '60.00' } },
      { RequestPaymentEntity: { PaymentAmount: '45' } },
    ])
  })

  test('is asked before a debit for months that can’t be checked', async ({ page, sandbox }) => {
    // The namesake has the right name but another ID. Members must be matched by ID, so this
    // answer counts as not found instead of confirming the months.
    const namesake = { PartyMemberID: 1, TrueName: '徐大勇', WSJFEndTime: '2016年3月' }
    const gone = '党员名单里找不到这位党员，可能已经转出。'
    const untold = { PartyMemberID: 5014, TrueName: '徐大勇', WSJFEndTime: '' }
    // Each row holds the answer to give, the extra sentence expected in the question and the
    // button to choose. The rows that decline come first, because every round begins by checking
    // that no debit has been sent; the last one goes ahead and pays.
    for (const [fault, reason, way] of [
      [{ status: 500 }, '', '不再缴费'],
      [{ reply: { StateCode: 200, EntityListT: [untold] } }, '', '不再缴费'],
      [{ reply: { StateCode: 200, EntityListT: [namesake] } }, gone, '继续缴费'],
    ] as const) {
      expect(await sent(sandbox, DEBIT)).toEqual([])
      await sandbox.fault('reservepartymember/list', { ...fault, times: 1 })
      await tap(page, '缴费')
      await answer(page, `${reason}暂时无法核对徐大勇的缴费月份`, way)
    }
    await expect(result(page)).toContainText('成功付款30.00元！')
  })

  test('pays to the account that the branch has now', async ({ page, otherPhone, sandbox }) => {
    // When the branch's account can't be looked up again, the debit still uses the one loaded with
    // the form, as the first debit below shows. The refusal keeps the dues open for the second
    // part.
    await failOnce(sandbox, 'bankcard/info')
    await refuseOnce(sandbox, DEBIT, '银行系统维护')
    await tap(page, '缴费')
    await tap(result(page), '确定')

    await openPayment(page)
    const desk = await otherPhone(COLLECTOR, 'owner/bankcard/owner_bankcard_bind_list')
    await desk.getByText('中国银行党费收缴归集专用借记卡').click()
    await fromMenu(desk, '更多', '解除绑定')
    await desk.getByPlaceholder('请输入身份证').fill(identityNumber('1985-08-21', 14))
    await tap(desk, '解绑')
    await tap(desk, '中国银行支部归集卡')
    // The form was opened before the collector removed the card. The account has to be looked up
    // again at the moment of paying, or the money would go to the old one.
    await tap(page, '缴费')
    await answer(page, '支部的归集卡已解绑，本次未扣款')

    await desk.getByRole('radio', { name: '对公帐号' }).check()
    await desk.getByPlaceholder('请输入对公帐号', { exact: true }).fill('990055551234')
    await desk.getByPlaceholder('请输入对公帐号名称').fill('临江村党费专户')
    await tap(desk, '绑定')
    await expect(desk.getByText('9900***********1234')).toBeVisible()
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款30.00元！')
    // Two debits are expected: the refused one to the former card and the successful one to the
    // new account. The attempt in between must have sent none.
    expect(await sent(sandbox, DEBIT)).toMatchObject([
      { RequestPaymentEntity: { CollectCard: '9900200000000008866', CollectName: '赵红梅' } },
      { RequestPaymentEntity: { CollectCard: '990055551234', CollectName: '临江村党费专户' } },
    ])
  })

  test('can settle, and pay on, when the services tell nothing', async ({ page, sandbox }) => {
    const refuse = (path: string) => sandbox.fault(path, { reply: { StateCode: 400, StateInfo: '没有权限' } })
    await sandbox.fault(DEBIT, { status: 502, times: 1 })
    await tap(page, '缴费')
    await refuse('bankcard/info')
    await tap(page, '核对扣款')
    await decide(page, '暂时无法查询缴费记录', '这次已扣款')
    await toasted(page, '请由支部收缴员登记')
    // The refusals have no limit on their number, so the form couldn't load its card again without
    // this.
    await sandbox.clearFaults()

    await openPayment(page)
    await tap(page, '缴费')
    // The shorter path covers both looking up registrations and posting one. Hence two sheets
    // follow: the first can't query what is registered, the second reports that registering was
    // refused.
    await refuse('payment/register')
    // The earlier payment was settled as debited but not registered, so the months still look
    // unpaid. The phone's own memory of it prompts this question before a second debit.
    await answer(page, '徐大勇2016年04月至2016年06月的党费已于2016-06-15', '继续缴费')
    await tap(page, '重新登记')
    await decide(page, '暂时无法查询已有的登记', '仍要登记')
    await decide(page, '登记失败：没有权限', '已经联系')
    await openPayment(page)
    await expect(page.getByRole('alert')).toHaveCount(0)
  })

  test('whose network goes in mid-debit is warned where they come back to', async ({ page, context }) => {
    await page.route(new RegExp(DEBIT), async (route) => {
      // Going offline inside the handler cuts the network exactly when the debit is sent. The page
      // can't know whether it arrived, so the warning has to outlast leaving the result page.
      await context.setOffline(true)
      await route.abort()
    })
    await tap(page, '缴费')
    await tap(result(page), '返回')
    await expect(page.getByRole('alert')).toContainText('扣款结果尚未确认')
  })

  test('is told why a debit is refused, whatever its code', async ({ page, sandbox }) => {
    // A refusal with a reason is a definite answer even when its code is 0, so no open payment may
    // remain, unlike after a timeout or a gateway error.
    await refuseOnce(sandbox, DEBIT, '银行系统维护', 0)
    await tap(page, '缴费')
    await expect(result(page)).toContainText('付款失败！银行系统维护')
    await expect(page.getByRole('alert')).toHaveCount(0)
  })

  test('who puts the phone away until next month pays the months that are shown', async ({
    page,
    sandbox,
    setTime,
  }) => {
    // The form was opened in June and lists April to June. Paying in July must not add a month to
    // what is shown: 30.00 / 3 = 10 for each of the three.
    await setTime('2016-07-02T09:00')
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款30.00元！')
    expect((await sent(sandbox, REGISTER))[0]?.PaymentEntityList).toMatchObject(
      [4, 5, 6].map((month) => ({ PaymentAmount: 10, EndYearMonth: `2016年${month}月` })),
    )
  })

  test('isn’t debited while the phone has a wrong date, nor for what it showed then', async ({
    page,
    sandbox,
    openPage,
  }) => {
    const amount = page.getByLabel('金额', { exact: true })
    // With June 2017 on the phone, April 2016 to June 2017 makes 15 months, or 150.00. January
    // 2016 lies before the last paid month, so the form asks first and then offers one month at
    // 10.00.
    for (const [year, month, sum] of [
      ['2017', '06', '150.00'],
      ['2016', '01', '10.00'],
    ] as const) {
      // This moves the browser's clock alone; the services stay in June 2016, which is how the
      // page can notice the difference.
      await page.clock.setSystemTime(Date.parse(`${year}-${month}-15T10:20`))
      await openPage(HOME)
      await tap(page, '缴纳')
      if (month === '01') await answer(page, '本月已经缴纳过党费', '继续')
      await expect(amount).toHaveValue(sum)
      await expect(page.getByText('9900***********0014')).toBeVisible()
      await tap(page, '缴费')
      await answer(page, `现在是2016年06月，手机上却是${year}年${month}月。本次未扣款`)

      // Correcting the date isn't enough, because the form still holds months worked out from the
      // wrong one. The next tap refreshes months and sum without a debit, and it takes a further
      // tap to pay.
      await page.clock.setSystemTime(Date.parse('2016-06-15T10:20'))
      await tap(page, '缴费')
      await answer(page, '现在应缴2016年04月至2016年06月')
      await expect(amount).toHaveValue('30.00')
    }
    expect(await sent(sandbox, DEBIT)).toEqual([])
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款30.00元！')
  })

  test('pays when the phone is seconds ahead at the end of a month, or no date can be learnt', async ({
    page,
    sandbox,
  }) => {
    // The phone is 15 seconds ahead, yet already in July while the services are in June. Comparing
    // months alone would block a member whose clock is practically right.
    await sandbox.clock(Date.parse('2016-06-30T23:59:50'))
    await page.clock.setSystemTime(Date.parse('2016-07-01T00:00:05'))
    await refuseOnce(sandbox, DEBIT, '银行系统维护')
    await tap(page, '缴费')
    await tap(result(page), '确定')

    await page.clock.setSystemTime(Date.parse('2016-07-15T10:20'))
    // With these requests aborted the page has no date to compare with. The phone then says
    // mid-July against the services' June, and the payment goes through regardless.
    await page.route(/\/\?\d+$/, (route) => route.abort())
    await tap(page, '缴纳')
    await expect(page.getByText('9900***********0014')).toBeVisible()
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款')
  })

  test('whose browser crashes during the debit is warned, and only until that is settled', async ({
    page,
    openPage,
  }) => {
    /** A crash takes what the browser hasn't written to the disk yet. */
    async function crash() {
      // Just the copy in localStorage is removed, so the warning after reopening has to come from
      // another store that survived. The check on the next line makes sure that the removal
      // worked.
      await page.evaluate((key) => localStorage.removeItem(key), (await storedKeys(page, LEDGER))[0] ?? '')
      expect(await storedKeys(page, LEDGER)).toEqual([])
      await openPage(HOME)
    }
    // The held debit is never continued, so it doesn't reach the service. This is why the later
    // check finds no such debit and the member can settle it that way.
    const debit = new Promise<Route>((held) => void page.route(new RegExp(DEBIT), held))
    page.on('dialog', (leaving) => void leaving.accept())
    await tap(page, '缴费')
    await debit
    await crash()
    await expect(page.getByRole('alert')).toContainText(/扣款结果尚未确认\s*徐大勇的党费 ￥30.00/)
    await openPayment(page)
    await tap(page, '缴费')
    await answer(page, '还有一笔缴费没有处理完')
    await tap(page, '核对扣款')
    await decide(page, '暂时没有这笔扣款', '确认未扣款')
    await expect(page.getByRole('alert')).toHaveCount(0)
    // A second crash shows that settling also cleared the surviving copy; otherwise the old
    // warning would come back.
    await crash()
    await openPayment(page)
    await expect(page.getByRole('alert')).toHaveCount(0)
  })

  test('is debited once the payment is on the disk, or the browser’s database stays silent', async ({
    page,
    sandbox,
    openPage,
    advance,
  }) => {
    // The script takes effect at the next page load, hence the reopening below. Opening the dues
    // database returns an object that never fires an event, so the page gets neither success nor
    // error; other databases open as usual.
    await page.addInitScript(() => {
      const open = indexedDB.open.bind(indexedDB)
      indexedDB.open = (name) => (name === 'dues' ? ({} as IDBOpenDBRequest) : open(name))
    })
    await openPage(HOME)
    await openPayment(page)
    await tap(page, '缴费')
    // After 5 seconds the ledger entry is in localStorage but the debit is still waiting for the
    // database. After 10 it goes ahead, so a silent database delays a payment without blocking it.
    await advance(5000)
    await expect.poll(() => storedKeys(page, LEDGER)).toHaveLength(1)
    expect(await sent(sandbox, DEBIT)).toEqual([])
    await advance(5000)
    await expect(result(page)).toContainText('成功付款30.00元！')
  })

  test('whose phone ends the app during the registration isn’t registered twice', async ({
    page,
    sandbox,
    openPage,
  }) => {
    // The service has registered the months, but the page is closed before it hears so. On
    // reopening, the retry must look for existing registrations first and offer 已经登记 instead of
    // sending the months again.
    const arrived = loseAnswer(page, REGISTER)
    await tap(page, '缴费')
    await arrived
    page.on('dialog', (leaving) => void leaving.accept())
    await openPage(HOME)
    await tap(page, '重新登记')
    await decide(page, '2016年6月已有一笔10.00元的登记', '已经登记')
    await expect(page.getByRole('alert')).toHaveCount(0)
    expect(await sent(sandbox, DEBIT)).toHaveLength(1)
    expect(await sent(sandbox, REGISTER)).toHaveLength(1)
  })
})

test('whoever pays a month once more pays what it costs now', async ({ page, openAs, sandbox }) => {
  await openAs(COLLECTOR, HOME)
  await tap(page, '缴纳')
  await answer(page, '本月已经缴纳过党费', '继续')
  await expect(page.getByText('9900***********0007')).toBeVisible()
  // The record is paid up to June, so the months don't change, just the price: the sum goes from
  // 10 to 20. The first tap points this out and the second one pays.
  await sandbox.fault('reservepartymember/list', {
    reply: { StateCode: 200, EntityListT: [raised(5007, '2016年6月')] },
  })
  await tap(page, '缴费')
  await answer(page, '应缴党费有变化，本次未扣款')
  await tap(page, '缴费')
  await expect(result(page)).toContainText('成功付款20.00元！')
})

test('a member pays what their record says where the list names no sums', async ({ page, openAs }) => {
  await neverSet(page, 'unpaid/dues/list', 'PaymentAmount')
  await openAs(DEBTOR, HOME)
  // The end anchor proves that the row shows no estimate when the list lacks the amounts. The form
  // still arrives at 30.00 from the member's own record.
  await expect(ownRow(page)).toHaveText(/3个月未缴$/)
  await tap(page, '缴纳')
  await expect(page.getByLabel('金额', { exact: true })).toHaveValue('30.00')
})

test('a member pays for another, who is picked by name, what that one owes', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(DEBTOR, HOME)
  await tap(page, '查看更多')
  const list = shown(page, 'party/v2/payment_unpaylist_content')
  await list.getByText('李明辉').click()
  const amount = page.getByLabel('金额', { exact: true })
  // Opening the keypad empties the field. Leaving it with the back key and nothing typed has to
  // restore the 20.00 that 李明辉 owes.
  await amount.click()
  await expect(amount).toHaveValue('')
  await pressBack(page)
  await expect(amount).toHaveValue('20.00')
  await page.getByRole('button', { name: '姓名 李明辉' }).click()
  await page.getByPlaceholder('搜索').fill('春花')
  const rows = shown(page, 'party/v2/partymember_list_content').getByRole('listitem')
  // The search must have narrowed the list to one row before the click, since Playwright refuses
  // to click a locator that matches several.
  await expect(rows).toHaveText(['马春花'])
  await rows.click()
  await expect(amount).toHaveValue('40.00')
  await tap(page, '缴费')
  await tap(page, '完成')
  // Finding the member who still owes shows that the list has loaded, which gives the absence
  // checked next its meaning.
  await expect(list).toContainText('李明辉')
  await expect(list).not.toContainText('马春花')
  // A payment for somebody else carries the payer's remark with 代缴 instead of 缴纳. The 40.00 is
  // split into four entries of 10.
  const month = { PartyMemberID: 5015, PaymentAmount: 10, SelfRemark: '代缴:马春花' }
  expect((await sent(sandbox, REGISTER))[0]?.PaymentEntityList).toMatchObject([month, month, month, month])
})

test.describe('on a phone where the old year lasts longer than in China', () => {
  test.use({ startsAt: '2016-12-30T10:20', timezoneId: 'America/Los_Angeles' })

  test('a list of last month leads to the months and the sum of this one', async ({
    page,
    openAs,
    sandbox,
    setTime,
  }) => {
    await openAs(DEBTOR, HOME)
    await expect(ownRow(page)).toHaveText(/3个月未缴\s*预估￥30.00/)
    // At 02:00 on New Year's Day in China it is 10:00 on 31 December in Los Angeles. Months must
    // follow Chinese time, so the row loaded in December with 30.00 has to open a form for October
    // to January: 4 × 10 = 40.00.
    await setTime('2017-01-01T02:00')
    await ownRow(page).click()
    await expect(button(page, '月份 2016年10月至2017年01月')).toBeVisible()
    await expect(page.getByLabel('金额', { exact: true })).toHaveValue('40.00')
    await expect(page.getByText('9900***********0014')).toBeVisible()
    await tap(page, '缴费')
    await expect(result(page)).toContainText('成功付款40.00元！')
    expect((await sent(sandbox, REGISTER))[0]?.PaymentEntityList).toMatchObject(
      ['2016年10月', '2016年11月', '2016年12月', '2017年1月'].map((EndYearMonth) => ({
        PaymentAmount: 10,
        EndYearMonth,
      })),
    )
  })
})

test('nobody pays without the branch’s account and a card of their own', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(TEACHER, HOME)
  await tap(page, '缴纳')
  await tap(page, '继续')
  await answer(page, '支部未绑定归集卡，请联系管理员')
  await expect(shown(page, 'party/v2/payment_pay')).toHaveCount(0)
  // A single query was sent, so a missing branch account ends the attempt before a further card
  // query is made.
  expect(await sent(sandbox, 'bankcard/info')).toMatchObject([{ DataTypeID: '0' }])

  await openAs(MEMBER, HOME)
  await expect(button(page, '党费归集')).toHaveCount(0)
  await tap(page, '缴纳')
  await answer(page, '您还未绑定缴费卡，是否现在就去绑卡？', '绑卡')
  await bindCard(page, sandbox, MEMBER)
  await expect(page.getByText('9900***********9012')).toBeVisible()
  await tap(page, '缴费')
  await expect(result(page)).toContainText('成功付款20.00元！')
})

test('a refused query never says that there is no card', async ({ page, openAs, openPage, sandbox }) => {
  for (const form of ['party/v2/payment_pay', 'owner/bankcard/owner_bankcard_payment'] as const) {
    // This answer repeats until the faults are cleared, whereas the refusal and the server error
    // below happen once each, so every reload meets the next case and the last one succeeds.
    await sandbox.fault('bankcard/info', { status: 401 })
    await openAs(DEBTOR, form)
    await expect(button(page, '马上登录')).toBeVisible()
    await sandbox.clearFaults()

    await refuseOnce(sandbox, 'bankcard/info', '系统繁忙')
    await openPage(form)
    await expect(page.getByText('系统繁忙')).toBeVisible()
    await sandbox.fault('bankcard/info', { status: 500, times: 1 })
    await tap(page, '重新加载')
    await expect(page.getByText('服务器异常')).toBeVisible()
    await tap(page, '重新加载')
    await expect(page.getByText(/9900\*{11}(0014|8866)/)).toBeVisible()
    // The dialog that offers to bind a card would be wrong here: an unanswered query doesn't mean
    // that no card exists.
    await expect(dialog(page)).toHaveCount(0)
  }
})

test('the older form debits once, and says so when it can’t tell', async ({ page, openAs, sandbox }) => {
  await openAs(DEBTOR, 'owner/bankcard/owner_bankcard_payment')
  await expect(page.getByText('9900***********8866')).toBeVisible()
  await page.getByLabel('收缴金额：').fill('十元')
  await tap(page, '缴费')
  await toasted(page, '请输入正确的金额十元')
  await page.getByLabel('收缴金额：').fill('12.5')
  // A gateway timeout leaves the outcome open, so the form has to keep the payment as unsettled
  // and block the next tap. The list below holds one debit for that reason.
  await sandbox.fault(DEBIT, { status: 504 })
  await tap(page, '缴费')
  await expect(page.getByRole('alert')).toContainText('扣款结果尚未确认')
  await tap(page, '缴费')
  await answer(page, '还有一笔缴费没有处理完')
  expect(await sent(sandbox, DEBIT)).toMatchObject([
    { RequestPaymentEntity: { PaymentMonth: '201606', PaymentAmount: '12.5' } },
  ])
})

test('dues that somebody else has paid on this phone are paid again only on purpose', async ({
  page,
  openAs,
  sandbox,
}) => {
  await openAs(COLLECTOR, HOME)
  await ownRow(page).click()
  await expect(page.getByText('9900***********0007')).toBeVisible()
  await refuseOnce(sandbox, REGISTER, '登记失败')
  await tap(page, '缴费')
  await expect(result(page)).toContainText('已扣款，尚未登记')
  await refuseOnce(sandbox, 'payment/register/list', '没有权限')
  await tap(page, '重新登记')
  // Nothing was registered, but the collector says that it was. That clears the alert on the phone
  // while the service still lists three months, so the debtor can open the form and must be asked
  // before the months are debited again.
  await decide(page, '暂时无法查询已有的登记', '已经登记')
  await expect(page.getByRole('alert')).toHaveCount(0)

  await openAs(DEBTOR, HOME)
  await openPayment(page)
  await tap(page, '缴费')
  const asked = '徐大勇2016年04月至2016年06月的党费已于2016-06-15'
  await answer(page, asked, '不再缴费')
  expect(await sent(sandbox, DEBIT)).toHaveLength(1)
  await tap(page, '缴费')
  await answer(page, asked, '继续缴费')
  await expect(result(page)).toContainText('成功付款30.00元！')
})

test('the older form debits nothing for a month that only a wrong date has put there', async ({
  page,
  openAs,
  sandbox,
}) => {
  // The clock is set before the form opens, so the month it proposes is already wrong. After the
  // correction the first tap only changes the month to June 2016, and the second one debits.
  await page.clock.setSystemTime(Date.parse('2017-06-15T10:20'))
  await openAs(DEBTOR, 'owner/bankcard/owner_bankcard_payment')
  await expect(page.getByText('9900***********8866')).toBeVisible()
  await page.getByLabel('收缴金额：').fill('10')
  await tap(page, '缴费')
  await answer(page, '本次未扣款，请校正日期')
  await page.clock.setSystemTime(Date.parse('2016-06-15T10:20'))
  await tap(page, '缴费')
  await answer(page, '缴费月份已改为2016年06月')
  expect(await sent(sandbox, DEBIT)).toEqual([])
  await tap(page, '缴费')
  await toasted(page, '缴费成功')
  expect(await sent(sandbox, DEBIT)).toMatchObject([{ RequestPaymentEntity: { PaymentMonth: '201606' } }])
})

test('each month paid on the older form is paid again only on purpose', async ({
  page,
  openAs,
  openPage,
  sandbox,
}) => {
  await openAs(DEBTOR, 'owner/owner_bankcard')
  const form = shown(page, 'owner/bankcard/owner_bankcard_payment')
  // Starts from the card page, to which the form returns after a successful payment. That is why
  // the loop waits for the form to vanish before the next round.
  async function payFor(month: string) {
    await tap(shown(page, 'owner/owner_bankcard'), '缴费')
    await expect(page.getByText('9900***********8866')).toBeVisible()
    await page.getByLabel('收缴金额：').pressSequentially('10')
    await pick(page, '收缴月份：', month)
    await page.getByLabel('备注：').fill('补缴😀')
    await tap(form, '缴费')
  }
  for (const month of ['05月', '04月']) {
    await payFor(month)
    await toasted(page, '缴费成功')
    await expect(form).toHaveCount(0)
  }
  await payFor('05月')
  await answer(page, '2016年05月的党费已于2016-06-15', '不再缴费')
  await tap(page, '缴费记录')
  // Two records match the two completed debits, so the declined third attempt left none. The
  // remark also has to come back with its emoji intact.
  await expect(page.getByText('备注：补缴😀')).toHaveCount(2)

  await openPage(HOME)
  // Debits on the older form don't register anything, so the list still shows three months. The
  // question that follows has to draw on the phone's record of those debits, although they covered
  // single months and this payment covers three.
  await openPayment(page)
  await tap(page, '缴费')
  await answer(page, '扣款10.00元。继续缴费将再扣一次款', '继续缴费')
  await expect(result(page)).toContainText('成功付款30.00元！')
  expect((await sent(sandbox, DEBIT)).map((one) => one.RequestPaymentEntity)).toMatchObject([
    { PaymentMonth: '201605', PaymentAmount: '10' },
    { PaymentMonth: '201604', PaymentAmount: '10' },
    { PaymentMonth: '201606', PaymentAmount: '30.00' },
  ])
})

test('the older form asks before it debits a month that is registered', async ({
  page,
  sandbox,
  signIn,
  openPage,
}) => {
  await signIn(COLLECTOR)
  await openPage('owner/bankcard/owner_bankcard_payment')
  await expect(page.getByText('9900***********8866')).toBeVisible()
  await page.getByLabel('收缴金额：').fill('10')
  await tap(page, '缴费')
  // The collector's dues are registered up to June without a debit from this phone, so the warning
  // comes from the registered state. Declining sends nothing, which leaves the one debit counted
  // at the end.
  await answer(page, '党费已缴至2016年06月', '不再缴费')
  await tap(page, '缴费')
  await answer(page, '党费已缴至2016年06月', '继续缴费')
  await toasted(page, '缴费成功')
  expect(await sent(sandbox, DEBIT)).toHaveLength(1)
})

test('the calculator', async ({ page, openPage }) => {
  await openPage('party/v2/partyfee_caculator')
  await tap(page, '计算')
  await toasted(page, '请输入缴费基数或缴费基数不正确')
  await page.getByLabel('缴费基数').fill('120000')
  await page.getByText('月薪').click()
  await choose(page, '年薪')
  // Switching to a yearly salary keeps the figure and merely formats it; the conversion happens in
  // the calculation. 120000 / 12 = 10000 a month, of which 150.00 is 1.5 percent, and the 100.00
  // for the retired is 1 percent.
  await expect(page.getByLabel('缴费基数')).toHaveValue('120000.00')
  await tap(page, '计算')
  await answer(page, '每月应缴纳党费150.00元')
  await page.getByText('党员类型').click()
  await choose(page, '离退休干部、职工')
  await tap(page, '计算')
  await answer(page, '每月应缴纳党费100.00元')
})
