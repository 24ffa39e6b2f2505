/** Named in `constants.ts`, except 3: a special payment. */
export type DuesPaymentType = 0 | 1 | 2 | 3 | 4 | 5

/** What is registered for one member and month. */
export interface PaymentEntity {
  PartyMemberID: number
  PaymentAmount: number
  StartYearMonth: string
  EndYearMonth: string
  SelfRemark: string
  PaymentType: DuesPaymentType
  GenerationPaid: 0
  PaymentDate: string
  /** 1 when it registers the row of the statement that `PaymentID` names. */
  RegisterType: 0 | 1
  PaymentID?: string
}

/** The order for a debit. */
export interface RequestPaymentEntity {
  PartyMemberGUID: string
  PartyMemberName: string
  IDCard: string
  PaymentCard: string
  OrganizCode: string
  OrganizName: string
  CollectCard: string
  CollectName: string
  /** yyyyMM */
  PaymentMonth: string
  PaymentAmount: string
  SelfRemark: string
}

export interface UnpaidDuesMember {
  PartyMemberID?: number
  PartyMemberName?: string
  /** The dues of one month. */
  PaymentAmount?: string | null
  /** 0 when nothing was ever registered. */
  MonthCount?: number
  /** The last month paid. */
  EndYearMonth?: string
  SelfRemark?: string
}

/** A row of the statement that is to be registered. */
export interface StatementEntry {
  RecordID?: string
  Remark?: string
}

export interface DuesMember {
  PartyMemberID: number
  TrueName: string
  HeadPhotoUrl?: string
  /** The dues of one month. */
  WSJFAmount?: string | null
  /** The last month paid. */
  WSJFEndTime?: string
}

export interface DuesRegistrationRecord {
  PaymentID: number | string
  PartyMemberName: string
  PostTime: number
  PaymentAmount: string | number
  SelfRemark?: string
  /** Ordinary dues unless given. */
  PaymentType?: number
  StartYearMonth: string
  EndYearMonth: string
  WageBase?: string
  /** A fraction. */
  Proportion?: number
}

export interface CollectionTraceRow {
  TraceID: string
  DFName: string
  /** Begins with "-" when the money has left the account. */
  AMT: string
  TranMsg: string
  /** yyyyMMdd */
  TranDate: string
  TranTime: string
  /** 1 when it is registered. */
  Status?: number | string
}

export interface DuesTotals {
  NormalDues?: string
  SupplementPayment?: string
  TotalAmount?: string
}

export interface DuesMonthStatistics extends DuesTotals {
  PeopleCount?: number
  PaymentPeopleCount?: number
  UNPaymentPeopleCount?: number
  NeverUnPaymentPeopleCount?: number
  EarliestTime?: string
  AlreadyPaid?: number
  GenerationPaid?: number
  Reduction?: number
  VoluntaryPayment?: number
  SpecialPayment?: number
}

export interface DuesMonthTotal {
  /** 1 to 12 */
  PaymentMonth: number
  TotalAmount: string
  PaymentPeopleCount: number
}

export interface DuesYearMemberTotal extends DuesTotals {
  PartyMemberName: string
}
