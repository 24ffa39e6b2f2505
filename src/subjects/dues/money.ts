// Money is counted in whole fen. Yuan exist only as what is typed, shown or sent.

import { isNumberOrFloat } from '@/core/checks'

type Amount = string | number | null | undefined

/** Undefined for what is no exact amount: with a sign, with a part of a fen, or too large for a number. */
export function fenOf(amount: Amount) {
  const [, whole, parts = ''] = /^(\d+)(?:\.(\d{0,2})0*)?$/.exec(String(amount ?? '').trim()) ?? []
  const fen = Number(whole + parts.padEnd(2, '0'))
  return Number.isSafeInteger(fen) ? fen : undefined
}

/** With two decimals. */
export const yuan = (fen: number | bigint) => String(fen).padStart(3, '0').replace(/..$/, '.$&')

/** The fen of each month; nothing when they can't all be the same. */
export const evenShare = (fen: number, months: number) =>
  months > 0 && fen % months === 0 ? fen / months : undefined

/**
 * For how many of the months owed a sum is enough; one when that can't be told. None when more is left over than by rounding
 * up: the dues may have changed since, and the sum be meant for other months.
 */
export function monthsIn(sum: Amount, monthly: Amount, owed: number) {
  const due = fenOf(monthly)
  if (!due || owed <= 1) return 1
  const fen = fenOf(sum) ?? 0
  const months = Math.max(1, Math.min(owed, Math.floor(fen / due)))
  return fen - months * due > due / 4 ? 0 : months
}

/** Monthly dues times months; empty when the dues aren't known. */
export function duesFor(monthly: Amount, months: number | undefined) {
  const fen = (fenOf(monthly) ?? NaN) * Number(months ?? 0)
  return Number.isSafeInteger(fen) && fen >= 0 ? yuan(fen) : ''
}

export const totalOf = (amounts: Amount[]) =>
  yuan(amounts.reduce<number>((sum, one) => sum + (fenOf(one) ?? 0), 0))

/** Large amounts in 万 and 亿, for lists. */
export function dealAmount(amount: Amount) {
  const value = isNumberOrFloat(amount) ? Number(amount) : 0
  if (value >= 1e8) return `${yuan(Math.round(value / 1e6))}亿`
  return value >= 1e4 ? `${yuan(Math.round(value / 100))}万` : String(amount ?? '')
}
