import { computed, ref } from 'vue'
import DoneDialog from '@/components/DoneDialog.vue'
import { useDetail } from '@/components/detail'
import { failureIn } from '@/components/failure'
import { useQuietRows } from '@/components/quietRows'
import { isSet } from '@/core/flags'
import { LOADING, NO_DATAS, failureText } from '@/core/messages'
import { entityOf, isRefusal, rowsOf } from '@/core/replies'
import { useServices } from '@/core/services'
import { SHARE_BUTTONS, useShare } from '@/core/share'
import { mayHaveArrived } from '@/runtime/request'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { UNREACHABLE } from '@/subjects/meetings/requests'
import { useStaleMessage } from '@/subjects/notices/push'
import { LIKE, usePointsTasks } from '@/subjects/points/tasks'
import { useAttendance } from './attendance'
import { SUMMARY_DRAFT, type ZtdrActivity, type ZtdrParticipant, isSummary } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'
import { type Way, controlsFor } from './viewer'

const GONE = '该信息已不存在'

/** Whether a list is empty only because it couldn't be loaded. */
const hasFailed = ({ rows, state }: { rows: unknown[]; state: string }) =>
  !rows.length && ![LOADING, NO_DATAS].includes(state)

interface Opened {
  guid: string
  /** The window that opened the theme day: a list, or a tab of the notice centre. */
  origin?: string
  /** The message that was tapped in the notice centre. */
  noticeGuid?: string
  way: Way
}

/** A theme day with its participants, and what the user can do with it. */
export function useThemeDay({ guid: Guid, origin, noticeGuid, way }: Opened) {
  const win = useWindow()
  const { getWrapped, postJson, Token, ...api } = useThemeDayService()
  const { ZTDR_SHARE_URL } = useServices().bases
  const { forPoints } = usePointsTasks()
  const removeMessage = useStaleMessage()
  const sharing = useShare()
  const systemTime = ref(NaN)
  const participants = (IsSign: 0 | 1) =>
    useQuietRows<ZtdrParticipant>(async () => {
      const query = { Token, IsSign, Guid, pageIndex: 1, pageSize: 1000 }
      const answer = await getWrapped(api.ZTDR_PERSON_LIST, query)
      return answer.ok && !isRefusal(answer.body) ? rowsOf(answer.body) : undefined
    })
  const signed = participants(1)
  const unsigned = participants(0)
  let shown: ZtdrActivity | undefined
  let isCounted = false
  let loads = 0

  const ask = () =>
    win.request(api.ZTDR_NOTICE_DETAIL, {
      query: { Token, Guid, IsClick: isCounted ? 0 : 1 },
      wrapped: true,
      again: isCounted,
    })

  const { item, state, refresh } = useDetail<ZtdrActivity>(async () => {
    // The first time the participants load by themselves.
    if (loads++) for (const people of [signed, unsigned]) void people.refresh()
    let answer = await ask()
    const isLost = !isCounted && !answer.ok && answer.reason === 'unreachable'
    // The service counts a view when it is asked, also if its answer gets lost.
    isCounted ||= answer.ok || mayHaveArrived(answer)
    if (isLost) answer = await ask()
    if (!answer.ok) return UNREACHABLE
    const day = entityOf(answer.body)
    if (!day) {
      const refusal = failureIn(answer)
      const stale = refusal?.placeholder === GONE && noticeGuid
      if (stale && !(await removeMessage(noticeGuid))) return { ok: false, placeholder: failureText() }
      return refusal ?? { item: shown }
    }
    if (!shown) tellOrigin()
    shown = day
    dropArrived(day)
    systemTime.value = Number(answer.body.SystemTime ?? Date.now())
    return { item: day }
  })

  /** A summary may have been published though its answer got lost: then no draft of it is left. */
  function dropArrived(day: ZtdrActivity) {
    const arrived = cache.keys(SUMMARY_DRAFT + Guid).filter((key) => cache.get(key) === day.Meetingdesc)
    if (isSummary(day)) arrived.forEach(cache.remove)
  }

  /** The list that led here, and the ranking behind it, count this view too. */
  function tellOrigin() {
    if (!origin) return
    win.fire(origin, 'refreshData')
    if (origin.includes('ztdr_common_list')) win.fire('party/ztdr/active_branch_list', 'refreshData')
  }

  const signIn = useThemeDayAction({
    waiting: '签到中...',
    send: () => postJson(api.ZTDR_SIGNIN_METHOD, { Token, Guid }),
    done() {
      void refresh()
      void win.ask(DoneDialog, { text: '签到成功' })
    },
  })

  const like = useThemeDayAction({
    send: (_wasLiked: boolean) => postJson(api.ZTDR_ZAN, { Token, Guid, HandleType: 0 }),
    done(_reply, wasLiked) {
      // The request toggles the like. The change is shown at once: the next tap may come before the reload, and
      // the reload may fail.
      const day = item.value!
      day.IsLikes = wasLiked ? 0 : 1
      if (day.IsLikes) void forPoints(LIKE)
      win.toast(day.IsLikes ? '点赞+1' : '取消点赞')
      void refresh()
    },
  })

  async function share({ ThemeTitle, Regionid }: ZtdrActivity) {
    const labels = SHARE_BUTTONS.map(({ label }) => label)
    const target = SHARE_BUTTONS[await win.actionSheet(labels, '', '取消分享')]?.index
    const query = new URLSearchParams({ guid: Guid, region: Regionid ?? '' })
    const href = `${ZTDR_SHARE_URL}/share/ztdr/detail.html?${query}`
    if (target) await sharing.open({ title: '主题党日', content: ThemeTitle, href }, target)
  }

  const controls = computed(() => controlsFor(way, item.value, systemTime.value))

  return {
    item,
    state,
    /** Of a summary, though a colleague has published one first. */
    hasDraft: computed(
      () =>
        !!item.value &&
        isSummary(item.value) &&
        controls.value.edit &&
        !!cache.keys(SUMMARY_DRAFT + Guid).length,
    ),
    people: computed(() => ({
      signed: signed.rows,
      unsigned: unsigned.rows,
      failure: [signed, unsigned].find(hasFailed)?.state,
    })),
    controls,
    attendance: useAttendance(Guid, {
      reload: refresh,
      takeOut: (isGone) => (unsigned.rows = unsigned.rows.filter((row) => !isGone(row))),
    }),
    signIn: signIn.run,
    like: () => like.run(isSet(item.value?.IsLikes)),
    share,
    canShare: sharing.canShare,
  }
}
