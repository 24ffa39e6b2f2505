import type { StateReply } from '@/core/replies'

export interface CoursewareVideo {
  id: number | string
  name: string
  cover?: string
  /** The play address. */
  source?: string
  /** Minutes. */
  videoLong?: number
  clickSize?: number
  /** yyyy-MM-dd HH:mm:ss */
  createDate?: string
  updateDate?: string
  columnId: number | string
}

/** A video of the online classroom. */
export interface NetClassVideo {
  Id: number | string
  Title: string
  Intro?: string
  CoverUrl?: string
  /** yyyy-MM-dd HH:mm:ss */
  PostTime?: string
  PlayCount?: number
}

export interface PlayData {
  Title: string
  VideoUrl: string
}

/** The online classroom brings its lists in a field of their own. */
export interface ClassroomListReply extends StateReply {
  DataEntityListT?: NetClassVideo[]
}

export interface VideoPlayerExtras {
  videoId?: number | string
  /** One column, or several with commas between them. */
  videoColumnId?: number | string
  /** The poster. */
  videoThemePic?: string
}
