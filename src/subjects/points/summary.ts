import { isNumberOrFloat } from '@/core/checks'
import type { MonthlyPointsSummary } from './records'

// How the party home shows a month's points.

const UNKNOWN = '待评'

/** 2016年03月 is 3月; any other text is none. */
export function dealApplyTime(text: string | undefined) {
  const parts = (text ?? '').replace('年', '-').replace('月', '').split('-')
  return parts.length === 2 ? `${parts[1]?.replace(/^0/, '')}月` : ''
}

export const filterScoreType = (type: number) => ['自评', '互评', '初评', '终评'][type] ?? UNKNOWN

export const dealScore = (score: number | string | undefined) =>
  isNumberOrFloat(score) ? Number(score).toFixed(2) : UNKNOWN

const added = (sign: string, score: number | undefined) =>
  score === undefined || score === null ? UNKNOWN : score > 0 ? `${sign}${score}` : '0'

export const scoreFigures = ({
  ApplyScore,
  TaskScore,
  PlusScore,
  MinusScore,
}: Partial<MonthlyPointsSummary>) => [
  { label: '基础分', score: ApplyScore || UNKNOWN },
  { label: '履职分', score: TaskScore || UNKNOWN },
  { label: '加分', score: added('+', PlusScore) },
  { label: '扣分', score: added('-', MinusScore) },
]
