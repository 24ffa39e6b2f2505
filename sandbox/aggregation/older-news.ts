/*
 * Serves two older news lists from the platform's seed: one page of news, and two headlines in
 * descending order.
 */
import type { Routes } from '../frame/call'
import { done } from '../frame/replies'
import { newsItem, newsPage } from '../seed/platform-news'

const [NEWS, HEADLINES] = [2257, 2152]

export const routes: Routes = {
  '/v1/get/news/list': (call) => ({ ...done, DataList: newsPage(call, NEWS) }),
  '/v1/get/xftt/list': (call) => ({
    ...done,
    DataList: [1, 0].map((order) => newsItem(call, HEADLINES, order)),
  }),
}
