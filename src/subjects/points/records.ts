/** A member's points of one month. -1 and an absent score mean "not evaluated yet". */
export interface MonthlyPointsSummary {
  /** yyyy年MM月 */
  ApplyTime: string
  /** Stage: 0 self, 1 mutual, 2 first, 3 final evaluation. */
  ScoreType: number
  ScoreCount: number
  ApplyScore?: number
  TaskScore?: number
  PlusScore?: number
  MinusScore?: number
}
