import { unlessRefused } from '@/components/failure'
import { isSet } from '@/core/flags'
import { TRAIN_USER_INFO, getUserEntity, readRecord } from '@/core/records'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { local } from '@/runtime/stores'
import { useTrainingEndpoints } from './endpoints'
import type { TrainHours, TrainUserInfo } from './records'

export const isHeadTeacher = (user?: TrainUserInfo) => isSet(user?.IsAdmin)

/** Rounded, because a sum of decimals may end in digits like 0.30000000000000004. */
export const totalHours = (rows: TrainHours[]) =>
  Math.round(rows.reduce((sum, { TrainTotalTime }) => sum + (Number(TrainTotalTime) || 0), 0) * 100) / 100

/** What the training service knows of the user. */
export function useParticipant() {
  const { doGet } = useRequests({ again: true })
  const { GET_TRAIN_INFO, GET_TRAIN_TIMES } = useTrainingEndpoints()
  const userPhone = getUserEntity()?.EntityT.Mobile ?? ''

  /** `user` is undefined if they take part in no training. */
  async function lookUp() {
    if (!userPhone) return { ok: true as const, user: undefined }
    const query = { 'conditions.conditionAnd[0]': `userPhone|=|${userPhone}` }
    const answer = unlessRefused(await doGet(GET_TRAIN_INFO, query))
    if (!answer.ok) return answer
    const [user] = rowsOf(answer.body)
    if (user) local.set(TRAIN_USER_INFO, JSON.stringify(user))
    return { ok: true as const, user }
  }

  /** The stored record, if it is this user's. */
  async function currentUser() {
    const user = readRecord<TrainUserInfo>(TRAIN_USER_INFO)
    return user?.UserPhone === userPhone ? { ok: true as const, user } : lookUp()
  }

  /** The hours of each kind of training; undefined when they can't be loaded. */
  async function getHours() {
    if (!userPhone) return undefined
    const answer = unlessRefused(await doGet(GET_TRAIN_TIMES, { userPhone }))
    return answer.ok ? rowsOf(answer.body) : undefined
  }

  return { userPhone, lookUp, currentUser, getHours }
}
