import type { FileEntity } from '@/core/uploads'

/** A meeting or theme day at the older notice service. Its title has emoji as entities, its text is markup. */
export interface LegacyMeetingNotice {
  Guid: string
  NewsTitle: string
  NewsContent?: string
  NoticePosition?: string
  NoticeRegionId?: string
  NoticRegionName?: string
  ProvinceName?: string
  CityName?: string
  Longitude?: string
  Latitude?: string
  StartTime: number
  EndTime: number
  PostTime: number
  /** The service's clock. */
  SystemTime: number
  NoticeType: number
  IsExample?: number
  ContentUrl: string
  IsSignIn?: number
  OrgName?: string
  FileEntityList?: FileEntity[]
  AttachEntityList?: FileEntity[]
  SingInEntityList?: SignedMember[]
  NoSingInEntityList?: UnsignedMember[]
}

export interface SignedMember {
  PartyName: string
  OrgName?: string
  SignPosition?: string
  SingInTime: number
}

export interface UnsignedMember {
  MemberGuid: string
  MemberName: string
  HeadPhotoUrl?: string
  Mobile?: string
}
