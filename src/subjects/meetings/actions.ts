/*
 * Provides the like and the deletion of a meeting as ready-to-run actions. Each sends its request
 * through the shared meeting requests and, after success, reports the change so that lists can
 * follow: a like through the caller's `changed`, a deletion through an event to the tabs page.
 * Points, vibration and the caller's follow-up come after that report.
 */
import { type ActionSteps, useAction } from '@/components/action'
import { SURE_TO_DELETE } from '@/core/dialogs'
import { tellPartyHome } from '@/core/partyHome'
import type { Coded } from '@/core/replies'
import { phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useNoticePush } from '@/subjects/notices/push'
import { LIKE, usePointsTasks } from '@/subjects/points/tasks'
import { type Numbers, deleteList } from './events'
import type { ShykMeeting } from './records'
import { failedWith, useMeetingRequests } from './requests'
import { isLiked } from './rules'

// What can be done with a meeting both on its card and in its detail.

/** Gives a like or takes it back. */
export function useLike(
  changed: (numbers: Numbers) => void,
  steps: Pick<ActionSteps<Coded, [ShykMeeting]>, 'waiting' | 'failed'>,
) {
  const { api, post } = useMeetingRequests()
  const { forPoints } = usePointsTasks()
  // `steps` is spread first, so the caller's texts can't replace the fields set below.
  return useAction({
    ...steps,
    eachRow: true,
    // The request asks for the opposite of the present state: `OpTypeId` 1 takes an existing like
    // back, 0 gives a new one.
    send: (meeting: ShykMeeting) =>
      post(api.SHYK_ZAN, { NoticeGuid: meeting.Guid, OpTypeId: isLiked(meeting) ? 1 : 0 }),
    // `given` has to be worked out before `changed` runs, as that callback may update this very
    // meeting. The reported number is a step, 1 or -1, not a total. Taking a like back earns no
    // points and doesn't vibrate.
    done(_reply, meeting) {
      const given = !isLiked(meeting)
      changed({ guid: meeting.Guid, IsLikes: given ? 1 : -1 })
      if (!given) return
      void forPoints(LIKE)
      phone.vibrate()
    },
  }).run
}

/** Moves a meeting into the recycle bin, and tells the page with the `tabs`. */
export function useDeletion(tabs: string, afterwards?: () => void) {
  const win = useWindow()
  const { api, post } = useMeetingRequests()
  const { withdrawn } = useNoticePush('meeting')
  return useAction({
    confirm: SURE_TO_DELETE,
    waiting: '信息正在删除中...',
    // The delete request is already under way when `withdrawn` receives its promise along with the
    // meeting's `Guid`.
    send: ({ Guid }: ShykMeeting) => withdrawn(Guid, post(api.SHYK_DELETE_METTING, { Guid })),
    failed: failedWith(win, { refusal: '删除失败，请稍后再试' }),
    // `afterwards` comes last, so that a callback which leaves the page can't get ahead of the
    // event. The status travels with the `guid`, as the receiving page no longer has the meeting
    // from this reply.
    done(_reply, { Guid: guid, MeetingStatus }) {
      win.toast('删除成功')
      win.fire(tabs, deleteList, { guid, MeetingStatus })
      tellPartyHome(win)
      afterwards?.()
    },
  }).run
}
