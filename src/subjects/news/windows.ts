/*
 * Opens the windows for topics, site columns and site articles, passing on just the fields named
 * here.
 */
import { cache } from '@/runtime/stores'
import type { PageWindow } from '@/runtime/window'
import type { NewsClass, SiteNewsItem } from './records'

export const openTopic = (win: PageWindow, { LinkUrl, ThemePic, ClassName, NewsIntro }: NewsClass) =>
  win.open('home/special/special_list_main', { LinkUrl, themePic: ThemePic, ClassName, NewsIntro })

/** Storage key of the column of site news that was opened last. */
export const TEMP_NEWS_CLASS_ID = 'TEMP_NEWS_CLASS_ID'

export function openSiteColumn(win: PageWindow, columnName: string, code: string, TemplateId?: number) {
  // The window's parameters don't contain the code, so it is stored before opening. Each column
  // opened overwrites the one before.
  cache.set(TEMP_NEWS_CLASS_ID, code)
  win.open('public/common_news_head', { columnName, TemplateId })
}

export const openSiteNews = (win: PageWindow, { Guid, ContentUrl }: SiteNewsItem) =>
  win.open('public/common_news_detail', { Title: '详情', Guid, ContentUrl })
