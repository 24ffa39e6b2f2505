import type { Comment } from '@/components/posts/comments'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { ZtdrActiveBranch, ZtdrActivity, ZtdrParticipant, ZtdrPlan } from './records'

export const useThemeDayEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  const address = <One = unknown, Row = unknown>(path: string) =>
    at<StateReply<One, Row>>(GUDO_API_URL, `${path}?format=json`)
  return {
    ZTDR_LIST: address<unknown, ZtdrActivity>('/moru/v1/get/themeparty/list'),
    MY_ZTDR_LIST: address<unknown, ZtdrActivity>('/moru/v1/get/personal/join/themeparty/list'),
    ZTDR_ACTIVE_BRANCH: address<unknown, ZtdrActiveBranch>('/moru/v1/get/themepartyday/organiz/list'),
    ZTDR_NOTICE_DETAIL: address<ZtdrActivity>('/moru/v1/get/themeparty/detail'),
    ZTDR_NOTICE_PUBLISH: address<{ Guid: string }>('/moru/v2/get/themeparty/add'),
    ZTDR_NOTICE_UPDATE: address<{ Guid: string }>('/moru/v2/get/themeparty/edite'),
    ZTDR_NOTICE_DELETE: address('/moru/v1/get/themeparty/list/del'),
    ZTDR_SUMMARY_PUBLISH: address('/moru/v1/post/themeparty/meeting/publish'),
    ZTDR_SAME_TO_SHYK: address('/moru/v1/post/themeparty/to/shyk'),

    // Sign-in
    ZTDR_PERSON_LIST: address<{ SingCount?: number; NoSingCount?: number }, ZtdrParticipant>(
      '/moru/v1/get/themeparty/signuser/list',
    ),
    ZTDR_SIGNIN_METHOD: address('/moru/v1/post/themepartyday/scancode/sign'),
    ZTDR_SIGNIN_MORE: address('/moru/v1/post/themepartyday/sign'),
    ZTDR_SIGNIN_REBACK: address('/moru/v1/revoke/themepartyday/sign'),

    // Likes and comments
    ZTDR_ZAN: address('/moru/v1/post/themepartyday/likes/or/thumbsup'),
    ZTDR_COMMENT_LIST: address<unknown, Comment>('/moru/v1/get/themepartyday/discuss/list'),
    ZTDR_COMMENT_PUBLISH: address('/moru/v1/post/themepartyday/discuss/publish'),
    ZTDR_COMMENT_DELETE: address('/moru/v1/get/themepartyday/discuss/del'),

    // Plans
    ZTDR_PLAN_LIST: address<unknown, ZtdrPlan>('/moru/v1/get/themeparty/plan/list'),
    ZTDR_PLAN_DETAIL: address<ZtdrPlan>('/moru/v1/get/themeparty/plan/detail'),
    ZTDR_PLAN_PUBLISH: address('/moru/v1/get/themeparty/plan/add'),
    ZTDR_PLAN_UPDATE: address('/moru/v1/get/themeparty/plan/edite'),
    ZTDR_PLAN_DELETE: address('/moru/v1/get/themeparty/plan/list/del'),
  }
})
