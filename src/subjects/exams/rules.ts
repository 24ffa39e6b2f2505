import { isSet } from '@/core/flags'
import type { StateReply } from '@/core/replies'
import type { ExamOption, ExamQuestion, ExamRestoreEntry, MicroExam } from './records'

/** Whether a paper is running depends on the service's clock only. Without its time, the paper counts as ended. */
export const withState = (paper: MicroExam, { SystemTime }: StateReply) => ({
  ...paper,
  running: !!SystemTime && Number(paper.EndTime) > Number(SystemTime),
})

export const isSingleChoice = ({ OptionType }: ExamQuestion) => !Number(OptionType)

export const optionsOf = (question?: ExamQuestion) =>
  Array.isArray(question?.OptionList) ? question.OptionList : []

export const letterOf = (place: number) => 'ABCDEFG'.charAt(place)

export const isMarked = (option: ExamOption, mark: 'IsMyChoose' | 'IsTrue') => isSet(option[mark])

export const lettersOf = (question: ExamQuestion, mark: 'IsMyChoose' | 'IsTrue') =>
  optionsOf(question)
    .map((option, place) => (isMarked(option, mark) ? letterOf(place) : ''))
    .join('')

/** The ticks after a tap on an option. The question's own stand last, in the order of its options. */
export function dataProcess(ticks: ExamRestoreEntry[], question: ExamQuestion, tapped: string) {
  const isTicked = (guid: string) =>
    ticks.some((tick) => tick.questionGuid === question.Guid && tick.optionGuid === guid)
  const own = optionsOf(question)
    .filter(({ Guid }) => (isSingleChoice(question) ? Guid === tapped : isTicked(Guid) !== (Guid === tapped)))
    .map(({ Guid }) => ({ questionGuid: question.Guid, optionGuid: Guid, type: String(question.OptionType) }))
  return [...ticks.filter(({ questionGuid }) => questionGuid !== question.Guid), ...own]
}

/** Drops ticks of options that were removed from the paper while the attempt was stored on the phone. */
export const stillValid = (ticks: ExamRestoreEntry[], questions: ExamQuestion[]) =>
  ticks.filter(({ questionGuid, optionGuid }) =>
    optionsOf(questions.find(({ Guid }) => Guid === questionGuid)).some(({ Guid }) => Guid === optionGuid),
  )

/** What is handed in: an entry for each tick. */
export const answerEntries = (ticks: ExamRestoreEntry[], questions: ExamQuestion[]) =>
  ticks.map(({ questionGuid, optionGuid }) => {
    const { Score, RightAnswerGuid } = questions.find(({ Guid }) => Guid === questionGuid) ?? {}
    return { QuestionGuid: questionGuid, Score, UserAnswerGuid: optionGuid, RightAnswerGuid }
  })

export const countAnswered = (ticks: ExamRestoreEntry[]) =>
  new Set(ticks.map((tick) => tick.questionGuid)).size

const timeParts = (seconds: number) => [
  Math.floor(seconds / 3600),
  Math.floor(seconds / 60) % 60,
  seconds % 60,
]

/** 01:02:05 */
export const clockText = (seconds: number) =>
  timeParts(seconds)
    .map((part) => String(part).padStart(2, '0'))
    .join(':')

/** 1:2'5″ */
export function durationText(time: number) {
  const [hours, minutes, seconds] = timeParts(Number(time) || 0)
  return `${hours ? `${hours}:` : ''}${hours || minutes ? `${minutes}'` : ''}${seconds}″`
}
