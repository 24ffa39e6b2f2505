import DoneDialog from '@/components/DoneDialog.vue'
import { useWindow } from '@/runtime/window'
import type { ZtdrParticipant } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'

export const LATE = 1
export const LEAVE = 2

/** Lets an administrator enter a participant's late sign-in or leave, and revoke it. */
export function useAttendance(Guid: string, changed: () => unknown, signed = false) {
  const win = useWindow()
  const { postJson, Token, ZTDR_SIGNIN_MORE, ZTDR_SIGNIN_REBACK } = useThemeDayService()
  const idsOf = ({ UserGloabId, UserGuid }: ZtdrParticipant) => ({
    Token,
    Guid,
    GloabId: UserGloabId,
    UserGuid,
  })

  const signing = useThemeDayAction({
    waiting: '操作中...',
    send: (row: ZtdrParticipant, SignFlag: typeof LATE | typeof LEAVE) =>
      postJson(ZTDR_SIGNIN_MORE, { ...idsOf(row), SignFlag }),
    done() {
      void changed()
      void win.ask(DoneDialog, { text: '操作成功' })
    },
  })
  const revoking = useThemeDayAction({
    waiting: signed ? '处理中...' : '操作中...',
    send: (row: ZtdrParticipant) => postJson(ZTDR_SIGNIN_REBACK, idsOf(row)),
    done() {
      void changed()
      win.toast(signed ? '补签已撤销' : '请假已撤销')
    },
  })
  return { sign: signing.run, revoke: revoking.run }
}

export type Attendance = ReturnType<typeof useAttendance>
