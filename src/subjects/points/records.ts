/** A member's points of one month. -1 and an absent score mean "not evaluated yet". */
export interface MonthlyPointsSummary {
  /** yyyy年MM月 */
  ApplyTime: string
  /** The stage: one of the `SCORE_SCHEDULE_` codes. */
  ScoreType: number
  ScoreCount: number
  ApplyScore?: number
  TaskScore?: number
  PlusScore?: number
  MinusScore?: number
}

/** What the four stages gave: a month's totals, or one item's scores. Each is -1 until given. */
export interface StageScores {
  SelfScore: number
  /** The mean of the mutual scores. */
  AvgScore: number
  FirstScore: number
  FinalScore: number
}

/** A row of the lists: one member's month. */
export interface MemberMonthPoints extends StageScores {
  CommGuid?: string
  UserGuid: string
  UserName: string
  HeadPhotoUrl?: string
  /** yyyy年M月 or yyyy年MM月 */
  ApplyTime: string
  /** What the user gave this member in the mutual evaluation. */
  MyAvgScore: number
  /** 1: vetoed. */
  NoPass: number
  /** 1: an elderly member. Their month skips the mutual and the first evaluation. */
  IsOldPartyMembers: number
  /** Place in the ranking; 0 for none. */
  UserNo?: number
}

export interface PointsStandardItem {
  Guid: string
  Integraldesc: string
  /** The most that can be given, or taken off. */
  Integralno: number
  AddTime?: number | string
}

/** One category of a branch's standard, with the totals of all. */
export interface StandardSet {
  /** 1: somebody has evaluated the present month against it. */
  IsApply: number
  ScoreCount: number
  AllScoreCount: number
  BasicScoreCount: number
  DutyScoreCount: number
  PlusScoreCount: number
  Templatelist?: PointsStandardItem[]
}

/** An item to score: from the standard it has a `Guid`, from an evaluation an `IntegralGuid` and scores. */
export type ItemToScore = Omit<PointsStandardItem, 'Guid'> &
  Partial<StageScores> & { Guid?: string; IntegralGuid?: string }

export interface ItemPackage {
  PackageGuid?: string
  Templatelist?: ItemToScore[]
}

/** One scored item of an evaluation. */
export interface PointsItemRecord extends Partial<ItemToScore> {
  /** Positive in the deduction category too. */
  IntegralScore: number
  IntegralType: number
}

/** One stage's evaluation of a member's month. */
export interface PointsEvaluation {
  Token: string
  /** Empty unless an evaluation is changed. */
  Guid: string
  PackageGuid: string
  UserGuid: string
  UserName: string
  /** yyyy-MM */
  ApplyTime: string
  Jobdesc: string
  ApplyScore: number
  TaskScore: number
  PlusScore: number
  PlusScoreReason: string
  MinusScore: number
  MinusScoreReason: string
  ScoreCount: number
  RecordList: PointsItemRecord[]
  NoPass: number
  ScoreType: number
  /** The opinion of the stage that is sent. */
  Reason: string
  FirstReason: string
  FinalReason: string
}

export interface PointsUrgentNotice {
  Title: string
  /** Markup. */
  Content: string
}

/** What the evaluation form is opened with. */
export interface EvaluationExtras {
  ScoreType?: number
  /** 1: it can be changed. */
  EditState?: number
  UserGuid?: string
  UserName?: string
  /** Empty when a self-evaluation is begun. */
  ApplyTime?: string
  CommGuid?: string
  /** The stage's own score, if there is one already. */
  LastEvaluate?: number
  /** The months already self-evaluated, as JSON. */
  ApplyDateList?: string
  /** 1: an elderly member's final evaluation, without the stages before it. */
  IsOldPartyMembers?: number
}

/** What the scoring of one category is opened with. */
export interface ScoringExtras {
  ScoreType?: number
  IntegralType?: number
  UserGuid?: string
  ApplyTime?: string
  Guid?: string
  LastEvaluate?: number
  EditState?: number
  /** A self-evaluation, scored against the standard itself. */
  isApply?: boolean
  IsOldPartyMembers?: number
  /** The category's records so far, as JSON. */
  RecordList?: string
}
