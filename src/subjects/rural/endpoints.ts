import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'

export const useRuralEndpoints = defineEndpoints(({ JHPT_URL }) => {
  /** The address of one item, by its id. */
  const one =
    <Row = unknown>(path: string) =>
    (id: string) =>
      at<StateReply<unknown, Row>>(JHPT_URL, `${path}${id}.do`)
  return {
    // Home
    advPhoneListUrl: at<StateReply>(JHPT_URL, '/v2/get/advPhoneList.do'),
    recommendListUrl: at<StateReply>(JHPT_URL, '/v2/get/recommendList.do'),
    imgUploadUrl: at<StateReply>(JHPT_URL, '/v2/uploadImges.do'),

    // Village products
    goodsCatList: at<StateReply>(JHPT_URL, '/v2/get/catList.do'),
    ovoProductListUrl: at<StateReply>(JHPT_URL, '/v2/get/villageProductList.do'),
    ycyTargetList: at<StateReply>(JHPT_URL, '/v2/get/ycyTargetList.do'),
    ovopProductContentUrl: one('/v2/get/villageProduct/'),

    // Travel
    dsTravelListUrl: at<StateReply>(JHPT_URL, '/v2/get/dsTravelList.do'),
    dsTravelTypeList: at<StateReply>(JHPT_URL, '/v2/get/dsTravelTypeList.do'),
    xclyTargetListUrl: at<StateReply>(JHPT_URL, '/v2/get/xclyTargetList.do'),
    travelDetailUrl: one('/v2//get/dsTravel/'),
    dsPostTravelUrl: at<StateReply>(JHPT_URL, '/v2/post/dsTravel.do'),
    travelHistoryListUrl: at<StateReply>(JHPT_URL, '/v2/get/myTravelList.do'),
    travelDeleteUrl: one('/v2/delete/dsTravel/'),

    // Labour
    workInfoListUrl: at<StateReply>(JHPT_URL, '/v2/get/workInfoList.do'),
    labourCategoryListUrl: at<StateReply>(JHPT_URL, '/v2/get/labourCategoryList.do'),
    workDetailInfoUrl: one('/v2/get/workInfo/'),
    laborPublishUrl: at<StateReply>(JHPT_URL, '/v2/post/workInfo.do'),
    laborHositoryUrl: at<StateReply>(JHPT_URL, '/v2/get/myWorkInfoList.do'),
    laborDeleteUrl: one('/v2/delete/workInfo/'),

    // Supply and demand
    buyInfoListUrl: at<StateReply>(JHPT_URL, '/v2/get/buyInfoList.do'),
    hotGoodsListUrl: at<StateReply>(JHPT_URL, '/v2/get/hotGoodsList.do'),
    goodsDetailUrl: one('/v2/get/goods/'),
    publishSupplyUrl: at<StateReply>(JHPT_URL, '/v2/post/goodsInfo.do'),
    publishBuyInfoUrl: at<StateReply>(JHPT_URL, '/v2/post/buyinfo.do'),
    myPublishListSupplyUrl: at<StateReply>(JHPT_URL, '/v2/get/myBuyInfoList.do'),
    stickyGoodsURL: one('/v2/stickyGoods/'),
    deleteGoodsURL: one('/v2/delete/goods/'),
    msgCommitAndreplyListUrl: one('/v2/get/msgCommitAndreplyList/'),
    sendmsgCommitUrl: at<StateReply>(JHPT_URL, '/v2/sendmsgCommit.do'),
  }
})
