/** A sound's length as "mm:ss"; "00:00" until it is known. An hour is "60:00". */
export function audioTime(seconds: number) {
  if (!Number.isFinite(seconds)) return '00:00'
  const twoDigits = (part: number) => String(Math.floor(part)).padStart(2, '0')
  return `${twoDigits(seconds / 60)}:${twoDigits(seconds % 60)}`
}
