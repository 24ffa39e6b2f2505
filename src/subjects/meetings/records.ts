/** A meeting of the branch. */
export interface ShykMeeting {
  Guid: string
  ThemeTitle: string
  PostTime: number
  IsExample?: number
}
