/** A bank card or account that is bound in the app. */
export interface BankCardInfo {
  PartyMemberGUID: string
  PartyMemberName: string
  IDCard: string
  BankCard: string
  CardholderName: string
  OrganizCode: string
  OrganizName: string
  PublicAccount: string
  PublicAccountName: string
  /** 0 the branch's card, 1 its public account, 2 a member's payment card. */
  AccountType: number
}

/** An account as its pages hand it on. A page that is opened without one asks the service. */
export interface BankCardExtras {
  bankcard?: string
  org_name?: string
  org_code?: string
  card_holder_name?: string
  public_account?: string
  public_account_name?: string
  party_member_name?: string
  type?: number
}

export interface CardStatementRow {
  /** yyyyMMdd */
  TranDate: string
  AMT: string
  DFName: string
  BankRemark: string
}

export interface PersonalPaymentRow {
  /** yyyyMMdd */
  TransferDate: string
  SelfRemark: string
  PaymentAmount: string | number
  /** 0 means success. Some records don't tell. */
  IsSuccess?: number | string
}

export interface SuperiorOrganisation {
  ID: number | string
  OrgCode: string
  OrgName: string
}
