import { withPoint } from '@/core/texts'
import { yuan } from './money'

/** Upper bounds of the monthly base in yuan, each with its rate in thousandths. */
type Brackets = [upTo: number, rate: number][]

const WORKING: Brackets = [
  [3000, 5],
  [5000, 10],
  [10_000, 15],
  [Infinity, 20],
]
const RETIRED: Brackets = [
  [5000, 5],
  [Infinity, 10],
]

/** Kinds without brackets pay a fixed amount. */
export const MEMBER_KINDS: Record<string, Brackets | undefined> = {
  '机关/事业单位工作人员': WORKING,
  企业人员: WORKING,
  '离退休干部、职工': RETIRED,
  农民: undefined,
  学生: undefined,
  下岗失业人员: undefined,
  领取当地最低生活保障金的党员: undefined,
  依靠抚恤或救济生活的党员: undefined,
}

/** A base may have twenty digits: more than a number holds exactly. */
function baseFen(base: string) {
  const [, whole, parts = ''] = /^(\d+)\.?(\d{0,2})$/.exec(withPoint(base).trim()) ?? []
  return whole ? BigInt(whole + parts.padEnd(2, '0')) : undefined
}

/** With two decimals; empty when it is no amount. */
export function tidyBase(base: string) {
  const fen = baseFen(base)
  return fen === undefined ? '' : yuan(fen)
}

/** The dues of a month in yuan, rounded to the fen; nothing without a base. */
export function monthlyDues(kind: string, base: string, annual: boolean) {
  const brackets = MEMBER_KINDS[kind]
  if (!brackets) return '0.2 ~ 1'
  const fen = baseFen(base)
  if (fen === undefined) return undefined
  const months = annual ? 12 : 1
  const [, rate] = brackets.find(([upTo]) => fen <= upTo * 100 * months)!
  const divisor = BigInt(1000 * months)
  return yuan((fen * BigInt(rate) + divisor / 2n) / divisor)
}
