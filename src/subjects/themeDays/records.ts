import { isSet } from '@/core/flags'
import type { FileEntity } from '@/core/uploads'

/** A theme day. Its record holds the notice first, and later the summary too. */
export interface ZtdrActivity {
  Guid: string
  ThemeTitle: string
  /** 0 a notice, 1 with its summary. */
  ThemeType: number
  /** 1 still to come, 2 under way, 3 over. */
  ActiveStatus: number
  IsArchive?: number
  ThemeImg?: string
  /** The notice's text and the summary's, both markup. */
  Themedesc?: string
  Meetingdesc?: string
  FileEntityList?: FileEntity[]
  OrganizName?: string
  OrganizGloabId?: string
  Regionid?: string
  PublishUserName?: string
  HeadPhotoUrl?: string
  HostUserName?: string
  Address?: string
  AttendUserCount?: number
  StartTime: number
  EndTime: number
  AddTime?: number
  /** yyyy-MM */
  PlanTime?: string
  LikesCount?: number
  IsLikes?: number
  ClickRate?: number
  IsSign?: number
}

/** What a branch plans for a month. */
export interface ZtdrPlan {
  Guid: string
  ThemeTitle: string
  /** Sent as yyyy-MM, returned as yyyy年MM月. */
  PlanTime?: string
  PlanDesc?: string
  ActivePlace?: string
  HostUserName?: string
  /** 1 without a notice, 2 with one, 3 with its summary too. */
  PlanStats?: number
  IsArchive?: number
  OrganizName?: string
  StartTime?: string
}

/** A participant, as chosen in a form or as the service lists them. Only the service's rows tell about signing in. */
export interface ZtdrParticipant {
  UserGloabId: string
  UserName: string
  UserGuid: string
  AttendType?: 1
  /** 3 on leave, 4 absent. Among those who have signed in, 1 means on time and all else late. */
  SignStatus?: number
  SignTime?: number
}

export interface ZtdrActiveBranch {
  OrganizName: string
  OrganizCode: string
  Secretary?: string
  LikesCount?: number
  ClickRateCount?: number
}

/** Asks for a summary to be copied into the minutes of a meeting. */
export interface ZtdrMinutesCopy {
  Guid: string
  meetType: string
  OrganizName?: string
  ShykObserverList: { Observer: string }[]
}

/** Where the text of a new summary is kept; the theme day's GUID follows. */
export const SUMMARY_DRAFT = 'user_cache_ztdr_content_'

export const isSummary = ({ ThemeType }: Pick<ZtdrActivity, 'ThemeType'>) => Number(ThemeType) === 1
export const isArchived = ({ IsArchive }: { IsArchive?: number }) => isSet(IsArchive)
