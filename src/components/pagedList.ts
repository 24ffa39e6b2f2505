import { onBeforeMount, reactive } from 'vue'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { type PageWindow, useWindow } from '@/runtime/window'

declare module '@/runtime/events' {
  interface Events {
    /** Something a list or page shows has changed: it loads anew. */
    refreshData: void
  }
}

/** What a page's `load` made of a reply. */
export interface RowsPage<Row> {
  rows: Row[]
  /** Whether the list ends here. Unless given, it ends at the first further page without rows. */
  ends?: boolean
  /** In place of the rows while there are none. */
  placeholder?: string
  toast?: string
}

/** A request's failure can be handed on as it is. */
export interface FailedPage {
  ok: false
  placeholder?: string
  toast?: string
}

export type Load<Row> = (index: number) => Promise<RowsPage<Row> | FailedPage>

export interface ListOptions {
  /** Everything comes at once: there is no pull-up. */
  single?: boolean
  /** A first page without rows leaves those shown before. Otherwise it empties the list. */
  keepsRows?: boolean
  /** Milliseconds between a pull-down and its request. */
  pause?: number
  /** The page makes the first load itself, with `refresh`. */
  waits?: boolean
  /** "refreshData" shows the list from its top, where what was just published stands. */
  fromTop?: boolean
}

export interface PagedList<Row> {
  rows: Row[]
  placeholder: string
  ended: boolean
  loading: '' | 'first' | 'more'
  /** The last further page failed or was empty: the next is asked for at a pull, not by itself. */
  failed: boolean
  readonly single: boolean
  /** Loads the first page; the rows stay until it is there. */
  refresh: () => Promise<void>
  /** `refresh` by a pull. */
  pull: () => Promise<void>
  /** Loads the first page of something else (a search, another month): the rows go at once. */
  restart: () => Promise<void>
  more: () => Promise<void>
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
  const list = pagedList(load, options, win)
  win.on('refreshData', options.fromTop ? list.restart : list.refresh)
  // Not before the page's own set-up is through: the load may use what stands below this call.
  if (!options.waits) onBeforeMount(list.refresh)
  return list
}

export function pagedList<Row extends object>(
  load: Load<Row>,
  { single = false, keepsRows = false, pause = 0 }: ListOptions,
  win: Pick<PageWindow, 'toast' | 'sleep'>,
) {
  let index = 0
  let newest = 0

  const own: PagedList<Row> = {
    rows: [],
    placeholder: LOADING,
    ended: false,
    loading: '',
    failed: false,
    single,
    refresh: () => show(1),
    async pull() {
      if (pause) await win.sleep(pause)
      await show(1)
    },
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

  async function show(wanted: number) {
    const mine = ++newest
    list.loading = wanted === 1 ? 'first' : 'more'
    const page = await attempt(() => load(wanted))
    // A newer load has taken over.
    if (mine !== newest) return
    list.loading = ''
    list.failed = wanted > 1 && ('ok' in page || !page.rows.length)
    if (wanted === 1) list.ended = false
    if ('ok' in page) list.placeholder = page.placeholder ?? failureText()
    else take(page, wanted)
    if (page.toast) win.toast(page.toast)
  }

  function take({ rows, ends, placeholder = NO_DATAS }: RowsPage<Row>, wanted: number) {
    list.placeholder = placeholder
    if (wanted === 1 && !rows.length && keepsRows && list.rows.length) return
    index = wanted
    if (wanted === 1) list.rows = rows
    else list.rows.push(...rows)
    list.ended = ends ?? (wanted > 1 && !rows.length)
  }

  return list
}
