// Timestamps are in milliseconds. Hours of training may have decimals.

export interface TrainUserInfo {
  /** "1" for a head teacher. */
  IsAdmin: string | number
  UserName: string
  UserPhone: string
}

export interface TrainHours {
  TrainType: string
  TrainTotalTime?: number | string
}

export interface TrainClass {
  Id: number | string
  Title: string
}

export interface TrainPlan {
  Id: number | string
  Theme: string
  StartTime: number
  EndTime: number
}

export interface TrainPlanDetail extends TrainPlan {
  /** The identifier that changes and deletions need. */
  PlanId: number | string
  Address?: string
  Period?: number | string
  /** The text of its sign-in code. */
  qrData?: string
}

export interface MyTrainRow {
  Theme?: string
  TrainType?: string
  StartTime?: number
  EndTime?: number
  Address?: string
  ClassName?: string
  Period?: number | string
  SignInTime?: string
  SignOffTime?: string
}

export interface TrainSignInfo {
  DataList?: { UserName: string; OrgName?: string; SignInTime?: string }[]
  SignInCount?: number
  UnSignInCount?: number
}

export interface ClassExtras {
  classGradeId?: number | string
  className?: string
}

export interface StatisticsExtras {
  classGradeId?: number | string
  trainingPlanId?: number | string
}
