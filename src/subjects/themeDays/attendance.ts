import DoneDialog from '@/components/DoneDialog.vue'
import { useWindow } from '@/runtime/window'
import type { ZtdrParticipant } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'

export const LATE = 1
export const LEAVE = 2

interface Participants {
  reload: () => unknown
  takeOut: (isGone: (row: ZtdrParticipant) => boolean) => unknown
}

/**
 * Lets an administrator enter a participant's late sign-in or leave, and revoke it, in the list of those who have
 * `signed` in or who haven't.
 */
export function useAttendance(Guid: string, list: Participants, signed = false) {
  const win = useWindow()
  const { postJson, Token, ZTDR_SIGNIN_MORE, ZTDR_SIGNIN_REBACK } = useThemeDayService()
  const idsOf = ({ UserGloabId, UserGuid }: ZtdrParticipant) => ({
    Token,
    Guid,
    GloabId: UserGloabId,
    UserGuid,
  })

  /** Whoever leaves the list does so at once: if it moved up once it has loaded, the next tap would hit the wrong row. */
  function follow({ UserGloabId }: ZtdrParticipant, leaves: boolean) {
    if (leaves) void list.takeOut((row) => row.UserGloabId === UserGloabId)
    void list.reload()
  }

  const signing = useThemeDayAction({
    waiting: '操作中...',
    send: (row: ZtdrParticipant, SignFlag: typeof LATE | typeof LEAVE) =>
      postJson(ZTDR_SIGNIN_MORE, { ...idsOf(row), SignFlag }),
    done(_reply, row, SignFlag) {
      follow(row, SignFlag === LATE)
      void win.ask(DoneDialog, { text: '操作成功' })
    },
  })
  const revoking = useThemeDayAction({
    waiting: signed ? '处理中...' : '操作中...',
    send: (row: ZtdrParticipant) => postJson(ZTDR_SIGNIN_REBACK, idsOf(row)),
    done(_reply, row) {
      follow(row, signed)
      win.toast(signed ? '补签已撤销' : '请假已撤销')
    },
  })
  return { sign: signing.run, revoke: revoking.run }
}

export type Attendance = ReturnType<typeof useAttendance>
