import { onBeforeMount, reactive } from 'vue'
import { GONE, LOADING, NO_DATAS, failureText } from '@/core/messages'
import { type RowsReply, rowsOf } from '@/core/replies'
import type { Answer } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { tellingReason } from './denial'
import { type FailedPage, attempt, hasFailed, unlessRefused } from './failure'
import { useFreshness } from './freshness'
import { listPages } from './listPages'
import { useRecovery } from './recovery'

declare module '@/runtime/events' {
  interface Events {
    /** Something a list or page shows has changed: it loads anew. */
    refreshData: void
  }
}

/** What a page's `load` made of a reply. */
export interface RowsPage<Row> {
  rows: Row[]
  /** Whether this is the last page. Unless given, the list ends with the first empty page after page 1. */
  ends?: boolean
  /** Whether the user is invited to pull for more rows. Unless given, a page of at least ten rows does that. */
  full?: boolean
  /** In place of the rows while there are none. */
  placeholder?: string
  toast?: string
}

export type Load<Row> = (index: number) => Promise<RowsPage<Row> | FailedPage>

export interface ListOptions {
  /** The service sends all rows at once: there are no further pages. */
  single?: boolean
  /** Keeps the old rows when the first page has none. Otherwise the list is emptied. */
  keepsRows?: boolean
  /** The page makes the first load itself, with `refresh`. */
  waits?: boolean
  /** The user is choosing in it, so it doesn't load again by itself. */
  stays?: boolean
  /** Once it has rows, only a pull replaces them: its service may pick others each time. */
  pulledOnly?: boolean
  /** "refreshData" shows the list from its top, where what was just published stands. */
  fromTop?: boolean
}

export interface PagedList<Row> {
  rows: Row[]
  placeholder: string
  ended: boolean
  /** The last page was full, so the list's end says "上拉加载更多". A pull after a short page still asks for more. */
  invites: boolean
  loading: '' | 'first' | 'more'
  /** The last further page failed or was empty: the next is loaded after a pull only, not by scrolling. */
  awaitsPull: boolean
  /** Which load has failed; empty again when the next one begins. */
  broken: '' | 'first' | 'more'
  readonly single: boolean
  /** Loads the list from its top; the rows stay until the new ones are there. */
  refresh: () => Promise<void>
  /** The same, and scrolls the list to its top. */
  renew: () => Promise<void>
  /** Counts the calls of `renew`: the component that draws the list watches it to scroll. */
  renewals: number
  /** Loads what is in sight, wherever in the list that is; the rows stay until the new ones are there. */
  reload: () => Promise<void>
  /** The first and the last row in sight, told by the component that draws the list. */
  inSight?: () => [first: number, last: number]
  /** To be called when the user scrolls: the rows above those that were reloaded load when they come into sight. */
  scrolled: () => void
  /** A row as it is now, for a form that changes it. Nothing when that can't be learnt: the user has been told why. */
  current(isWanted: (row: Row) => boolean): Promise<Row | undefined>
  /** Takes rows out, and sees to it that the next page skips none. */
  takeOut(isGone: (row: Row) => boolean): Promise<void>
  /** Empties the list; an answer that is still to come no longer counts. */
  clear: (placeholder: string) => void
  /** Whether the list shows the answer to something, or waits for it. */
  asked: boolean
  /** Loads the first page of something else (a search, another month): the old rows are removed at once. */
  restart: () => Promise<void>
  more: () => Promise<void>
}

const USUAL_PAGE = 10

/** The usual reading of a reply. A page shorter than `size` ends the list; without one, an empty page does. */
export function pageOf<Row>(answer: Answer<RowsReply<Row>>, size?: number): RowsPage<Row> | FailedPage {
  const taken = unlessRefused(answer)
  if (!taken.ok) return taken
  const rows = rowsOf(taken.body)
  return size ? { rows, ends: rows.length < size } : { rows }
}

/** The list of a page. It loads when the page opens, at the event "refreshData", and in sight when something has changed. */
export function usePagedList<Row extends object>(load: Load<Row>, options: ListOptions = {}) {
  const win = useWindow()
  const telling = tellingReason(win, load)
  const rests = () => !!options.pulledOnly && list.rows.length > 0
  const list = pagedList<Row>((index) => (loads(), telling(index)), options, win)
  const loads = useFreshness(
    () => list.reload(),
    () => list.asked && !options.stays && !rests(),
    () => !!list.broken,
  )
  win.on('refreshData', options.fromTop ? list.restart : list.reload)
  useRecovery(
    () => list.broken && list.placeholder,
    () => (list.broken === 'more' ? list.more() : rests() || list.reload()),
  )
  // Once the page's whole `setup` has run: `load` may use constants that are declared after this call.
  if (!options.waits) onBeforeMount(list.refresh)
  return list
}

