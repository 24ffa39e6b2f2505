// Times as the services write them, in China's time, which `../plugin.ts` sets.

/** "2026-12-26 09:05:00" */
export const timeText = (time: number) => new Date(time).toLocaleString('sv')

/** "2026-12-26 09:05" */
export const minuteText = (time: number) => timeText(time).slice(0, 16)

/** Months are counted from the year 0. */
export const monthAt = (time: number) => new Date(time).getFullYear() * 12 + new Date(time).getMonth()

export const timeIn = (text = '') => Date.parse(text.replace(' ', 'T'))
