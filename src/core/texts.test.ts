/*
 * Fixes the results of the text helpers by example, mostly as tables of input and expected output.
 * Many rows sit on a limit: the shortest number that is masked, the count where the unit changes,
 * input that is missing. Two groups belong together: emoji to numeric references and back, and
 * typed text to markup and back.
 */
import { expect, test } from 'vitest'
import {
  conver,
  dealSecretData,
  emptyEmoji,
  entitiesToUtf16,
  getCounts,
  getFileType,
  getShowPhone,
  html2Escape,
  markupToText,
  textToMarkup,
  toPercent,
  trim,
  utf16toEntities,
  withPoint,
} from './texts'

// Only whole surrogate pairs count as emoji: the joiner U+200D between two of them stays in both
// results, and so does a lone half.
test.each([
  ['中😀文', '中&#128512;文', '中文'],
  ['👨‍👩', '&#128104;\u200D&#128105;', '\u200D'],
  ['half \uD83D pair', 'half \uD83D pair', 'half \uD83D pair'],
  ['', '', ''],
])('emoji in %j', (text, stored, removed) => {
  expect(utf16toEntities(text)).toBe(stored)
  expect(emptyEmoji(text)).toBe(removed)
})

// The ampersand of an existing `&lt;` is escaped, but those that the escaping itself brings in are
// not.
test('markup characters are escaped once', () => {
  expect(html2Escape(`<a href="x">'&lt;'`)).toBe(`&lt;a href=&quot;x&quot;&gt;'&amp;lt;'`)
})

// Six stars stand in the middle whatever the length, so eight digits are masked too; seven digits,
// or a number with a hyphen, stay as they are.
test.each([
  ['13812345678', '138******5678'],
  ['13812345', '138******2345'],
  ['1381234', '1381234'],
  ['138-2345678', '138-2345678'],
  [undefined, ''],
])('phone %j is shown as %j', (phone, shown) => {
  expect(getShowPhone(phone)).toBe(shown)
})

// The stars are always eleven. With six digits the two ends overlap, and 3 and 4 show twice.
test.each([
  ['6222021234567890123', '6222***********0123'],
  ['123456', '1234***********3456'],
  ['123', '123'],
  [null, ''],
])('card %j is shown as %j', (card, shown) => {
  expect(dealSecretData(card, 4)).toBe(shown)
})

// 11500 is 1.15万 and must become 1.2. A plain `toFixed(1)` gives 1.1, as the stored double lies
// just below 1.15.
test.each([
  [9999, '9999'],
  [10000, '1.0万'],
  [11500, '1.2万'],
  ['12345', '1.2万'],
  [99999, '10.0万'],
])('%j views are shown as %s', (count, shown) => {
  expect(getCounts(count)).toBe(shown)
})

// A unit takes over from a tenth of its size: 102 is below 102.4 and stays in bytes, 103 becomes
// 0.10KB. Whole results drop their decimals.
test.each([
  [0, '0B'],
  [102, '102B'],
  [103, '0.10KB'],
  ['1024', '1KB'],
  [1536, '1.50KB'],
  [104_858, '0.10MB'],
  [2_097_152, '2MB'],
  [107_374_183, '0.10GB'],
  [undefined, ''],
])('%j bytes are shown as %j', (bytes, shown) => {
  expect(conver(bytes)).toBe(shown)
})

test('small conversions', () => {
  expect([toPercent(0.256), toPercent(1), toPercent(0)]).toEqual(['25.6%', '100.0%', '0.0%'])
  expect([trim('\u3000 a b\n'), trim(undefined)]).toEqual(['a b', ''])
  expect(['a.b.jpg', 'jpg', ''].map(getFileType)).toEqual(['.jpg', '', ''])
})

// 9999999 lies beyond the last code point, 1114111, for which `String.fromCodePoint` would throw;
// the reference stays as text.
test('numeric references become their characters, and nothing else does', () => {
  expect(entitiesToUtf16('&#128512;&lt;<b>&#9999999;')).toBe('😀&lt;<b>&#9999999;')
})

// A comma is a decimal point in '12，5' but a thousands mark in '1，250.00'; at the end it is
// dropped.
test.each([
  ['12。5', '12.5'],
  ['１２．５', '12.5'],
  ['12，5', '12.5'],
  ['1,250.00', '1250.00'],
  ['1，250.00', '1250.00'],
  ['1,', '1'],
])('an amount typed as %j is %j', (typed, amount) => {
  expect(withPoint(typed)).toBe(amount)
})

// Text without real tags, such as '<b 且', keeps its line breaks and spaces. In markup, blanks
// between paragraphs don't count, and a `<br>` that closes a paragraph adds no line of its own.
test.each([
  ['<p>第一段&nbsp;完</p>\n  <p>第二段<br/>下一行</p>', '第一段\u00A0完\n第二段\n下一行'],
  ['<div><b>粗</b>体 文\n字</div><img src="a.jpg">', '粗体 文 字'],
  ['人数<b 且 <10\n  第二行&#128512;', '人数<b 且 <10\n  第二行😀'],
  ['<p>一</p><p><br></p><p>二<br/></p>三', '一\n\n二\n三'],
  [undefined, ''],
])('%j in a plain form', (stored, typed) => {
  expect(markupToText(stored)).toBe(typed)
})

// The typed `&lt;` must come back as these four characters, which needs its ampersand escaped on
// the way out.
test('what was typed in a plain form comes back from its markup as it was', () => {
  const typed = '第一行 & "<b>粗</b>"\n\n　　第二行 &lt;'
  expect(markupToText(textToMarkup(typed))).toBe(typed)
})
