/*
 * Maps each request of the points service to its address and ties it to the type of its reply, so
 * that callers get typed answers without naming types themselves. The base addresses come from the
 * configuration handed to the callback: the urgent notice uses the common service, the rest use
 * `GUDO_API_URL`. Entries are grouped by the stage of the evaluation they serve.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type {
  ItemPackage,
  MemberMonthPoints,
  MonthlyPointsSummary,
  PointsEvaluation,
  PointsUrgentNotice,
  StandardSet,
} from './records'

/**
 * Shared by the lists of months, whether they show the user's own points or those of other
 * members. The first type argument is `unknown`, so that part of the reply has to be narrowed
 * before use.
 */
export type Months = StateReply<unknown, MemberMonthPoints>
/**
 * The reply with a package of items: the private package and the item lists of the four stages
 * share it.
 */
type Items = StateReply<ItemPackage>
/**
 * One evaluation as a stage's detail request returns it. It is partial because fields may be
 * absent; `resetPostData` fills such gaps, for instance a missing base score with -1 and a missing
 * bonus with 0.
 */
type Detail = StateReply<Partial<PointsEvaluation>>

/**
 * The evaluation form picks entries by computed key, through `detailApi` and `saveApi`, so a
 * renamed key has to be renamed in the stages too. Paths are sent as written, including spellings
 * such as `edite`. The word `get` or `post` in a path doesn't settle how it is requested: the form
 * deletes through `getWrapped` although that path says `post`. The paths of the points service
 * already contain a query, so further parameters have to be added to it.
 */
export const usePointsEndpoints = defineEndpoints(({ GUDO_API_URL, MIC_BASE_COMMON_URL }) => ({
  URGENT_NOTICE_API: at<DataReply<PointsUrgentNotice>>(MIC_BASE_COMMON_URL, '/moru/notice/getLastNotice'),

  // Standards
  GET_SCORE_STANDARD_LIST_API: at<StateReply<StandardSet>>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/template/list?format=json',
  ),
  GET_PRIVATE_PACKAGE_API: at<Items>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/privatepackage/list?format=json',
  ),
  ADD_SCORE_STANDARD_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/template/add?format=json'),
  UPDATE_SCORE_STANDARD_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/template/edite?format=json',
  ),
  DEL_SCORE_STANDARD_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/private/template/delete?format=json',
  ),

  // Members' points
  GET_SCORE_MEMBER_RANK_LIST: at<Months>(GUDO_API_URL, '/moru/v1/get/new/integral/total/list?format=json'),
  GET_SCORE_MEMBER_LIST_BY_TYPE_V2: at<Months>(
    GUDO_API_URL,
    '/moru/v1/get/new/partymeber/integral/apply/list?format=json',
  ),
  GET_SCORE_SELF_LIST_API: at<Months>(GUDO_API_URL, '/moru/v1/get/new/integral/total/mylist?format=json'),
  GET_SCORE_MONTH_API: at<StateReply<MonthlyPointsSummary>>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/month?format=json',
  ),
  GET_LATEST_MONTH_SCORE_LIST_API: at<Months>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/usercomment/list?format=json',
  ),

  /** Tells of a task that earns points. */
  POINTS_TASK_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/avant/garde/party/member/earn/integral?format=json',
  ),

  // Self evaluation
  POST_SCORE_APPLY_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/self/apply?format=json'),
  UPDATE_SCORE_APPLY_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/self/apply/update?format=json',
  ),
  DEL_SCORE_EVALUATE_RECORD_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/self/apply/delete?format=json',
  ),
  GET_SELF_COMMON_DETAIL_API: at<Detail>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/self/comment/detail?format=json',
  ),
  GET_SELF_COMMON_DETAIL_LIST_API: at<Items>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/self/comment/detail/temp/list?format=json',
  ),

  // Mutual evaluation
  GET_MUTUAL_COMMON_DETAIL_API: at<Detail>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/mutual/detail?format=json',
  ),
  POST_SCORE_MUTUAL_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/mutual/apply?format=json'),
  GET_SCORE_MUTUAL_LIST_API: at<Items>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/mutual/detail/temp/list?format=json',
  ),

  // First evaluation
  GET_FIRST_COMMON_DETAIL_API: at<Detail>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/first/comment/detail?format=json',
  ),
  POST_SCORE_FIRST_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/first/apply?format=json'),
  UPDATE_SCORE_FIRST_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/first/update?format=json'),
  GET_SCORE_FIRST_DETAIL_LIST_API: at<Items>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/first/comment/detail/temp/list?format=json',
  ),

  // Final evaluation
  GET_FINAL_COMMON_DETAIL_API: at<Detail>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/final/comment/detail?format=json',
  ),
  POST_SCORE_FINAL_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/final/apply?format=json'),
  UPDATE_SCORE_FINAL_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/new/integral/final/update?format=json'),
  GET_SCORE_FINAL_DETAIL_LIST_API: at<Items>(
    GUDO_API_URL,
    '/moru/v1/get/new/integral/final/comment/detail/temp/list?format=json',
  ),
  POST_ADMIN_FORCED_FINAL_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/final/apply/admin/forced?format=json',
  ),
  CANCEL_SCORE_MONTH_COMMON_APPLY_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/cancel?format=json',
  ),
  CANCEL_SCORE_EVAL_FINAL_API: at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/post/new/integral/comment/nopass/update?format=json',
  ),
}))
