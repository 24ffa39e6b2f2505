import { ownEvent } from '@/runtime/events'
import type { BranchEntity } from '@/subjects/members/records'

/** Fired at the member list: the signed-in member's stored record has been updated. */
export const ownRecordRenewed = ownEvent('ownRecordRenewed')

// Fired at a member's detail
export const onChangeMobile = ownEvent('onChangeMobile')
/** An unfinished change of phone has come or gone. */
export const onChangeCheckTips = ownEvent('onChangeCheckTips')
export const onDelete = ownEvent('onDelete')

// Fired at the hub
export const updateOrgInfo = ownEvent<{ newBranchEntity?: BranchEntity }>('updateOrgInfo')
/** The user has lost the right to administer the branch. */
export const onBack = ownEvent('onBack')

// "完成" of the chooser of a secretary, a dues collector and a contact
export const showFilterType = ownEvent('showFilterType')
export const showcollectType = ownEvent('showcollectType')
export const showContactsType = ownEvent('showContactsType')
