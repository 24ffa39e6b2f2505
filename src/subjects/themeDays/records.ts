import type { FileEntity } from '@/core/uploads'

/** A theme day begins as a notice; its summary is later published under the same `Guid`. */
export interface ZtdrActivity {
  Guid: string
  ThemeTitle: string
  /** 0 a notice, 1 with its summary. */
  ThemeType: number
  /** 1 not started, 2 in progress, 3 ended. */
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

/** As the chooser makes one, or with the sign-in as the service lists them. */
export interface ZtdrParticipant {
  UserGloabId: string
  UserName: string
  UserGuid: string
  AttendType?: 1
  /** 1 signed in by themselves, 3 on leave, 4 absent; what another value means depends on the list. */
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

export const isSummary = ({ ThemeType }: Pick<ZtdrActivity, 'ThemeType'>) => Number(ThemeType) === 1
export const isArchived = ({ IsArchive }: { IsArchive?: number }) => Number(IsArchive) === 1
