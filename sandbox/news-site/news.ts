/*
 * Serves news columns, recommendations and single items from the seeded platform news, with the
 * lists paged by newsPage and accompanied by a column length.
 */
import type { Routes } from '../frame/call'
import { many, one } from '../frame/replies'
import { allow } from '../frame/rights'
import { columnLength, newsDetail, newsItem, newsPage } from '../seed/platform-news'

const VANGUARD = 1017

export const routes: Routes = {
  '/moru2.0/get/news/xfzx': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    return many(newsPage(call, VANGUARD), columnLength(call))
  },
  '/moru2.0/get/news/recommended': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    const classId = call.number('ClassId')
    // Builds four candidates so that three remain once the excluded item is dropped: without the
    // one at order 5, those at 1, 6 and 7 are returned.
    const others = [1, 5, 6, 7].map((order) => newsItem(call, classId, order))
    return many(others.filter(({ Id }) => Id !== call.number('OutNewsIds')).slice(0, 3))
  },
  // Lists contain the following addresses, which need no token.
  '/moru2.0/get/news/detail': (call) => one(newsDetail(call, call.number('newsId'))),
  '/moru2.0/get/news/topic': (call) => many(newsPage(call, call.number('classId')), columnLength(call)),
}
