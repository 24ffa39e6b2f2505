import { cache } from '@/runtime/stores'
import type { NewsItem, Readable, RecommendFeedItem, SiteNewsItem } from './records'

// Which items the user has opened. The keys begin like those of all caches, so that "清除缓存" removes them.

const HOME_CACHE_KEY = 'ajax_cache_'
const SJB_CACHE_KEY = 'ajax_cache_sjb_'
const MORU_CACHE_KEY = 'ajax_cache_moru'
const XFZX_CACHE_KEY = 'ajax_cache_xfzx_'
const KIVO_CACHE_KEY = 'ajax_cache_moru_kivo'

/** Where a list keeps the mark of an item. */
export type Mark<Item> = (item: Item) => string

export const feedMark: Mark<RecommendFeedItem> = ({ DataType, ClassId, Id }) =>
  `${HOME_CACHE_KEY}${DataType}${ClassId}${Id}`

/** Shared by all lists of the platform's news site but the phone newspaper's. */
export const newsMark: Mark<NewsItem> = ({ ClassId, Id }) => `${MORU_CACHE_KEY}${ClassId}${Id}`

export const newspaperMark: Mark<NewsItem> = ({ Id }) => `${SJB_CACHE_KEY}${Id}`

export const vanguardMark: Mark<NewsItem> = ({ Id }) => `${XFZX_CACHE_KEY}${Id}`

export const siteNewsMark: Mark<SiteNewsItem> = ({ ClassId, Guid }) => `${MORU_CACHE_KEY}${ClassId}${Guid}`

export const jobNoticeMark: Mark<SiteNewsItem> = ({ ClassId, Guid }) => `${KIVO_CACHE_KEY}${ClassId}${Guid}`

/** Rows as they arrive, with what the user has read already. */
export const withReadMarks = <Item extends Readable>(rows: Item[], mark: Mark<Item>) =>
  rows.map((row): Item => ({ ...row, ReadHits: (cache.get(mark(row)) ?? '') === '' ? 0 : 1 }))

/** A tapped item counts as read at once, in its list and in every other with the same mark. */
export function markRead<Item extends Readable>(item: Item, mark: Mark<Item>) {
  item.ReadHits = 1
  item.NewsClicks = Number(item.NewsClicks ?? 0) + 1
  cache.set(mark(item), item.Id)
}
