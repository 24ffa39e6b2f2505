import type { ArticleFile } from '@/components/article/files'
import type { StateReply } from '@/core/replies'

/** The older lists bring their rows in a field of their own. */
export interface HomeListReply extends StateReply<unknown, NewsItem> {
  DataList?: NewsItem[]
}

/** An item that can be marked as read. */
export interface Readable {
  Id: number | string
  NewsClicks?: number
  /** 1 once the user has opened the item. The app adds this field; services don't send it. */
  ReadHits?: 0 | 1
}

/** A row of the app's own site. */
export interface SiteNewsItem extends Readable {
  Guid: string
  ClassId: number | string
  NewsTitle: string
  NewsIntro?: string
  /** A whole address, or a path on the app's web server. */
  ThemePic?: string
  RegionName?: string
  AddTime: number | string
  ContentUrl: string
  /** In the columns that list outside sites. */
  LinkUrl: string
  IsExample?: number
}

export interface SiteNewsDetail {
  NewsTitle: string
  NewsOrigin?: string
  /** Shown unchanged. */
  AddTime?: number | string
  NewsContent?: string
  NewsAuthor?: string
  /** The article read aloud. */
  LinkUrl?: string
  shareUrl?: string
  FileEntityList?: ArticleFile[]
}

/** A special topic: a column of the news site with a picture and a list of its own. */
export interface NewsClass {
  ClassName: string
  NewsIntro?: string
  ThemePic?: string
  ThemePicArr?: string[]
  LinkUrl?: string
}

/** 0 for a text page; anything else is a page of pictures. */
type PageType = number | string

/** A row of any list of the platform's news site. */
export interface NewsItem extends Readable {
  ClassId: number | string
  /** May carry inline markup. */
  NewsTitle: string
  /** Milliseconds since the epoch. */
  PostTime: number | string
  /** The phone newspaper has a list here. */
  ThemePic?: string | string[]
  ThemePicArr?: string[]
  /** 104: one picture is shown large. */
  TemplateId?: number | string
  LinkUrl?: string
  PageType?: PageType
  NewsIntro?: string
  NewsOrigin?: string
}

/** A row of the feed: of one kind or another, told by `DataType`. */
export interface RecommendFeedItem extends NewsItem {
  DataType: string
  Guid?: string
  ClassName?: string
  ThemePic?: string
  AddTime?: string | number
  ContentUrl?: string
}

export interface NewsScrollPicture {
  Id: number | string
  ClassId: number | string
  NewsTitle: string
  ThemePic: string
  LinkUrl?: string
  PageType?: PageType
}

export interface PlatformNewsDetail {
  NewsTitle: string
  NewsOrigin?: string
  /** The publisher of an information disclosure. */
  RegionName?: string
  PostTime: number | string
  NewsContent?: string
  ThemePic?: string
  /** The article read aloud. */
  LinkUrl?: string
  SharedUrl?: string
  FileEntityList?: ArticleFile[]
  NewsFileEntity?: ArticleFile[]
  PicContent?: { NewsPic: string; NewsIntro?: string }[]
}
