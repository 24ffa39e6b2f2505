import { CATEGORIES, SCORE_TYPE_PLUS } from './constants'
import type { MonthlyPointsSummary } from './records'
import { UNSCORED, isScore, scoreText } from './scores'

// How the party home and the points panel show a month's points.

/** "2016年03月" becomes "3月", any other text an empty one. */
export function dealApplyTime(text: string | undefined) {
  const parts = (text ?? '').replace('年', '-').replace('月', '').split('-')
  return parts.length === 2 ? `${parts[1]?.replace(/^0/, '')}月` : ''
}

export const filterScoreType = (type: number) => ['自评', '互评', '初评', '终评'][type] ?? UNSCORED

export const dealScore = (score: number | string | undefined) => scoreText(score)

/** A new month begins with -1. */
const given = (score: number | undefined) => (Number(score) > 0 ? score! : UNSCORED)

const added = (sign: string, score: number | undefined) =>
  score === undefined ? UNSCORED : score > 0 ? `${sign}${score}` : '0'

export const scoreFigures = ({
  ApplyScore,
  TaskScore,
  PlusScore,
  MinusScore,
}: Partial<MonthlyPointsSummary>) => [
  { label: '基础分', score: given(ApplyScore) },
  { label: '履职分', score: given(TaskScore) },
  { label: '加分', score: added('+', PlusScore) },
  { label: '扣分', score: added('-', MinusScore) },
]

/** Further decimals are dropped, not rounded. */
const cut = (score: unknown) =>
  isScore(score) ? `${/^\d+(\.\d{1,2})?/.exec(String(score))![0]}分` : UNSCORED

/** The panel's figures carry their unit, and there 0 is a score. */
export const panelFigures = (summary: Partial<MonthlyPointsSummary>) =>
  scoreFigures(summary).map(({ label, score }, category) => ({
    label,
    score:
      category < SCORE_TYPE_PLUS
        ? cut(summary[CATEGORIES[category]!.field])
        : score === UNSCORED
          ? score
          : `${score}分`,
  }))
