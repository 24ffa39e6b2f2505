export interface Vote {
  Guid: string
  VoteTitle: string
  VoteThemUrl: string
  StartTime: number
  EndTime: number
  ContentUrl: string
  IsExample?: number
}
