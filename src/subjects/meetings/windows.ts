import { getFlowBranchId, isPartyAdmin } from '@/core/roles'
import type { PageWindow } from '@/runtime/window'
import { type Numbers, updateNum } from './events'

// The pages with the tabs: the administrators', the members' and "我的会议".
export const ADMIN_TABS = 'kivo/party/shyk/second_parent'
export const MEMBER_TABS = 'kivo/party/shyk/party_second_parent'
export const OWN_TABS = 'kivo/party/shyk/my_shyk_second_parent'

export const MEETING_DETAIL = 'kivo/party/shyk/shyk_detail'
export const NOTICE_FORM = 'kivo/party/shyk/shyk_notice_publish'

/** The lists of meetings: a branch administrator has other ones than everybody else. */
export function openMeetings(win: PageWindow) {
  if (isPartyAdmin()) return win.open('kivo/party/shyk/first_parent')
  return win.open('kivo/party/shyk/party_first_parent', { flowBranchId: getFlowBranchId() })
}

/** Without a `guid` for a new one. Unless `isShowAll`, only title and place can be changed. */
export const openNoticeForm = (win: PageWindow, guid?: string, isShowAll = true) =>
  win.open(
    'kivo/party/shyk/shyk_notice_publish_parent',
    guid ? { identify: 1, guid, isShowAll } : { identify: 0 },
  )

export const openMinutesForm = (win: PageWindow, guid: string, identify: 0 | 1) =>
  win.open('kivo/party/shyk/shyk_summary_publish_parent', { identify, guid })

/** Asks for leave, or to be signed in afterwards; `parentWebViewId` hears when it is sent. */
export const openRequest = (
  win: PageWindow,
  form: 'leave' | 'sign_bq',
  guid: string,
  parentWebViewId: string,
) => win.open(`kivo/party/shyk/${form}`, { guid, parentWebViewId })

export const tellNumbers = (win: PageWindow, numbers: Numbers) =>
  win.fire(win.isOpen(MEMBER_TABS) ? MEMBER_TABS : OWN_TABS, updateNum, numbers)
