/*
 * Takes a branch's meetings from notice through minutes to the bin and back, and handles likes and
 * comments. Lists first select meetings, then narrow them by type and state, and last turn them
 * into rows with page. Editing a notice, adding minutes and deleting go through ownMeeting and
 * alter the stored object, so the next read shows the change. Deleting only stamps a time, which
 * is what makes restoring possible.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, paged } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { timeIn } from '../frame/times'
import { DAY } from '../frame/world'
import { ABSENT, MEETING_TYPES, useMeetings, type Meeting, type Minutes } from '../seed/meetings'
import { globalId, membersOf, usePeople } from '../seed/people'
import { attendeeOf, meetingRow, ownMeeting, readMeeting, statusOf } from './meeting-record'

const RESTORE_DAYS = 30

/**
 * A sent object in which fields may be absent, so its readers need defaults or checks.
 */
type Texts = Record<string, string | undefined>

/** The newest first. */
const meetings = (call: Call, wanted: (meeting: Meeting) => unknown) =>
  useMeetings(call.world)
    .filter(wanted)
    .sort((one, other) => other.posted - one.posted)

function ofBranch(call: Call, inBin = false) {
  const own = signedInMember(call).member.branch
  // Leaving the branch out means the caller's own. Naming another one is refused, not answered
  // with an empty list.
  if (![own.OrganizGloabId, ''].includes(call.text('OrganizGloabId')))
    throw new Refusal('无权访问其他支部的数据', 403)
  return meetings(call, ({ branch, deleted }) => branch === own && !!deleted === inBin)
}

/**
 * A MeetingType of 0 switches the filter off; otherwise the codes are compared as text.
 */
const ofType = (call: Call) => (meeting: Meeting) =>
  !call.number('MeetingType') || meeting.type === call.text('MeetingType')
/**
 * States start at 1, which leaves 0 free to mean all of them. Asking for 2 matches only meetings
 * whose status is 2.
 */
const inState = (call: Call) => (meeting: Meeting) =>
  [0, statusOf(call, meeting)].includes(call.number('MeetingStatus'))

/**
 * Fields from more are spread last, so they win over those of meetingRow.
 */
const page = (call: Call, rows: Meeting[], more?: (meeting: Meeting) => object) =>
  paged(call, rows, (meeting) => ({ ...meetingRow(call, meeting), ...more?.(meeting) }))

function totalsOf(call: Call, counted: Meeting[]) {
  const [NoNOWCount, NoMeetingCount, MeetingCount] = [1, 2, 3].map(
    (status) => counted.filter((meeting) => statusOf(call, meeting) === status).length,
  )
  // The names are matched to the types by the order of the keys in MEETING_TYPES, so each count
  // depends on that order.
  const [ZwhCount, DxzCount, ZbdyCount, DkCount] = Object.keys(MEETING_TYPES).map(
    (code) => counted.filter(({ type }) => type === code).length,
  )
  return {
    TotalCount: counted.length,
    NoNOWCount,
    NoMeetingCount,
    MeetingCount,
    ZwhCount,
    DxzCount,
    ZbdyCount,
    DkCount,
  }
}

/** A new meeting of the calling administrator's branch. */
function addMeeting(
  call: Call,
  given: Pick<Meeting, 'type' | 'title' | 'address' | 'start' | 'end' | 'poster' | 'attendees' | 'minutes'>,
) {
  const { name: author, member } = signedInAdministrator(call)
  const fresh = { guid: randomUUID(), posted: call.world.now(), likes: new Set([]), clicks: 0, comments: [] }
  const meeting: Meeting = { ...fresh, ...given, author, branch: member.branch }
  useMeetings(call.world).push(meeting)
  return meeting
}

function publishNotice(call: Call) {
  const notice = (call.value('NoticeEntity') ?? {}) as Texts
  const {
    Guid,
    MeetingType: type = '',
    ThemeTitle: title,
    MeetingAddress: address = '',
    ThemePic: poster = '',
  } = notice
  // With a Guid this is an edit, and ownMeeting refuses a foreign or archived meeting at once.
  // Nothing is stored until the checks below have passed.
  const edited = Guid ? ownMeeting(call, Guid) : undefined
  const asked = call.list<Texts>('MemberList').map(({ GloabId }) => GloabId)
  // An edit keeps the records of people who stay invited. If A has signed in and B is absent,
  // sending A and C leaves A signed, adds C as absent and drops B. Going through the stored people
  // also ignores unknown identifiers and turns a repeated one into a single attendee.
  const attendees = usePeople(call.world)
    .filter((person) => asked.includes(globalId(person)))
    .map((person) => (edited && attendeeOf(edited, person)) ?? { person, flag: ABSENT })
  const [start, end] = [timeIn(notice.StartTime), timeIn(notice.EndTime)]
  // Written as a negation because a comparison with NaN or undefined is false, so an unusable time
  // is refused as well as a wrong order.
  if (!title || !MEETING_TYPES[type] || !attendees.length || !(start < end))
    throw new Refusal('会议信息不完整')
  const given = { type, title, address, start, end, poster, attendees }
  // Only the given fields are overwritten on an edit; identifier, posting time, likes and comments
  // survive.
  return one({ Guid: (edited ? Object.assign(edited, given) : addMeeting(call, given)).guid })
}

