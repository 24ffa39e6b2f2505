/*
 * Checks how a payment is recognised again: in the phone's own ledger, among the bank's debits and
 * among the registrations. The tables of rows all start from one payment of 20.00 yuan for May and
 * June 2016 and change a field or two of a row that fits, so each case shows what a single rule
 * decides.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '@/runtime/stores'
import type { PersonalPaymentRow } from '@/subjects/cards/records'
import { type Payment, earlierDebit, useLedger } from './ledger'
import { goBeyond, isDebitOf, isRegistrationOf } from './matches'
import { formateDataV2 } from './months'
import type { DuesRegistrationRecord } from './records'

beforeEach(() => localStorage.clear())

/**
 * Without a zone this is read as local time, so it is 15 June wherever the tests run.
 */
const now = Date.parse('2016-06-15T10:20')
const time = now
/**
 * Two months of 1000 fen each, which must add up to the 2000 fen of the payment below.
 */
const split = {
  PartyMemberID: 14,
  first: '2016年05月',
  count: 2,
  fen: 1000,
  paidThrough: '',
  SelfRemark: '缴纳',
}
const payment: Payment = {
  memberId: 14,
  name: '徐大勇',
  fen: 2000,
  remark: '缴纳',
  time,
  paysFor: ['2016年05月', '2016年06月'],
  months: formateDataV2(split, '2016-06-15 10:20'),
  debited: false,
}

test('every debit that isn’t registered is remembered, whoever paid', () => {
  // Debited with nothing left to register: `open` passes over such a payment, but `earlierDebit`
  // must still find it.
  const bare = (month: string, at: number) => ({
    ...payment,
    paysFor: [month],
    months: [],
    debited: true,
    time: at,
  })
  const ledger = useLedger()
  // The index serves as the time, which must differ because `write` replaces a payment of the same
  // time. Nothing is awaited: `write` fills the cache before its first await.
  for (const [at, month] of ['2015年10月', '2015年11月'].entries()) void ledger.write(bare(month, at))
  // Lies in another payer's list, which `earlierDebit` finds by the common prefix of the keys
  // while `open` reads only its own.
  cache.set('dues_open_payments_another-payer', [payment])

  const timeOf = (month: string, member = 14) => earlierDebit(member, [month])?.time
  expect(['2015年10月', '2015年11月', '2016年06月', '2016年07月'].map((one) => timeOf(one))).toEqual([
    0,
    1,
    time,
    undefined,
  ])
  expect(timeOf('2016年06月', 4)).toBeUndefined()
  expect(ledger.open()).toEqual([])
})

const DAY = 24 * 60 * 60 * 1000

// Two days of leeway put the limit at 13 June, so a debit of the 14th fits and one of 15 May
// doesn't.
test.each([
  ['of the same day', {}, true],
  ['while the phone’s clock runs a day ahead', { TransferDate: '20160614' }, true],
  ['of the month before', { TransferDate: '20160515' }, false],
  ['of another amount', { PaymentAmount: '10.00' }, false],
  ['that failed', { IsSuccess: 1 }, false],
  ['whose record doesn’t tell its outcome', { IsSuccess: undefined }, true],
])('a debit %s', (_, differs, fits) => {
  const row = {
    TransferDate: '20160615',
    SelfRemark: '缴纳',
    PaymentAmount: '20.00',
    IsSuccess: 0,
    ...differs,
  }
  expect(isDebitOf(row as PersonalPaymentRow, payment)).toBe(fits)
})

// The oldest row must lie before 13 June and before the newest one. The second condition turns
// down lists in ascending order, and an empty list, whose two ends are equal.
test.each([
  ['the newest first, from before the payment', ['20160616', '20160515'], true],
  ['the newest first, all since the payment', ['20160616', '20160615'], false],
  ['the oldest first', ['20160415', '20160515'], false],
  ['none', [], false],
])('whether records go back beyond a payment: %s', (_, dates, beyond) => {
  const rows = dates.map((TransferDate) => ({ TransferDate }) as PersonalPaymentRow)
  expect(goBeyond(rows, payment)).toBe(beyond)
})

// A month's share is 10.00 yuan. With that amount a registration may be up to two days older than
// the payment; with 20.00 even one minute is too much.
test.each([
  ['made just now', {}, true],
  ['while the phone’s clock runs a day ahead', { PostTime: now - DAY }, true],
  ['by the collector, of another amount', { PaymentAmount: '20.00' }, true],
  ['of another amount, made before the debit', { PaymentAmount: '20.00', PostTime: now - 60_000 }, false],
  ['of an earlier debit', { PostTime: now - 7 * DAY }, false],
  ['of another month', { EndYearMonth: '2016年4月' }, false],
])('a registration %s', (_, differs, fits) => {
  const row = { EndYearMonth: '2016年6月', PaymentAmount: '10.00', PostTime: now + 1000, ...differs }
  expect(isRegistrationOf(row as DuesRegistrationRecord, payment)).toBe(fits)
})
