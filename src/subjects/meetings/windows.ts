import { getFlowBranchId, isPartyAdmin } from '@/core/roles'
import type { PageWindow } from '@/runtime/window'
import { type Numbers, updateNum } from './events'

// The pages with the tabs: the administrators', the members' and "我的会议".
export const ADMIN_TABS = 'kivo/party/shyk/second_parent'
export const MEMBER_TABS = 'kivo/party/shyk/party_second_parent'
export const OWN_TABS = 'kivo/party/shyk/my_shyk_second_parent'

export const MEETING_DETAIL = 'kivo/party/shyk/shyk_detail'
export const NOTICE_FORM = 'kivo/party/shyk/shyk_notice_publish'

/** Opens the lists of meetings. Administrators of a branch have their own. */
export function openMeetings(win: PageWindow) {
  if (isPartyAdmin()) return win.open('kivo/party/shyk/first_parent')
  return win.open('kivo/party/shyk/party_first_parent', { flowBranchId: getFlowBranchId() })
}

/** Opens the form for a notice: a new one without a `guid`. Unless `isShowAll`, only title and place can be changed. */
export const openNoticeForm = (win: PageWindow, guid?: string, isShowAll = true) =>
  win.open(
    'kivo/party/shyk/shyk_notice_publish_parent',
    guid ? { identify: 1, guid, isShowAll } : { identify: 0 },
  )

export const openMinutesForm = (win: PageWindow, guid: string, identify: 0 | 1) =>
  win.open('kivo/party/shyk/shyk_summary_publish_parent', { identify, guid })

/** Opens the form to ask for leave or a late sign-in. `parentWebViewId` is told when it has been sent. */
export const openRequest = (
  win: PageWindow,
  form: 'leave' | 'sign_bq',
  guid: string,
  parentWebViewId: string,
) => win.open(`kivo/party/shyk/${form}`, { guid, parentWebViewId })

export const tellNumbers = (win: PageWindow, numbers: Numbers) =>
  win.fire(win.isOpen(MEMBER_TABS) ? MEMBER_TABS : OWN_TABS, updateNum, numbers)
