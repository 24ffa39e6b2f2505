import { computed, reactive, ref } from 'vue'
import DoneDialog from '@/components/DoneDialog.vue'
import { useDetail } from '@/components/detail'
import { isSet } from '@/core/flags'
import { failureText } from '@/core/messages'
import { entityOf, rowsOf, succeeded } from '@/core/replies'
import { useServices } from '@/core/services'
import { SHARE_BUTTONS, useShare } from '@/core/share'
import { useWindow } from '@/runtime/window'
import { UNREACHABLE } from '@/subjects/meetings/requests'
import { useStaleMessage } from '@/subjects/notices/push'
import { LIKE, usePointsTasks } from '@/subjects/points/tasks'
import { useAttendance } from './attendance'
import type { ZtdrActivity, ZtdrParticipant } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'
import { type Way, controlsFor } from './viewer'
import { refreshOrigin } from './windows'

const GONE = '该信息已不存在'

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
  const people = reactive({ signed: [] as ZtdrParticipant[], unsigned: [] as ZtdrParticipant[] })
  let shown: ZtdrActivity | undefined

  const { item, state, refresh } = useDetail<ZtdrActivity>(async () => {
    // Also on each retry: if the theme day couldn't be loaded, its participants probably couldn't either.
    if (!shown) loadPeople()
    const answer = await getWrapped(api.ZTDR_NOTICE_DETAIL, { Token, Guid, IsClick: shown ? 0 : 1 })
    if (!answer.ok) return UNREACHABLE
    const day = entityOf(answer.body)
    if (!day) {
      const placeholder = succeeded(answer.body) ? undefined : answer.body.StateInfo || undefined
      const stale = placeholder === GONE && noticeGuid
      if (stale && !(await removeMessage(noticeGuid))) return { ok: false, placeholder: failureText() }
      return { item: shown, placeholder }
    }
    if (!shown) refreshOrigin(win, origin)
    shown = day
    systemTime.value = Number(answer.body.SystemTime ?? Date.now())
    return { item: day }
  })

  function loadPeople() {
    for (const name of ['signed', 'unsigned'] as const) {
      const query = { Token, IsSign: name === 'signed' ? 1 : 0, Guid, pageIndex: 1, pageSize: 1000 }
      void getWrapped(api.ZTDR_PERSON_LIST, query).then((answer) => {
        if (answer.ok && succeeded(answer.body)) people[name] = rowsOf(answer.body)
      })
    }
  }
  win.on('refreshData', () => shown && loadPeople())

  function reload() {
    void refresh()
    loadPeople()
  }

  const signIn = useThemeDayAction({
    waiting: '签到中...',
    send: () => postJson(api.ZTDR_SIGNIN_METHOD, { Token, Guid }),
    done() {
      reload()
      void win.ask(DoneDialog, { text: '签到成功' })
    },
  })

  const like = useThemeDayAction({
    send: () => postJson(api.ZTDR_ZAN, { Token, Guid, HandleType: 0 }),
    done() {
      // The request toggles the like. The change is shown at once: the next tap may come before the reload, and
      // the reload may fail.
      const day = item.value!
      day.IsLikes = isSet(day.IsLikes) ? 0 : 1
      if (day.IsLikes) void forPoints(LIKE)
      win.toast(day.IsLikes ? '点赞+1' : '取消点赞')
      void refresh()
      refreshOrigin(win, origin)
    },
  })

  async function share({ ThemeTitle, Regionid }: ZtdrActivity) {
    const labels = SHARE_BUTTONS.map(({ label }) => label)
    const target = SHARE_BUTTONS[await win.actionSheet(labels, '', '取消分享')]?.index
    const query = new URLSearchParams({ guid: Guid, region: Regionid ?? '' })
    const href = `${ZTDR_SHARE_URL}/share/ztdr/detail.html?${query}`
    if (target) await sharing.open({ title: '主题党日', content: ThemeTitle, href }, target)
  }

  return {
    item,
    state,
    people,
    controls: computed(() => controlsFor(way, item.value, systemTime.value)),
    attendance: useAttendance(Guid, reload),
    signIn: signIn.run,
    like: like.run,
    share,
  }
}
