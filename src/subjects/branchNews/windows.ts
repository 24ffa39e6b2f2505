import { tellPartyHome } from '@/core/partyHome'
import type { PageWindow } from '@/runtime/window'
import type { DetailExtras } from './detail'
import type { BranchNewsItem } from './records'

/** The openness list's window. */
const OPENNESS_LIST = 'dwgk_list_content'
export const MINUTES_LIST = 'party/shyk_list_content'
export const NEWS_DETAIL = 'news_content'

export const openNewsDetail = (win: PageWindow, item: DetailExtras) => win.open('party/news_content', item)

/** The same from a row that shows how often it was read: this reading counts there at once. */
export function readNewsItem(win: PageWindow, row: BranchNewsItem, extras: Partial<DetailExtras>) {
  row.NewsClicks = Number(row.NewsClicks ?? 0) + 1
  openNewsDetail(win, { Guid: row.Guid, ContentUrl: row.ContentUrl, ...extras })
}

/** A sample, whatever it is a sample of. */
export const openSample = (win: PageWindow, item: DetailExtras) => win.open('party/moban_news_content', item)

/** What shows an item that was published, changed or deleted loads anew. */
export function tellChange(win: PageWindow) {
  win.fire(OPENNESS_LIST, 'refreshData')
  win.fire(MINUTES_LIST, 'refreshData')
  tellPartyHome(win)
}
