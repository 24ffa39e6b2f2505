/** A row of the branch's member list. */
export interface BranchMember {
  PartyMemberGUID: string
  TrueName: string
  Mobile: string
  OrganizID: number
  OrganizCode: string
  OrganizName: string
}
