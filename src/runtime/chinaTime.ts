// Services write and read China's time, so the app does too, wherever the phone is. It is UTC+8 all year.

const AHEAD = 8 * 3_600_000

/** What China's calendars and clocks show at a time, the present unless given: months from 1, weekdays from Sunday, 0. */
export function inChina(time: Date | number = Date.now()) {
  const shifted = new Date(Number(time) + AHEAD)
  return {
    year: shifted.getUTCFullYear(),
    month: shifted.getUTCMonth() + 1,
    day: shifted.getUTCDate(),
    hour: shifted.getUTCHours(),
    minute: shifted.getUTCMinutes(),
    second: shifted.getUTCSeconds(),
    weekday: shifted.getUTCDay(),
  }
}

/** When China's calendars and clocks show this. Months count from 1, and the 13th is next year's first. */
export const chinaDate = (year: number, month = 1, day = 1, hour = 0, minute = 0, second = 0) =>
  new Date(Date.UTC(year, month - 1, day, hour, minute, second) - AHEAD)

export const daysInMonth = (year: number, month: number) => inChina(chinaDate(year, month + 1, 0)).day
