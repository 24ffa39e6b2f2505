import type { FailedPage } from '@/components/failure'
import type { RowsPage } from '@/components/pagedList'
import { NO_DATAS } from '@/core/messages'
import { NO_MORE, type StateReply, rowsOf, succeeded } from '@/core/replies'
import type { Answer } from '@/runtime/request'

interface Wording {
  /** Added to the service's own text, which is shown in place of the rows. */
  hint?: string
  /** Shown in place of the rows when the service has none. */
  empty?: string
  /** No toast for a refusal. */
  quiet?: boolean
}

/** What the lists of cards and dues make of an answer: only "no more" ends one, any other refusal is a failure. */
export function listPage<Row>(
  answer: Answer<StateReply<unknown, Row>>,
  { hint, empty, quiet }: Wording = {},
): RowsPage<Row> | FailedPage {
  if (!answer.ok) return answer
  const reply = answer.body
  if (succeeded(reply)) return { rows: rowsOf(reply), placeholder: empty }
  const placeholder = hint && (reply.StateInfo || NO_DATAS) + hint
  if (Number(reply.StateCode) === NO_MORE) return { rows: [], ends: true, placeholder: empty ?? placeholder }
  return { ok: false, placeholder, toast: quiet ? undefined : reply.StateInfo }
}

/** The bank's yyyyMMdd as yyyy-MM-dd; a shorter text stays as it is. */
export const formateJFDate = (date: string | undefined) =>
  String(date ?? '').replace(/^(.{4})(.{2})(.{2}).*/, '$1-$2-$3')
