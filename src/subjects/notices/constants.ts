/*
 * Ties each tab of the notice centre to its topic and to the event that reports a read message.
 */
import { readActionHyhd, readActionTzgg, readActionXtxx } from './events'

/**
 * Annotated as `string`, which makes `Topic['id']` a plain string as well.
 */
export const BRANCH_NOTICES: string = 'zbgg'

/** The centre's tabs; `id` is the tab's window. */
export const TOPICS = [
  { id: BRANCH_NOTICES, topic: 'customNotice', name: '通知公告', icon: 'bell', read: readActionTzgg },
  { id: 'hyhd', topic: 'meeting', name: '会议活动', icon: 'calendar', read: readActionHyhd },
  { id: 'xtxx', topic: 'system', name: '系统通知', icon: 'info', read: readActionXtxx },
] as const

export type Topic = (typeof TOPICS)[number]
