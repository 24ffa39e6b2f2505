import { formatDateTime } from '@/core/dates'
import type { PartyMemberInfo } from '@/core/records'
import { REQUIRED_COLUMN } from './constants'
import type { CoursewareVideo } from './records'

/** An uninterrupted time of watching one video. */
export interface ViewingSpan {
  video: CoursewareVideo
  column: number | string
  start: number
  end: number
}

/** Shorter times aren't recorded. */
export const LEAST_SECONDS = 60

const timeText = (time: number) => formatDateTime(new Date(time))

/** The length in whole seconds, as the two times are sent. 0 if the clock has been set back meanwhile. */
export const secondsOf = ({ start, end }: ViewingSpan) =>
  Math.max(0, Math.floor(end / 1000) - Math.floor(start / 1000))

/** The form fields for the party-branch service. */
export function studyRecord(span: ViewingSpan) {
  const record = {
    Id: '',
    Guid: '',
    ClassroomGuid: span.video.id,
    Title: span.video.name,
    // On the phone, a video, of the platform's own courseware
    StudyType: '1',
    CourseType: '2',
    CourseTypeName: '视频',
    CourseSource: '1',
    StartTime: timeText(span.start),
    EndTime: timeText(span.end),
    StudyTime: (secondsOf(span) / 60).toFixed(2),
    MaxTime: span.video.videoLong ?? '',
  }
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [`RecordEntity[${name}]`, value]))
}

/** For the remote-education platform: a video on demand, watched by one person in this app (`source` 4). */
export const remoteEduRecord = (span: ViewingSpan, member: PartyMemberInfo) => ({
  organizGloabId: member.OrganizGloabId,
  organizCode: member.OrganizCode,
  organizName: member.OrganizName,
  programId: span.video.id,
  programName: span.video.name,
  playType: 0,
  programType: 0,
  programRequired: Number(span.column) === REQUIRED_COLUMN ? 1 : 0,
  startTime: timeText(span.start),
  endTime: timeText(span.end),
  addUserGuid: member.PartyMemberGUID,
  addUserGloabId: member.MemberGloabId,
  addUser: member.TrueName,
  saveType: 0,
  playTime: String(secondsOf(span)),
  coverImgUrl: span.video.cover,
  sourceVideoUrl: span.video.source,
  source: 4,
  flowCount: 0,
})
