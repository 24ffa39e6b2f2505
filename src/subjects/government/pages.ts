import type { FailedPage, RowsPage } from '@/components/pagedList'
import { NO_DATAS, failureText } from '@/core/messages'
import { listed, succeeded } from '@/core/replies'
import { listSort } from '@/core/sorting'
import type { Answer } from '@/runtime/request'
import type { ListReply } from './endpoints'

// Pages of a list, from the replies of the service for staff and the one for the public.

/** A short page ends the list. After a refusal the page is empty, but the user can pull for more. */
export function governmentPage<Row>(
  answer: Answer<ListReply<Row>>,
  size: number,
): RowsPage<Row> | FailedPage {
  if (!answer.ok) return answer
  if (!succeeded(answer.body)) return { rows: [], ends: false }
  const rows = listed(answer.body.EntityListT ?? answer.body.DataList)
  return { rows, ends: rows.length < size }
}

const PAGE_SIZE = 10
const HALF = PAGE_SIZE / 2

type Source<Row> = (size: number) => Promise<Answer<ListReply<Row>>>

/** Half a page of the staff's own rows and half of the recommended ones, newest first. Either service may be down. */
export async function mergedPage<Row extends { PostTime: number }>(
  own: Source<Row> | false,
  recommended: Source<Row>,
): Promise<RowsPage<Row> | FailedPage> {
  const first = own && (await own(HALF))
  if (!first || !first.ok) return governmentPage(await recommended(PAGE_SIZE), PAGE_SIZE)

  const ownRows = listed(first.body.EntityListT)
  const second = await recommended(HALF)
  if (!second.ok && !ownRows.length) return { ok: false, placeholder: NO_DATAS, toast: failureText() }
  if (!second.ok || !succeeded(second.body))
    return { rows: ownRows, ends: false, full: ownRows.length >= HALF }

  const rows = [...ownRows, ...listed(second.body.DataList)].sort(listSort('PostTime', true))
  return { rows, ends: rows.length < HALF, full: rows.length >= HALF }
}
