import { getFileType } from './texts'

const EMPTY: unknown[] = [null, undefined, '', 0, false]

/** Whether something counts as not filled in. 0, false and [] do, too; a text of spaces doesn't. */
export const isEmpty = (value: unknown) =>
  EMPTY.includes(value) || (Array.isArray(value) && value.length === 0)

/** A mobile number: eleven digits that begin with 1. */
export const isPoneAvailable = (phone: string) => /^1\d{10}$/.test(phone)

/** The same for a number that was typed: with spaces around it, it is refused. */
export const isMorbileNumber = isPoneAvailable

/** Digits with at most one decimal point */
export const isNumberOrFloat = (text: string | number | null | undefined) =>
  /^\d+\.?\d*$/.test(String(text ?? ''))

export const isImg = (path: string) =>
  ['.PNG', '.GIF', '.JPG', '.JPEG'].includes(getFileType(path).toUpperCase())

/** Browsers download such files instead of showing them: the in-app browser would load for ever. */
export const isDocument = (address: string) => /\.(pdf|docx?|xlsx?|pptx?|wps|zip|rar)([?#]|$)/i.test(address)

export const isMP3 = (path: string) => getFileType(path).toUpperCase() === '.MP3'

/** What may stand between the digits of a copied number: blanks, hyphens, and the invisible marks that phones add. */
const GAP = '[\\s\\p{Cf}\\p{Pd}]*'
const GAPS = new RegExp(GAP, 'gu')
// Among other words a number counts whole or in its usual groups: a date before it is made of digits and gaps, too.
const PHONE = new RegExp(
  `(?:^|\\D|\\b(?:00)?86)(1\\d\\d${GAP}(?:\\d{4}${GAP}\\d{4}|\\d{3}${GAP}\\d{5}))(?!\\d)`,
  'u',
)
const FULL_IDENTITY = new RegExp(
  `(?:^|\\D)(\\d{3}${GAP}\\d{3}(?:${GAP}\\d{4}){2}${GAP}\\d{3}[\\dXx])(?![\\dXx])`,
  'u',
)

/** The number in a text, maybe in the wide figures of Chinese keyboards. Without a whole one, the text without gaps. */
function numberIn(text: string | number, whole: RegExp) {
  const plain = String(text).normalize('NFKC')
  return (whole.exec(plain)?.[1] ?? plain).replace(GAPS, '')
}

/**
 * A mobile number as it was typed or copied, maybe with its country's code and among other words. In some records it is
 * a number.
 */
export const asPhone = (typed: string | number) =>
  numberIn(typed, PHONE).replace(/^(\+|00)86(?=1)|^86(?=1\d{10}$)/, '')

/** The same for an identity number. */
export const asIdentity = (typed: string) => numberIn(typed, FULL_IDENTITY).replace(/x$/, 'X')

/** Whether a text looks like an identity number. `IdentityCodeValid` also checks that it can be one. */
export const isCardNo = (card: string) => /^(\d{15}|\d{17}[\dXx])$/.test(card)

const PROVINCES = new Set(
  (
    '11 12 13 14 15 21 22 23 31 32 33 34 35 36 37 41 42 43 44 45 46 ' +
    '50 51 52 53 54 61 62 63 64 65 71 81 82 91'
  ).split(' '),
)
const OLD_IDENTITY = /^[1-9]\d{7}(0\d|1[0-2])([0-2]\d|3[01])\d{3}$/
const IDENTITY = /^[1-9]\d{5}[1-9]\d{3}(0\d|1[0-2])([0-2]\d|3[01])\d{3}[\dX]$/
const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** A resident identity number of 15 characters, or of 18 with its check character (ISO 7064 MOD 11-2) */
export function IdentityCodeValid(code: string) {
  if (!PROVINCES.has(code.slice(0, 2))) return false
  if (OLD_IDENTITY.test(code)) return true
  if (!IDENTITY.test(code)) return false
  const sum = WEIGHTS.reduce((sum, weight, i) => sum + weight * Number(code[i]), 0)
  return code[17] === '10X98765432'[sum % 11]
}

/** A "<" with a ">" somewhere after it: services refuse such titles and places. */
export const hasMarkup = (text: string) => /<.*>/s.test(text)

/** Empty, or with what could be a tag in it. */
export const isUnfit = (text: string) => !text.trim() || hasMarkup(text)

/** For an action's `checks`: refuses a line that is empty or holds what could be a tag. */
export const lineCheck = (name: string, text: string): [stop: boolean, text: string] => [
  isUnfit(text),
  `${name}不能为空且不能含有特殊字符`,
]
