import { ownEvent } from '@/runtime/events'
import type { BranchEntity } from '@/subjects/members/records'

// Fired at a member's detail
/** The member has this new phone. */
export const onChangeMobile = ownEvent<string>('onChangeMobile')
/** An unfinished change of phone has come or gone. */
export const onChangeCheckTips = ownEvent('onChangeCheckTips')
export const onDelete = ownEvent('onDelete')

/** Fired at the hub: a setting has changed. */
export const updateOrgInfo = ownEvent<{ newBranchEntity?: BranchEntity }>('updateOrgInfo')

// "完成" of the chooser of a secretary, a dues collector and a contact
export const showFilterType = ownEvent('showFilterType')
export const showcollectType = ownEvent('showcollectType')
export const showContactsType = ownEvent('showContactsType')
