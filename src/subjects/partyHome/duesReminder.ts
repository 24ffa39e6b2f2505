import type { PartyMemberInfo } from '@/core/records'
import { daysInMonth, inChina } from '@/runtime/chinaTime'

type Dues = Pick<PartyMemberInfo, 'PaymentMonth' | 'WSJFAmount'>

/** What a member is told of unpaid dues; empty when there are none. */
export function owedText({ PaymentMonth, WSJFAmount = '' }: Dues) {
  const months = Number(PaymentMonth)
  if (months > 1) return `你已经${months}个月没缴纳党费`
  return months === 1 ? `你本月应预缴党费￥${WSJFAmount}` : ''
}

/** Reminds members without unpaid dues of next month's. Empty before the last three days of a month. */
export function monthEndText({ WSJFAmount }: Dues, today = new Date()) {
  const { year, month, day } = inChina(today)
  const DuringDay = daysInMonth(year, month) - day
  if (DuringDay >= 3) return ''
  return `下月需缴纳党费${Number(WSJFAmount) > 0 ? `￥${WSJFAmount}` : ''}`
}
