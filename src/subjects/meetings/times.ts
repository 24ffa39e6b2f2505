import { type Time, getYMDHMDate } from '@/core/dates'

function partsOf(time: Time) {
  const [year, month, day, clock] = getYMDHMDate(time).split(/[- ]/)
  return clock ? { year: `${year}年`, day: `${Number(month)}月${Number(day)}日`, clock } : undefined
}

/** A meeting's span; the end repeats only as much of the date as differs. */
export function timeFilter(startTime: Time, endTime: Time) {
  const [start, end] = [partsOf(startTime), partsOf(endTime)]
  if (!start || !end) return ''
  if (start.year !== end.year)
    return `${start.year}${start.day}${start.clock} - ${end.year}${end.day}${end.clock}`
  const from = `${start.year}${start.day}  ${start.clock}`
  return start.day === end.day ? `${from}-${end.clock}` : `${from} - ${end.day}  ${end.clock}`
}

/** yyyy.MM.dd HH:mm */
export const getNewDate = (time: Time) => getYMDHMDate(time).replaceAll('-', '.')
