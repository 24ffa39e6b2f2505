/** A paper. Times are milliseconds since the epoch. */
export interface MicroExam {
  Guid: string
  /** May carry inline markup. */
  ExamName: string
  CoverImg?: string
  AddTime: number
  EndTime: number
  Source?: string
  PeopleCount?: number
  /** 1 once the member has handed in the formal paper. */
  MyExamTime?: number | string
}

export interface ExamOption {
  Guid: string
  AnswerDesc: string
  /** In a review: 1 when the member chose it. */
  IsMyChoose?: number | string
  /** In a review: 1 when it is right. */
  IsTrue?: number | string
}

export interface ExamQuestion {
  Guid: string
  QuestionDesc: string
  /** 0 for single choice, anything else for multiple choice. */
  OptionType: number | string
  Score?: number
  RightAnswerGuid?: string
  QuestionImg?: string
  /** Names this attempt at the paper. */
  UserExamGuid?: string
  OptionList?: ExamOption[]
}

export interface ExamPaper {
  ExamScoreCount: number
  QuestionList: ExamQuestion[]
}

/** A ticked option, as it is kept on the phone. */
export interface ExamRestoreEntry {
  questionGuid: string
  optionGuid: string
  type: string
}

export interface ExamResult {
  ScoreCount: number
  ExamScore: number
  QuestionCount: number
  RightCount: number
  WrongCount: number
}

export interface ExamRecordRow {
  UserExamGuid: string
  AddTime: number
  ExamScore: number
  WrongCount: number
  RightCount: number
}

export interface ExamRankRow {
  UserName: string
  ExamScore: number
  /** Seconds. */
  UseTime: number
  /** The place; the service tells only the member's own. */
  OrderNum: number
}
