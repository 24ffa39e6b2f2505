/*
 * Serves tests built from stored papers: paper lists, question sheets, handed-in answers, results
 * and a branch ranking. Handing in appends an attempt to the paper's attempts, and the later reads
 * search that list. The questions come from one list shared by all papers, and an attempt keeps
 * only the chosen answers, so scores are worked out afresh on each read. Changing a question
 * therefore also changes the results of earlier attempts.
 */
import { randomUUID } from 'node:crypto'
import { NO_MORE } from '@/core/replies'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one } from '../frame/replies'
import { signedIn } from '../frame/rights'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import { QUESTIONS, isRight, usePapers, type Attempt, type Question } from '../seed/exams'

type Paper = ReturnType<typeof usePapers>[number]

const FULL_MARKS = 100
const WRONG_ONLY = 1

function paperOf(call: Call) {
  return found(
    usePapers(call.world).find(({ guid }) => guid === call.text('ExamGuid')),
    '无内容',
    NO_MORE,
  )
}

/** The caller's, newest first. */
function ownAttempts(call: Call, paper = paperOf(call)) {
  // Attempts are pushed at the end, so reversing them gives the newest first. toReversed makes a
  // copy, which leaves the stored order alone. People are compared as objects, not by identifier.
  const me = signedIn(call)
  return paper.attempts.filter(({ person }) => person === me).toReversed()
}

/** The one that is named, or else the newest. */
function askedAttempt(call: Call) {
  // Without a name the first row passes, which is the newest because ownAttempts has already
  // sorted them. An unknown name is refused just as an empty history is.
  const named = call.text('UserExamGuid')
  return found(
    ownAttempts(call).find(({ guid }) => !named || guid === named),
    '无内容',
    NO_MORE,
  )
}

/**
 * PeopleCount counts people, not attempts: three attempts by two people give 2. MyExamTime is a
 * flag for a formal attempt by the caller; practice does not set it.
 */
const paperRow = (call: Call, paper: Paper) => ({
  Guid: paper.guid,
  ExamName: paper.name,
  CoverImg: pictureUrl(call, paper.cover),
  AddTime: paper.added,
  EndTime: paper.end,
  Source: '清河县委组织部',
  PeopleCount: new Set(paper.attempts.map(({ person }) => person)).size,
  MyExamTime: flag(ownAttempts(call, paper).some(({ formal }) => formal)),
})

/**
 * Marks the options with the person's choice and the right answer only when an attempt is given.
 * Without one, spreading undefined adds no keys. A question with two right options is flagged in
 * OptionType and has both identifiers joined by a comma.
 */
function questionRow(call: Call, { guid, text, picture, score, options }: Question, reviewed?: Attempt) {
  const right = options.filter((option) => option.right)
  return {
    Guid: guid,
    QuestionDesc: text,
    OptionType: flag(right.length > 1),
    Score: score,
    RightAnswerGuid: right.map((option) => option.guid).join(),
    QuestionImg: pictureUrl(call, picture),
    OptionList: options.map((option) => ({
      Guid: option.guid,
      AnswerDesc: option.text,
      ...(reviewed && {
        IsMyChoose: flag(reviewed.chosen.includes(option.guid)),
        IsTrue: flag(option.right),
      }),
    })),
  }
}

/**
 * Adds up the scores of the questions answered right; there are no part marks. With three
 * questions of 5 points and two of them right, ExamScore is 10, RightCount 2 and WrongCount 1.
 * ScoreCount is a constant, so the question scores have to add up to it.
 */
function result(attempt: Attempt) {
  const right = QUESTIONS.filter((question) => isRight(question, attempt))
  return {
    UserExamGuid: attempt.guid,
    UserName: attempt.person.name,
    AddTime: attempt.time,
    UseTime: attempt.seconds,
    ScoreCount: FULL_MARKS,
    ExamScore: right.reduce((sum, { score }) => sum + score, 0),
    QuestionCount: QUESTIONS.length,
    RightCount: right.length,
    WrongCount: QUESTIONS.length - right.length,
  }
}

export const routes: Routes = {
  '/moru/v1/get/microexam/list': (call) =>
    many(call.page(usePapers(call.world)).map((paper) => paperRow(call, paper))),
  '/moru/v1/get/microexam/detail': (call) => ({
    ...one(paperRow(call, paperOf(call))),
    SystemTime: call.world.now(),
  }),
  '/moru/v1/get/microexam/question/list': (call) => {
    // The results of these two calls are dropped; they are made for their refusals, before any
    // questions are sent.
    signedIn(call)
    paperOf(call)
    // One identifier for the whole sheet, repeated on each question. Nothing is stored until the
    // answers are posted with it.
    const UserExamGuid = randomUUID()
    const QuestionList = QUESTIONS.map((question) => ({ ...questionRow(call, question), UserExamGuid }))
    return one({ ExamScoreCount: FULL_MARKS, QuestionList })
  },
  '/moru/v1/post/microexam/question': (call) => {
    call.need('UserExamGuid')
    const paper = paperOf(call)
    const formal = call.number('IsTest') === 0
    // The end is exclusive: a sheet that arrives exactly at the end time is refused.
    if (paper.end <= call.world.now()) throw new Refusal('测试已结束')
    // Practice can be repeated freely, while a formal attempt is accepted once for each person and
    // paper.
    if (formal && ownAttempts(call).some((attempt) => attempt.formal)) throw new Refusal('正式测试只能测一次')
    paper.attempts.push({
      guid: call.text('UserExamGuid'),
      person: signedIn(call),
      formal,
      time: call.world.now(),
      seconds: call.number('UseTime'),
      chosen: call.list<{ UserAnswerGuid: string }>('MyExamList').map((entry) => entry.UserAnswerGuid),
    })
    return done
  },
  '/moru/v1/get/microexam/myexam': (call) => one(result(askedAttempt(call))),
  '/moru/v1/get/microexam/myquestion/list': (call) => {
    const attempt = askedAttempt(call)
    const all = call.number('questiontype') !== WRONG_ONLY
    const questions = QUESTIONS.filter((question) => all || !isRight(question, attempt))
    return many(questions.map((question) => questionRow(call, question, attempt)))
  },
  '/moru/v1/get/microexam/mytest/list': (call) =>
    many(call.page(ownAttempts(call).filter(({ formal }) => formal === !call.number('IsTest'))).map(result)),
  '/moru/v1/get/microexam/toplist': (call) => {
    // Ranks formal attempts from the caller's branch. Callers without a membership are ranked
    // among others without one, since both sides are then undefined. On equal scores the shorter
    // time wins: 90 in 300 seconds comes before 90 in 420, and both before 80 in 100.
    const me = signedIn(call)
    const rows = paperOf(call)
      .attempts.filter(({ formal, person }) => formal && person.member?.branch === me.member?.branch)
      .map(result)
      .sort((first, second) => second.ExamScore - first.ExamScore || first.UseTime - second.UseTime)
    const own = ownAttempts(call).find(({ formal }) => formal)
    // The place is looked up in the full ranking, not in the page, so it holds on whichever page
    // is asked for. Without a formal attempt EntityT stays undefined.
    const place = rows.findIndex(({ UserExamGuid }) => UserExamGuid === own?.guid)
    return { ...many(call.page(rows)), EntityT: own && { ...rows[place], OrderNum: place + 1 } }
  },
}
