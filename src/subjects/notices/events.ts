import { ownEvent } from '@/runtime/events'
import type { Receivers } from './records'

/** A tab tells the centre that one of its messages was read. */
export const readActionTzgg = ownEvent('readActionTzgg')
export const readActionHyhd = ownEvent('readActionHyhd')
export const readActionXtxx = ownEvent('readActionXtxx')

/** A notice was published: the form tells the first tab, and that tells the centre. */
export const refreshDataAdd = ownEvent('refreshDataAdd')
export const addReadActionTzgg = ownEvent('addReadActionTzgg')

/** Tells the tabs that the message with this identifier is gone. */
export const deleteNotice = ownEvent<string>('deleteNotice')

export const personInfo = ownEvent<Receivers>('personInfo')
