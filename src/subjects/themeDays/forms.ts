import { pickMonth } from '@/components/month'
import { inChina } from '@/runtime/chinaTime'
import { clearFocus } from '@/runtime/keyboard'
import type { PageWindow } from '@/runtime/window'

// What the forms of plan, notice and summary share.

export const PUBLISHING = '信息正在发布中...'

export const publishedText = (editing: boolean) => (editing ? '修改成功' : '发布成功')

/** A month of this year or the next, as yyyy-MM. */
export function pickPlanMonth(win: PageWindow, shown: string) {
  clearFocus()
  const { year } = inChina()
  return pickMonth(win, shown, { from: `${year}-01`, to: `${year + 1}-12` })
}
