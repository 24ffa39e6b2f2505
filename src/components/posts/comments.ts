export interface Comment {
  Guid: string
  PublishUserName: string
  AddTime: number
  DiscussDesc: string
  /** 1 for the reader's own. */
  IsPublisher?: number
}
