import { reactive } from 'vue'
import { useDetail } from '@/components/detail'
import { useQuietRows } from '@/components/quietRows'
import { networkConnected, onMobileData } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { MIC_VIDEO_COLUMN_ID, TWO_STUDIES_COLUMN } from './constants'
import { useCourseware } from './courseware'
import { mayPlay, onWifi } from './dataTraffic'
import type { CoursewareVideo, VideoPlayerExtras } from './records'

const RECOMMENDED = 5

/** Other services know the column of required courseware by these numbers, or by an empty text (0). */
export const coursewareColumn = (column: number | string = 0) =>
  [TWO_STUDIES_COLUMN, 1155, 0].includes(Number(column)) ? MIC_VIDEO_COLUMN_ID : column

interface PlayerRules {
  /** The `offset` with which recommendations are requested. */
  offset: number
  /**
   * Asks at once whether to use mobile data, and then plays. Otherwise the first video waits for a tap when on
   * mobile data.
   */
  asksFirst?: boolean
}

export type CoursewarePlayer = ReturnType<typeof useCoursewarePlayer>

/** Plays a courseware video, and recommends others of its column. */
export function useCoursewarePlayer(extras: VideoPlayerExtras, { offset, asksFirst }: PlayerRules) {
  const win = useWindow()
  const { getVideo, getColumn } = useCourseware()
  const current = reactive({
    id: extras.videoId ?? '',
    column: extras.videoColumnId ?? MIC_VIDEO_COLUMN_ID,
    poster: extras.videoThemePic,
    autoplay: asksFirst || onWifi(),
  })
  let agreed = !asksFirst
  /** One question, also when the video loads again before it is answered. */
  let question: Promise<boolean> | undefined

  const { item, state, restart } = useDetail<CoursewareVideo>(
    async () => {
      if (!networkConnected()) return { ok: false }
      if (current.id === '') return { item: undefined }
      if (!agreed && onMobileData() && !(await (question ??= mayPlay(win)))) {
        win.back()
        return { item: undefined }
      }
      agreed = true
      return getVideo(current.id)
    },
    { stays: true },
  )

  const recommended = useQuietRows(async () => {
    const answer = await getColumn(current.column, offset, 'createDate')
    if (!answer.ok) return undefined
    return answer.rows?.filter(({ id }) => String(id) !== String(current.id)).slice(0, RECOMMENDED)
  })

  /** Returns whether the video has changed. */
  async function switchTo({ id, columnId, cover }: CoursewareVideo) {
    if (!(await mayPlay(win))) return false
    agreed = true
    Object.assign(current, { id, column: columnId, poster: cover, autoplay: true })
    void restart()
    void recommended.refresh()
    return true
  }

  return reactive({ current, video: item, state, recommended, switchTo })
}
