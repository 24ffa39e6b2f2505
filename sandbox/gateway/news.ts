import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { allow } from '../frame/rights'
import { columnLength, newsItem, newsPage } from '../seed/platform-news'
import { useTopics } from '../seed/topics'

const CAROUSEL = [2257, 2258, 2331, 2177]

export const routes: Routes = {
  '/news/get/news/list': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    return many(newsPage(call, call.number('ClassId')), columnLength(call))
  },
  '/news/get/news/scrollImage': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    // Order 1 always has a cover.
    return many(CAROUSEL.map((classId) => newsItem(call, classId, 1)))
  },
  '/news/get/class/list': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    const topics = useTopics(call)
    return many(call.page(topics), topics.length)
  },
}
