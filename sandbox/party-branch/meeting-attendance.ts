/*
 * Moves participants between the states absent, signed, on leave and resigned, and reports on
 * them. The state lives in the attendee record inside the meeting and is changed in place. Signing
 * in and asking for leave both pass through absentee, so they start from the absent state. An
 * administrator's refusal of a request leads back to that state.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import { ABSENT, ON_LEAVE, RESIGNED, SIGNED, type Meeting } from '../seed/meetings'
import { globalId, type Person } from '../seed/people'
import { attendeeOf, ownMeeting, readMeeting } from './meeting-record'
import { signInToOlderNotice } from './older-notices'

/**
 * Compares text, so the birthday must begin with a four-digit year: '1971-12-31' counts as old,
 * '1972-01-01' does not.
 */
const isOld = ({ birthday }: Person) => birthday < '1972'

/** A participant who has neither signed in nor asked for anything. */
function absentee(meeting: Meeting, person: Person) {
  const own = attendeeOf(meeting, person)
  if (!own) throw new Refusal('您不是本次会议的参会人员', 403)
  // A refused request sets the flag back to ABSENT, so that person passes here again and may sign
  // in or make another request.
  if (own.flag !== ABSENT)
    throw new Refusal(own.flag === SIGNED ? '您已签到，请勿重复签到' : '您已提交过申请')
  return own
}

function findAttendee(meeting: Meeting, id: string) {
  return found(
    meeting.attendees.find(({ person }) => globalId(person) === id),
    '参会人员不存在',
  )
}

/**
 * The undefined audit is deliberate: Object.assign copies it and so clears the mark of an earlier
 * refused request.
 */
const signed = (call: Call) => ({ flag: SIGNED, time: call.world.now(), audit: undefined })

/**
 * An undefined id makes readMeeting take the identifier from the call. Signing in is still
 * possible at the exact end time, but not after it.
 */
export function signInToMeeting(call: Call, id?: string, me = signedInMember(call)) {
  const meeting = readMeeting(call, id, me)
  if (meeting.end < call.world.now()) throw new Refusal('会议已结束')
  Object.assign(absentee(meeting, me), signed(call))
  return done
}

/**
 * Where signInToOlderNotice is tried first, the meeting is looked up only if it returns null or
 * undefined. A refusal thrown there ends the call.
 */
export const routes: Routes = {
  '/moru/shyk/v1/post/sign': (call) => signInToOlderNotice(call) ?? signInToMeeting(call),
  '/moru/shyk/v3/post/sign': (call) => signInToMeeting(call),
  '/moru/v2/post/singin': (call) => signInToOlderNotice(call) ?? signInToMeeting(call),
  '/moru/shyk/v1/supplement/sign': (call) => {
    // The end time is not checked here, so an administrator can sign for someone after the
    // meeting, until ownMeeting refuses because it is archived.
    const meeting = ownMeeting(call)
    const { person } = findAttendee(meeting, call.text('GloabId'))
    if (!isOld(person)) throw new Refusal('只能为老年党员代签')
    Object.assign(absentee(meeting, person), signed(call))
    return done
  },
  '/moru/shyk/v3/member/apply/leave': (call) => {
    call.need('Reason', 'LeaveType')
    const meeting = readMeeting(call)
    const late = call.number('LeaveType') === -1
    const time = call.world.now()
    // The comparison of times binds tighter than !==. LeaveType -1 is accepted from the start time
    // on, other types only before it. For a start at 10:00, a request at 10:00 must therefore be
    // of type -1.
    if (late !== meeting.start <= time) throw new Refusal(late ? '会议尚未开始' : '会议已开始，不能请假')
    const request = { time, leaveType: call.text('LeaveType'), reason: call.text('Reason'), audit: 0 }
    Object.assign(absentee(meeting, signedInMember(call)), request, { flag: late ? RESIGNED : ON_LEAVE })
    return done
  },
  '/moru/shyk/v3/audit/leave': (call) => {
    const asking = findAttendee(ownMeeting(call), call.text('UserGloabId'))
    // Audit is 0 while a request waits, 1 when agreed and -1 when refused. It is undefined for
    // someone who never asked, so that case is refused here too.
    if (asking.audit !== 0) throw new Refusal('该申请已处理')
    Object.assign(asking, call.number('IsAudit') === 1 ? { audit: 1 } : { audit: -1, flag: ABSENT })
    return done
  },
  '/moru/shyk/v3/get/meeting/member/list': (call) =>
    many(
      readMeeting(call).attendees.map(({ person, ...own }) => ({
        UserGloabId: globalId(person),
        Name: person.name,
        HeadImages: pictureUrl(call, person.headPhoto),
        IsOld: flag(isOld(person)),
        SignFlag: own.flag,
        [own.flag === SIGNED ? 'SignTime' : 'LeaveTime']: own.time,
        LeaveType: own.leaveType,
        Reason: own.reason,
        IsAudit: own.audit,
      })),
    ),
  '/moru/shyk/v3/get/sign/stats': (call) => {
    const { attendees } = readMeeting(call)
    // The flags must stay in the same order as the names on the left, or the counts change places.
    const [SignNum, NoSignNum, LeaveNum, ReSignNum] = [SIGNED, ABSENT, ON_LEAVE, RESIGNED].map(
      (wanted) => attendees.filter((own) => own.flag === wanted).length,
    )
    return one({ TotalNum: attendees.length, SignNum, NoSignNum, LeaveNum, ReSignNum })
  },
}
