import { defineEndpoints } from '@/core/endpoints'
import type { Coded, StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import { useAudience } from './audience'
import type {
  CasePage,
  GovArticle,
  GovNewsItem,
  GuideCategory,
  LocalProfile,
  PublicOpinionPost,
  ServiceGuideItem,
  UploadedPhoto,
} from './records'

/** Staff get their rows in `EntityListT`, the public in `DataList`. */
export interface ListReply<Row> extends StateReply<unknown, Row> {
  DataList?: Row[]
}

interface CasesReply extends StateReply<CasePage> {
  /** The page of cases in a reply of the public service. */
  DataEntity?: CasePage
}

export const useGovernmentEndpoints = defineEndpoints(({ APPAPI_URL: PUBLICHOST }) => {
  const { HOST } = useAudience()
  return {
    // Cases
    bjcxUrl: at<CasesReply>(HOST, '/moru/get/business'),
    bjcxListPublicList: at<CasesReply>(PUBLICHOST, '/v1/get/bsfw/list'),

    // Guide to services, profile of the region
    bsznClassUrl: at<ListReply<GuideCategory>>(HOST, '/moru/get/bsznclass/list'),
    bsznListUrl: at<ListReply<ServiceGuideItem>>(HOST, '/moru/get/bszn/list'),
    bsznDetailUrl: at<StateReply<GovArticle>>(HOST, '/moru/get/bszn/detail'),
    bsznTypePublicList: at<ListReply<GuideCategory>>(PUBLICHOST, '/v1/get/bszn/type/list'),
    bsznListPublicList: at<ListReply<ServiceGuideItem>>(PUBLICHOST, '/v1/get/bszn/list'),
    ftrqUrl: at<StateReply<LocalProfile>>(HOST, '/moru/get/regioninfo'),

    // News
    xxgkListUrl: at<ListReply<GovNewsItem>>(HOST, '/moru/get/news/list'),
    zwdtPublicList: at<ListReply<GovNewsItem>>(PUBLICHOST, '/v3/get/zwdt/tj/list'),
    zwdtPublicZan: at<Coded>(PUBLICHOST, '/v3/post/news/like'),

    // Public opinion
    mqsdUrl: at<ListReply<PublicOpinionPost>>(HOST, '/moru/get/diaryphoto/list'),
    mqsdZanUrl: at<Coded>(HOST, '/moru/put/diary/comm'),
    mqsdDelUrl: at<Coded>(HOST, '/moru/del/diary'),
    /** The name of the file is added at the end. */
    mqsdUploadImg: at(HOST, '/moru/upload/'),
    mqsdUpload: at<Coded>(HOST, '/moru/post/diary'),
    mqsdPublicList: at<ListReply<PublicOpinionPost>>(PUBLICHOST, '/v3/get/mqsd/list'),
  }
})

export const photoAddress = (base: string, name: string) =>
  at<StateReply<unknown, UploadedPhoto>>(base, encodeURIComponent(name))
