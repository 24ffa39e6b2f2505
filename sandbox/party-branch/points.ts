/*
 * Reads points back for display: the caller's scores for a month, their own history and the tables
 * of the branch, ranked or not. row turns a Month into a reply line, and listed pages the months
 * and adds whatever else a handler supplies, such as a rank. A score that hasn't been given is
 * sent as -1, which keeps it apart from a real 0. No evaluation is changed here.
 */
import { formateDateYYYYMMtoYYYYM } from '@/core/months'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, pageOrNoMore } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import type { MemberPerson } from '../seed/people'
import { branchMonths, isElderly, monthOf, monthsAgo, useMonths, type Month } from '../seed/points'

const NEW = '/moru/v1/get/new'

/**
 * In the ranking, -1 also places members without a final evaluation below everyone who scored 0 or
 * more.
 */
const finalScore = ({ final }: Month) => final?.ScoreCount ?? -1

function row(call: Call, me: MemberPerson, month: Month) {
  const { person, self, mutual, first, final } = month
  // Mutual scores of 8 and 9 give an average of 8.5. The reduce below has no starting value and
  // would throw on an empty list, hence the test of its length.
  const given = [...mutual.values()].map(({ ScoreCount }) => ScoreCount)
  return {
    CommGuid: month.guid,
    UserGuid: person.guid,
    UserName: person.name,
    HeadPhotoUrl: person.headPhoto && pictureUrl(call, person.headPhoto),
    ApplyTime: formateDateYYYYMMtoYYYYM(month.month),
    SelfScore: self?.ScoreCount ?? -1,
    AvgScore: given.length ? given.reduce((sum, score) => sum + score) / given.length : -1,
    MyAvgScore: mutual.get(me.guid)?.ScoreCount ?? -1,
    FirstScore: first?.ScoreCount ?? -1,
    FinalScore: finalScore(month),
    NoPass: final?.NoPass ?? 0,
    IsOldPartyMembers: flag(isElderly(person)),
  }
}

function listed(call: Call, me: MemberPerson, months: Month[], more?: (month: Month) => object) {
  return pageOrNoMore(call, months, (month) => ({ ...row(call, me, month), ...more?.(month) }))
}

/**
 * Months are written as year and month, so comparing text also orders by date: '2024-11' comes
 * before '2024-09'. toSorted leaves the given array as it was.
 */
const newestFirst = (months: Month[]) => months.toSorted((a, b) => b.month.localeCompare(a.month))

const ownMonths = (call: Call, me: MemberPerson) =>
  newestFirst(useMonths(call.world).filter(({ person, self, final }) => person === me && (self || final)))

export const routes: Routes = {
  [`${NEW}/integral/month`]: (call) => {
    const me = signedInMember(call)
    // Without a month in the call, the newest one in which the caller has a self-assessment or
    // final evaluation is used, and failing that the present one.
    const asked = call.text('ApplyTime') || ownMonths(call, me)[0]?.month || monthsAgo(call.world, 0)
    const { self, first, final } = monthOf(call.world, me, asked)
    // The furthest stage supplies all five scores, with no mixing: a score missing from the final
    // evaluation becomes -1 even if the first one has it.
    const {
      ScoreCount = -1,
      ApplyScore = -1,
      TaskScore = -1,
      PlusScore = -1,
      MinusScore = -1,
    } = final ?? first ?? self ?? {}
    const ApplyTime = formateDateYYYYMMtoYYYYM(asked)
    // Zero stands both for a self-assessment and for a month with no evaluation at all.
    const ScoreType = final ? 3 : first ? 2 : 0
    return one({ ApplyTime, ScoreType, ScoreCount, ApplyScore, TaskScore, PlusScore, MinusScore })
  },
  [`${NEW}/integral/total/mylist`]: (call) => {
    const me = signedInMember(call)
    // A Year of '2024' keeps '2024-03'; an empty one keeps every month.
    const months = ownMonths(call, me).filter(({ month }) => month.startsWith(call.text('Year')))
    return listed(call, me, months)
  },
  [`${NEW}/integral/total/list`]: (call) => {
    const me = signedInMember(call)
    // Finds months in which this branch gave a final evaluation, so that by default the table
    // opens on the latest one with results.
    const decided = useMonths(call.world).filter(({ branch, final }) => final && branch === me.member.branch)
    const months = branchMonths(
      call.world,
      me,
      call.text('ApplyTime') || (newestFirst(decided)[0]?.month ?? monthsAgo(call.world, 0)),
    )
    if (!call.number('IsSort')) return listed(call, me, months)
    // Ranking happens before paging, so ranks run on across pages. A rank is the position of the
    // first equal score plus one: 95, 90, 90 and 80 are ranked 1, 2, 2 and 4.
    months.sort((a, b) => finalScore(b) - finalScore(a))
    // Members with equal scores have the same rank.
    return listed(call, me, months, (month) => ({
      UserNo: months.findIndex((other) => finalScore(other) === finalScore(month)) + 1,
    }))
  },
  [`${NEW}/partymeber/integral/apply/list`]: (call) => {
    const me = signedInMember(call)
    call.need('ApplyTime')
    return listed(call, me, branchMonths(call.world, me, call.text('ApplyTime')))
  },
  [`${NEW}/integral/usercomment/list`]: (call) => {
    const me = signedInAdministrator(call)
    call.need('ApplyTime')
    return listed(call, me, branchMonths(call.world, me, call.text('ApplyTime')))
  },
  '/moru/v1/get/avant/garde/party/member/earn/integral': (call) => {
    signedInMember(call)
    // Accepts task_002 to task_007; the call is acknowledged without adding points.
    if (!/^task_00[2-7]$/.test(call.text('TaskCode'))) throw new Refusal('任务不存在')
    return done
  },
}
