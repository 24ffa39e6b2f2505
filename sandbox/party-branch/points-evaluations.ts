/*
 * Takes a member's month of points through its stages: self-assessment, scores from fellow
 * members, first evaluation and final evaluation. reading builds the two read routes of a stage.
 * changing gives every write the same path: identify the caller, find the month, refuse on the
 * first stop that holds, then apply the change. A stop pairs a condition with the text of its
 * refusal, so the lists of stops in the routes decide which stage may follow which. A stage that
 * is undefined on the Month hasn't been done.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, one } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import type { MemberPerson } from '../seed/people'
import { branchMonths, isElderly, packageOf, standardOf, type Evaluation, type Month } from '../seed/points'

const GET = '/moru/v1/get/new/integral'
const POST = '/moru/v1/post/new/integral'

/** The month that a call asks for, by the month's own identifier or by the member's. */
function requestedMonth(call: Call, me: MemberPerson) {
  if (!/^\d{4}-\d\d$/.test(call.text('ApplyTime'))) throw new Refusal('月份格式不正确')
  // Guid takes precedence, and UserGuid is read only without it. The search covers just the months
  // that branchMonths gives for the caller.
  return found(
    branchMonths(call.world, me, call.text('ApplyTime')).find(({ guid, person }) =>
      call.text('Guid') ? guid === call.text('Guid') : person.guid === call.text('UserGuid'),
    ),
    '积分记录不存在',
  )
}

/**
 * The keys double as score fields in the replies. AvgScore is not an average here: mutual is keyed
 * by the evaluator's guid, so this is the caller's own evaluation of the member.
 */
const stagesOf = ({ self, mutual, first, final }: Month, me: MemberPerson) => ({
  SelfScore: self,
  AvgScore: mutual.get(me.guid),
  FirstScore: first,
  FinalScore: final,
})

/** A stage's evaluation as a whole, and item by item. */
const reading = (path: string, stage: keyof ReturnType<typeof stagesOf>): Routes => ({
  [`${GET}/${path}/detail`]: (call) => {
    const me = signedInMember(call)
    const month = requestedMonth(call, me)
    const evaluation = stagesOf(month, me)[stage]
    // Both reasons go along with whichever stage is read, and replace fields of the same name in
    // it.
    const opinions = { FirstReason: month.first?.Reason, FinalReason: month.final?.Reason }
    return one(
      evaluation && { ...evaluation, ...opinions, UserGuid: month.person.guid, ApplyTime: month.month },
    )
  },
  [`${GET}/${path}/detail/temp/list`]: (call) => {
    const me = signedInMember(call)
    const stages = stagesOf(requestedMonth(call, me), me)
    const type = call.number('TempType')
    // filter returns a new array, so the sort below doesn't reorder the stored evaluation.
    const scored = stages[stage]?.RecordList.filter(({ IntegralType }) => IntegralType === type) ?? []
    // Guid is renamed so that standard items and scored records can be read in the same way below.
    const standard = standardOf(call.world, me)
      .filter(({ IntegralType }) => IntegralType === type)
      .map(({ Guid, ...item }) => ({ IntegralGuid: Guid, ...item }))
    // A record whose item has left the standard gets -1 and so sorts to the front.
    const place = (id?: string) => standard.findIndex(({ IntegralGuid }) => IntegralGuid === id)
    scored.sort((a, b) => place(a.IntegralGuid) - place(b.IntegralGuid))
    // A category that hasn't been scored still has the standard's items.
    const items = scored.length ? scored : standard
    const Templatelist = items.map(({ IntegralGuid, Integraldesc, Integralno, AddTime }) => {
      // Each item carries its score from all four stages, whichever was asked for. If only the
      // self-assessment gave it 8, the result is SelfScore 8 and -1 for the other three; a real 0
      // is kept.
      const scores = Object.entries(stages).map(([field, given]) => [
        field,
        given?.RecordList.find((record) => record.IntegralGuid === IntegralGuid)?.IntegralScore ?? -1,
      ])
      return { IntegralGuid, Integraldesc, Integralno, AddTime, ...Object.fromEntries(scores) }
    })
    return one({ PackageGuid: packageOf(me), Templatelist })
  },
})

type Stops = (month: Month, me: MemberPerson) => [stop: unknown, text: string][]

