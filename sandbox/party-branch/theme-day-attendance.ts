/*
 * Records who attends a theme day and lists the result. A participant's status and time are set
 * together on two paths: signInToThemeDay for people signing in themselves before the end, and
 * change for those managing the day. change is told which statuses it may start from, so the
 * routes spell out the permitted steps.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, paged } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { globalId, type Person } from '../seed/people'
import { EXPECTED, ON_LEAVE, SIGNED, SIGNED_LATE } from '../seed/theme-days'
import { hasSigned, managedDay, themeDay } from './theme-day-record'

export function signInToThemeDay(call: Call, guid: string, me: Person) {
  const day = themeDay(call, guid)
  const participant = day.participants.find(({ person }) => person === me)
  if (!participant) throw new Refusal('您不在本次活动的参会人员中', 403)
  if (day.end < call.world.now()) throw new Refusal('活动已结束')
  if (hasSigned(participant)) throw new Refusal('您已签到，请勿重复签到')
  Object.assign(participant, { status: SIGNED, time: call.world.now() })
  return done
}

/** Changes a participant's attendance. Refused unless it is one of `from`. */
function change(call: Call, from: number[], status: number) {
  const participant = managedDay(call).participants.find(
    ({ person }) => globalId(person) === call.text('GloabId'),
  )
  // The list may be out of date when the call arrives. If one manager has already marked a
  // participant late, another's attempt to put them on leave is refused instead of overwriting it.
  if (!participant || !from.includes(participant.status)) throw new Refusal('签到状态已变更，请刷新后重试')
  Object.assign(participant, { status, time: call.world.now() })
  return done
}

/**
 * A SignFlag of 1 marks a late sign-in and any other value marks leave. Only these two can be
 * revoked, so a sign-in made by the participant, with status SIGNED, stays.
 */
export const routes: Routes = {
  '/moru/v1/get/themeparty/signuser/list': (call) => {
    signedInMember(call)
    const { participants } = themeDay(call)
    // Counted before the filter, so both totals cover all participants whatever IsSign asks for.
    const SingCount = participants.filter(hasSigned).length
    // IsSign is tested as text first, so that leaving it empty lists everybody. The time is sent
    // only for those who signed, since change also sets it for leave and on revoking.
    const rows = participants
      .filter((one) => !call.text('IsSign') || call.number('IsSign') === flag(hasSigned(one)))
      .map((one) => ({
        UserName: one.person.name,
        UserGloabId: globalId(one.person),
        UserGuid: one.person.guid,
        SignStatus: one.status,
        SignTime: hasSigned(one) ? one.time : null,
      }))
    return {
      ...paged(call, rows),
      EntityT: { SingCount, NoSingCount: participants.length - SingCount },
    }
  },
  '/moru/v1/post/themepartyday/scancode/sign': (call) =>
    signInToThemeDay(call, call.text('Guid'), signedInMember(call)),
  '/moru/v1/post/themepartyday/sign': (call) =>
    change(call, [EXPECTED], call.number('SignFlag') === 1 ? SIGNED_LATE : ON_LEAVE),
  '/moru/v1/revoke/themepartyday/sign': (call) => change(call, [SIGNED_LATE, ON_LEAVE], EXPECTED),
}
