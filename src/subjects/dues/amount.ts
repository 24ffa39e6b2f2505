const HIGHEST = 8000

/** The amount after a key of the keypad. A second point, a third decimal and more than the highest amount don't go in. */
export function withKey(amount: string, key: string) {
  const next = amount + (key === '.' && !amount ? '0.' : key)
  if (Number(next) > HIGHEST) return String(HIGHEST)
  const isDropped = /\..*\./.test(next) || /\.\d{3}/.test(next)
  return isDropped ? amount : next
}

/** What stays in the field when the keypad goes: 7.50 is 7.5, and no amount is none. */
export function settledAmount(amount: string, keepsZero = false) {
  const value = parseFloat(amount)
  return value > 0 || (keepsZero && value === 0) ? String(value) : ''
}
