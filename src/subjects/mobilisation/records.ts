export interface ContactGroup {
  GroupID: number | string
  GroupName: string
  PeopleCount?: number | string
}

export interface SmsRecipient {
  PartyMemberID: number
  Mobile: string
}

/** Whom the send page writes to: an organisation's members or, with `fromTag`, a contact group. */
export interface Addressees {
  OrganizCode?: string
  OrganizID?: number
  messageList?: SmsRecipient[]
  GroupID?: number | string
  PeopleCount?: number | string
  fromTag?: 'zhfw'
}
