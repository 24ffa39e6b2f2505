import { type DataReply, rowsOf } from '@/core/replies'
import type { Answer } from '@/runtime/request'

export const PAGE_SIZE = 10

/** A short page ends each list of the training service. */
export function pageOf<Row>(answer: Answer<DataReply<Row[]>>) {
  if (!answer.ok) return answer
  const rows = rowsOf(answer.body)
  return { rows, ends: rows.length < PAGE_SIZE }
}
