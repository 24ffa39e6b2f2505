/*
 * Builds the typed addresses of the news requests: the branch's own news lies under GUDO_API_URL,
 * the province's public list under RUTZ_API_URL.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { BranchNewsItem, PublicItem } from './records'

export const useBranchNewsEndpoints = defineEndpoints(({ GUDO_API_URL, RUTZ_API_URL }) => {
  // Two names below share this address, so a change here reaches the callers of both.
  const SJ_NEWS_LISTS_URL = at<StateReply<unknown, BranchNewsItem>>(
    GUDO_API_URL,
    '/moru/v1/get/news/list?format=json',
  )
  // Also goes out under two names. Changing an existing item has an address of its own,
  // POST_UPDATE_API.
  const SJ_POST_OPEN_API = at<StateReply>(GUDO_API_URL, '/moru/v1/post/news?format=json')
  return {
    // The branch's own news
    SJ_NEWS_LISTS_URL,
    OPEN_API: SJ_NEWS_LISTS_URL,
    SJ_POST_OPEN_API,
    POST_OPEN_API: SJ_POST_OPEN_API,
    POST_UPDATE_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/news/edite?format=json'),
    DELETE_NEWS_API: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/information/inforid?format=json'),

    // Public news of the whole province
    PUBLIC_JW_API: at<StateReply<unknown, PublicItem>>(
      RUTZ_API_URL,
      '/moru/get/public/info/list?format=json',
    ),
  }
})
