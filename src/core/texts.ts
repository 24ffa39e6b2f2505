type Text = string | null | undefined

export const trim = (text: Text) => text?.trim() ?? ''

/** A typed phone number may come in groups. */
export const withoutBlanks = (text: string) => text.replace(/\s/g, '')

/** Never leaves half an emoji. */
export const cutTo = (text: string, limit: number) => text.slice(0, limit).replace(/[\uD800-\uDBFF]$/, '')

/** A text of more than `limit` characters ends with "..." there. */
export const abridged = (text: string, limit: number) =>
  text.length > limit ? `${cutTo(text, limit)}...` : text

/** What stands before the first mention of a part, the part as it is `shown`, and the rest. */
export function around(text: string, part: string, shown = part) {
  const start = part ? text.indexOf(part) : -1
  return start < 0 ? [text, '', ''] : [text.slice(0, start), shown, text.slice(start + part.length)]
}

/** Characters outside the basic plane, emoji above all. Half a pair isn't one. */
const ASTRAL = /[\u{10000}-\u{10FFFF}]/gu

/** Emoji as numeric character references: the services can't store them otherwise. */
export const utf16toEntities = (text: string) => text.replace(ASTRAL, (emoji) => `&#${emoji.codePointAt(0)};`)

/** The way back, for texts that are shown as text. */
export const entitiesToUtf16 = (text: Text) =>
  String(text ?? '').replace(/&#(\d{1,7});/g, (reference, code: string) =>
    Number(code) <= 0x10ffff ? String.fromCodePoint(Number(code)) : reference,
  )

export const emptyEmoji = (text: string) => text.replace(ASTRAL, '')

/** "<" with what may make it a tag: a name, then the tag's end or an attribute with a value. */
const OPENING = /<(?!!--)(?:\/?([a-z][a-z\d:]*)(?=\s*\/?>|(\s+[\w:-]+\s*=)))?/gi

const isElement = (name: string) =>
  name.includes(':') || !(document.createElement(name) instanceof HTMLUnknownElement)

/** Titles are typed as text and come back as markup: a "<" that begins no tag stays to be read, as in "<Excel入门>". */
export const keepSigns = (markup: string) =>
  markup.replace(OPENING, (found, name?: string, attribute?: string) =>
    name && (attribute || isElement(name)) ? found : `&lt;${found.slice(1)}`,
  )

/** Texts that were typed plain and are shown as markup keep their lines; markup has its own. */
export function withLineBreaks(text: Text) {
  const markup = keepSigns(String(text ?? ''))
  return markup.includes('<') ? markup : markup.replaceAll('\n', '<br>')
}

/** What a title reads like where no markup can be shown: in a header, a message, a file name. */
export const plainText = (markup: Text) =>
  new DOMParser().parseFromString(keepSigns(String(markup ?? '')), 'text/html').body.textContent.trim()

const ESCAPES: Record<string, string> = { '<': '&lt;', '>': '&gt;', '&': '&amp;', '"': '&quot;' }

export const html2Escape = (text: string) => text.replace(/[<>&"]/g, (character) => ESCAPES[character] ?? '')

/** A phone number in groups of 3, 4 and 4 digits */
export function manageLoginPhoneNumber(phone: string) {
  const digits = phone.replace(/[\s-]/g, '')
  return [digits.slice(0, 3), digits.slice(3, 7), digits.slice(7)].filter(Boolean).join(' ')
}

/** A phone number with its middle hidden; a text that is none stays as it is. */
export const getShowPhone = (phone: Text) => (phone ?? '').replace(/^(.{3})\d+(.{4})$/, '$1******$2')

/** A card number with only its first and last `n` characters readable; a shorter text stays as it is. */
export const dealSecretData = (text: Text, n: number) =>
  text && text.length >= n ? `${text.slice(0, n)}***********${text.slice(text.length - n)}` : (text ?? '')

/** A count of views: 12345 is 1.2万 */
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
