import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { ClassroomListReply } from './records'

export const useEducationEndpoints = defineEndpoints(({ WLKT_URL, GUDO_API_URL }) => {
  const wlkeVideoListUrl = at<ClassroomListReply>(WLKT_URL, '/moru/get/videoList.action')
  const wlkeVideoPlayUrl = at<StateReply>(WLKT_URL, '/moru/get/VideoData.action')
  return {
    // The online classroom
    wlkeVideoListUrl,
    ID_VIDEO_List_API: wlkeVideoListUrl,
    wlkeVideoPlayUrl,
    ID_VIDEO_API: wlkeVideoPlayUrl,
    wlkeWyVideoPlayUrl: at<StateReply>(WLKT_URL, '/moru/get/VideoWyData.action'),
    TOP_VIDEO_API: at<ClassroomListReply>(WLKT_URL, '/app/getPlayNumResourceDataUrl.action'),

    // Micro tests
    WCSLIST_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/list?format=json'),
    WCSCONTENT_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/detail?format=json'),
    WCS_TESTLIST_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/question/list?format=json'),
    WCS_ANSWER_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/post/microexam/question?format=json'),
    WCS_RESULTED_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/myexam?format=json'),
    WCS_RESULT_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/mytest/list?format=json'),
    WCS_ALL_URL: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/myquestion/list?format=json'),
    WCS_RANKINGLIST: at<StateReply>(GUDO_API_URL, '/moru/v1/get/microexam/toplist?format=json'),
  }
})
