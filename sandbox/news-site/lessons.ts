import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { allow } from '../frame/rights'
import { newsItem } from '../seed/platform-news'

const PAGES = 3

export const routes: Routes = {
  // "2296:3,2297:2" asks for three items of one column and two of the other on each page.
  '/moru2.0/get/news/list2': (call) => {
    allow(call, 'MORU_NEWS_TOKEN')
    const page = call.number('PageIndex', 1)
    const rows = call
      .text('ClassIds')
      .split(',')
      .flatMap((entry) => {
        const [column = 0, length = 0] = entry.split(':').map(Number)
        return Array.from({ length }, (_, at) => newsItem(call, column, (page - 1) * length + at))
      })
    return many(page > PAGES ? [] : rows)
  },
}
