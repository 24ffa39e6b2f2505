import { onBeforeMount, reactive } from 'vue'
import { LOADING, NO_DATAS, REFUSED, failureText } from '@/core/messages'
import { type Coded, type RowsReply, isRefusal, rowsOf } from '@/core/replies'
import type { Answer, Reply } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { tellingDenial } from './denial'
import { useRecovery } from './recovery'

/** What has changed, for lists that don't care about everything. */
type Change = Record<string, string | number | boolean | undefined>

declare module '@/runtime/events' {
  interface Events {
    /** Something a list or page shows has changed: it loads anew. */
    refreshData: Change | void
  }
}

/** What a page's `load` made of a reply. */
export interface RowsPage<Row> {
  rows: Row[]
  /** Whether the list ends here. Unless given, it ends at the first further page without rows. */
  ends?: boolean
  /** Whether more rows are likely. Unless given they are behind ten rows, the usual page. */
  full?: boolean
  /** In place of the rows while there are none. */
  placeholder?: string
  toast?: string
}

/** A request's failure can be handed on as it is. */
export interface FailedPage {
  ok: false
  placeholder?: string
  toast?: string
  /** Of the answer behind it: after a 401 or 403 the page says who may see it. */
  status?: number
}

export type Load<Row> = (index: number) => Promise<RowsPage<Row> | FailedPage>

export interface ListOptions {
  /** Everything comes at once: there is no pull-up. */
  single?: boolean
  /** A first page without rows leaves those shown before. Otherwise it empties the list. */
  keepsRows?: boolean
  /** The page makes the first load itself, with `refresh`. */
  waits?: boolean
  /** "refreshData" shows the list from its top, where what was just published stands. */
  fromTop?: boolean
  /** "refreshData" loads all pages that are shown, so that the user stays where they were. */
  keepsPages?: boolean
  /** Whether a "refreshData" with this payload is meant for the list; one without a payload comes as `{}`. */
  concerns?: (change: Change) => boolean
}

export interface PagedList<Row> {
  rows: Row[]
  placeholder: string
  ended: boolean
  /** The last page was full: the foot invites a pull. Behind a short one a pull still asks, but nothing suggests it. */
  invites: boolean
  loading: '' | 'first' | 'more'
  /** The last further page failed or was empty: the next is asked for at a pull, not by itself. */
  awaitsPull: boolean
  /** The load that failed last, until the next begins. */
  broken: '' | 'first' | 'more'
  readonly single: boolean
  /** Loads the first page; the rows stay until it is there. */
  refresh: () => Promise<void>
  /** The same, seen from the top. */
  renew: () => Promise<void>
  /** How often: whoever draws the list scrolls to its top at each. */
  renewals: number
  /** Loads all pages that are shown; the rows stay until the last is there. */
  reload: () => Promise<void>
  /** Loads the first page of something else (a search, another month): the rows go at once. */
  restart: () => Promise<void>
  more: () => Promise<void>
}

const USUAL_PAGE = 10

/** The same answer, unless the service refuses: that is a failure, which is told and leaves what is shown. */
export function unlessRefused<Body extends Coded>(answer: Answer<Body>): Reply<Body> | FailedPage {
  if (!answer.ok || !isRefusal(answer.body)) return answer
  const { StateCode, StateInfo } = answer.body
  return { ok: false, status: Number(StateCode), placeholder: NO_DATAS, toast: StateInfo || REFUSED }
}

/** The usual reading of a reply. A page shorter than `size` ends the list; without one, an empty page does. */
export function pageOf<Row>(answer: Answer<RowsReply<Row>>, size?: number): RowsPage<Row> | FailedPage {
  const taken = unlessRefused(answer)
  if (!taken.ok) return taken
  const rows = rowsOf(taken.body)
  return size ? { rows, ends: rows.length < size } : { rows }
}

/** A reply that `load` can't make sense of counts as a failure: no page says "loading" for good. */
export async function attempt<Page>(load: () => Promise<Page | FailedPage>): Promise<Page | FailedPage> {
  try {
    return await load()
  } catch (error) {
    reportError(error)
    return { ok: false }
  }
}

/** The list of a page. It loads when the page opens, and anew at the event "refreshData". */
export function usePagedList<Row extends object>(load: Load<Row>, options: ListOptions = {}) {
  const win = useWindow()
  const list = pagedList(tellingDenial(win, load), options, win)
  const { fromTop, keepsPages, concerns = () => true } = options
  const renew = fromTop ? list.restart : keepsPages ? list.reload : list.refresh
  win.on('refreshData', (change) => concerns(change ?? {}) && renew())
  useRecovery(
    () => list.broken && list.placeholder,
    () => (list.broken === 'more' ? list.more() : list.reload()),
  )
  // Not before the page's own set-up is through: the load may use what stands below this call.
  if (!options.waits) onBeforeMount(list.refresh)
  return list
}

export function pagedList<Row extends object>(
  load: Load<Row>,
  { single = false, keepsRows = false }: ListOptions,
  win: Pick<PageWindow, 'toast'>,
) {
  let index = 0
  let newest = 0

  const own: PagedList<Row> = {
    rows: [],
    placeholder: LOADING,
    ended: false,
    invites: false,
    loading: '',
    awaitsPull: false,
    broken: '',
    single,
    refresh: () => show(1),
    renew() {
      list.renewals++
      return list.refresh()
    },
    renewals: 0,
    reload: () => show(1, list.rows.length ? index : 1),
    restart() {
      Object.assign(list, { rows: [], placeholder: LOADING })
      return show(1)
    },
    async more() {
      if (single || list.ended || list.loading || !list.rows.length) return
      await show(index + 1)
    },
  }
  const list = reactive(own) as PagedList<Row>

  async function show(first: number, last = first) {
    const mine = ++newest
    const kind = first === 1 ? 'first' : 'more'
    if (list.broken && !list.rows.length) list.placeholder = LOADING
    Object.assign(list, { loading: kind, broken: '' })
    const pages: RowsPage<Row>[] = []
    for (let wanted = first; wanted <= last; wanted++) {
      const page = await attempt(() => load(wanted))
      // A newer load has taken over.
      if (mine !== newest) return
      if ('ok' in page) return fail(page, kind)
      pages.push(page)
      if (page.ends || !page.rows.length) break
    }
    list.loading = ''
    pages.forEach((page, place) => take(page, first + place))
  }

  function fail({ placeholder, toast }: FailedPage, kind: 'first' | 'more') {
    Object.assign(list, { loading: '', broken: kind, awaitsPull: kind === 'more', ended: false })
    list.placeholder = placeholder || failureText()
    // Rows that stay would pass for current; of a further page the list's foot tells.
    const told = toast || (kind === 'first' && list.rows.length > 0 && list.placeholder)
    tell(told)
  }

  /** What already stands in place of the rows isn't said twice. */
  function tell(text?: string | false) {
    if (text && (list.rows.length || !list.placeholder.includes(text))) win.toast(text)
  }

  function take({ rows, ends, full, placeholder = NO_DATAS, toast }: RowsPage<Row>, wanted: number) {
    Object.assign(list, { placeholder, awaitsPull: wanted > 1 && !rows.length, ended: false })
    if (wanted === 1 && !rows.length && keepsRows && list.rows.length) return tell(toast)
    index = wanted
    if (wanted === 1) list.rows = rows
    else list.rows.push(...rows)
    list.ended = ends ?? (wanted > 1 && !rows.length)
    list.invites = full ?? rows.length >= USUAL_PAGE
    tell(toast)
  }

  return list
}
