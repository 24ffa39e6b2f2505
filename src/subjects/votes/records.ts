export interface VoteItem {
  VoteItemGuid: string
  VoteItemTitle: string
  VoteItemThemUrl: string
  /** Absent until somebody votes for it. */
  TicketNumber?: number
}

export interface Vote {
  Guid: string
  VoteTitle: string
  VoteThemUrl: string
  VoteDesc?: string
  /** 1 if voters may choose several items. */
  VoteType: number
  MaxItem: number
  StartTime: number
  EndTime: number
  PeopleNumber: number
  /** 1 when the voters can be listed. */
  IsTrueName: number
  /** 1 if the user has voted. */
  IsVote: number
  TicketNumber: number
  VoteItemEntityList?: VoteItem[]
  ContentUrl: string
  IsExample?: number
}

export interface Voter {
  TrueName: string
  HeadPhotoUrl?: string
  VoteTime: number
}
