/*
 * Runs the form checks and the clean-up of copied numbers on tables of inputs. Identity numbers
 * are also generated here, with a check character worked out independently of the weights and
 * lookup string in the checks. The clean-up tables hold whole numbers among other words as well as
 * half-typed ones, which must survive while the user is typing.
 */
import { expect, test } from 'vitest'
import {
  IdentityCodeValid,
  asIdentity,
  asPhone,
  isCardNo,
  isEmpty,
  isImg,
  isMorbileNumber,
  isMP3,
  isNumberOrFloat,
  lineCheck,
} from './checks'

/** An identity number with the check character that belongs to its first 17 digits, found by its defining rule. */
function withCheckCharacter(digits: string) {
  // The digit at index i weighs 2 to the power 17 - i. Modulo 11 these powers give the `WEIGHTS`
  // of the checks: the first is 2^17, which leaves 7.
  const total = (last: number) =>
    [...digits].reduce((sum, digit, i) => sum + Number(digit) * 2 ** (17 - i), 0) + last
  // Exactly one value from 0 to 10 brings the total to 1 modulo 11. For 11010519491231002 the
  // reduced weights sum to 167, which leaves 2; adding 10 makes 12, which leaves 1, so the
  // character is X.
  const last = Array.from({ length: 11 }, (_, i) => i).find((last) => total(last) % 11 === 1)
  return digits + (last === 10 ? 'X' : last)
}

test('every check character of an identity number is found', () => {
  const codes = Array.from({ length: 40 }, (_, i) => withCheckCharacter(`110101199003070${10 + i}`))
  // Makes sure that the 40 numbers reach all eleven check characters; otherwise the next line
  // could pass with some untested.
  expect(new Set(codes.map((code) => code[17])).size).toBe(11)
  expect(codes.filter((code) => !IdentityCodeValid(code))).toEqual([])
})

// The form check accepts a small x, a wrong check character, an unknown province or month 13; the
// full check refuses them. Numbers of 15 digits have no check character.
test.each([
  ['11010519491231002X', true, true],
  ['11010519491231002x', false, true],
  ['110105194912310021', false, true],
  ['110105491231002', true, true],
  ['11010549123100X', false, false],
  ['990105491231002', false, true],
  ['100105491231002', false, true],
  ['110105491331002', false, true],
  ['11010519491231002', false, false],
  ['11010519491231002X1', false, false],
  ['', false, false],
])('identity number %j: valid %s, right form %s', (code, valid, form) => {
  expect(IdentityCodeValid(code)).toBe(valid)
  expect(isCardNo(code)).toBe(form)
})

test.each([
  ['13800138000', true],
  [' 13800138000', false],
  ['23800138000', false],
  ['1380013800', false],
  ['138001380001', false],
  ['  ', false],
])('phone number %j: %s', (phone, valid) => {
  expect(isMorbileNumber(phone)).toBe(valid)
})

// Among other words only the groupings 3-4-4 and 3-3-5 count, so the date in "1965-10-12
// 138-1234-5678" can't lend its digits to the number. When nothing matches, the whole text comes
// back without its gaps. A bare 86 is dropped only before a complete number, so "86138" stays,
// while "+86 1" already becomes "1".
test.each([
  ['\u202d138 0000 0005\u202c', '13800000005'],
  ['\ufeff+86 138-0000-0005', '13800000005'],
  ['008613800000005', '13800000005'],
  [13800000005, '13800000005'],
  ['１３８\u3000００００\u3000０００５', '13800000005'],
  ['2组 张三（组长）：138 0000 0005，李四：139 0000 0006', '13800000005'],
  ['张三，110105194912310021，电话8613800000005', '13800000005'],
  ['刘建国 1965-10-12 138 1234 5678', '13812345678'],
  ['1965-10-12 138-1234-5678', '13812345678'],
  ['刘建国 19651012 138 123 45678 2026-12-26', '13812345678'],
  ['1998 1381234 5678（家属）', '13812345678'],
  ['刘建国 1965-10-12 139', '刘建国19651012139'],
  // Alone it may have gaps anywhere.
  ['1381 2345 678', '13812345678'],
  ['+86 1 381 234 56-78', '13812345678'],
  ['86 1381 2345 678', '13812345678'],
  // While it is typed.
  ['+86', '+86'],
  ['+86 1', '1'],
  ['138 00', '13800'],
  // The checks refuse these, and the user sees why.
  ['86138', '86138'],
  ['1380000000512', '1380000000512'],
  ['0351-1234567', '03511234567'],
  ['见通讯录', '见通讯录'],
])('phone number %j becomes %j', (copied, phone) => {
  expect(asPhone(copied)).toBe(phone)
})

// The groups are 3-3-4-4-4 here, which keeps a year or phone number in front out of the match. A
// number of 15 digits matches no such group and passes through the fallback.
test.each([
  ['11010519491231002x', '11010519491231002X'],
  ['１１０１０５１９４９１２３１００２Ｘ', '11010519491231002X'],
  ['\u202a110105 19491231 002x\u202c\n', '11010519491231002X'],
  ['张三13800000005，身份证号：11010519491231002x。', '11010519491231002X'],
  ['2026 110105 19491231 002X 138 0000 0005', '11010519491231002X'],
  ['13800000005 110 105 1949 1231 002x', '11010519491231002X'],
  ['张三 1965-1-12 13800000005', '张三196511213800000005'],
  // Alone it may have gaps anywhere.
  ['1101 0519 4912 3100 2x', '11010519491231002X'],
  ['110105491231002', '110105491231002'],
  ['1101051949', '1101051949'],
])('identity number %j becomes %j', (copied, identity) => {
  expect(asIdentity(copied)).toBe(identity)
})

test.each([
  [12, true],
  [0, true],
  ['12.5', true],
  ['12.', true],
  ['8', true],
  [-1, false],
  ['1,5', false],
  ['12a', false],
  ['1.2.3', false],
  ['', false],
  [null, false],
])('amount %j: %s', (text, valid) => {
  expect(isNumberOrFloat(text)).toBe(valid)
})

test('what counts as empty', () => {
  expect([null, undefined, '', 0, false, []].filter((value) => !isEmpty(value))).toEqual([])
  expect([' ', '0', 1, [0, 1], {}].filter(isEmpty)).toEqual([])
})

test('pictures and sound are told by the last extension', () => {
  expect(['a.png', 'a.b.JPEG', 'a.jpg.txt', 'jpg', 'a.mp3'].filter(isImg)).toEqual(['a.png', 'a.b.JPEG'])
  expect(['a.Mp3', 'mp3', 'a.mp3.png'].filter(isMP3)).toEqual(['a.Mp3'])
})

// The first entry of the result means "stop", so true is a refusal. A tag may span a line break,
// but ">" before "<" is no tag.
test.each([
  ['', true],
  ['<b>主题</b>', true],
  ['甲<乙\n丙>丁', true],
  ['气温<30度', false],
  ['甲>乙<丙', false],
])('the line %j is refused: %s', (text, refused) => {
  expect(lineCheck('活动主题', text)[0]).toBe(refused)
})
