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
  /** 1 not started, 2 held without minutes yet, 3 finished. */
  MeetingStatus: number
  MeetingAddress?: string
  StartTime: number
  EndTime: number
  ThemePic?: string
  /** The photos of the minutes, in a list's rows. */
  fileList?: { FileUrl: string }[]
  /** The minutes are published. */
  IsPostMeeting: boolean
  /** 0 while it may be changed. */
  IsArchive: number
  /** The reader is a participant. */
  IsAttend?: boolean
  IsSign?: number
  /** The reader: 0 nothing yet, 1 signed in, 2 signed in afterwards, 3 on leave. */
  SignFlag?: number
  /** The reader's request: 0 waiting, 1 granted, -1 refused. */
  SignIsAudit?: number
  IsLikes?: number
  LikesCount?: number
  ClicksCount?: number
  DiscussCount?: number
}

/** What the minutes tell; the first two are markup. */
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
  /** "1" within the branch, "2" open to the organisation above. */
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
  /** 1 signed in, 2 signed in afterwards, 3 on leave, 4 not signed in. */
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

/** A member of another branch who takes part in this one's life. */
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
