import type { PageWindow } from '@/runtime/window'
import type { DetailExtras } from './detail'
import type { BranchNewsItem } from './records'

/** The openness list's window. */
export const OPENNESS_LIST = 'dwgk_list_content'
export const MINUTES_LIST = 'party/shyk_list_content'

export const openNewsDetail = (win: PageWindow, item: DetailExtras) => win.open('party/news_content', item)

/** Opens an item from a row that shows its number of readings, and counts this one there at once. */
export function readNewsItem(win: PageWindow, row: BranchNewsItem, extras: Partial<DetailExtras>) {
  row.NewsClicks = Number(row.NewsClicks ?? 0) + 1
  openNewsDetail(win, { Guid: row.Guid, ContentUrl: row.ContentUrl, ...extras })
}

/** Opens a sample of any kind. */
export const openSample = (win: PageWindow, item: DetailExtras) => win.open('party/moban_news_content', item)
