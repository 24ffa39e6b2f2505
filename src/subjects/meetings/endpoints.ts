/*
 * Gives each request of the meetings a name, an address below `GUDO_API_URL` and the type of its
 * reply. Callers pass an entry to `post`, which thereby knows what comes back. In `StateReply` the
 * first type argument describes `EntityT`, the second the rows that `rowsOf` returns. These types
 * are gone at runtime, so a reply of another shape isn't noticed here.
 */
import type { Comment } from '@/components/posts/comments'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type {
  BranchMember,
  DeletedMeeting,
  InflowMember,
  LeaveTypeEntry,
  ShykMeeting,
  ShykMeetingDetail,
  ShykMeetingTotals,
  ShykParticipant,
  ShykSignStats,
} from './records'

/**
 * The keys are what callers write, such as `api.SHYK_SUMMARY_PUBLISH` in the minutes' form, so a
 * key can't be renamed here alone. The spelling of keys and of paths is independent of each other.
 */
export const useMeetingEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  // Held in a constant because it is returned under two names below; a change to this address
  // reaches the callers of both.
  const meetingSignIn = at<StateReply>(GUDO_API_URL, '/moru/v2/post/singin?format=json')
  // Some addresses already carry `?format=json` and others have no query, so code that appends
  // parameters must handle both. The "get" in a path doesn't tell how it is requested: the
  // notice's form sends `SHYK_MEMBER_LIST` and `SHYK_NOTICE_LIST` through `post`.
  return {
    // Meetings
    SHYK_NOTICE_LIST: at<StateReply<ShykMeetingTotals, ShykMeeting>>(
      GUDO_API_URL,
      '/moru/shyk/v3/get/notice/list',
    ),
    SHYK_MYSELF_NOTICE_LIST: at<StateReply<undefined, ShykMeeting>>(
      GUDO_API_URL,
      '/moru/shyk/v3/get/myself/notice/list',
    ),
    SHYK_NOTICE_DETAIL: at<StateReply<ShykMeetingDetail>>(GUDO_API_URL, '/moru/shyk/v3/get/notice/detail'),
    SHYK_NOTICE_PUBLISH: at<StateReply<{ Guid: string }>>(GUDO_API_URL, '/moru/shyk/v3/post/notice'),
    SHYK_SUMMARY_PUBLISH: at<StateReply>(GUDO_API_URL, '/moru/shyk/v3/post/meetingsummary'),
    SHYK_DELETE_METTING: at<StateReply>(GUDO_API_URL, '/moru/shyk/v3/delete/notice'),
    SHYK_NOTICE_LIST_HSZ: at<StateReply<unknown, DeletedMeeting>>(
      GUDO_API_URL,
      '/moru/shyk/get/meeting/list/trashcan',
    ),
    SHYK_HSZ_RESTORE: at<StateReply>(GUDO_API_URL, '/moru/shyk/meeting/trashcan/restore'),

    // Likes and comments
    SHYK_ZAN: at<StateReply>(GUDO_API_URL, '/moru/shyk/post/likes/v1?format=json'),
    SHYK_COMMENT_LIST: at<StateReply<unknown, Comment>>(
      GUDO_API_URL,
      '/moru/shyk/get/discuss/list/v1?format=json',
    ),
    SHYK_COMMENT_PUBLISH: at<StateReply>(GUDO_API_URL, '/moru/shyk/put/discuss/v1?format=json'),
    SHYK_COMMENT_DELETE: at<StateReply>(GUDO_API_URL, '/moru/shyk/delete/discuss/v1?format=json'),

    // Attendance
    SHYK_MEMBER_LIST: at<StateReply<unknown, ShykParticipant>>(
      GUDO_API_URL,
      '/moru/shyk/v3/get/meeting/member/list',
    ),
    SHYK_ATTEND_LIST: at<StateReply<{ ObserverList?: { Name: string }[] }>>(
      GUDO_API_URL,
      '/moru/shyk/v3/get/meeting/observer/list',
    ),
    SHYK_SIGN_STSTS: at<StateReply<ShykSignStats>>(GUDO_API_URL, '/moru/shyk/v3/get/sign/stats'),
    SHYK_SIGNIN_METHOD: at<StateReply>(GUDO_API_URL, '/moru/shyk/v3/post/sign'),
    SHYK_SIGNIN_MORE: at<StateReply>(GUDO_API_URL, '/moru/shyk/v1/supplement/sign?format=json'),
    SHYK_APPLY_LEAVE: at<StateReply>(GUDO_API_URL, '/moru/shyk/v3/member/apply/leave'),
    SHYK_ADUIT_LEAVE: at<StateReply>(GUDO_API_URL, '/moru/shyk/v3/audit/leave'),
    SHYK_LEAVE_TYPE: at<StateReply<unknown, LeaveTypeEntry>>(GUDO_API_URL, '/gudo/get/dictionary'),

    // People who can be invited
    PARTY_SIMPLE_LIST_URL: at<StateReply<unknown, BranchMember>>(
      GUDO_API_URL,
      '/moru/v1/get/partymeber/simple/list?format=json',
    ),
    SHYK_FLOW_LIST: at<StateReply<unknown, InflowMember>>(
      GUDO_API_URL,
      '/moru/v1/get/flow/partymember/inflow/list?format=json',
    ),

    // The newest meetings, for the party home
    SHYK_LIST_WAP: at<StateReply<unknown, ShykMeeting>>(
      GUDO_API_URL,
      '/moru/shyk/v1/get/notice/list?format=json',
    ),

    // Sign-in
    meetingSignIn,
    MEETING_SINGIN_URL_V2: meetingSignIn,
    SHKY_SININ_API: at<StateReply>(GUDO_API_URL, '/moru/shyk/v1/post/sign?format=json'),
  }
})
