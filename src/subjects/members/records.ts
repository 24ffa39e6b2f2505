/** A row of the branch's member list. */
export interface BranchMember {
  PartyMemberGUID: string
  MemberGloabId: string
  HeadPhotoUrl?: string
  TrueName: string
  Mobile: string
  OrganizID: number
  OrganizCode: string
  OrganizName: string
}
