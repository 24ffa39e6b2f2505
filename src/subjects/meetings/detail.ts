/*
 * Loads a meeting by its GUID and holds it as shared state: attendance changes and likes are
 * written into the loaded record, and what `edit` offers is worked out from it anew. Each load
 * that finds the meeting also reports one click through `tellNumbers`.
 */
import { computed, ref } from 'vue'
import { useDetail } from '@/components/detail'
import { isPartyAdmin } from '@/core/roles'
import { useWindow } from '@/runtime/window'
import { useStaleMessage } from '@/subjects/notices/push'
import { useDeletion, useLike } from './actions'
import { useAttendance } from './attendance'
import { failedWith, useMeetingRequests } from './requests'
import { addNumbers, isOpen, mayEditMinutes, notStarted } from './rules'
import { ADMIN_TABS, openMinutesForm, openNoticeForm, tellNumbers } from './windows'

const GONE = '会议通知记录不存在'

interface Opening {
  guid?: string
  noticeGuid?: string
  isMyshyk?: boolean
  wapResource?: string
}

/** One meeting as its detail shows it, and what can be done with it there. */
export function useMeetingDetail({ guid = '', noticeGuid, isMyshyk, wapResource }: Opening) {
  const win = useWindow()
  const { getDetail } = useMeetingRequests()
  const deleteShykNotice = useStaleMessage()
  const now = ref(0)
  const manages = ref(false)

  const { item: meeting, state } = useDetail(async () => {
    manages.value = wapResource !== 'wap' && !isMyshyk && isPartyAdmin()
    // `attendance` is declared further down, so this loader must not run before that declaration
    // has been reached.
    attendance.refresh()
    const found = await getDetail(guid)
    if ('ok' in found) return found
    if (found.item) {
      now.value = found.now
      tellNumbers(win, { guid, ClicksCount: 1 })
    } else if (found.placeholder === GONE && noticeGuid && !(await deleteShykNotice(noticeGuid)))
      return { ok: false as const }
    // A meeting that is gone also ends here, with its placeholder, unless deleting its stale
    // notice failed: that counts as a failed load.
    return found
  })

  const attendance = useAttendance(guid, (change) => {
    const own = meeting.value
    if (!own) return
    Object.assign(own, change)
    // Time moves forward only: with `now` 100, `EndTime` 200 and a device clock of 250, `now`
    // becomes 250; at a clock of 150 it stays 100.
    if (change.SignFlag === 0 && Date.now() > own.EndTime) now.value = Math.max(now.value, Date.now())
  })

  /** What the header's "编辑" opens; nothing where it isn't offered. */
  const edit = computed(() => {
    const own = meeting.value
    if (!own || !manages.value || !isOpen(own)) return undefined
    if (!own.IsPostMeeting) return () => openNoticeForm(win, guid, notStarted(own))
    return mayEditMinutes(own) ? () => openMinutesForm(win, guid, 1) : undefined
  })

  const zan = useLike(
    (numbers) => {
      if (meeting.value) addNumbers(meeting.value, numbers)
      tellNumbers(win, numbers)
    },
    { failed: failedWith(win) },
  )

  return {
    meeting,
    state,
    now,
    manages,
    attendance,
    edit,
    zan,
    deleteNotice: useDeletion(ADMIN_TABS, win.close),
  }
}
