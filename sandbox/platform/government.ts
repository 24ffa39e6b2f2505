/*
 * Answers the read requests about a town's government office: its case page, guides, news and
 * contact card. Each handler goes through one wrapper that checks the caller first, then shapes
 * seeded data into a single record or a list. Nothing here changes state.
 */
import type { Call, Routes } from '../frame/call'
import { many, one } from '../frame/replies'
import { allow } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import {
  OWN_OFFICE,
  casePage,
  governmentNews,
  guideCategories,
  guideEntries,
  guideEntry,
} from '../seed/government'

/**
 * Wraps a reply builder so that the token and the region are checked before it runs. The region is
 * only required here, not compared: the contact card below is the same for whichever region is
 * asked.
 */
const ofRegion = (reply: (call: Call) => object) => (call: Call) => {
  allow(call, 'token')
  call.need('Regionid')
  return reply(call)
}

export const routes: Routes = {
  '/moru/get/business': ofRegion((call) => one(casePage(call, OWN_OFFICE))),
  '/moru/get/bsznclass/list': ofRegion((call) => many(call.page(guideCategories))),
  '/moru/get/bszn/list': ofRegion((call) => many(call.page(guideEntries(call)))),
  '/moru/get/bszn/detail': ofRegion((call) => one(guideEntry(call, OWN_OFFICE))),
  '/moru/get/news/list': ofRegion((call) => many(governmentNews(call, OWN_OFFICE, 8, 8))),
  '/moru/get/regioninfo': ofRegion((call) =>
    one({
      ThemeImgUrl: pictureUrl(call, 'landscape-3.jpg'),
      RegionName: '清河县青石镇',
      RegionTel: '0799-8005678',
      RegionAddress: '青石镇临江大道 18 号',
      PostCode: '343100',
      RegionFax: '',
      RegionEmail: 'qingshi@example.org',
      RegionWiFiName: 'QingShi-Free',
      RegionWiFiPassWord: 'welcome2026',
      RegionContent:
        '<p>青石镇依山临江，辖九个行政村，以脐橙、油茶和青石古街闻名。</p><p>便民服务中心工作日 8:30 至 17:30 办公，欢迎来电来访。</p>',
    }),
  ),
}
