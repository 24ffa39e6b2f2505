export interface VoteItem {
  VoteItemGuid: string
  VoteItemTitle: string
  VoteItemThemUrl: string
  TicketNumber: number
}

export interface Vote {
  Guid: string
  VoteTitle: string
  VoteThemUrl: string
  VoteDesc?: string
  /** 0 single choice, 1 multiple. */
  VoteType: number
  MaxItem: number
  StartTime: number
  EndTime: number
  PeopleNumber: number
  /** 1 when the voters can be listed. */
  IsTrueName: number
  /** 1 once the user has voted. */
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
