import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many } from '../frame/replies'
import { ownBranch, signedInMember } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { MEETING_TYPES, useMeetings, type Meeting } from '../seed/meetings'

function meetingRow(call: Call, meeting: Meeting, reader: string) {
  const over = meeting.end < call.world.now()
  return {
    Guid: meeting.guid,
    ThemeTitle: meeting.title,
    MeetingType: meeting.type,
    MeetingTypeName: MEETING_TYPES[meeting.type],
    /** Not started, without minutes, finished. */
    MeetingStatus: meeting.minutes ? 3 : over ? 2 : 1,
    MeetingAddress: meeting.address,
    StartTime: meeting.start,
    EndTime: meeting.end,
    PostTime: meeting.posted,
    ThemePic: pictureUrl(call, meeting.poster),
    OrganizName: meeting.branch.OrganizName,
    IsPostMeeting: flag(meeting.minutes),
    IsArchive: 0,
    IsAttend: 1,
    IsSign: flag(meeting.signed.has(reader)),
    SignFlag: flag(meeting.signed.has(reader)),
    IsLikes: 0,
    LikesCount: 0,
    ClicksCount: 0,
    DiscussCount: 0,
    IsExample: 0,
    fileList: [],
  }
}

function signIn(call: Call) {
  const me = signedInMember(call)
  const id = call.text('Guid') || call.text('NoticeGuid')
  const meeting = useMeetings(call.world).find((one) => one.guid === id)
  if (!meeting) throw new Refusal('会议不存在或已删除', 404)
  ownBranch(me, meeting.branch.OrganizID)
  if (meeting.end < call.world.now()) throw new Refusal('会议已结束')
  if (meeting.signed.has(me.guid)) throw new Refusal('您已签到，请勿重复签到')
  meeting.signed.add(me.guid)
  return done
}

export const routes: Routes = {
  '/moru/shyk/v1/get/notice/list': (call) => {
    const me = signedInMember(call)
    const rows = useMeetings(call.world)
      .filter(({ branch }) => branch === me.member.branch)
      .sort((one, other) => other.posted - one.posted)
    return many(
      call.page(rows).map((one) => meetingRow(call, one, me.guid)),
      rows.length,
    )
  },
  '/moru/shyk/v1/post/sign': signIn,
  '/moru/v2/post/singin': signIn,
}
