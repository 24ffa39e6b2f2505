/*
 * Pins down how the markets show phone numbers, prices, captions and albums, and which texts pass
 * as a positive number. The functions are called directly with plain values, so the tests need no
 * set-up and no order.
 */
import { expect, test } from 'vitest'
import { isPositive } from './publishing'
import { getTel, goodsPrice, picturesOf, productPrice, shortened } from './texts'

// Only a number of more than ten characters is masked, so the ten digits of 0799800123 stay whole
// even for a guest.
test.each([
  ['13812345678', true, '138****5678'],
  ['13812345678', false, '13812345678'],
  ['0799800123', true, '0799800123'],
  [undefined, true, ''],
])('the phone %s, for a guest: %s, reads %j', (number, isGuest, shown) => {
  expect(getTel(number, isGuest)).toBe(shown)
})

// The bounds are compared as numbers, so 12 and '12.0' make one price. A minimum of 0 still counts
// as a price, while a missing bound falls back to `markprice`.
test.each([
  [{ minprice: 10, maxprice: 15, markprice: 9 }, '10-15元/箱'],
  [{ minprice: 12, maxprice: '12.0', markprice: 9 }, '12元/箱'],
  [{ minprice: 0, maxprice: 5, markprice: 9 }, '0-5元/箱'],
  [{ minprice: 10, maxprice: undefined, markprice: 9 }, '9元/箱'],
])('a product of %j costs %s', (prices, text) => {
  expect(productPrice({ ...prices, unitname: '箱' })).toBe(text)
})

// The type may be text or a number. For '1' the upper price 3 is dropped. With no price left, the
// unit and 元 go too.
test.each([
  [{ type: '1', goodsuint: undefined }, '2元'],
  [{ type: 2, goodsuint: '箱' }, '2-3元/箱'],
  [{ type: 2, goodsuint: '斤', pricemax: undefined }, '2元/斤'],
  [{ type: 2, pricemin: '', pricemax: undefined }, ''],
])('a post of %j costs %s', (post, text) => {
  expect(goodsPrice({ pricemin: 2, pricemax: 3, ...post })).toBe(text)
})

test('a price or quantity is a decimal number above zero', () => {
  expect(['3', '0.5', '.5', ' 12 ', '', '0', '-1', '5元', '0x10', 'Infinity'].filter(isPositive)).toEqual([
    '3',
    '0.5',
    '.5',
    ' 12 ',
  ])
})

test('a caption is cut from 13 characters on, and an album at eight pictures', () => {
  expect([12, 13].map((length) => shortened('橙'.repeat(length)))).toEqual([
    '橙'.repeat(12),
    `${'橙'.repeat(10)}...`,
  ])
  // The empty part between two commas takes no place: nine names remain, and the ninth, i, is cut.
  expect(picturesOf('a,b,,c,d,e,f,g,h,i')).toEqual([...'abcdefgh'])
  expect(picturesOf('')).toEqual([])
})
