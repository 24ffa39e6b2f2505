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
  /** 100 for a floating member. */
  IntPassState?: number
  /** The branch that a floating member has flowed into. */
  FloatingOrgName?: string
  IsBindTollkeeper?: number
  IsBindBankCard?: number
}

/** A member of another branch who has flowed into this one. */
export interface FloatingMember {
  PartyMemberGUID: string
  TrueName: string
  RoleName?: string
  Mobile?: string
}

/** What the user centre knows of a phone. */
export interface PhoneCheck {
  /** 1 when an activated account holds it. */
  Activation?: number
  ValidateToken?: string
  RegionId?: string | number
  OrganizCode?: string
  /** The account's member, under the name that an addition uses. */
  MemberGuid?: string
  /** The same, under the name that a change of phone uses. */
  ValidateMemberGuid?: string
}

/** A nation, or a reason to remove a member. */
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
  /** The dues collector's name, not a mark as in a member's record. */
  Tollkeeper?: string
  TollkeeperGuid?: string
  Contacts?: string
  ContactsNumber?: string
  NewsTitle?: string
  /** The introduction, as markup. */
  NewsContent?: string
  /** Its pictures and attachments, side by side. */
  FileEntityList?: FileEntity[]
}

export interface Organisation {
  OrganizCode: string
  OrganizID: number
  OrganizName: string
  OrganizShortName?: string
}
