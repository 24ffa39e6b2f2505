/*
 * Names page paths for older meetings and opens a notice. One flagged as an example goes through
 * openSample with its content address, any other goes to the detail page with its Guid alone.
 */
import { isSet } from '@/core/flags'
import type { PageWindow } from '@/runtime/window'
import { openSample } from '@/subjects/branchNews/windows'
import type { LegacyMeetingNotice } from './records'

export const NOTICE_LIST = 'party/threeLesson/meeting_notice_list'
export const NOTICE_DETAIL = 'party/threeLesson/meeting_notice_detail'
export const NOTICE_FORM = 'party/threeLesson/meeting_notice_publish'
export const OLDEST_LIST = 'party/hytz_list_content'
export const OR_CODE = 'party/ORcode'

export function openNotice(win: PageWindow, { Guid, ContentUrl, IsExample }: LegacyMeetingNotice) {
  if (isSet(IsExample)) openSample(win, { Guid, NewsType: '', ContentUrl })
  else win.open(NOTICE_DETAIL, { Guid })
}
