import { createHash } from 'node:crypto'

export const digest = (text: string) => createHash('md5').update(text).digest('hex')

/** The same GUID for the same text, so that records keep theirs when the server starts again. */
export const guid = (text: string) =>
  digest(text)
    .replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5')
    .toUpperCase()

/** A resident identity number with its check character; an odd order is male. */
export function identityNumber(birthday: string, order: number) {
  const digits = `360799${birthday.replaceAll('-', '')}${String(order).padStart(3, '0')}`
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]
  const sum = weights.reduce((total, weight, at) => total + weight * Number(digits[at]), 0)
  return digits + '10X98765432'.charAt(sum % 11)
}
