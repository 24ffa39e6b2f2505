import { ownEvent } from '@/runtime/events'
import type { Invited, ShykMeetingTotals } from './records'

interface About {
  guid: string
}

/** By how much a meeting's numbers have changed. */
export interface Numbers extends About {
  IsLikes?: 1 | -1
  Addcomment?: 1 | -1
  ClicksCount?: 1
}

// Fired at the page with the tabs, which passes them on to its lists. Lists never notify each other.
export const getActiveList = ownEvent('getActiveList')
export const getPartyActiveList = ownEvent('getPartyActiveList')
export const updateList = ownEvent<About>('updateList')
export const updateNum = ownEvent<Numbers>('updateNum')
export const deleteList = ownEvent<About & { MeetingStatus: number }>('deleteList')
export const draftUpdateList = ownEvent<About>('draftUpdateList')
export const updateTotal = ownEvent<ShykMeetingTotals>('updateTotal')

// Fired by that page at its lists, besides "refreshData".
export const leaveOrBqRefreshData = ownEvent<About>('leaveOrBqRefreshData')
export const numUpdate = ownEvent<Numbers>('numUpdate')
export const deleteRefreshData = ownEvent<About>('deleteRefreshData')
export const draftRefreshData = ownEvent<About>('draftRefreshData')

/** Fired by a drop-down at the header that opened it, with the user's choice. */
export const chooseData = ownEvent<{ value: string; text: string }>('chooseData')

// Fired at the forms.
export const personInfo = ownEvent<Invited>('personInfo')
export const getSelectMb = ownEvent<{ src: string }>('getSelectMb')
export const postDraft = ownEvent('postDraft')
