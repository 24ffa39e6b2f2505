import { around, entitiesToUtf16 } from '@/core/texts'
import type { MicroWish } from './records'

export type Progress = Pick<MicroWish, 'IsFinished' | 'NeedPeopleCount' | 'RecordPeopleCount'>

export const isFulfilled = (wish: Progress) => Number(wish.IsFinished) === 1
export const isFull = (wish: Progress) => Number(wish.NeedPeopleCount) <= Number(wish.RecordPeopleCount)

export function receiveButton(wish: Progress, received: boolean) {
  if (isFull(wish)) return { text: '领取结束', disabled: true }
  if (received) return { text: '已领取', disabled: true }
  return { text: '领取心愿', disabled: isFulfilled(wish) }
}

/** The served person's name, for everybody but the publisher. */
export function masked(name?: string) {
  const [first = '', ...rest] = String(name ?? '')
  return rest.length ? `${first}***` : first
}

/** A text in three pieces: before its topic, the topic as it is marked, and the rest. */
export function splitAtTopic(content?: string, topicName?: string) {
  const topic = entitiesToUtf16(topicName)
  return around(entitiesToUtf16(content), topic, `#${topic}#`)
}
