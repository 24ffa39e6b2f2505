import { isSet } from '@/core/flags'
import { around, entitiesToUtf16 } from '@/core/texts'
import type { MicroWish } from './records'

export type Progress = Pick<MicroWish, 'IsFinished' | 'NeedPeopleCount' | 'RecordPeopleCount'>

export const isFulfilled = (wish: Progress) => isSet(wish.IsFinished)
export const isFull = (wish: Progress) => Number(wish.NeedPeopleCount) <= Number(wish.RecordPeopleCount)

export function receiveButton(wish: Progress, received: boolean) {
  if (isFull(wish)) return { text: '领取结束', disabled: true }
  if (received) return { text: '已领取', disabled: true }
  return { text: '领取心愿', disabled: isFulfilled(wish) }
}

/** Hides the name of the person in need from everybody but the publisher. */
export function masked(name?: string) {
  const [first = '', ...rest] = String(name ?? '')
  return rest.length ? `${first}***` : first
}

/** Splits a text into what precedes its topic, the topic with its marks, and the rest. */
export function splitAtTopic(content?: string, topicName?: string) {
  const topic = entitiesToUtf16(topicName)
  return around(entitiesToUtf16(content), topic, `#${topic}#`)
}
