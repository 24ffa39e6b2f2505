import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { formatDate, strToDate } from '@/core/dates'
import { NO_MORE_DATAS } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useVideoEndpoints } from './endpoints'
import type { ClassroomListReply, NetClassVideo } from './records'

export const videosOf = (reply: ClassroomListReply) =>
  rowsOf({ ...reply, EntityListT: reply.DataEntityListT })

/** How long ago a video was posted. */
export const postedAgo = ({ PostTime }: NetClassVideo) =>
  typeof PostTime === 'string' && PostTime ? formatDate(strToDate(PostTime)) : ''

/** The videos of some columns. With `ownWords` the service's own text tells that there are none, or no more. */
export function useClassroomList(Ids: number | string, ownWords = false) {
  const { doGet } = useRequests()
  const { wlkeVideoListUrl } = useVideoEndpoints()

  return usePagedList(async (PageIndex) => {
    const answer = unlessRefused(await doGet(wlkeVideoListUrl, { Ids, PageSize: 10, PageIndex }))
    if (!answer.ok) return answer
    const rows = videosOf(answer.body)
    const nothing = ownWords ? answer.body.StateInfo : PageIndex > 1 ? NO_MORE_DATAS : undefined
    return { rows, ends: rows.length < 10, toast: succeeded(answer.body) ? undefined : nothing }
  })
}
