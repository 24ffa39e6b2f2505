/*
 * Lists videos by page and gives the title and source of a single one, renaming the seed's fields
 * for this service. Two addresses share `playData`, so a change there affects both.
 */
import { NO_MORE } from '@/core/replies'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, one } from '../frame/replies'
import { found } from '../frame/rows'
import { videoById, videosOf } from '../seed/videos'

function playData(call: Call) {
  const video = found(videoById(call, call.text('Id')), '视频不存在')
  return one({ Title: video.name, VideoUrl: video.source })
}

export const routes: Routes = {
  '/moru/get/videoList.action': (call) => {
    const rows = call.page(videosOf(call, call.text('Ids')))
    // The end of the list is a refusal: with 12 videos in pages of 10, page 2 has 2 rows and page
    // 3 is refused.
    if (!rows.length) throw new Refusal('没有更多数据', NO_MORE)
    const DataEntityListT = rows.map((video) => ({
      Id: video.id,
      Title: video.name,
      Intro: video.describes,
      CoverUrl: video.cover,
      PostTime: video.createDate,
      PlayCount: video.clickSize,
    }))
    return { ...done, DataEntityListT }
  },
  '/moru/get/VideoData.action': playData,
  '/moru/get/VideoWyData.action': playData,
}
