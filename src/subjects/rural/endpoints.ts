/*
 * Lists the addresses of the rural pages, each tied to the type of its reply. All are built on
 * `JHPT_URL`, which is handed in when the endpoints are set up. Fixed addresses are ready values,
 * while those for a single item are functions that take its id. A request made with one of them
 * can thus derive the type of its rows from the address alone.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type {
  DemandDetail,
  GoodsCategory,
  GoodsMessage,
  LabourType,
  RuralAdSlide,
  RuralRecommendation,
  SupplyDemandItem,
  SupplyDetail,
  TravelItem,
  TravelType,
  VillageProduct,
  WorkerDetail,
  WorkerItem,
} from './records'

/**
 * A reply that carries rows of the given type; its first type argument stays unknown.
 */
export type Rows<Row> = StateReply<unknown, Row>

/**
 * The path given to `one` must end in a slash, because the id and ".do" are appended directly:
 * "/v2/get/goods/" with id "12" becomes "/v2/get/goods/12.do". The id is encoded, so a slash or
 * question mark in it can't change the path.
 */
export const useRuralEndpoints = defineEndpoints(({ JHPT_URL }) => {
  /** The address of one item, by its id. */
  const one =
    <Row = unknown>(path: string) =>
    (id: string) =>
      at<Rows<Row>>(JHPT_URL, `${path}${encodeURIComponent(id)}.do`)
  // Posts are typed as a plain `StateReply`, without a row type. Deleting and `stickyGoodsURL`
  // name no row type either, so their rows are unknown and need a check before use.
  // `goodsDetailUrl` serves supply and demand alike: its type joins the fields of both, so the
  // compiler doesn't tell which kind an id belongs to.
  return {
    // Home
    advPhoneListUrl: at<Rows<RuralAdSlide>>(JHPT_URL, '/v2/get/advPhoneList.do'),
    recommendListUrl: at<Rows<RuralRecommendation>>(JHPT_URL, '/v2/get/recommendList.do'),
    imgUploadUrl: at<Rows<string>>(JHPT_URL, '/v2/uploadImges.do'),

    // Village products
    goodsCatList: at<Rows<GoodsCategory>>(JHPT_URL, '/v2/get/catList.do'),
    ovoProductListUrl: at<Rows<VillageProduct>>(JHPT_URL, '/v2/get/villageProductList.do'),
    ycyTargetList: at<Rows<VillageProduct>>(JHPT_URL, '/v2/get/ycyTargetList.do'),
    ovopProductContentUrl: one<VillageProduct>('/v2/get/villageProduct/'),

    // Travel
    dsTravelListUrl: at<Rows<TravelItem>>(JHPT_URL, '/v2/get/dsTravelList.do'),
    dsTravelTypeList: at<Rows<TravelType>>(JHPT_URL, '/v2/get/dsTravelTypeList.do'),
    xclyTargetListUrl: at<Rows<TravelItem>>(JHPT_URL, '/v2/get/xclyTargetList.do'),
    travelDetailUrl: one<TravelItem>('/v2//get/dsTravel/'),
    dsPostTravelUrl: at<StateReply>(JHPT_URL, '/v2/post/dsTravel.do'),
    travelHistoryListUrl: at<Rows<TravelItem>>(JHPT_URL, '/v2/get/myTravelList.do'),
    travelDeleteUrl: one('/v2/delete/dsTravel/'),

    // Labour
    workInfoListUrl: at<Rows<WorkerItem>>(JHPT_URL, '/v2/get/workInfoList.do'),
    labourCategoryListUrl: at<Rows<LabourType>>(JHPT_URL, '/v2/get/labourCategoryList.do'),
    workDetailInfoUrl: one<WorkerDetail>('/v2/get/workInfo/'),
    laborPublishUrl: at<StateReply>(JHPT_URL, '/v2/post/workInfo.do'),
    laborHositoryUrl: at<Rows<WorkerItem>>(JHPT_URL, '/v2/get/myWorkInfoList.do'),
    laborDeleteUrl: one('/v2/delete/workInfo/'),

    // Supply and demand
    buyInfoListUrl: at<Rows<SupplyDemandItem>>(JHPT_URL, '/v2/get/buyInfoList.do'),
    hotGoodsListUrl: at<Rows<SupplyDemandItem>>(JHPT_URL, '/v2/get/hotGoodsList.do'),
    goodsDetailUrl: one<SupplyDetail & DemandDetail>('/v2/get/goods/'),
    publishSupplyUrl: at<StateReply>(JHPT_URL, '/v2/post/goodsInfo.do'),
    publishBuyInfoUrl: at<StateReply>(JHPT_URL, '/v2/post/buyinfo.do'),
    myPublishListSupplyUrl: at<Rows<SupplyDemandItem>>(JHPT_URL, '/v2/get/myBuyInfoList.do'),
    stickyGoodsURL: one('/v2/stickyGoods/'),
    deleteGoodsURL: one('/v2/delete/goods/'),
    msgCommitAndreplyListUrl: one<GoodsMessage>('/v2/get/msgCommitAndreplyList/'),
    sendmsgCommitUrl: at<StateReply>(JHPT_URL, '/v2/sendmsgCommit.do'),
  }
})
