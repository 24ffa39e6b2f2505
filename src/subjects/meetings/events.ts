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

// Told to the page with the tabs, which hands them on to its lists: lists never speak to each other.
export const getActiveList = ownEvent('getActiveList')
export const getPartyActiveList = ownEvent('getPartyActiveList')
export const updateList = ownEvent<About>('updateList')
export const updateNum = ownEvent<Numbers>('updateNum')
export const deleteList = ownEvent<About & { MeetingStatus: number }>('deleteList')
export const draftUpdateList = ownEvent<About>('draftUpdateList')
export const updateTotal = ownEvent<ShykMeetingTotals>('updateTotal')

// What the lists hear of them, besides "refreshData".
export const leaveOrBqRefreshData = ownEvent<About>('leaveOrBqRefreshData')
export const numUpdate = ownEvent<Numbers>('numUpdate')
export const deleteRefreshData = ownEvent<About>('deleteRefreshData')
export const draftRefreshData = ownEvent<About>('draftRefreshData')

/** A drop-down answers the header that opened it. */
export const chooseData = ownEvent<{ value: string; text: string }>('chooseData')

// Told to the forms.
export const personInfo = ownEvent<Invited>('personInfo')
export const getSelectMb = ownEvent<{ src: string }>('getSelectMb')
export const postDraft = ownEvent('postDraft')
