import type { FileEntity } from '@/core/uploads'
import type { NoticePushUser } from '@/subjects/notices/push'

/** A meeting of the branch. */
export interface ShykMeeting {
  Guid: string
  ThemeTitle: string
  PostTime: number
  IsExample?: number
  MeetingType: string | number
  MeetingTypeName: string
  /** 1 still to come, 2 lacks its minutes, 3 finished. */
  MeetingStatus: number
  MeetingAddress?: string
  StartTime: number
  EndTime: number
  ThemePic?: string
  /** The minutes' photos; only lists have them here. */
  fileList?: { FileUrl: string }[]
  /** The minutes are published. */
  IsPostMeeting: boolean
  /** 0 while it may be changed. */
  IsArchive: number
  /** Whether the user is a participant. */
  IsAttend?: boolean
  IsSign?: number
  /** How the user attended: 0 not yet known, 1 signed in, 2 signed in late, 3 was on leave. */
  SignFlag?: number
  /** The user's request for leave or a late sign-in: 0 waiting, 1 granted, -1 refused. */
  SignIsAudit?: number | string
  IsLikes?: number
  LikesCount?: number
  ClicksCount?: number
  DiscussCount?: number
}

/** The fields of the minutes. The first two hold HTML. */
export interface MinutesFields {
  MeetingContent: string
  MeetingResult: string
  SubTitle: string
  GroupName: string
  GroupLeader: string
  Hoster: string
  Lecturer: string
  LecturerJob: string
  LectureType: string | number
  /** How far a meeting is open: "1" to the branch, "2" to the organisation above it. */
  MeetingScope: string | number
  FileList: FileEntity[]
}

export interface ShykMeetingDetail extends ShykMeeting, Partial<MinutesFields> {
  OrganizName?: string
  PartySecretary?: string
  AddUser?: string
}

export interface DeletedMeeting extends ShykMeeting {
  /** When it was deleted. */
  UpdateTime: number
  RestoreDay?: number
}

/** How many meetings there are: in all, in each state, of each type. */
export type ShykMeetingTotals = Partial<
  Record<
    | 'TotalCount'
    | 'NoNOWCount'
    | 'NoMeetingCount'
    | 'MeetingCount'
    | 'ZwhCount'
    | 'DxzCount'
    | 'ZbdyCount'
    | 'DkCount',
    number
  >
>

export interface ShykParticipant {
  UserGloabId: string
  Name: string
  HeadImages?: string
  /** 1: an administrator may sign in for them. */
  IsOld?: number
  /** 1 on time, 2 late, 3 on leave, 4 not signed in. */
  SignFlag: number
  SignTime?: number
  LeaveTime?: number
  LeaveType?: string | number
  Reason?: string
  /** 0 waiting, 1 granted. */
  IsAudit?: number
}

export type ShykSignStats = Record<'TotalNum' | 'SignNum' | 'NoSignNum' | 'LeaveNum' | 'ReSignNum', number>

export interface LeaveTypeEntry {
  code: string | number
  name: string
}

export interface BranchMember {
  TrueName: string
  PartyMemberGUID?: string
  strMemberGloabId: string
  HeadImages?: string
}

/** A member of another branch who takes part in this branch's life. */
export interface InflowMember {
  GloabId: string
  BaseInfo?: { PartyMemberName: string; HeadImages?: string }
}

/** A participant as a notice carries them. */
export interface ShykMember {
  GloabId: string
  Name: string
  HeadImages?: string
  IsFlow?: number
}

/** What the chooser of participants answers with. */
export interface Invited {
  shykMember: ShykMember[]
  /** Their names in one text. */
  person: string
  pushMember: NoticePushUser[]
}
