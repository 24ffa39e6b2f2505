import { isNumberOrFloat } from '@/core/checks'
import { SCORE_TYPE_MINUS } from './constants'

/** In place of a score that is still to come, and of one that isn't due. */
export const UNSCORED = '待评'
export const NOT_DUE = '--'

export const isScore = (score: unknown) => isNumberOrFloat(String(score))

export const scoreText = (score: unknown, otherwise = UNSCORED) =>
  isScore(score) ? Number(score).toFixed(2) : otherwise

/** Deductions are held as positive numbers and shown with their sign. */
export const pointsText = (points: number | string, category: number) =>
  `${category === SCORE_TYPE_MINUS && Number(points) > 0 ? '-' : ''}${points}分`

/** Without the dust of binary fractions. */
export const sum = (scores: number[]) =>
  Number(scores.reduce((total, score) => total + Number(score), 0).toFixed(4))

/** What a picker offers: from one score towards another, as far as the steps reach. */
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

/** A score as it is typed: of the digits after the point the last one counts. */
export const typedScore = (text: string) => text.replace(/^(\d*)(?:(\.)\d*?(\d?)(?!\d))?.*$/, '$1$2$3')
