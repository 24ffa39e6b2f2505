/*
 * Builds the feed of recommendations, a mix of news, branch items, films, topics and links. An
 * entry depends on its order number: this picks the kind from a repeating pattern and the content
 * from the seed. `feedItem` starts from an ordinary news item and lets each kind override what
 * differs.
 */
import type { Call, Routes } from '../frame/call'
import { done } from '../frame/replies'
import { allow, caller } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { article } from '../seed/articles'
import { branchNewsRow, visibleNews } from '../seed/branch-news'
import { columnLength, newsItem, PHONE_NEWSPAPER } from '../seed/platform-news'
import { useTopics } from '../seed/topics'
import { videosOf } from '../seed/videos'

const PAGE_SIZE = 10
const NEWS = 2257
const VIDEOS = 322

// 'moru_live' is a kind the client has no layout for.
const KINDS = [
  'xfzx',
  'xfzx',
  'dwgk',
  'xfzx',
  'ycjy',
  'moru_zt',
  'xfzx',
  'sjb',
  'shyk',
  'jgdj',
  'xfzx',
  'moru_live',
]

function feedItem(call: Call, order: number) {
  // The pattern repeats every 12 entries, so order 26 has the kind at index 2, `dwgk`.
  const kind = KINDS[order % KINDS.length] ?? ''
  const { intro, time, pictures } = article(call.world, order)
  const news = {
    ...newsItem(call, NEWS, order),
    DataType: 'xfzx',
    ClassName: '时政',
    NewsIntro: intro,
    PostTime: time,
  }
  // An article without pictures gets an empty cover.
  const cover = pictureUrl(call, pictures[0] ?? '')
  const member = caller(call)?.member
  switch (kind) {
    case 'dwgk':
    case 'shyk': {
      // What a branch publishes depends on the caller's membership; without a member there are no
      // rows.
      const rows = member ? visibleNews(call, member.branch, kind === 'dwgk' ? 'news_1002' : 'news_1003') : []
      // Each of these kinds stands once in the pattern, so the number of finished rounds is the
      // row's index: orders 2, 14 and 26 take rows 0, 1 and 2. When the rows run out, ordinary
      // news fills the place.
      const row = rows[Math.floor(order / KINDS.length)]
      return row
        ? { ...branchNewsRow(call, row), DataType: kind, Id: order, ClassId: 60, ClassName: '党务' }
        : news
    }
    case 'ycjy': {
      const films = videosOf(call, String(VIDEOS))
      // Films start again from the first when all were shown. The list must not be empty, or there
      // is no film to read from.
      const film = films[Math.floor(order / KINDS.length) % films.length]!
      return {
        ...news,
        DataType: kind,
        Id: film.id,
        ClassId: VIDEOS,
        ClassName: '远程教育',
        NewsTitle: film.name,
        NewsIntro: film.describes,
        ThemePic: film.cover,
        AddTime: time,
      }
    }
    case 'moru_zt': {
      // `DataType` and `NewsTitle` come after the topic's own fields, so that these can't replace
      // them.
      const topics = useTopics(call)
      return {
        ...news,
        ...topics[order % topics.length],
        DataType: kind,
        NewsTitle: topics[order % topics.length]?.ClassName,
      }
    }
    case 'sjb':
      return {
        ...news,
        ...newsItem(call, PHONE_NEWSPAPER, order),
        DataType: kind,
        ThemePic: cover,
        ThemePicArr: [cover],
      }
    case 'jgdj':
      return {
        ...news,
        DataType: kind,
        ThemePic: pictureUrl(call, 'banner-1.jpg'),
        LinkUrl: `${call.base}/mobile-site/party-building`,
      }
    default:
      return { ...news, DataType: kind }
  }
}

export const routes: Routes = {
  '/news/recommend/list': (call) => {
    allow(call, 'NEWS_API_MORU_TOKEN_V3')
    // The feed is as long as a news column. Only the orders are paged, so that entries are built
    // for the requested page alone.
    const orders = Array.from({ length: columnLength(call) }, (_, order) => order)
    return {
      ...done,
      Data: call.page(orders, call.number('pageIndex', 1), PAGE_SIZE).map((order) => feedItem(call, order)),
    }
  },
}
