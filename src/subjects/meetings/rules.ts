import { isSet } from '@/core/flags'
import { LECTURE_TYPES } from './constants'
import type { Numbers } from './events'
import type { DeletedMeeting, ShykMeeting } from './records'

// What may be done with a meeting. `now` is always the service's time, never the phone's.

const DAY = 86_400_000

type Typed = Pick<ShykMeeting, 'MeetingType'>

export const isGroupMeeting = ({ MeetingType }: Typed) => String(MeetingType) === '102'
export const isLesson = ({ MeetingType }: Typed) => String(MeetingType) === '104'

export const lectureName = (code: unknown) =>
  LECTURE_TYPES.find(({ value }) => value === String(code))?.text ?? '其他'

export const notStarted = (meeting: ShykMeeting) => Number(meeting.MeetingStatus) === 1
export const isOpen = (meeting: ShykMeeting) => !Number(meeting.IsArchive)
export const isLiked = (meeting: ShykMeeting) => isSet(meeting.IsLikes)

/** Whether the detail shows the minutes, even if there are none yet, or else the notice. */
export const isRecord = (meeting: ShykMeeting) =>
  !!meeting.IsPostMeeting || Number(meeting.MeetingStatus) === 3

export const takesSignIns = (meeting: ShykMeeting, now: number) =>
  !meeting.IsPostMeeting && now <= meeting.EndTime
export const lacksMinutes = (meeting: ShykMeeting) => !meeting.IsPostMeeting && !notStarted(meeting)
export const mayEditMinutes = (meeting: ShykMeeting) =>
  !!meeting.IsPostMeeting && !notStarted(meeting) && isOpen(meeting)

const isSigned = (meeting: ShykMeeting) => isSet(meeting.IsSign)
const ON_LEAVE = 3

/** A service may leave the flag of a leave that was refused. */
const flagOf = (meeting: ShykMeeting) => {
  const flag = Number(meeting.SignFlag ?? 0)
  return flag === ON_LEAVE && Number(meeting.SignIsAudit) === -1 ? Number(isSigned(meeting)) : flag
}

export const maySignIn = (meeting: ShykMeeting) => !isSigned(meeting) && flagOf(meeting) !== ON_LEAVE
export const mayAskLeave = (meeting: ShykMeeting) =>
  notStarted(meeting) && !isSigned(meeting) && flagOf(meeting) === 0

/** Whether "补签" (a late sign-in) is offered. Each of the three places decides differently when a meeting is over. */
export function mayResign(meeting: ShykMeeting, now: number, place: 'branch' | 'own' | 'detail') {
  if (isSigned(meeting) || [2, ON_LEAVE].includes(flagOf(meeting))) return false
  const ended = now > meeting.EndTime
  if (place === 'own') return ended
  return (
    (ended || !!meeting.IsPostMeeting) && (place === 'detail' ? !!meeting.IsAttend : !notStarted(meeting))
  )
}

const BADGES: Record<number, { text: string; tag: string }> = {
  1: { text: '已签到', tag: 'tag-green' },
  2: { text: '已补签', tag: 'tag-blue' },
  3: { text: '已请假', tag: 'tag-orange' },
}

/** The tag that tells how the user attended a meeting, if they were invited to it. */
export function signBadge(meeting: ShykMeeting) {
  if (!meeting.IsAttend) return undefined
  if (!isSigned(meeting) && flagOf(meeting) === 0) return { text: '未签到', tag: 'tag-grey' }
  if (String(meeting.SignIsAudit) === '0') return { text: '待审核', tag: 'tag-orange' }
  return BADGES[flagOf(meeting)]
}

export const mayRestore = ({ UpdateTime, RestoreDay }: DeletedMeeting, now: number) =>
  !(Math.trunc((now - UpdateTime) / DAY) > (RestoreDay ?? Infinity))

export function addNumbers(meeting: ShykMeeting, { IsLikes, Addcomment, ClicksCount }: Numbers) {
  const add = (count: number | undefined, more = 0) => Math.max(0, (Number(count) || 0) + more)
  meeting.LikesCount = add(meeting.LikesCount, IsLikes)
  meeting.DiscussCount = add(meeting.DiscussCount, Addcomment)
  meeting.ClicksCount = add(meeting.ClicksCount, ClicksCount)
  if (IsLikes) meeting.IsLikes = IsLikes > 0 ? 1 : 0
}
