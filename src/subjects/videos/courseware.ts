import { type Address, at } from '@/runtime/address'
import { type Answer, request } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useVideoEndpoints } from './endpoints'
import type { CoursewareVideo } from './records'
import { useCoursewareToken } from './token'

const TOKEN_REFUSED = 401
const PUBLISHED = 4
export const PAGE_SIZE = 10

export const createdOn = ({ createDate }: CoursewareVideo) => String(createDate ?? '').split(' ')[0]

/** Requests to the courseware service, which wants a bearer token and none of the common headers. */
export function useCourseware() {
  const win = useWindow()
  const getToken = useCoursewareToken()
  const { MIC_VIDEO_DETAIL_URL, MIC_VIDEO_LIST_BY_COLUMN_TAGS_URL } = useVideoEndpoints()

  /** A 401 refuses the app's token, not the user's, so neither the window nor the page is told of it. */
  async function call<Body>(address: Address<Body>, json?: object): Promise<Answer<Body>> {
    const headers = { 'Content-Type': json && 'application/json' }
    // A list only reads; opening a video may count as a view.
    const again = !!json
    const send = (token: string) =>
      win.whileOpen(
        request(address, { json, again, headers: { Authorization: `Bearer ${token}`, ...headers } }),
      )
    const token = await getToken()
    let answer = await send(token)
    if (answer.status === TOKEN_REFUSED) answer = await send(await getToken(token))
    return answer.ok ? answer : { ...answer, status: 0 }
  }

  return {
    async getVideo(id: number | string) {
      type Reply = { code: number | string; data?: CoursewareVideo }
      const answer = await call(at<Reply>(MIC_VIDEO_DETAIL_URL, `/${encodeURIComponent(id)}`))
      return answer.ok
        ? { item: (Number(answer.body.code) === 200 && answer.body.data) || undefined }
        : answer
    },

    /** `rows` is absent when the reply has none. */
    async getColumn(columnId: number | string, offset: number, sort: 'createDate' | 'top') {
      const body = { columnId, stateValue: PUBLISHED, offset, size: PAGE_SIZE, order: 'desc', sort, tags: [] }
      const answer = await call(MIC_VIDEO_LIST_BY_COLUMN_TAGS_URL, body)
      if (!answer.ok) return answer
      return { ok: true as const, rows: Array.isArray(answer.body.rows) ? answer.body.rows : undefined }
    },
  }
}
