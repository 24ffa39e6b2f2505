/*
 * Answers for the public office: cases, guides, news and citizens' posts. Most routes cut a page
 * from seeded rows and wrap it with `rows`, while posts are composed here from people and
 * opinions. Guide entries link back to the detail route below, so the two paths must change
 * together.
 */
import type { Routes } from '../frame/call'
import { done, one } from '../frame/replies'
import { allow } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { HOUR } from '../frame/world'
import {
  PUBLIC_OFFICE,
  casePage,
  governmentNews,
  guideCategories,
  guideEntries,
  guideEntry,
  opinion,
} from '../seed/government'
import { guid } from '../seed/identifiers'
import { usePeople } from '../seed/people'

const rows = (DataList: object[]) => ({ ...done, DataList })

export const routes: Routes = {
  '/v1/get/bsfw/list': (call) => ({ ...done, DataEntity: casePage(call, PUBLIC_OFFICE) }),
  '/v1/get/bszn/type/list': (call) => rows(call.page(guideCategories)),
  '/v1/get/bszn/list': (call) =>
    rows(
      call.page(guideEntries(call)).map((entry) => ({
        ...entry,
        ContentUrl: `${call.base}/aggregation/v1/get/bszn/detail?NewsId=${entry.Id}`,
      })),
    ),
  '/v1/get/bszn/detail': (call) => one(guideEntry(call, PUBLIC_OFFICE)),
  '/v3/get/zwdt/tj/list': (call) => {
    allow(call, 'NEWS_API_MORU_TOKEN_V3')
    return rows(governmentNews(call, PUBLIC_OFFICE, 9, 24))
  },
  '/v3/get/mqsd/list': (call) => {
    allow(call, 'NEWS_API_MORU_TOKEN_V3')
    // Pairs up to fourteen people with opinions. `order` counts from 0 within the slice, so the
    // posts are 4, 10, 16 and more hours old, newest first.
    const posts = usePeople(call.world)
      .slice(13, 27)
      .map(({ name, headPhoto }, order) => {
        // Takes the photos out of the spread, as the reply carries them as addresses in
        // `PhotoListFile`.
        const { photos, ...told } = opinion(order + 3)
        return {
          ...told,
          DataType: 'Recommend',
          DiaryGUID: guid(`recommended post ${order}`),
          UserName: name,
          HeadPhoto: pictureUrl(call, headPhoto),
          PostTime: call.world.now() - (order * 6 + 4) * HOUR,
          RegionName: ['白鹭镇', '松溪乡', '双桥街道'][order % 3],
          PhotoListFile: photos.map((photo) => ({ FileUrl: pictureUrl(call, photo) })),
        }
      })
    return rows(call.page(posts))
  },
}
