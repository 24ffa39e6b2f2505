/*
 * Checks both dues texts, including the days around the month-end limit.
 */
import { expect, test } from 'vitest'
import { monthEndText, owedText } from './duesReminder'

test.each([
  [3, '你已经3个月没缴纳党费'],
  [1, '你本月应预缴党费￥12.50'],
  [0, ''],
  [undefined, ''],
])('%s months open', (PaymentMonth, text) => {
  expect(owedText({ PaymentMonth, WSJFAmount: '12.50' })).toBe(text)
})

// Three days left give no text: 28 - 25 in 2027, and 29 - 26 in the leap year 2028.
test.each([
  ['2027-02-25', '12.50', ''],
  ['2027-02-26', '12.50', '下月需缴纳党费￥12.50'],
  ['2028-02-26', '12.50', ''],
  ['2026-12-31', '0', '下月需缴纳党费'],
])('on %s with dues of %s', (day, WSJFAmount, text) => {
  expect(monthEndText({ WSJFAmount }, new Date(`${day}T12:00`))).toBe(text)
})
