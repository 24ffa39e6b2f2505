/*
 * Serves generated news articles in a few fixed columns, as a paged list and as single items. Both
 * come from the same builder, so a row and its detail agree. A row's Guid carries the column and
 * order from which the detail is built again.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { one, pageOrNoMore } from '../frame/replies'
import { allow } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { article, articleHtml } from '../seed/articles'

/** The columns that the whole province may read. */
const COLUMNS = ['jw_rutz_dwgk_001', 'jw_rutz_wjxx_001', 'jw_rutz_shyk_001']
const LENGTH = 24

function item(call: Call, column: number, order: number) {
  const { title, intro, paragraphs, pictures, time } = article(call.world, order, column + 3)
  // The whole address is encoded, slashes and colon too, so a reader has to decode it once before
  // use.
  const ContentUrl = encodeURIComponent(`${call.base}/platform/moru/get/public/info/guid`)
  const row = {
    Guid: `${column}-${order}`,
    NewsTitle: title,
    NewsIntro: intro,
    ContentUrl,
    PostTime: time,
  }
  const body = articleHtml(paragraphs, [pictureUrl(call, pictures[0] ?? '')])
  return { row, detail: { ...row, NewsContent: body, FileEntityList: [], AttachEntityList: [] } }
}

export const routes: Routes = {
  '/moru/get/public/info/list': (call) => {
    allow(call, 'COMMON_TOKEN', 'token')
    const column = COLUMNS.indexOf(call.text('Identifer'))
    const rows = column < 0 ? [] : Array.from({ length: LENGTH }, (_, order) => item(call, column, order).row)
    return pageOrNoMore(call, rows)
  },
  '/moru/get/public/info/guid': (call) => {
    allow(call, 'COMMON_TOKEN', 'token')
    const [column = 0, order = 0] = call.text('Guid').split('-').map(Number)
    // Written as a negation so that NaN is refused too: "1-x" gives NaN, and NaN < 24 is false.
    // "1-5" gives column 1, order 5.
    if (!COLUMNS[column] || !(order < LENGTH)) throw new Refusal('内容不存在', 404)
    return one(item(call, column, order).detail)
  },
}
