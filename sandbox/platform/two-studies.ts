/*
 * Serves generated lessons in three sections, as a paged list and as single items. An item is
 * built from its number alone, so the list needs only to work out the numbers of its section.
 */
import type { Call, Routes } from '../frame/call'
import { one, pageOrNoMore } from '../frame/replies'
import { allow } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { article, articleHtml } from '../seed/articles'

const SECTIONS = ['lxyzzt', 'xdzdg', 'xxljh']
const LESSON_COLUMN = 2297
const LENGTH = 11

function item(call: Call, Id: number) {
  const { title, paragraphs, pictures, time } = article(call.world, Id, LESSON_COLUMN)
  const ThemePic = pictureUrl(call, pictures[0] ?? '')
  const NewsContent = articleHtml(paragraphs, [ThemePic])
  const NewsClicks = 60 + Id * 17
  return { Id, NewsTitle: title, ThemePic, NewsClicks, PostTime: time, RegionName: '云江省', NewsContent }
}

export const routes: Routes = {
  '/moru/get/news/list/': (call) => {
    allow(call, 'token')
    const section = SECTIONS.indexOf(call.text('Identity'))
    // Sections start 14 apart, so their numbers don't overlap: section 0 has 0 to 10, section 1
    // has 14 to 24. An unknown section gives an empty list.
    const ids = Array.from({ length: section < 0 ? 0 : LENGTH }, (_, at) => section * (LENGTH + 3) + at)
    return pageOrNoMore(call, ids, (id) => item(call, id))
  },
  '/moru/get/news/detail/': (call) => {
    allow(call, 'token')
    call.need('NewsID')
    return one(item(call, call.number('NewsID')))
  },
}
