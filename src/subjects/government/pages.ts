import { type FailedPage, failureIn, hasFailed } from '@/components/failure'
import type { Load, RowsPage } from '@/components/pagedList'
import { NO_DATAS, failureText } from '@/core/messages'
import { listed } from '@/core/replies'
import { listSort } from '@/core/sorting'
import type { Answer } from '@/runtime/request'
import type { ListReply } from './endpoints'

// Pages of a list, from the replies of the service for staff and the one for the public.

const rowsIn = <Row>(answer: Answer<ListReply<Row>>) =>
  answer.ok ? listed(answer.body.EntityListT ?? answer.body.DataList) : []

/** A short page ends the list. */
export function governmentPage<Row>(
  answer: Answer<ListReply<Row>>,
  size: number,
): RowsPage<Row> | FailedPage {
  const rows = rowsIn(answer)
  return failureIn(answer) ?? { rows, ends: rows.length < size }
}

const PAGE_SIZE = 10
const HALF = PAGE_SIZE / 2

type Source<Row> = (index: number) => (size: number) => Promise<Answer<ListReply<Row>>>

/**
 * Half a page of the staff's own rows and half of the recommended ones, newest first. Either service may be down when
 * the list opens: further pages then ask the other alone, since halves that come and go would skip rows.
 */
export function mergedPages<Row extends { PostTime: number }>(
  own: Source<Row> | false,
  recommended: Source<Row>,
): Load<Row> {
  let sources: [source: Source<Row>, size: number][] = []

  async function firstPage(): Promise<RowsPage<Row> | FailedPage> {
    const first = own && (await own(1)(HALF))
    if (!first || !first.ok) {
      const page = governmentPage(await recommended(1)(PAGE_SIZE), PAGE_SIZE)
      if (!hasFailed(page)) sources = [[recommended, PAGE_SIZE]]
      return page
    }

    const ownRows = rowsIn(first)
    const second = await recommended(1)(HALF)
    if (!second.ok && !ownRows.length) return { ok: false, placeholder: NO_DATAS, toast: failureText() }
    const answering: typeof sources = []
    if (ownRows.length || !failureIn(first)) answering.push([own, HALF])
    if (!failureIn(second)) answering.push([recommended, HALF])
    // After a refusal of both the old rows stay, and with them their sources.
    if (answering.length) sources = answering
    if (failureIn(second)) return { rows: ownRows, ends: false, full: ownRows.length >= HALF }
    return merged([...ownRows, ...rowsIn(second)])
  }

  return async (index) => {
    if (index === 1) return firstPage()
    const answers = await Promise.all(sources.map(([source, size]) => source(index)(size)))
    return answers.map(failureIn).find(Boolean) ?? merged(answers.flatMap(rowsIn))
  }
}

const merged = <Row extends { PostTime: number }>(rows: Row[]): RowsPage<Row> => ({
  rows: rows.sort(listSort('PostTime', true)),
  ends: rows.length < HALF,
  full: rows.length >= HALF,
})