export function pagedList<Row extends object>(
  load: Load<Row>,
  { single = false, keepsRows = false }: ListOptions,
  win: Pick<PageWindow, 'toast' | 'remark' | 'wait' | 'doneWaiting'>,
) {
  const pages = listPages()
  let newest = 0
  /** The last reload began with this page. */
  let freshFrom = 1

  const own: PagedList<Row> = {
    rows: [],
    placeholder: LOADING,
    ended: false,
    invites: false,
    loading: '',
    awaitsPull: false,
    broken: '',
    single,
    refresh: () => show(1, awaited),
    renew() {
      list.renewals++
      return list.refresh()
    },
    renewals: 0,
    async reload() {
      const { inSight } = list
      if (!list.rows.length || !inSight) return show(1, pages.last)
      freshFrom = pages.of(inSight()[0])
      // Asked again after each page: the user may have scrolled on, and the rows behind the last page are dropped.
      await show(freshFrom, () => Math.min(pages.of(inSight()[1]) + 1, pages.last()), 'first')
      list.scrolled()
    },
    scrolled() {
      if (freshFrom === 1 || list.loading || list.broken || !list.inSight) return
      if (pages.of(list.inSight()[0]) < freshFrom) void list.reload()
    },
    async current(isWanted) {
      win.wait()
      // Another load may have taken over, and its answer is still to come.
      do await list.reload()
      while (list.loading)
      win.doneWaiting()
      if (list.broken) return undefined
      const row = list.rows.find(isWanted)
      if (!row) win.toast(GONE)
      return row
    },
    async takeOut(isGone) {
      const rows = list.rows.filter((row) => !isGone(row))
      if (rows.length === list.rows.length) return
      list.rows = rows
      if (!rows.length) return list.restart()
      // The answer that is under way may still hold what is gone.
      if (list.loading === 'first') return list.reload()
      if (single || list.ended) return
      pages.moveUp()
      await show(pages.next())
    },
    clear(text) {
      newest++
      empty(text)
      Object.assign(list, { loading: '', broken: '', asked: false })
    },
    asked: false,
    restart() {
      empty(LOADING)
      return show(1)
    },
    async more() {
      if (single || list.ended || list.loading || !list.rows.length) return
      await show(pages.next())
    },
  }
  const list = reactive(own) as PagedList<Row>

  /** The last page of a refresh: whoever has pulled the list down and scrolls on at once keeps what they look at. */
  function awaited() {
    const [top, bottom] = list.inSight?.() ?? [0, 0]
    return pages.of(top) > 1 ? pages.of(bottom) : 1
  }

  function empty(placeholder: string) {
    Object.assign(list, { rows: [], placeholder })
    pages.clear()
    freshFrom = 1
  }

  async function show(
    first: number,
    last = () => first,
    kind: 'first' | 'more' = first === 1 ? 'first' : 'more',
  ) {
    const thisLoad = ++newest
    if (first === 1) freshFrom = 1
    if (list.broken && !list.rows.length) list.placeholder = LOADING
    Object.assign(list, { loading: kind, broken: '', asked: true })
    const loaded: RowsPage<Row>[] = []
    for (let wanted = first; wanted <= last(); wanted++) {
      const page = await attempt(() => load(wanted))
      // A newer load has taken over.
      if (thisLoad !== newest) return
      if (hasFailed(page)) return fail(page, kind)
      loaded.push(page)
      if (page.ends ?? !page.rows.length) break
    }
    list.loading = ''
    loaded.forEach((page, place) => take(page, first + place))
  }

  function fail({ placeholder, toast }: FailedPage, kind: 'first' | 'more') {
    Object.assign(list, { loading: '', broken: kind, awaitsPull: kind === 'more', ended: false })
    list.placeholder = placeholder || failureText()
    // The user could take the old rows for current ones. The list's end tells of a further page's failure.
    const told = toast || (kind === 'first' && list.rows.length > 0 && list.placeholder)
    tell(told)
  }

  /** No toast for a text that already stands in place of the rows. */
  function tell(text?: string | false) {
    if (text && (list.rows.length || !list.placeholder.includes(text))) win.remark(text)
  }

  function take({ rows, ends, full, placeholder = NO_DATAS, toast }: RowsPage<Row>, wanted: number) {
    Object.assign(list, { placeholder, awaitsPull: wanted > 1 && !rows.length, ended: false })
    if (wanted === 1 && !rows.length && keepsRows && list.rows.length) return tell(toast)
    const start = pages.add(wanted, list.rows.length)
    if (wanted === 1) list.rows = rows
    else list.rows.splice(start, Infinity, ...rows)
    list.ended = ends ?? (wanted > 1 && !rows.length)
    list.invites = full ?? rows.length >= USUAL_PAGE
    tell(toast)
  }

  return list
}
