export interface Activity {
  Guid: string
  ActivityTitle: string
  ActivityThemUrl: string
  CategoryName: string
  StartTime: number
  EndTime: number
  /** The service's time when it sent the row. */
  systemTime: number
  ContentUrl: string
  IsExample?: number
}
