import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { Activity } from './records'

export const useActivityEndpoints = defineEndpoints(({ GUDO_API_URL }) => ({
  // Activities
  activityList: at<StateReply<unknown, Activity>>(GUDO_API_URL, '/moru/v1/get/activity/list'),
  activityDetail: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activity/detail/guid'),
  activitySend: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/publish?format=json'),
  activityCatList: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activitycategory/list?format=json'),
  activityCateList: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activitycategory/list'),
  activityMobanList: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activity/template/list?format=json'),
  activityApplied: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activity/signup/list'),
  activityApply: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/signup'),
  activityStopApply: at<StateReply>(GUDO_API_URL, '/moru/v1/activity/signend/guid'),
  activityWantGo: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/wantgo'),
  activityZan: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/likes'),
  activityDiscussed: at<StateReply>(GUDO_API_URL, '/moru/v1/get/activity/discuss/list'),
  activityDiscussing: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/discuss'),
  activityReviewed: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/review'),
  activityRecommendDiscussing: at<StateReply>(GUDO_API_URL, '/moru/v1/post/activity/recommen'),
  activityDiscussDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/activity/discuss/Guid'),
  activityDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/activity/guid'),

  // Micro wishes
  GET_WXY_LIST_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microaspiration/list?format=json'),
  GET_WXY_LIST_MY_GET_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/microaspiration/partymeber/list?format=json',
  ),
  POST_WXY_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microaspiration?format=json'),
  GET_WXY_DETAIL_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microaspiration/guid?format=json'),
  GET_WXY_DETAIL_COMPLETE_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/microaspiration/complete/list?format=json',
  ),
  GET_WXY_DETAIL_PERSION_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/microaspiration/member/list?format=json',
  ),
  GET_WXY_DETAIL_COMMENT_LIST_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/microaspiration/dynamic/list?format=json',
  ),
  POST_WXY_GET_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microaspiration/receive?format=json'),
  POST_WXY_COMPLETE_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microaspiration/finished?format=json'),
  POST_WXY_DYNAMIC_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microaspiration/recentnews?format=json'),
  DEL_WXY_API: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/microaspiration?format=json'),
  DEL_WXY_DYNAMIC_API: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/microaspiration/dynamic?format=json'),
}))
