import { PREPAID } from '../constants'
import { addMonth } from '../months'

export interface Period {
  first: string
  last: string
}

/** Prepaid months follow the present one, supplementary ones lie before it. All months are yyyy年MM月. */
export const nearestMonth = (kind: number, present: string) => addMonth(present, kind === PREPAID ? 1 : -1)

/** Why one end of the period can't be moved to `month`; undefined when it can. */
export function periodFault(
  kind: number,
  { first, last }: Period,
  end: keyof Period,
  month: string,
  present: string,
) {
  const nearest = nearestMonth(kind, present)
  const prepaid: Record<keyof Period, [boolean, string][]> = {
    first: [
      [month < nearest, '预缴开始年月必须大于当前年月'],
      [month > last, '预缴开始年月必须小于或等于结束年月'],
    ],
    last: [
      [month < first, '预缴结束年月必须大于或等于开始年月'],
      [month > addMonth(nearest, 5), '最多只能预缴六个月的党费'],
    ],
  }
  const supplementary: typeof prepaid = {
    first: [[month > last, '补缴开始年月必须小于等于结束年月']],
    last: [
      [month > nearest, '补缴结束年月必须小于当前年月'],
      [month < first, '补缴结束年月必须大于或等于开始年月'],
    ],
  }
  return (kind === PREPAID ? prepaid : supplementary)[end].find(([holds]) => holds)?.[1]
}
