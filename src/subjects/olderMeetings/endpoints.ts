/*
 * Builds the addresses of the older meeting service on the base `GUDO_API_URL` and gives each the
 * type of its reply. `one` is for replies read as a single entity, `many` for those read as rows.
 * Where a path lacks `?format=json`, as with `PARTY_SHYKMEETING`, callers send `format` in the
 * query instead.
 */
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import type { COMMITTEE } from './constants'
import type { LegacyMeetingNotice, SignedMember, UnsignedMember } from './records'

export const useOlderMeetingEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  const one = <One>(path: string) => at<StateReply<One>>(GUDO_API_URL, path)
  // The rows are the second type argument, so the entity of such a reply stays `unknown`.
  const many = <Row>(path: string) => at<StateReply<unknown, Row>>(GUDO_API_URL, path)
  // Two names below share this one address, so a change here reaches both.
  const meetingNoticePublish = one('/moru/v1/post/notice?format=json')
  return {
    // Notices
    PARTY_SHYKMEETING: many<LegacyMeetingNotice>('/moru/v1/get/notice/list'),
    PARTY_SHYKMEETING_DELETE: one('/moru/v1/delete/notice/id'),
    NOTICE_DETAIL_URL: one<LegacyMeetingNotice>('/moru/v1/get/notice/id?format=json'),
    meetingDetail: one<LegacyMeetingNotice>('/moru/v2/get/notice/infor/guid?format=json'),
    meetingNoticePublish,
    NOTICE_PUBLISH_URL: meetingNoticePublish,
    meetingNoticeModify: one('/moru/v1/put/modify/notice/infor?format=json'),

    // Attendance
    meetingSignin: many<SignedMember>('/moru/v1/get/havesignedin/notice/member/list?format=json'),
    meetingUnSignin: many<UnsignedMember>('/moru/v1/get/notsignin/notice/member/list?format=json'),
    meetingHelpSignIn: one('/moru/v1/post/notices/helpother/singin?format=json'),

    // Minutes
    MEETING_API: many<BranchNewsItem>('/moru/v1/get/partymeeting/list?format=json'),
    MEETING_TYPE_API: many<typeof COMMITTEE>('/moru/v1/get/meetingtype/list?format=json'),
    MEETING_POST_API: one('/moru/v1/post/partymeeting?format=json'),
    MEETING_UPDATE_API: one('/moru/v1/post/partymeeting/edit?format=json'),
  }
})
