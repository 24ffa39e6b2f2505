import type { ArticleFile } from '@/components/article/files'

export interface CaseLookupItem {
  /** The case number. */
  SN: string
  EventName: string
  /** The clerk in charge. */
  UserName?: string
  RegionName: string
  PostTime: number
  ApprovalState: string
}

export interface CasePage {
  businessList?: CaseLookupItem[]
  waitCount?: number
  completeCount?: number
}

export interface GuideCategory {
  ClassID: number | string
  ClassName: string
}

export interface ServiceGuideItem {
  Id: number | string
  NewsTitle: string
  /** In the public list only: the address that the entry is loaded from. */
  ContentUrl?: string
}

/** A guide entry or a news item, to be read. */
export interface GovArticle {
  NewsTitle: string
  PostTime: number
  RegionName?: string
  NewsContent?: string
  NewsFileEntity?: ArticleFile[]
}

export interface GovNewsItem extends GovArticle {
  Id: number | string
  ThemePic?: string
  RegionId: string
  IsLike: number
  NewsLikes: number
  ShareUrl: string
}

export type LocalProfile = Partial<
  Record<
    | 'ThemeImgUrl'
    | 'RegionName'
    | 'RegionTel'
    | 'RegionAddress'
    | 'PostCode'
    | 'RegionFax'
    | 'RegionEmail'
    | 'RegionWiFiName'
    | 'RegionWiFiPassWord'
    | 'RegionContent',
    string
  >
>

export interface PostReaction {
  DiaryGUID: string
  /** "1" for a comment, "0" for a like. */
  DataType: string
  CommentContent: string
  UserName: string
  /** Only set on the viewer's own. */
  UserToken?: string
}

export interface PublicOpinionPost {
  /** "Diary" marks a post of the clerk's own region. */
  DataType: string
  DiaryGUID: string
  ID: number | string
  UserName: string
  HeadPhoto?: string
  PostTime: number
  RegionName?: string
  /** With its "#" marks. */
  TopicName?: string
  DiaryContent?: string
  ListFile?: { FileUrl: string }[]
  PhotoListFile?: { FileUrl: string }[]
  ListGood?: PostReaction[]
  ListComment?: PostReaction[]
  /** Only set on the viewer's own. */
  UserToken?: string
  ShareUrl: string
}

export interface Topic {
  GUID: string
  TopicName: string
}

export interface UploadedPhoto {
  FileName: string
  Url: string
  FileExtentionName: string
}
