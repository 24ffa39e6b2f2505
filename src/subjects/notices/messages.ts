/*
 * Keeps the messages of one tab in step with the notice centre. The list starts with the page
 * handed in and asks the service for the others. Opening an unread message marks it on the service
 * first, then in the row and the counts. Events from other windows remove deleted messages or
 * reload the list after publishing.
 */
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { entityOf, listed, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useWindow } from '@/runtime/window'
import { useCentre } from './centre'
import type { Topic } from './constants'
import { useNoticeEndpoints } from './endpoints'
import { addReadActionTzgg, deleteNotice, refreshDataAdd } from './events'
import type { NoticeMessage } from './records'
import { isRead } from './texts'
import { openMessage, tellUnread } from './windows'

/**
 * The messages of one tab. The notice centre has already loaded the first page and passes it in, unless it is
 * empty.
 */
export function useMessages(tab: Topic, firstPage: NoticeMessage[]) {
  const win = useWindow()
  const { commonAjaxAsyncPost } = useRequests()
  const { userId, organizCode, read } = useCentre()
  const { GET_NOTICE_LIST, READ_NOTICE } = useNoticeEndpoints()
  // Copied because `splice(0)` below empties the array, and the caller's must stay intact.
  const brought = [...firstPage]

  const list = usePagedList(async (pageIndex) => {
    // Serves the handed-in page once. Afterwards `brought` is empty, so a restart asks the service
    // even for page one.
    if (brought.length) return { rows: brought.splice(0) }
    const fields = {
      pageSize: 10,
      pageIndex,
      topic: tab.topic,
      publishOrgCode: organizCode,
      latestDate: '',
    }
    const answer = unlessRefused(await read(GET_NOTICE_LIST, fields))
    if (!answer.ok) return answer
    const rows = entityOf(answer.body)?.Data
    return { rows: listed(rows) }
  })

  // A message may be read and then deleted, but must be subtracted from the unread counts only once.
  const counted = new Set<string>()
  function countAsRead(id: string) {
    if (counted.has(id)) return
    counted.add(id)
    tellUnread(win)
    win.fireHost(tab.read)
  }

  async function refreshRead(id: string) {
    const answer = await commonAjaxAsyncPost(READ_NOTICE, { MessageIds: [id], UserId: userId })
    // Without confirmation the row stays unread, and opening it again makes another attempt.
    if (!answer.ok || !succeeded(answer.body)) return
    // Looked up by identifier after the wait, since the row may have been removed or the list
    // reloaded meanwhile.
    const row = list.rows.find(({ MessageId }) => MessageId === id)
    if (row) row.Read = true
    countAsRead(id)
  }

  function goDetail(row: NoticeMessage) {
    openMessage(win, row)
    if (!isRead(row)) void refreshRead(row.MessageId)
  }

  win.on(deleteNotice, (id) => {
    const gone = list.rows.find(({ MessageId }) => MessageId === id)
    if (!gone) return
    // An unread message that disappears must leave the counts too. If its read request is answered
    // later, `counted` stops a second subtraction.
    if (!isRead(gone)) countAsRead(id)
    void list.takeOut((row) => row === gone)
  })
  // The centre is told as well, because this event reaches only the tab.
  win.on(refreshDataAdd, () => {
    win.fireHost(addReadActionTzgg)
    void list.restart()
  })

  return { list, goDetail }
}
