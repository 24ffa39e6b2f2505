import { parseJson } from '@/core/json'
import { TAG_USER_CACHE } from '@/core/records'
import { listed } from '@/core/replies'
import { local } from '@/runtime/stores'
import type { ExamRestoreEntry } from './records'

export interface Attempt {
  ticks: ExamRestoreEntry[]
  seconds: number
  /** The index of the question on the screen. */
  position: number
}

const read = <Value>(key: string) => parseJson<Value>(local.get(key))

/**
 * Stores an attempt in progress. Each kind of test has one set of keys, used for one `owner` (a user with a paper) at
 * a time. If another attempt needs them, the former one is put aside until its paper is opened again.
 */
export function attemptStore(formal: boolean, owner: string) {
  const key = (name: string) => `${TAG_USER_CACHE}${name}${formal ? '_official' : ''}`
  const keys = {
    answers: key('examList'),
    ticks: key('cacheLists'),
    seconds: key('duration'),
    place: key('examPlace'),
  }
  const asideKey = (whose: string) => key(`examAside_${whose}`)
  const place = () => read<{ owner: string; position: number }>(keys.place)

  function stored(): Attempt {
    const ticks = read<ExamRestoreEntry[]>(keys.ticks)
    const seconds = Number(local.get(keys.seconds)) || 0
    return { ticks: listed(ticks), seconds, position: place()?.position ?? 0 }
  }

  return {
    load: (): Attempt =>
      place()?.owner === owner
        ? stored()
        : (read<Attempt>(asideKey(owner)) ?? { ticks: [], seconds: 0, position: 0 }),

    save({ ticks, seconds, position }: Attempt, answers: object[]) {
      const former = place()?.owner
      if (former && former !== owner) local.set(asideKey(former), JSON.stringify(stored()))
      local.set(keys.answers, JSON.stringify(answers))
      local.set(keys.ticks, JSON.stringify(ticks))
      local.set(keys.seconds, String(seconds))
      local.set(keys.place, JSON.stringify({ owner, position }))
      local.remove(asideKey(owner))
    },

    clear() {
      local.remove(asideKey(owner))
      if (place()?.owner === owner) Object.values(keys).forEach(local.remove)
    },
  }
}
