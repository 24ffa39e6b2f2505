import type { Checks } from '@/components/action'
import { type Span, minuteOf } from '@/components/timeSpan'
import { lineCheck } from '@/core/checks'

export interface PlanFields extends Span {
  theme: string
  /** Hours, as typed. */
  period: string
  address: string
}

export const millisecondsOf = (text: string) => (text ? minuteOf(text).getTime() : 0)

/** The hours from start to end, with two decimals at most. Undefined until both are chosen. */
export function hoursOf({ start, end }: Span) {
  const minutes = (millisecondsOf(end) - millisecondsOf(start)) / 60_000
  return start && minutes > 0 ? String(Math.round((minutes * 100) / 60) / 100) : undefined
}

export const planChecks = ({ theme, start, end, period, address }: PlanFields): Checks => [
  lineCheck('培训主题', theme),
  [!start || !end, '开始时间或结束时间有误'],
  [!period, '培训学时不能为空'],
  lineCheck('培训地点', address),
  [address.length > 30, '培训地点字数过长,请重新输入!'],
]
