import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { BranchMember, InflowMember, ShykMeeting } from './records'

export const useMeetingEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  const meetingNoticePublish = at<StateReply>(GUDO_API_URL, '/moru/v1/post/notice?format=json')
  const meetingSignIn = at<StateReply>(GUDO_API_URL, '/moru/v2/post/singin?format=json')
  return {
    // Participants
    PARTY_SIMPLE_LIST_URL: at<StateReply<unknown, BranchMember>>(
      GUDO_API_URL,
      '/moru/v1/get/partymeber/simple/list?format=json',
    ),
    SHYK_FLOW_LIST: at<StateReply<unknown, InflowMember>>(
      GUDO_API_URL,
      '/moru/v1/get/flow/partymember/inflow/list?format=json',
    ),

    // Older notices
    meetingNoticePublish,
    NOTICE_PUBLISH_URL: meetingNoticePublish,
    meetingNoticeModify: at<StateReply>(GUDO_API_URL, '/moru/v1/put/modify/notice/infor?format=json'),
    meetingDetail: at<StateReply>(GUDO_API_URL, '/moru/v2/get/notice/infor/guid?format=json'),
    NOTICE_DETAIL_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/notice/id?format=json'),
    NOTICE_NES_MESSAGE_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/notice/new?format=json'),
    SHYK_LIST_WAP: at<StateReply<unknown, ShykMeeting>>(
      GUDO_API_URL,
      '/moru/shyk/v1/get/notice/list?format=json',
    ),
    PARTY_SHYKMEETING: at<StateReply>(GUDO_API_URL, '/moru/v1/get/notice/list'),
    PARTY_SHYKMEETING_DELETE: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/notice/id'),

    // Sign-in
    meetingSignIn,
    MEETING_SINGIN_URL_V2: meetingSignIn,
    MEETING_SINGIN_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/post/singin?format=json'),
    SHKY_SININ_API: at<StateReply>(GUDO_API_URL, '/moru/shyk/v1/post/sign?format=json'),
    meetingHelpSignIn: at<StateReply>(GUDO_API_URL, '/moru/v1/post/notices/helpother/singin?format=json'),
    meetingSignin: at<StateReply>(GUDO_API_URL, '/moru/v1/get/havesignedin/notice/member/list?format=json'),
    meetingUnSignin: at<StateReply>(GUDO_API_URL, '/moru/v1/get/notsignin/notice/member/list?format=json'),

    // Older minutes
    MEETING_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/partymeeting/list?format=json'),
    MEETING_TYPE_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/meetingtype/list?format=json'),
    MEETING_POST_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partymeeting?format=json'),
    MEETING_UPDATE_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partymeeting/edit?format=json'),
  }
})
