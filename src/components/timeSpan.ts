/** Start and end as "yyyy-MM-dd HH:mm" in local time; empty while not chosen. */
export interface Span {
  start: string
  end: string
}

/** Why a picked time isn't taken; empty when it is. `span` holds it beside the other time. */
export type SpanRule = (picked: keyof Span, span: Span, now: number) => string

export const minuteOf = (text: string) => new Date(text.replace(' ', 'T'))

const END_PASSED = '结束时间不能小于当前时间！'

/** The start lies before the end, and nothing more. */
export const inOrder: SpanRule = (picked, { start, end }) => {
  if (!start || !end || start < end) return ''
  return picked === 'start' ? '开始时间必须小于结束时间！' : '结束时间必须大于开始时间！'
}

/** The usual rule: in order, and not over yet. */
export const notOver: SpanRule = (picked, span, now) =>
  picked === 'end' && minuteOf(span.end).getTime() < now ? END_PASSED : inOrder(picked, span, now)
