import type { FileEntity } from '@/core/uploads'

/** Something to sign up for, or a venue where it can take place. Title and description are markup. */
export interface Activity {
  Guid: string
  ActivityTitle: string
  ActivityDesc?: string
  ActivityThemUrl: string
  CategoryGuid?: string
  CategoryName: string
  HeadPhotoUrl?: string
  PublishUserName?: string
  OrganizName?: string
  StartTime: number
  EndTime: number
  /** The service's time when it sent the row. */
  systemTime: number
  ActivityPlace?: string
  Latitude?: string
  Longitude?: string
  /** The number of places. */
  PeopleNumber: number
  /** Absent until somebody signs up. */
  SignUpUsers?: number
  IsEntered?: number
  IsSignEnd?: number
  IsPublisher?: number
  /** 0 when only the members of another branch may sign up. */
  UserCanSign?: number
  IsWantgo?: number
  WantgoCount: number
  IsLikes?: number
  ActivityLikes: number
  ShareHtmlUrl?: string
  FileEntityList?: FileEntity[]
  ContentUrl: string
  IsExample?: number
  /** Of a venue. */
  Telephone?: string
  /** A venue's opening hours. */
  OpenDate?: string
}

/** A comment or a review. */
export interface ActivityDiscussion {
  Guid: string
  UserName: string
  HeadPhotoUrl?: string
  AddTime: number
  OrgName?: string
  /** 1 for the reader's own. */
  IsPublisher?: number
  DiscussDesc: string
  FileEntityList?: FileEntity[]
}

export interface ActivityCategory {
  Guid: string
  CategoryName: string
  /** Only these can be chosen for an activity. */
  CategorySonList?: { Guid: string; CategoryName: string }[]
}

export interface ActivitySignUp {
  UserName: string
  HeadPhotoUrl?: string
  AddTime: number
}

export interface PosterTemplate {
  CategoryName: string
  templateEntity?: { TemplateUrl: string; RelativeUrl: string }[]
}
