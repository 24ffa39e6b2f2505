import { chinaDate, daysInMonth, inChina } from '@/runtime/chinaTime'

/** Milliseconds since 1970. Services send them as a number or as text. */
export type Time = number | string | null | undefined

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

const two = (field: number) => String(field).padStart(2, '0')
const read = (time: Time) => parseInt(String(time), 10)

type Shown = ReturnType<typeof inChina>
const day = (date: Shown) => `${date.year}-${monthDay(date)}`
const monthDay = (date: Shown) => `${two(date.month)}-${two(date.day)}`
const clock = (date: Shown) => `${two(date.hour)}:${two(date.minute)}`

/** A formatter of service times; a value that holds no time gives an empty text. */
const formatter = (format: (date: Shown) => string) => (time: Time) => {
  const date = inChina(read(time))
  return isNaN(date.year) ? '' : format(date)
}

/** yyyy-MM-dd HH:mm:ss */
export const getDate = formatter((date) => `${day(date)} ${clock(date)}:${two(date.second)}`)

/** yyyy-MM-dd HH:mm:ss */
export const formatDateTime = (date: Date) => getDate(date.getTime())

/** yyyy-MM-dd HH:mm */
export const getYMDHMDate = formatter((date) => `${day(date)} ${clock(date)}`)

/** MM-dd HH:mm */
export const getmyDate = formatter((date) => `${monthDay(date)} ${clock(date)}`)

/** MM-dd HH:mm, the time in a theme day's row */
export const getMDHMDate = getmyDate

/** MM-dd */
export const getMonthDay = formatter(monthDay)

const getFullDay = formatter(day)

/** yyyy-MM-dd; 0 stands for "no date" and gives an empty text. */
export const getYMD = (time: Time) => (read(time) === 0 ? '' : getFullDay(time))

/** The present time as yyyy-MM-dd HH:mm */
export const CurentTime = () => getYMDHMDate(Date.now())

/** The span of a meeting, a vote or an activity, with no more of the dates than needed to tell them apart. */
export function getTimes(startTime: Time, endTime: Time) {
  const start = inChina(read(startTime))
  const end = inChina(read(endTime))
  if (isNaN(start.year) || isNaN(end.year)) return ''

  const shortDay = (date: Shown) => `${date.month}月${date.day}日`
  const slashed = (date: Shown) => `${date.year}/${date.month}/${date.day} ${clock(date)}`

  if (start.year !== end.year) return `${slashed(start)}~${slashed(end)}`
  if (day(start) === day(end)) {
    return `${shortDay(start)} ${WEEKDAYS[start.weekday]} ${clock(start)}~${clock(end)}`
  }
  return `${shortDay(start)} ${clock(start)}~${shortDay(end)} ${clock(end)}`
}

/** 周日 to 周六 */
export const getWeek = (time: number) => WEEKDAYS[inChina(time).weekday] ?? ''

/** The last day of a month, without leading zeros: 2018-2-28 */
export const getFirstAndLastMonthDay = (year: number, month: number) =>
  `${year}-${month}-${daysInMonth(year, month)}`

/** How long ago, for lists; a missing or future time counts as just now. */
export function formatDate(time: Time) {
  const ms = read(time)
  const age = Date.now() - ms
  if (!ms || age < 0) return '刚刚'
  if (age < MINUTE) return '1分钟前'
  if (age < HOUR) return `${Math.floor(age / MINUTE)}分钟前`
  if (age < DAY) return `${Math.floor(age / HOUR)}小时前`
  return getFullDay(ms)
}

/** Reads a text such as 2026-12-26 10:00 or 2026年12月26日 into milliseconds; NaN when it holds no date. */
export function strToDate(text: string) {
  const [year = NaN, month, day, hour, minute, second] = (text.match(/\d+/g) ?? []).map(Number)
  return chinaDate(year, month, day, hour, minute, second).getTime()
}
