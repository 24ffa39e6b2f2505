/*
 * Loads the parts of an activity's detail page and carries out what can be done there. The record,
 * the discussions and the participants are requested separately, so each part has its own loading
 * state. After a successful sign-up, or the end of sign-ups, the shown record is changed in place
 * instead of being loaded again; after a deletion the window closes.
 */
import { useAction } from '@/components/action'
import { useDetail, useRows } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { DELETION } from '@/core/dialogs'
import { tellPartyHome } from '@/core/partyHome'
import { entityOf } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { PAGE_SIZE, REVIEW } from './constants'
import { useActivityEndpoints } from './endpoints'
import type { Activity } from './records'
import { useAsk } from './requests'

/** An activity or a venue. */
export function useActivity(ActivityGuid?: string) {
  const ask = useAsk()
  const { activityDetail } = useActivityEndpoints()
  return useDetail(async () => {
    const answer = unlessRefused(await ask(activityDetail, { ActivityGuid }))
    if (!answer.ok) return answer
    const item = entityOf(answer.body)
    // An empty record is none. One without the identifier, which the page knows, is complete.
    return item?.Guid || item?.ActivityTitle ? { item } : {}
  })
}

/** A block of a detail page shows the first page only. */
const FIRST_PAGE = { PageIndex: 1, PageSize: PAGE_SIZE }

/**
 * DiscType goes to the service with the request and also chooses the text for an empty block:
 * REVIEW has its own, any other number gets the one for comments.
 */
export function useDiscussions(ActivityGuid: string | undefined, DiscType: number) {
  const ask = useAsk()
  const { activityDiscussed } = useActivityEndpoints()
  return useRows(
    () => ask(activityDiscussed, { ActivityGuid, DiscType, ...FIRST_PAGE }),
    DiscType === REVIEW ? '还没有回顾' : '还没有点评',
  )
}

/** The participants, and what signs up for the activity, ends its sign-up or deletes it. */
export function useParticipation(ActivityGuid?: string) {
  const win = useWindow()
  const ask = useAsk()
  const { activityApplied, activityApply, activityStopApply, activityDelete } = useActivityEndpoints()
  const applied = useRows(() => ask(activityApplied, { ActivityGuid, ...FIRST_PAGE }), '还没有人报名')

  const signUp = useAction({
    waiting: '正在报名...',
    send: (_shown: Activity) => ask(activityApply, { ActivityGuid }),
    done(_reply, shown) {
      win.toast('报名成功')
      // The object given to run is changed itself, so it has to be the one the page shows. A
      // missing count is taken as 0: the first sign-up makes it 1, and 4 becomes 5.
      Object.assign(shown, { IsEntered: 1, SignUpUsers: Number(shown.SignUpUsers ?? 0) + 1 })
      // The participants are rows of their own, so the new one is missing until they are loaded
      // again.
      void applied.refresh()
    },
  })

  const stop = useAction({
    send: (_shown: Activity) => ask(activityStopApply, { ActivityGuid }),
    done(_reply, shown) {
      win.toast('操作成功')
      // signUpArea reads this flag, and the publisher's STOP gives way to the notice that sign-up
      // has ended.
      shown.IsSignEnd = 1
    },
  })

  const remove = useAction({
    confirm: DELETION,
    waiting: '删除中...',
    send: () => ask(activityDelete, { ActivityGuid }),
    done() {
      win.toast('删除成功')
      tellPartyHome(win)
      win.close()
    },
  })

  return {
    applied: applied.item,
    appliedState: applied.state,
    signUp: signUp.run,
    stop: stop.run,
    remove: remove.run,
  }
}
