import type { FileEntity } from '@/core/uploads'

export interface WorkRoom {
  Guid: string
  RoomName: string
  Province: string
  City: string
  District: string
  /** The address within the district. */
  Address: string
  Duties: string
  Adcode: string
  CityCode: string
  /** 1: created by the user. */
  MyPublish?: number
}

/** Where rooms are looked for. The code is empty when only the names are known. */
export interface Area {
  province: string
  city: string
  district: string
  adcode: string
}

/** A representative who belongs to a room or has applied to join it. */
export interface WorkRoomMember {
  /** Letters name their addressee by it, as `EnterGuid`. */
  Guid: string
  UserGuid: string
  UserName: string
  Duties: string
  HeadPhotoUrl?: string
  /** The picture of the representative's credential. */
  Dredentials?: string
  WorkroomGuid: string
}

export interface WorkRoomLetter {
  Guid: string
  Question: string
  UserName: string
  AddTime: number
  IsRep: number
  RepDesc?: string
  ThemePic?: string
  IsExample?: number
}

export interface WorkRoomDevelopment {
  Guid: string
  DynamicTitle: string
  DynamicDesc?: string
  DynamicImg?: string
  OrganizName?: string
  AddTime: number
  IsExample?: number
  FileEntityList?: FileEntity[]
}

/** How an application to create or join a room went. */
export interface WorkRoomNotice {
  Guid: string
  Message: string
  Reason?: string
  AddTime: number
  IsExample?: number
}
