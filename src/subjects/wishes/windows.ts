import { isSet } from '@/core/flags'
import { TAG_USER_CACHE } from '@/core/records'
import { cache } from '@/runtime/stores'
import type { PageWindow } from '@/runtime/window'
import { openSample } from '@/subjects/branchNews/windows'
import { refreshDatas } from './events'
import type { MicroWish } from './records'

export function openWish(win: PageWindow, { MicroGuid, IsExample, Guid = '', ContentUrl = '' }: MicroWish) {
  if (isSet(IsExample)) openSample(win, { Guid, NewsType: '', ContentUrl })
  else win.open('party/service/wxy_detail', { MicroGuid })
}

/** Shows the list from its top, where a new wish stands. */
export const refreshList = (win: PageWindow) => win.fire('party_service_list', refreshDatas)

/** Storage key: the wish whose receivers are shown. */
export const CURRENT_WISH = `${TAG_USER_CACHE}_cur_microGuid`

export function openReceivers(win: PageWindow, { MicroGuid }: MicroWish) {
  cache.set(CURRENT_WISH, MicroGuid)
  win.open('party/service/wxy_person')
}
