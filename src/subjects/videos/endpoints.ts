/*
 * Gathers the addresses of two video services. The classroom's share one base, while the
 * courseware service takes its token from one base and its videos from another. Each reply type
 * travels with its address.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { ClassroomListReply, CoursewareVideo, PlayData } from './records'

const COURSEWARE = '/tessan-media-resources/rest/courseware'

/**
 * The detail address names no reply type, since getVideo appends the identifier and gives the type
 * to the complete address.
 */
export const useVideoEndpoints = defineEndpoints(
  ({ WLKT_URL, MIC_BASE_COMMON_URL, BASE_MICRO_VIDEO_URL }) => ({
    // The online classroom
    wlkeVideoListUrl: at<ClassroomListReply>(WLKT_URL, '/moru/get/videoList.action'),
    wlkeVideoPlayUrl: at<StateReply<PlayData>>(WLKT_URL, '/moru/get/VideoData.action'),
    wlkeWyVideoPlayUrl: at<StateReply<PlayData>>(WLKT_URL, '/moru/get/VideoWyData.action'),

    // The courseware service
    MICRO_VIDEO_OAUTH_URL2: at<{ access_token?: string; expires_in?: number }>(
      MIC_BASE_COMMON_URL,
      '/oauth/token',
    ),
    /** The video's identifier follows after a slash. */
    MIC_VIDEO_DETAIL_URL: at(BASE_MICRO_VIDEO_URL, `${COURSEWARE}/findOne`),
    MIC_VIDEO_LIST_BY_COLUMN_TAGS_URL: at<{ rows?: CoursewareVideo[] }>(
      BASE_MICRO_VIDEO_URL,
      `${COURSEWARE}/findAllByColumnAndTags`,
    ),
  }),
)
