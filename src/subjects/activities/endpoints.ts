/*
 * Ties each address of the activity service to the type of its reply, so that a request made with
 * it has a typed body. Composables call useActivityEndpoints, take the entries they need and hand
 * them to useAsk, or to the functions of useRequests directly.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type {
  Activity,
  ActivityCategory,
  ActivityDiscussion,
  ActivitySignUp,
  PosterTemplate,
} from './records'

/**
 * In StateReply the first type is the single record, which entityOf reads, and the second that of
 * the rows, which rowsOf reads; an address that only performs an action names neither. useAsk adds
 * format=json as a field, so an address needs it in its text only for callers that go past useAsk,
 * such as usePosterTemplates.
 */
export const useActivityEndpoints = defineEndpoints(({ GUDO_API_URL }) => ({
  activityList: at<StateReply<unknown, Activity>>(GUDO_API_URL, '/moru/v1/get/activity/list'),
  activityDetail: at<StateReply<Activity>>(GUDO_API_URL, '/moru/v1/get/activity/detail/guid'),
  activitySend: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/publish?format=json'),
  activityCatList: at<StateReply<unknown, ActivityCategory>>(
    GUDO_API_URL,
    '/moru/v1/get/activitycategory/list?format=json',
  ),
  activityCateList: at<StateReply<unknown, ActivityCategory>>(
    GUDO_API_URL,
    '/moru/v1/get/activitycategory/list',
  ),
  activityMobanList: at<StateReply<unknown, PosterTemplate>>(
    GUDO_API_URL,
    '/moru/v1/get/activity/template/list?format=json',
  ),
  activityApplied: at<StateReply<unknown, ActivitySignUp>>(GUDO_API_URL, '/moru/v1/get/activity/signup/list'),
  activityApply: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/signup'),
  activityStopApply: at<StateReply>(GUDO_API_URL, '/moru/v1/activity/signend/guid'),
  activityWantGo: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/wantgo'),
  activityZan: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/likes'),
  activityDiscussed: at<StateReply<unknown, ActivityDiscussion>>(
    GUDO_API_URL,
    '/moru/v1/get/activity/discuss/list',
  ),
  activityDiscussing: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/discuss'),
  activityReviewed: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/review'),
  activityRecommendDiscussing: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/recommen'),
  activityDiscussDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/activity/discuss/Guid'),
  activityDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/activity/guid'),
}))
