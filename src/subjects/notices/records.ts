/** A row of the notice centre. */
export interface NoticeMessage {
  MessageId: string
  Read?: boolean | number
  /** In older branch notices, the title and the opening of the text joined by "@@@". */
  LastMsgTitle?: string
  IssuedDate?: string
  /** The meeting, theme day or transfer that it is about. */
  ForeignId?: string
  /** Only the first entry is used. */
  Classification?: { Type: string; Name?: string; Icon?: string }[]
}

export interface NoticeTopicSummary {
  Topic: string
  TopicName?: string
  UnReadTotal?: number
  /** The topic's first page. */
  Messages?: NoticeMessage[]
}

export interface NoticeDetail {
  MessageId: string
  Content?: string
  UpdateDate?: string
  TopicPic?: string[]
  Attach?: { Url: string; Name: string }[]
  /** The publisher's `MemberGloabId`. */
  PublishUser?: string
  /** 0 for a message with a list of receivers. */
  NoticeType?: number
}

export interface Receivers {
  /** Joined by "、". */
  personName: string
  /** Their `MemberGloabId`s. */
  personGuid: string[]
}

/** A branch notice as the older party homes show it. */
export interface NoticeLine {
  NoticeDesc: string
  AddTime: number
  IsExample?: number
}
