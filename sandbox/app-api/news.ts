/*
 * Serves site news by column code: a page of the list, or one article chosen by its order in that
 * column.
 */
import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { found } from '../frame/rows'
import { siteNews, siteNewsDetail } from '../seed/site-news'

export const routes: Routes = {
  'api/v1/news/list': (call) => backend(call.page(siteNews(call, call.text('code')))),
  'api/v1/news/detail': (call) => {
    const detail = found(siteNewsDetail(call, call.text('code'), call.number('order')), '内容不存在')
    return backend(detail)
  },
}
