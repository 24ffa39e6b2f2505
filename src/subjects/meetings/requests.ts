import { MAY_HAVE_ARRIVED, SYSTEM_ERROR } from '@/core/messages'
import { entityOf, ifAny, isRefusal, listed, rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import { noteChange } from '@/runtime/changes'
import { type PageWindow, useWindow } from '@/runtime/window'
import { useMeetingEndpoints } from './endpoints'

/** Meetings and theme days show this text for every request without an answer, also when the phone is offline. */
export const UNREACHABLE = { ok: false, placeholder: SYSTEM_ERROR } as const

/** Makes an action's `failed`. `refusal` and `failure` replace the usual texts for a refusal and a missing answer. */
export const failedWith =
  (win: PageWindow, { refusal = '', failure = SYSTEM_ERROR } = {}) =>
  (text: string, reply?: object) =>
    win.toast(reply ? refusal || text : text === MAY_HAVE_ARRIVED ? text : failure)

export const PUBLISHING = '信息正在发布中...'

/**
 * Asked while minutes are being sent that stand already: a colleague may have been faster, or the first answer was
 * lost.
 */
export async function agreesToReplace(win: PageWindow, minutes: string) {
  noteChange()
  win.doneWaiting()
  const agrees = await win.confirm(`${minutes}已经发布，确定要替换吗？`)
  if (agrees) win.wait(PUBLISHING)
  return agrees
}

/** The meeting service: its addresses, its usual call, and what several pages ask of it. */
export function useMeetingRequests() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const api = useMeetingEndpoints()

  const post = <Body>(address: Address<Body>, fields: object) => postJson(address, { Token, ...fields })

  /** The meeting with the service's time, as `useDetail` takes it. */
  async function getDetail(Guid: string) {
    const answer = await post(api.SHYK_NOTICE_DETAIL, { Guid })
    if (!answer.ok) return UNREACHABLE
    const { StateInfo, SystemTime } = answer.body
    const placeholder = (!succeeded(answer.body) && StateInfo) || undefined
    const meeting = entityOf(answer.body)
    return { item: meeting?.Guid ? meeting : undefined, now: Number(SystemTime) || 0, placeholder }
  }

  /** The names of the observers; undefined when they can't be loaded. */
  async function getAttendList(Guid: string) {
    const answer = await post(api.SHYK_ATTEND_LIST, { Guid })
    if (!answer.ok || isRefusal(answer.body)) return undefined
    return listed(entityOf(answer.body)?.ObserverList).map(({ Name }) => Name)
  }

  /** The kinds of leave, as `useDetail` takes them. */
  async function getLeaveType() {
    const answer = await win.request(api.SHYK_LEAVE_TYPE, {
      query: { token: settings().tokens.USER_CENTER_TOKEN, DicType: 'shykqjlx' },
      headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    })
    if (!answer.ok) return UNREACHABLE
    const types = rowsOf(answer.body).map(({ code, name }) => ({ value: code, text: name }))
    const placeholder = (!succeeded(answer.body) && answer.body.StateInfo) || undefined
    return { item: ifAny(types), placeholder }
  }

  return { api, post, getDetail, getAttendList, getLeaveType }
}
