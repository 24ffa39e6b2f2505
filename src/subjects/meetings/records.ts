import type { NoticePushUser } from '@/subjects/notices/push'

/** A meeting of the branch. */
export interface ShykMeeting {
  Guid: string
  ThemeTitle: string
  PostTime: number
  IsExample?: number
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
