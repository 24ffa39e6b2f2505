/** A test paper. Its times are timestamps in milliseconds. */
export interface MicroExam {
  Guid: string
  /** Markup, drawn by `v-markup`. */
  ExamName: string
  CoverImg?: string
  AddTime: number
  EndTime: number
  Source?: string
  PeopleCount?: number
  /** 1 if the member has already taken the formal test. */
  MyExamTime?: number | string
}

export interface ExamOption {
  Guid: string
  AnswerDesc: string
  /** 1 if the member chose it; only in a review. */
  IsMyChoose?: number | string
  /** 1 if it is right; only in a review. */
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
  /** The rank. The service only tells the member's own. */
  OrderNum: number
}
