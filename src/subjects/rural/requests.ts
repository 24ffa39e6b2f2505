import { useDetail } from '@/components/detail'
import type { FailedPage } from '@/components/failure'
import type { RowsPage } from '@/components/pagedList'
import { isRefusal, judgedByRows, rowsOf, succeeded } from '@/core/replies'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import type { Rows } from './endpoints'

/** For data that a page can do without, or asks for again soon. */
export const SHORT_TIMEOUT = 10_000

/** The cloud's own page size, when a request names none. */
const PAGE_SIZE = 10

/** The rural cloud knows the application by this token; it never gets a user's. */
export const ruralToken = () => settings().tokens.USER_CENTER_TOKEN

export function useRuralRequests() {
  const win = useWindow()

  const post = <Body>(address: Address<Body>, fields: Fields = {}, timeout?: number) =>
    win.request(address, { form: { token: ruralToken(), ...fields }, timeout })

  /** For adverts and types, whose failures aren't shown. Undefined after a failure or a refusal. */
  async function fetchRows<Row>(address: Address<Rows<Row>>, fields?: Fields, timeout?: number) {
    const answer = await post(address, fields, timeout)
    const body = answer.ok && judgedByRows(answer.body)
    return body && succeeded(body) ? rowsOf(body) : undefined
  }

  /**
   * One page of a list; `shown` converts each row. With `shortEnds` a short page is the last one, otherwise an
   * empty one.
   */
  async function fetchPage<Row, Shown>(
    address: Address<Rows<Row>>,
    fields: Fields,
    shown: (row: Row) => Shown,
    { shortEnds = false, timeout = undefined as number | undefined } = {},
  ): Promise<RowsPage<Shown> | FailedPage> {
    const answer = await post(address, fields, timeout)
    if (!answer.ok) return answer
    const body = judgedByRows(answer.body)
    if (isRefusal(body)) return { ok: false }
    const rows = rowsOf(body).map(shown)
    return { rows, ends: rows.length < (shortEnds ? PAGE_SIZE : 1) }
  }

  return { post, fetchRows, fetchPage }
}

/** One post: the cloud answers with a list of one. */
export function useRuralDetail<Row extends object>(
  address: Address<Rows<Row>>,
  fields: Fields = {},
  timeout?: number,
) {
  const { fetchPage } = useRuralRequests()
  return useDetail(async () => {
    const page = await fetchPage(address, fields, (row) => row, { timeout })
    return 'ok' in page ? page : { item: page.rows[0] }
  })
}
