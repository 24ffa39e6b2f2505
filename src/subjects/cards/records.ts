/** A member's payment card, or the account that a branch collects into. */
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
  /** 0 collection card, 1 public account, 2 payment card. */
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
  /** 0 is the success. */
  IsSuccess: number
}

export interface SuperiorOrganisation {
  ID: number | string
  OrgCode: string
  OrgName: string
}
