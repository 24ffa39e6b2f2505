import type { StateReply } from '@/core/replies'

export interface CoursewareVideo {
  id: number | string
  name: string
  cover?: string | null
  /** The play address. */
  source?: string | null
  /** Minutes. */
  videoLong?: number | null
  clickSize?: number | null
  /** yyyy-MM-dd HH:mm:ss */
  createDate?: string | null
  updateDate?: string | null
  columnId: number | string
}

/** A video of the online classroom. */
export interface NetClassVideo {
  Id: number | string
  Title: string
  Intro?: string | null
  CoverUrl?: string | null
  /** yyyy-MM-dd HH:mm:ss */
  PostTime?: string | null
  PlayCount?: number | null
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
  videoThemePic?: string | null
}