const changing =
  (
    who: typeof signedInMember,
    stops: Stops,
    change: (month: Month, call: Call, me: MemberPerson) => unknown,
  ) =>
  (call: Call) => {
    const me = who(call)
    const month = requestedMonth(call, me)
    // The order of stops decides which text the caller sees when several hold. All conditions are
    // computed beforehand, so each must cope with stages that are undefined.
    const stop = stops(month, me).find(([stopped]) => stopped)
    if (stop) throw new Refusal(stop[1])
    change(month, call, me)
    return done
  }

function sent(call: Call): Evaluation {
  call.need('Jobdesc', 'ScoreCount')
  // The evaluation is stored and later spread into replies, so the caller's token is blanked
  // first.
  const evaluation = { ...call.fields, Token: undefined }
  return { ...evaluation, ScoreCount: call.number('ScoreCount'), RecordList: call.list('RecordList') }
}

/**
 * A stage is replaced whole, not merged with what was there. The branch is noted with it, so the
 * month counts for the evaluator's branch at that time.
 */
const keep = (stage: 'self' | 'first' | 'final') => (month: Month, call: Call, me: MemberPerson) =>
  Object.assign(month, { [stage]: sent(call), branch: me.member.branch })

/**
 * A self-assessment is fixed once a first or final evaluation rests on it.
 */
const own: Stops = ({ person, first, final }, me) => [
  [person !== me, '只能操作本人的自评'],
  [first || final, '该月已完成评定，不能修改自评'],
]
const ownAndGiven: Stops = (month, me) => [...own(month, me), [!month.self, '该月还没有自评']]
const underWay: Stops = ({ self, final }) => [
  [!self, '该党员还未完成自评'],
  [final, '该党员已完成终评'],
]

/**
 * The forced route lets an elderly member's final evaluation go ahead without the earlier stages.
 * Lifting a NoPass clears the final stage alone, so underWay no longer stops the month and the
 * first evaluation can be updated or a final one given again.
 */
export const routes: Routes = {
  ...reading('self/comment', 'SelfScore'),
  ...reading('mutual', 'AvgScore'),
  ...reading('first/comment', 'FirstScore'),
  ...reading('final/comment', 'FinalScore'),
  [`${POST}/self/apply`]: changing(
    signedInMember,
    (month, me) => [[month.self, '该月已经自评'], ...own(month, me)],
    keep('self'),
  ),
  [`${POST}/self/apply/update`]: changing(signedInMember, ownAndGiven, keep('self')),
  [`${POST}/self/apply/delete`]: changing(signedInMember, ownAndGiven, (month) => {
    // Mutual scores go too, since they may be given only on top of a self-assessment. Left in
    // place, they would also stop the same members from scoring a new one.
    month.self = undefined
    month.mutual.clear()
  }),
  [`${POST}/mutual/apply`]: changing(
    signedInMember,
    (month, me) => [
      [month.person === me, '不能给自己互评'],
      [month.mutual.has(me.guid), '您已完成对该党员的互评'],
      ...underWay(month, me),
    ],
    (month, call, me) => month.mutual.set(me.guid, sent(call)),
  ),
  [`${POST}/first/apply`]: changing(
    signedInAdministrator,
    (month, me) => [[month.first, '该党员已完成初评'], ...underWay(month, me)],
    keep('first'),
  ),
  [`${POST}/first/update`]: changing(signedInAdministrator, underWay, keep('first')),
  [`${POST}/final/apply`]: changing(
    signedInAdministrator,
    (month, me) => [...underWay(month, me), [!month.first, '该党员还未完成初评']],
    keep('final'),
  ),
  [`${POST}/final/apply/admin/forced`]: changing(
    signedInAdministrator,
    ({ person, final }) => [
      [!isElderly(person), '只有老年党员可以直接终评'],
      [final, '该党员已完成终评'],
    ],
    keep('final'),
  ),
  [`${POST}/final/update`]: changing(
    signedInAdministrator,
    ({ final }) => [[!final, '该党员还未完成终评']],
    keep('final'),
  ),
  [`${POST}/comment/nopass/update`]: changing(
    signedInAdministrator,
    ({ final }) => [[!final?.NoPass, '该记录未被一票否决']],
    (month) => (month.final = undefined),
  ),
}
