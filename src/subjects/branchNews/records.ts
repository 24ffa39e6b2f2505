import type { FileEntity } from '@/core/uploads'

/** An item of a branch's news columns, and of the province's public lists. Titles and texts are markup. */
export interface BranchNewsItem {
  Guid: string
  NewsTitle: string
  NewsIntro?: string
  NewsContent?: string
  ThemePic?: string
  NewsClicks?: number
  PostTime: number
  /** Where its detail is asked for, URL-encoded. */
  ContentUrl: string
  /** 1 for a sample, which a branch without news of its own gets. */
  IsExample?: number
  FileEntityList?: FileEntity[]
  AttachEntityList?: FileEntity[]
  UpdateTime?: number
  /** Of minutes: the kind of meeting. */
  ClassName?: string
  /** Of minutes: who attended, as one text. */
  MeetingSignNames?: string
  /** Of minutes: 0 when there was none. */
  MeetingDate?: number
}

/** The province's lists name documents both ways. */
export interface PublicItem extends BranchNewsItem {
  DocumentGUID?: string
  DocumentTitle?: string
  IsPublic?: number
}
