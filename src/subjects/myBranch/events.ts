import { ownEvent } from '@/runtime/events'
import type { BranchEntity } from '@/subjects/members/records'

/** At the member list: the stored record of the signed-in member is new. */
export const ownRecordRenewed = ownEvent('ownRecordRenewed')

// At a member's detail
export const onChangeMobile = ownEvent('onChangeMobile')
/** An unfinished change of phone has come or gone. */
export const onChangeCheckTips = ownEvent('onChangeCheckTips')
export const onDelete = ownEvent('onDelete')

// At the hub
export const updateOrgInfo = ownEvent<{ newBranchEntity?: BranchEntity }>('updateOrgInfo')
/** The signed-in member is no longer an administrator. */
export const onBack = ownEvent('onBack')

// "完成" of the chooser of a secretary, a dues collector and a contact
export const showFilterType = ownEvent('showFilterType')
export const showcollectType = ownEvent('showcollectType')
export const showContactsType = ownEvent('showContactsType')