function publishMinutes(call: Call) {
  const sent = (call.value('ShykPartyMeeting') ?? {}) as Texts & { FileList?: Minutes['photos'] }
  // Whatever is not picked out by name ends up in fields, which the detail route later spreads
  // into its record.
  const { NoticeGuid = '', ThemeTitle, MeetingAddress, EndTime, FileList: photos = [], ...fields } = sent
  const meeting = ownMeeting(call, NoticeGuid)
  // Status 3 passes too, so minutes can be sent again and replace the earlier ones until the
  // meeting is archived.
  if (statusOf(call, meeting) === 1) throw new Refusal('会议尚未开始')
  const observers = call.list<{ Observer: string }>('ShykObserverList').map(({ Observer }) => Observer)
  // The minutes also correct the notice itself. Moving the end shifts the moment of archiving,
  // which is counted from it.
  Object.assign(meeting, { title: ThemeTitle, address: MeetingAddress, end: timeIn(EndTime) })
  meeting.minutes = { fields, photos, observers }
  return done
}

export const routes: Routes = {
  '/moru/shyk/v1/get/notice/list': (call) => page(call, ofBranch(call)),
  '/moru/shyk/v3/get/notice/list': (call) => {
    const all = ofBranch(call)
    const typed = all.filter(ofType(call))
    // Members have a tab for each type, so the counts include all types.
    const EntityT = totalsOf(call, call.number('RangeType') ? all : typed)
    // The state filter applies to the page alone, so choosing a state does not change the totals.
    return { ...page(call, typed.filter(inState(call))), EntityT }
  },
  '/moru/shyk/v3/get/myself/notice/list': (call) => {
    const me = signedInMember(call)
    // Selects by invitation, not by branch, so meetings of other branches can appear. IsSign -1
    // narrows the list to those where the caller is still absent.
    const mine = meetings(call, (meeting) => {
      const own = attendeeOf(meeting, me)
      return !meeting.deleted && own && (call.number('IsSign') !== -1 || own.flag === ABSENT)
    })
    return page(call, mine.filter(ofType(call)).filter(inState(call)))
  },
  '/moru/shyk/v3/get/notice/detail': (call) => {
    const meeting = readMeeting(call)
    // Counted before the row is built, so ClicksCount includes this visit.
    meeting.clicks++
    const { fileList: FileList, ...row } = meetingRow(call, meeting)
    const PartySecretary = membersOf(call.world, meeting.branch.OrganizID).find(
      ({ member }) => member.secretary,
    )?.name
    // Later spreads win: LectureType 0 is a default that the minutes may replace, while the fields
    // of the row cannot be overridden by the minutes.
    const record = {
      LectureType: 0,
      ...meeting.minutes?.fields,
      ...row,
      FileList,
      PartySecretary,
      AddUser: meeting.author,
    }
    return { ...one(record), SystemTime: call.world.now() }
  },
  '/moru/shyk/v3/get/meeting/observer/list': (call) =>
    one({ ObserverList: (readMeeting(call).minutes?.observers ?? []).map((Name) => ({ Name })) }),
  '/moru/shyk/v3/post/notice': publishNotice,
  '/moru/shyk/v3/post/meetingsummary': publishMinutes,

  '/moru/shyk/v3/delete/notice': (call) => {
    ownMeeting(call).deleted = call.world.now()
    return done
  },
  '/moru/shyk/get/meeting/list/trashcan': (call) => {
    // ofBranch is content with any member, so the bin needs its own check for an administrator.
    signedInAdministrator(call)
    return page(call, ofBranch(call, true), ({ deleted }) => ({
      UpdateTime: deleted,
      RestoreDay: RESTORE_DAYS,
    }))
  },
  '/moru/shyk/meeting/trashcan/restore': (call) => {
    signedInAdministrator(call)
    // Searches the bin directly because readMeeting, and with it ownMeeting, does not find deleted
    // meetings.
    const meeting = ofBranch(call, true).find(({ guid }) => guid === call.text('Guid'))
    // The limit is 31 full days, so a meeting deleted 30 and a half days ago can still be
    // restored.
    if (!meeting?.deleted || call.world.now() - meeting.deleted >= (RESTORE_DAYS + 1) * DAY)
      throw new Refusal('该会议无法恢复')
    meeting.deleted = undefined
    return done
  },

  '/moru/shyk/post/likes/v1': (call) => {
    // A non-zero OpTypeId takes the like back. Likes are a set, so liking twice counts once.
    readMeeting(call).likes[call.number('OpTypeId') ? 'delete' : 'add'](signedInMember(call))
    return done
  },
  '/moru/shyk/get/discuss/list/v1': (call) => {
    const rows = readMeeting(call).comments.map(({ guid, author, text, time }) => ({
      Guid: guid,
      PublishUserName: author.name,
      AddTime: time,
      DiscussDesc: text,
      IsPublisher: flag(author === signedInMember(call)),
    }))
    return paged(call, rows)
  },
  '/moru/shyk/put/discuss/v1': (call) => {
    call.need('DiscussDesc')
    const comment = { guid: randomUUID(), author: signedInMember(call), text: call.text('DiscussDesc') }
    readMeeting(call).comments.unshift({ ...comment, time: call.world.now() })
    return done
  },
  '/moru/shyk/delete/discuss/v1': (call) => {
    const me = signedInMember(call)
    // The call names the comment but not its meeting, so all meetings are searched. Another
    // person's comment does not match and ends in the refusal below.
    for (const { comments } of useMeetings(call.world)) {
      const place = comments.findIndex(({ guid, author }) => guid === call.text('InforGuid') && author === me)
      // The check on place matters: splice with -1 would remove the last comment.
      if (place >= 0) return (comments.splice(place, 1), done)
    }
    throw new Refusal('只能删除自己的评论', 403)
  },
}
