import type { FileEntity } from '@/core/uploads'

/** A row of the branch's member list. */
export interface BranchMember {
  PartyMemberID: number
  PartyMemberGUID: string
  MemberGloabId: string
  HeadPhotoUrl?: string
  TrueName: string
  Mobile: string
  OrganizID: number
  OrganizCode: string
  OrganizName: string
}

/** The same row with the member's roles; each mark is 1 or 0. */
export interface BranchMemberItem extends BranchMember {
  /** Enciphered. */
  IDCard?: string
  RoleID?: number
  RoleIdentity?: string
  IsSecretary?: number
  IsFlow?: number
  Tollkeeper?: number
}

/** What the pickers of a member form set. */
export interface MemberChoices {
  Gender?: string
  GenderCode?: string
  NationName?: string
  NationCode?: string | number
  /** yyyy-MM-dd */
  JoinPartyDate?: string
  BirthDate?: string
  PoliticalFace?: string
  PoliticalID?: string | number
  /** Identifiers of party positions, joined by commas; 0 when all were taken away. */
  Position?: string | number
  PositionName?: string
}

/** One member in full. */
export interface MemberEntity extends BranchMemberItem, Omit<MemberChoices, 'JoinPartyDate' | 'BirthDate'> {
  PartyMemberID: number
  /** yyyy-MM-dd, like the next two. */
  BirthDated?: string
  JoinPartyDated?: string
  JoinWorkDated?: string
  /** 100: a floating member, who takes part in another branch for a time. */
  IntPassState?: number
  /** Name of that other branch. */
  FloatingOrgName?: string
  IsBindTollkeeper?: number
  IsBindBankCard?: number
}

/** A floating member from another branch, who takes part in this one. */
export interface FloatingMember {
  PartyMemberGUID: string
  TrueName: string
  RoleName?: string
  Mobile?: string
}

/** What the user centre knows of a phone. */
export interface PhoneCheck {
  /** 1: the phone belongs to an active account. */
  Activation?: number
  ValidateToken?: string
  RegionId?: string | number
  OrganizCode?: string
  /** The account's member. Adding a member reads it here … */
  MemberGuid?: string
  /** … and changing a phone reads it here. */
  ValidateMemberGuid?: string
}

/** An ethnic group, or a reason to remove a member. */
export interface ClassEntry {
  ClassID: string | number
  ClassName: string
}

export interface OrganizationType {
  ClassCode: string
  ClassName: string
}

/** A branch's settings. */
export interface BranchEntity {
  OrgCode: string
  OrgName: string
  OrgShortName?: string
  OrganizTypeCode?: string
  OrganizTypeName?: string
  Secretary?: string
  SecretaryGuid?: string
  AdminList?: { OrganizAdmin: string }[]
  /** The dues collector's name; in a member's record the same field is 0 or 1. */
  Tollkeeper?: string
  TollkeeperGuid?: string
  Contacts?: string
  ContactsNumber?: string
  NewsTitle?: string
  /** The introduction, as markup. */
  NewsContent?: string
  /** Pictures and attachments in one list. */
  FileEntityList?: FileEntity[]
}

export interface Organisation {
  OrganizCode: string
  OrganizID: number
  OrganizName: string
  OrganizShortName?: string
}
