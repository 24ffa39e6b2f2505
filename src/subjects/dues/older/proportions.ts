import { yuan } from '../money'

/** In thousandths. */
export const PROPORTIONS = [0, 5, 10, 15, 20]
export const proportionLabel = (rate: number) => `${(rate / 10).toFixed(1)}%`

const LOW_INCOME = '学生党员、下岗失业的党员、依靠抚恤或救济生活的党员、领取当地最低生活保障金的党员'
const RETIRED = '离退休干部、职工中的党员'

/** Monthly dues in fen, both ends included; the first row that fits applies. */
const RULES: [from: number, to: number, rate: number, remark: string][] = [
  [0, 0, 0, '免缴党费'],
  [20, 100, 0, LOW_INCOME],
  [101, 1500, 5, '党费'],
  [3001, 5000, 10, '党费'],
  [7501, 15_000, 15, '党费'],
  [20_000, Infinity, 20, '党费'],
  [1, 2500, 5, RETIRED],
  [5001, Infinity, 10, RETIRED],
]

/** The wage that belongs to monthly dues; undefined for dues that fit no row. */
export function proportionFor(fen: number) {
  const rule = RULES.find(([from, to]) => from <= fen && fen <= to)
  if (!rule) return undefined
  const [, , rate, remark] = rule
  return { rate, wage: yuan(rate && Math.round((fen * 1000) / rate)), remark }
}

export const duesOfWage = (fen: number, rate: number) => yuan(Math.round((fen * rate) / 1000))
