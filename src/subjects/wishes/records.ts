import type { FileEntity } from '@/core/uploads'

interface Post {
  /** The author's `PartyMemberGUID`. */
  AddUserGuid: string
  AddUserName?: string
  HeadPhotoUrl?: string
  OrganizName?: string
  /** The text contains the topic, too. */
  TopicName?: string
  FileEntityList?: FileEntity[]
}

/** A request for help on behalf of somebody in need. Its texts are plain, with emoji as references. */
export interface MicroWish extends Post {
  MicroGuid: string
  MicroTitle: string
  MicroContent?: string
  NeedPeopleCount: number
  RecordPeopleCount: number
  DifferenceCount: number
  IsFinished: number
  Contacts?: string
  ContactNumber?: string
  CoverServicePerson?: string
  SignAddress?: string
  /** Name of the chosen place. */
  SignPosition?: string
  Latitude?: string
  Longitude?: string
  ShareHtmlUrl?: string
  /** A sample has `Guid` and `ContentUrl`. */
  IsExample?: number
  Guid?: string
  ContentUrl?: string
}

export interface WishReceiver {
  PartyMemberGUID: string
  TrueName: string
  HeadPhotoUrl?: string
}

/** A report on the progress of a wish. */
export interface WishDynamic extends Post {
  Guid: string
  PostTime: number
  DynamicContent: string
}

export interface WishCompletion extends WishDynamic {
  CompleteContent?: string
}
