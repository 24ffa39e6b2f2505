import { cache } from '@/runtime/stores'
import type { PageWindow } from '@/runtime/window'
import { VIDEO_INFO } from './constants'
import type { NetClassVideo } from './records'

/** The classroom and the courseware service know a video by the same identifier. */
export function openClassroomVideo(win: PageWindow, video: NetClassVideo, videoColumnId: string) {
  cache.set(VIDEO_INFO, video)
  win.open('home/splb/video_player', { videoId: video.Id, videoColumnId, videoThemePic: video.CoverUrl })
}
