const HIGHEST = 8000

/** The amount after a key was tapped. A second point and a third decimal are ignored, and `HIGHEST` is the limit. */
export function withKey(amount: string, key: string) {
  const next = amount + (key === '.' && !amount ? '0.' : key)
  if (Number(next) > HIGHEST) return String(HIGHEST)
  const isDropped = /\..*\./.test(next) || /\.\d{3}/.test(next)
  return isDropped ? amount : next
}

/** What the field shows once the keypad has closed: 7.50 becomes 7.5, and nothing stays empty. */
export function settledAmount(amount: string, keepsZero = false) {
  const value = parseFloat(amount)
  return value > 0 || (keepsZero && value === 0) ? String(value) : ''
}
