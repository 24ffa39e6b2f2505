import { computed } from 'vue'
import { useQuietRows } from '@/components/quietRows'
import { ifAny, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isVqParty } from '@/core/roles'
import { useServices } from '@/core/services'
import { useExamEndpoints } from '@/subjects/exams/endpoints'
import { videosOf } from '@/subjects/videos/classroom'
import { VIDEO_COLUMN_ID, VQ_VIDEO_COLUMN_ID } from '@/subjects/videos/constants'
import { useVideoEndpoints } from '@/subjects/videos/endpoints'
import { WDK_LXYZ_CLASS_ID, WSY_BOOK_NEWS } from './constants'
import { useSchoolReading } from './reading'

/** The newest items of each section. When a load fails, the old ones stay. */
export function useSchoolHome() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { doGet, getWrapped } = useRequests()
  const { wlkeVideoListUrl } = useVideoEndpoints()
  const { WCSLIST_URL } = useExamEndpoints()
  const { getLessons, getBooks } = useSchoolReading()
  const videoColumns = isVqParty() ? `${VIDEO_COLUMN_ID},${VQ_VIDEO_COLUMN_ID}` : VIDEO_COLUMN_ID

  const videos = useQuietRows(async () => {
    const answer = await doGet(wlkeVideoListUrl, { Ids: videoColumns, Key: '', PageIndex: 1, PageSize: 1 })
    return answer.ok ? ifAny(videosOf(answer.body).slice(0, 1)) : undefined
  })
  const lessons = useQuietRows(async () => {
    const page = await getLessons(`${WDK_LXYZ_CLASS_ID}:1,`, 1)
    return 'ok' in page ? undefined : ifAny(page.rows)
  })
  const books = useQuietRows(async () => {
    const page = await getBooks(WSY_BOOK_NEWS, 1)
    return 'rows' in page ? page.rows : undefined
  })
  const tests = useQuietRows(async () => {
    if (!Token) return []
    const answer = await getWrapped(WCSLIST_URL, { Token, PageIndex: 1, PageSize: 2 })
    return answer.ok ? ifAny(rowsOf(answer.body)) : undefined
  })

  /** The text shown while all sections are empty. Only that of the books tells a failure from an empty list. */
  const state = computed(() =>
    [videos, lessons, books, tests].some(({ rows }) => rows.length) ? '' : books.state,
  )

  /** Reloads all sections, but a pull-down waits for the video only. */
  function refresh() {
    const [video] = [videos, lessons, books, tests].map((block) => block.refresh())
    return video!
  }

  return { videoColumns, videos, lessons, books, tests, state, refresh }
}
