/*
 * Finds meetings, decides who may read or change them, and builds the row that lists and details
 * share. ownMeeting builds on readMeeting and adds the checks for administrator, branch and
 * archive. Status and archiving are not stored but derived from the minutes and the clock, so they
 * move on without any write.
 */
import { posterUrl } from '../files/templates'
import { Refusal, type Call } from '../frame/call'
import { flag } from '../frame/replies'
import { ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import {
  ABSENT,
  ARCHIVED_AFTER,
  MEETING_TYPES,
  RESIGNED,
  SIGNED,
  useMeetings,
  type Meeting,
} from '../seed/meetings'
import type { Person } from '../seed/people'

/**
 * Compares person objects, so the person must come from the same world as the meeting.
 */
export const attendeeOf = ({ attendees }: Meeting, who: Person) =>
  attendees.find(({ person }) => person === who)

/** 1 still to come, 2 without minutes, 3 with minutes. */
export const statusOf = (call: Call, { minutes, start }: Meeting) =>
  minutes ? 3 : start <= call.world.now() ? 2 : 1

/**
 * A meeting without minutes is never archived, however long ago it ended.
 */
const isArchived = (call: Call, { minutes, end }: Meeting) =>
  !!minutes && end + ARCHIVED_AFTER < call.world.now()

/** A meeting. Refused unless the caller belongs to its branch or is invited. */
export function readMeeting(
  call: Call,
  id = call.text('Guid') || call.text('NoticeGuid'),
  me = signedInMember(call),
) {
  // Deleted meetings count as missing here, which keeps them out of reach of all routes that look
  // a meeting up this way.
  const meeting = found(
    useMeetings(call.world).find((one) => one.guid === id && !one.deleted),
    '会议通知记录不存在',
  )
  // Participants skip the branch check, so a guest from another branch can open the meeting.
  if (!attendeeOf(meeting, me)) ownBranch(me, meeting.branch.OrganizID)
  return meeting
}

/** A meeting that the caller may change. */
export function ownMeeting(call: Call, id?: string) {
  const meeting = readMeeting(call, id)
  // Being invited is enough to read, so the branch has to be checked again before a change.
  ownBranch(signedInAdministrator(call), meeting.branch.OrganizID)
  if (isArchived(call, meeting)) throw new Refusal('会议已归档，不能修改')
  return meeting
}

/**
 * The row depends on the caller. IsSign is set for someone who signed in and also for a late leave
 * that was agreed. SignFlag is 0 both for an absentee and for someone not invited; IsAttend tells
 * the two apart.
 */
export function meetingRow(call: Call, meeting: Meeting) {
  const me = signedInMember(call)
  const own = attendeeOf(meeting, me)
  return {
    Guid: meeting.guid,
    ThemeTitle: meeting.title,
    MeetingType: meeting.type,
    MeetingTypeName: MEETING_TYPES[meeting.type],
    MeetingStatus: statusOf(call, meeting),
    MeetingAddress: meeting.address,
    StartTime: meeting.start,
    EndTime: meeting.end,
    PostTime: meeting.posted,
    ThemePic: posterUrl(call, meeting.poster),
    OrganizName: meeting.branch.OrganizName,
    IsPostMeeting: !!meeting.minutes,
    IsArchive: flag(isArchived(call, meeting)),
    IsAttend: !!own,
    IsSign: flag(own?.flag === SIGNED || (own?.flag === RESIGNED && own.audit === 1)),
    SignFlag: own && own.flag !== ABSENT ? own.flag : 0,
    SignIsAudit: own?.audit,
    IsLikes: flag(meeting.likes.has(me)),
    LikesCount: meeting.likes.size,
    ClicksCount: meeting.clicks,
    DiscussCount: meeting.comments.length,
    IsExample: 0,
    fileList: (meeting.minutes?.photos ?? []).map((photo) => ({
      ...photo,
      FileUrl: pictureUrl(call, photo.FileUrl),
    })),
  }
}
