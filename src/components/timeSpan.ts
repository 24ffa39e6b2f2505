import { strToDate } from '@/core/dates'

/** Two times, as "yyyy-MM-dd HH:mm"; empty while not chosen. */
export interface Span {
  start: string
  end: string
}

/** Why a picked time is refused; empty when it is fine. `span` holds it together with the other time. */
export type SpanRule = (picked: keyof Span, span: Span, now: number) => string

export const minuteOf = (text: string) => new Date(strToDate(text))

const END_PASSED = '结束时间不能小于当前时间！'

/** Only checks that the start lies before the end. */
export const inOrder: SpanRule = (picked, { start, end }) => {
  if (!start || !end || start < end) return ''
  return picked === 'start' ? '开始时间必须小于结束时间！' : '结束时间必须大于开始时间！'
}

/** The usual rule: the start lies before the end, and a picked end not in the past. */
export const notOver: SpanRule = (picked, span, now) =>
  picked === 'end' && minuteOf(span.end).getTime() < now ? END_PASSED : inOrder(picked, span, now)
