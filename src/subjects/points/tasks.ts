import { getUserEntity } from '@/core/records'
import { succeeded } from '@/core/replies'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { request } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { usePointsEndpoints } from './endpoints'
import { OWN_POINTS, getUserTotalIntegral } from './events'

export const COMMENT = 2
const SHARE = 3
export const LIKE = 4
export const MEETING_SIGN_IN = 5
const DUES_PAID = 6
const WISH_CLAIMED = 7
export const MINUTES_PUBLISHED = 14

/** Tasks without a code earn no points. Callers may report them all the same. */
const TASK_CODES: Record<number, string> = {
  [COMMENT]: 'task_002',
  [SHARE]: 'task_003',
  [LIKE]: 'task_004',
  [MEETING_SIGN_IN]: 'task_005',
  [DUES_PAID]: 'task_006',
  [WISH_CLAIMED]: 'task_007',
}

/** Reports a task for which a party member gets points. Runs on after the window has closed, and shows no failure. */
export function usePointsTasks() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { POINTS_TASK_API } = usePointsEndpoints()

  async function forPoints(type: number) {
    const TaskCode = TASK_CODES[type]
    if (!TaskCode || !getUserEntity() || !isPartyer()) return
    const form = { Token, SignInTime: '', TaskCode }
    const answer = await request(POINTS_TASK_API, { form, timeout: 0 })
    if (answer.ok && succeeded(answer.body)) win.fire(OWN_POINTS, getUserTotalIntegral)
  }
  return { forPoints }
}
