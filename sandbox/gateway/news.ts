/*
 * Answers the platform's news addresses: a page of a column, the carousel and the classes below a
 * class. The items themselves come from the seed, and each handler passes `allow` before it builds
 * a reply.
 */
import type { Routes } from '../frame/call'
import { many, paged } from '../frame/replies'
import { allow } from '../frame/rights'
import { columnLength, newsItem, newsPage } from '../seed/platform-news'
import { SHELVES } from '../seed/study-texts'
import { useTopics } from '../seed/topics'

const CAROUSEL = [2257, 2258, 2331, 2177]

export const routes: Routes = {
  '/news/get/news/list': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    return many(newsPage(call, call.number('ClassId')), columnLength(call))
  },
  '/news/get/news/scrollImage': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    // The item with order 1 always has a cover.
    return many(CAROUSEL.map((classId) => newsItem(call, classId, 1)))
  },
  '/news/get/class/list': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    const parent = call.number('ClassId')
    // A shelf's class number follows from its position: below class 100, the second shelf would be
    // 100 + 1 + 1 = 102.
    const shelves = SHELVES[parent]?.map((ClassName, at) => ({
      ClassName,
      LinkUrl: `${call.base}/news-site/moru2.0/get/news/topic?format=json&classId=${parent + at + 1}`,
    }))
    // A class without shelves falls through to the topics, which are paged.
    if (shelves) return many(shelves)
    const topics = useTopics(call, parent)
    return paged(call, topics)
  },
}
