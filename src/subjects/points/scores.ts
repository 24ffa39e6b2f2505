import { isNumberOrFloat } from '@/core/checks'
import { withPoint } from '@/core/texts'
import { SCORE_TYPE_MINUS } from './constants'

/** Shown for a score that is still to come, and for one that isn't needed. */
export const UNSCORED = '待评'
export const NOT_DUE = '--'

export const isScore = (score: unknown) => isNumberOrFloat(String(score))

export const scoreText = (score: unknown, otherwise = UNSCORED) =>
  isScore(score) ? Number(score).toFixed(2) : otherwise

/** Deductions are held as positive numbers and shown with their sign. */
export const pointsText = (points: number | string, category: number) =>
  `${category === SCORE_TYPE_MINUS && Number(points) > 0 ? '-' : ''}${points}分`

/** Adds scores without the rounding errors of binary fractions. */
export const sum = (scores: number[]) =>
  Number(scores.reduce((total, score) => total + Number(score), 0).toFixed(4))

/** The options of a picker, in steps from one score to another. */
export function scoreOptions(from: number, to: number, step: number, category: number) {
  return Array.from({ length: Math.floor((to - from) / step) + 1 }, (_, steps) => {
    const value = sum([from, steps * step])
    return { value, text: pointsText(value, category) }
  })
}

const GRADES = [
  { from: 80, word: '好', colour: 'green' },
  { from: 70, word: '一般', colour: 'blue' },
  { from: 60, word: '差', colour: 'orange' },
  { from: 0, word: '不合格', colour: 'red' },
]

export const gradeOf = (FinalScore: number) =>
  GRADES.find(({ from }) => isScore(FinalScore) && FinalScore >= from) ?? { word: NOT_DUE, colour: 'grey' }

/** Keeps one decimal point and one decimal of a typed score: the decimal that was typed last. */
export const typedScore = (text: string) =>
  withPoint(text).replace(/^(\d*)(?:(\.)\d*?(\d?)(?!\d))?.*$/, '$1$2$3')
