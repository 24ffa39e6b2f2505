/*
 * Typed addresses of the wish requests, all under `GUDO_API_URL`. The types given here decide what
 * `entityOf` and `rowsOf` yield to the code that reads the replies.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { MicroWish, WishCompletion, WishDynamic, WishReceiver } from './records'

export const useWishEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  // Adds the query to a path: '/moru/v1/post/microaspiration' becomes
  // '/moru/v1/post/microaspiration?format=json', so a path must not bring a query of its own.
  // `One` is the single entity of a reply and `Row` a row of its list; both stay unknown where
  // nothing is read from them, as for posts and deletions.
  const address = <One = unknown, Row = unknown>(path: string) =>
    at<StateReply<One, Row>>(GUDO_API_URL, `${path}?format=json`)
  return {
    GET_WXY_LIST_API: address<unknown, MicroWish>('/moru/v1/get/microaspiration/list'),
    GET_WXY_LIST_MY_GET_API: address<unknown, MicroWish>('/moru/v1/get/microaspiration/partymeber/list'),
    GET_WXY_DETAIL_API: address<MicroWish>('/moru/v1/get/microaspiration/guid'),
    GET_WXY_DETAIL_PERSION_API: address<unknown, WishReceiver>('/moru/v1/get/microaspiration/member/list'),
    GET_WXY_DETAIL_COMMENT_LIST_API: address<unknown, WishDynamic>(
      '/moru/v1/get/microaspiration/dynamic/list',
    ),
    GET_WXY_DETAIL_COMPLETE_API: address<WishCompletion>('/moru/v1/get/microaspiration/complete/list'),
    POST_WXY_API: address('/moru/v1/post/microaspiration'),
    POST_WXY_GET_API: address('/moru/v1/post/microaspiration/receive'),
    POST_WXY_COMPLETE_API: address('/moru/v1/post/microaspiration/finished'),
    POST_WXY_DYNAMIC_API: address('/moru/v1/post/microaspiration/recentnews'),
    DEL_WXY_API: address('/moru/v1/delete/microaspiration'),
    DEL_WXY_DYNAMIC_API: address('/moru/v1/delete/microaspiration/dynamic'),
  }
})
