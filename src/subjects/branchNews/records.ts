import type { FileEntity } from '@/core/uploads'

/** A news item of a branch or of the province. Titles and texts are markup. */
export interface BranchNewsItem {
  Guid: string
  NewsTitle: string
  NewsIntro?: string
  NewsContent?: string
  ThemePic?: string
  NewsClicks?: number
  PostTime: number
  /** The URL-encoded address that the whole item is loaded from. */
  ContentUrl: string
  /** 1 for a sample, shown to branches that have published nothing. */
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

/** The province's list of documents may also have a branch document's names. */
export interface PublicItem extends BranchNewsItem {
  DocumentGUID?: string
  DocumentTitle?: string
  DocumentIntor?: string
}
