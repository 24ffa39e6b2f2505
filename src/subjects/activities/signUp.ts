/*
 * Decides from an activity's facts what its sign-up footer shows. signUpArea returns at the first
 * fact that holds, so the order of its conditions is the order of precedence.
 */
import { isSet } from '@/core/flags'
import type { Activity } from './records'

/**
 * An end equal to now counts as ended.
 */
export const hasEnded = ({ EndTime }: Pick<Activity, 'EndTime'>, now: number) =>
  Number(EndTime) <= Number(now)

export const SIGN_UP = '我要报名'
export const STOP = '终止报名'

export type SignUpFacts = Pick<
  Activity,
  | 'EndTime'
  | 'systemTime'
  | 'IsPublisher'
  | 'IsEntered'
  | 'IsSignEnd'
  | 'UserCanSign'
  | 'SignUpUsers'
  | 'PeopleNumber'
>

/** What the footer shows. Only `SIGN_UP` and `STOP` can be tapped. */
export function signUpArea(activity: SignUpFacts): string[] {
  const publisher = isSet(activity.IsPublisher)
  const stopped = isSet(activity.IsSignEnd)
  const forPublisher = publisher ? [stopped ? '报名已终止' : STOP] : []

  // Measured by the service's time, so the phone's clock has no say.
  if (hasEnded(activity, activity.systemTime)) return ['已结束']
  if (isSet(activity.IsEntered)) return ['我已报名', ...forPublisher]
  if (Number(activity.UserCanSign) === 0) return ['限本支部报名', ...forPublisher]
  // A missing count becomes NaN, for which the comparison is false, so an activity that nobody has
  // joined isn't full. A full one shows the publisher no STOP either.
  if (Number(activity.SignUpUsers) >= Number(activity.PeopleNumber)) return ['报名已满']
  if (stopped) return publisher ? forPublisher : ['报名时间已终止']
  return [SIGN_UP, ...forPublisher]
}
