import { Refusal, type Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { siteNews, siteNewsDetail } from '../seed/site-news'

export const routes: Routes = {
  'api/v1/news/list': (call) => backend(call.page(siteNews(call, call.text('code')))),
  'api/v1/news/detail': (call) => {
    const detail = siteNewsDetail(call, call.text('code'), call.number('order'))
    if (!detail) throw new Refusal('内容不存在', 404)
    return backend(detail)
  },
}
