import { ref } from 'vue'
import { TAG_USER_CACHE } from '@/core/records'
import { isPartyer } from '@/core/roles'
import { cache } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'
import { DEVELOPMENT_LIST, initRight } from './events'

// The user's right in the room that is open. The service tells it with the room's members.

export const UNKNOWN = -1
export const OUTSIDER = 0
const JOINED = 1
export const CREATOR = 2

const CUR_RIGHT_TAG = `${TAG_USER_CACHE}CUR_RIGHT_TAG`

/** Called when a room is opened: the right in the previous room must not apply to it. */
export const forgetRight = () => cache.remove(CUR_RIGHT_TAG)

export function passRight(win: PageWindow, Right: number) {
  cache.set(CUR_RIGHT_TAG, Right)
  for (const to of ['room_index', DEVELOPMENT_LIST]) win.fire(to, initRight, { Right })
}

export function useRight() {
  const right = ref(cache.get<number>(CUR_RIGHT_TAG) ?? UNKNOWN)
  useWindow().on(initRight, ({ Right }) => (right.value = Right))
  return right
}

/** Whether the user may write in the room's name. Everybody else counts as an `OUTSIDER`, even without signing in. */
export const represents = (right: number) => right >= JOINED && isPartyer()

/** What a signed-in user may do with a member's row; `own` when it is theirs. */
export const memberActions = (right: number, own: boolean) => ({
  write: right === OUTSIDER,
  read: own && right >= JOINED,
  edit: (own && right === JOINED) || right === CREATOR,
})
