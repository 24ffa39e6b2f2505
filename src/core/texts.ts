type Text = string | null | undefined

export const trim = (text: Text) => text?.trim() ?? ''

export const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/**
 * A typed amount with plain figures and a plain point: Chinese keyboards write 12.5 as "12。5", too. A plain comma only
 * parts thousands, also while the figures behind it are still to come.
 */
export const withPoint = (amount: string) =>
  amount
    .replaceAll(',', '')
    .normalize('NFKC')
    .replace(/,(?=\d{3})/g, '')
    .replace(/[。,]/g, '.')

/** Cuts a text, but never in the middle of an emoji. */
export const cutTo = (text: string, limit: number) => text.slice(0, limit).replace(/[\uD800-\uDBFF]$/, '')

/** A text of more than `limit` characters ends with "..." there. */
export const abridged = (text: string, limit: number) =>
  text.length > limit ? `${cutTo(text, limit)}...` : text

/** Splits a text at the first mention of `part`: what comes before it, the part as `shown`, and the rest. */
export function around(text: string, part: string, shown = part) {
  const start = part ? text.indexOf(part) : -1
  return start < 0 ? [text, '', ''] : [text.slice(0, start), shown, text.slice(start + part.length)]
}

/** Emoji and other characters that take two places in a text. One half alone isn't matched. */
const ASTRAL = /[\u{10000}-\u{10FFFF}]/gu

/** Writes emoji as `&#128512;`, since the services can't store the characters themselves. */
export const utf16toEntities = (text: string) => text.replace(ASTRAL, (emoji) => `&#${emoji.codePointAt(0)};`)

/** Turns `&#128512;` back into the emoji, where a text isn't shown as markup. */
export const entitiesToUtf16 = (text: Text) =>
  String(text ?? '').replace(/&#(\d{1,7});/g, (reference, code: string) =>
    Number(code) <= 0x10ffff ? String.fromCodePoint(Number(code)) : reference,
  )

export const emptyEmoji = (text: string) => text.replace(ASTRAL, '')

/** "<" with what may make it a tag: a name, then the tag's end or an attribute with a value. */
const OPENING = /<(?!!--)(?:\/?([a-z][a-z\d:]*)(?=\s*\/?>|(\s+[\w:-]+\s*=)))?/gi

const isElement = (name: string) =>
  name.includes(':') || !(document.createElement(name) instanceof HTMLUnknownElement)

/** Titles are typed as text but shown as markup: a "<" that begins no tag is escaped, as in "<Excel入门>". */
export const keepSigns = (markup: string) =>
  markup.replace(OPENING, (found, name?: string, attribute?: string) =>
    name && (attribute || isElement(name)) ? found : `&lt;${found.slice(1)}`,
  )

/** For a place that shows markup: the lines of a plain text are kept. A text with markup has its own. */
export function withLineBreaks(text: Text) {
  const markup = keepSigns(String(text ?? ''))
  return markup.includes('<') ? markup : markup.replaceAll('\n', '<br>')
}

/** A title without its markup, for headers, messages and file names. */
export const plainText = (markup: Text) =>
  new DOMParser().parseFromString(keepSigns(String(markup ?? '')), 'text/html').body.textContent.trim()

const ESCAPES: Record<string, string> = { '<': '&lt;', '>': '&gt;', '&': '&amp;', '"': '&quot;' }

export const html2Escape = (text: string) => text.replace(/[<>&"]/g, (character) => ESCAPES[character] ?? '')

/** What was typed in a plain form, for a field that every reader draws as markup: signs and lines stay as typed. */
export const textToMarkup = (text: string) => html2Escape(text).replaceAll('\n', '<br>')

/** An empty line is written as a block with nothing but a `<br>` in it. */
const LINE_END = / ?(?:(?:<br *\/?> ?)?<\/(?:p|div|li|tr|h\d)>|<br *\/?>) ?/gi

/** The other way round: a text of the services for a plain form, without its markup but with its lines. */
export function markupToText(text: Text) {
  const markup = keepSigns(String(text ?? ''))
  const lines = markup.includes('<') ? markup.replace(/[ \t\r\n]+/g, ' ').replace(LINE_END, '\n') : markup
  return plainText(lines)
}

/** A phone number with its middle hidden; a text that is none stays as it is. */
export const getShowPhone = (phone: Text) => (phone ?? '').replace(/^(.{3})\d+(.{4})$/, '$1******$2')

/** A card number with only its first and last `n` characters readable; a shorter text stays as it is. */
export const dealSecretData = (text: Text, n: number) =>
  text && text.length >= n ? `${text.slice(0, n)}***********${text.slice(text.length - n)}` : (text ?? '')

/** A number of views: 23456 is 2.3万. */
export const getCounts = (count: number | string) =>
  Number(count) > 9999 ? `${(Math.round(Number(count) / 1000) / 10).toFixed(1)}万` : String(count)

/** A share as a percentage: 0.256 is 25.6% */
export const toPercent = (share: number) => `${(share * 100).toFixed(1)}%`

/** A file's size, given as a number of bytes or its text: 1536 is 1.50KB */
export function conver(bytes: number | string | undefined) {
  const size = parseFloat(String(bytes))
  if (Number.isNaN(size)) return ''
  const power = [102.4, 104_857.6, 107_374_182.4].filter((end) => size >= end).length
  return (size / 1024 ** power).toFixed(2).replace('.00', '') + ['B', 'KB', 'MB', 'GB'][power]
}

/** A file name's extension with its dot, or an empty text */
export const getFileType = (name = '') => (name.includes('.') ? name.slice(name.lastIndexOf('.')) : '')
