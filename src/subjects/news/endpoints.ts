/*
 * Ties the address of each news service to the type of its reply, so that callers get typed
 * answers without naming the type themselves. The base addresses come from `defineEndpoints`, and
 * each entry adds its own path to one of them.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type {
  HomeListReply,
  NewsClass,
  NewsItem,
  NewsScrollPicture,
  RecommendFeedItem,
  SiteNewsItem,
} from './records'

/**
 * The type of the rows is the second parameter; these lists say nothing about the single entity.
 */
type NewsReply = StateReply<unknown, NewsItem>

/**
 * Entries typed `HomeListReply` may carry their rows in `DataList`, so read them with `newsOf`.
 */
export const useNewsEndpoints = defineEndpoints(
  ({ MIC_BASE_COMMON_URL, APPAPI_URL, MORUAPI_URL, KIVO_API_URL }) => ({
    // Lists on the home tab
    HOME_RECOMMEND_API: at<DataReply<RecommendFeedItem[]>>(MIC_BASE_COMMON_URL, '/news/recommend/list'),
    homeurl: at<HomeListReply>(APPAPI_URL, '/v1/get/news/list'),
    xftturl: at<HomeListReply>(APPAPI_URL, '/v1/get/xftt/list'),
    scrollImageListUrl: at<StateReply<unknown, NewsScrollPicture>>(
      MIC_BASE_COMMON_URL,
      '/news/get/news/scrollImage',
    ),

    // The platform news site
    xfsjbListUrl: at<HomeListReply>(MIC_BASE_COMMON_URL, '/news/get/news/list'),
    moruClassUrl: at<StateReply<unknown, NewsClass>>(MIC_BASE_COMMON_URL, '/news/get/class/list'),
    xfzxListUrl: at<NewsReply>(MORUAPI_URL, '/moru2.0/get/news/xfzx'),
    moruRecommendedUrl: at<NewsReply>(MORUAPI_URL, '/moru2.0/get/news/recommended'),
    moruMultipleColumnsListsUrl: at<NewsReply>(MORUAPI_URL, '/moru2.0/get/news/list2'),

    // The app's own site
    KIVO_COMMON_NEWS_LIST_API: at<DataReply<SiteNewsItem[]>>(KIVO_API_URL, 'api/v1/news/list'),
  }),
)
