import { type Ref, reactive, ref } from 'vue'
import DoneDialog from '@/components/DoneDialog.vue'
import { useAction } from '@/components/action'
import { HINT } from '@/core/dialogs'
import { getPartyMemberInfo } from '@/core/records'
import { entityOf, isRefusal, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { MEETING_SIGN_IN, usePointsTasks } from '@/subjects/points/tasks'
import type { ShykMeeting, ShykParticipant, ShykSignStats } from './records'
import { failedWith, useMeetingRequests } from './requests'

/** The four lists of participants: the `SignFlag` of their rows, and their count in the statistics. */
export const GROUPS = {
  已签到: { flag: 1, count: 'SignNum', colour: '#88f5da', chosenColour: '#00d39e' },
  未签到: { flag: 4, count: 'NoSignNum', colour: '#f7d181', chosenColour: '#ffae00' },
  请假: { flag: 3, count: 'LeaveNum', colour: '#ffb09e', chosenColour: '#fe613d' },
  补签: { flag: 2, count: 'ReSignNum', colour: '#9ed5ff', chosenColour: '#3aa5f7' },
} as const

export type Group = keyof typeof GROUPS
export type Attendance = ReturnType<typeof useAttendance>

/** The `SignFlag` that signs in somebody else. In a participant's row the same number means "on leave". */
const ON_BEHALF = 3

/** The participants of a meeting and their attendance. No message tells that they couldn't be loaded. */
export function useAttendance(Guid: string, ownChanged: (change: Partial<ShykMeeting>) => void) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { api, post, getAttendList, getLeaveType } = useMeetingRequests()
  const { forPoints } = usePointsTasks()

  const rows = ref<ShykParticipant[]>([])
  const stats = ref<ShykSignStats>()
  const observers = ref<string[]>([])
  const leaveNames = ref<Record<string, string>>({})

  async function getPerson() {
    const answer = await post(api.SHYK_MEMBER_LIST, { Guid })
    return answer.ok && !isRefusal(answer.body) ? rowsOf(answer.body) : undefined
  }

  async function getSignList() {
    const answer = await post(api.SHYK_SIGN_STSTS, { Guid })
    return answer.ok ? entityOf(answer.body) : undefined
  }

  async function getLeaveNames() {
    const types = await getLeaveType()
    if (!('item' in types) || !types.item) return undefined
    return Object.fromEntries(types.item.map(({ value, text }) => [value, text]))
  }

  let newest = 0

  /** What can't be loaded stays as it was. Late answers to an older load would undo what was done since. */
  function refresh() {
    const thisLoad = ++newest
    async function show<Part>(part: Ref<Part>, loading: Promise<Part | undefined>) {
      const found = await loading
      if (found && thisLoad === newest) part.value = found
    }
    void show(rows, getPerson())
    void show(stats, getSignList())
    void show(leaveNames, getLeaveNames())
    // Minutes may have been published since the last load, with new observers.
    void show(observers, getAttendList(Guid))
  }

  function signedIn(text: string) {
    win.fire(win.id, 'refreshData')
    return win.ask(DoneDialog, { text })
  }

  /** The list may have loaded again since the row was tapped. */
  const rowOf = (id?: string) => rows.value.find(({ UserGloabId }) => UserGloabId === id)
  const ownId = () => getPartyMemberInfo()?.MemberGloabId

  /** At once: if the list moved up once it has loaded, the next tap would hit the wrong row. */
  function move(id: string | undefined, from: Group, to: Group) {
    const moved = rowOf(id)
    if (!moved || Number(moved.SignFlag) !== GROUPS[from].flag) return
    const others = rows.value.filter((row) => row !== moved)
    rows.value = [...others, { ...moved, SignFlag: GROUPS[to].flag }]
    if (!stats.value) return
    stats.value[GROUPS[from].count]--
    stats.value[GROUPS[to].count]++
  }

  const own = useAction({
    waiting: '签到中...',
    send: () => getWrapped(api.SHYK_SIGNIN_METHOD, { Token, Guid }),
    failed: failedWith(win),
    successInfo: '成功',
    done() {
      void forPoints(MEETING_SIGN_IN)
      ownChanged({ IsSign: 1, SignFlag: GROUPS.已签到.flag })
      move(ownId(), '未签到', '已签到')
      return signedIn('签到成功')
    },
  })

  const proxy = useAction({
    waiting: '操作中...',
    send: ({ UserGloabId }: ShykParticipant) =>
      getWrapped(api.SHYK_SIGNIN_MORE, { Token, Guid, GloabId: UserGloabId, SignFlag: ON_BEHALF }),
    failed: failedWith(win),
    done(_reply, { UserGloabId }) {
      move(UserGloabId, '未签到', '已签到')
      return signedIn('代签成功')
    },
  })

  const approval = useAction({
    confirm: (_row, group, IsAudit) => [`是否${IsAudit === 1 ? '同意' : '拒绝'}该${group}申请？`, HINT],
    waiting: '正在审批中...',
    send: ({ UserGloabId }: ShykParticipant, _group: Group, IsAudit: 1 | -1) =>
      post(api.SHYK_ADUIT_LEAVE, { Guid, UserGloabId, IsAudit }),
    // No message: the row still says "待审核".
    failed() {},
    done(_reply, { UserGloabId }, group, IsAudit) {
      const granted = IsAudit === 1
      if (UserGloabId === ownId())
        ownChanged({ SignIsAudit: IsAudit, ...(!granted && { IsSign: 0, SignFlag: 0 }) })
      const row = rowOf(UserGloabId)
      if (!granted) move(UserGloabId, group, '未签到')
      else if (row) row.IsAudit = 1
      refresh()
    },
  })

  return reactive({
    rows,
    stats,
    observers,
    leaveNames,
    refresh,
    signInMethod: own.run,
    helpSignIn: proxy.run,
    approval: approval.run,
  })
}
