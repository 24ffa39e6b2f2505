/*
 * Derives what a list shows of a notice message: its read state, a title with a text, and its date
 * cut to the minute or respelled.
 */
import { isSet } from '@/core/flags'
import { BRANCH_NOTICES, type Topic } from './constants'
import type { NoticeMessage } from './records'

export const isRead = ({ Read }: NoticeMessage) => isSet(Read)

/** Older notices hold only this many characters of their text. */
const OPENING = 15

export function rowTexts({ MessageId, LastMsgTitle, Classification }: NoticeMessage, tab: Topic) {
  const line = String(LastMsgTitle ?? '')
  const isOlder = tab.id === BRANCH_NOTICES && String(MessageId).indexOf('-') > 0 && line.indexOf('@@@') > 0
  if (!isOlder) return { title: Classification?.[0]?.Name || tab.name, text: line }
  // Parts after a second mark are dropped.
  const [title = '', text = ''] = line.split('@@@')
  return { title, text: text.length === OPENING ? `${text}...` : text }
}

export const toMinute = (date?: string) => String(date ?? '').slice(0, 16)

/** 2020年07月30日 17:13 */
export const spelledOut = (date?: string) =>
  toMinute(date).replace('-', '年').replace('-', '月').replace(' ', '日 ')
