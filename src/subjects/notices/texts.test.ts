/*
 * Gives `rowTexts` messages in two tabs and compares the title and text it returns, covering when
 * the line is split at `@@@` and when it stays whole.
 */
import { expect, test } from 'vitest'
import { TOPICS } from './constants'
import { rowTexts } from './texts'

const [notices, meetings] = TOPICS
/**
 * Exactly 15 characters: `rowTexts` adds dots at this length, not at 16.
 */
const fifteen = '请各位党员于本月二十日前交党费'

test.each([
  ['an older notice cut at 15 characters', notices, '8f-1', `交党费@@@${fifteen}`, '交党费', `${fifteen}...`],
  ['an older notice of 16', notices, '8f-1', `交党费@@@${fifteen}。`, '交党费', `${fifteen}。`],
  ['an older notice with two marks', notices, '8f-1', '甲@@@乙@@@丙', '甲', '乙'],
  ['the same in another tab', meetings, '8f-1', '甲@@@乙', '会议活动', '甲@@@乙'],
  ['an identifier that begins with a dash', notices, '-1', '甲@@@乙', '通知公告', '甲@@@乙'],
  ['a text that begins with the mark', notices, '8f-1', '@@@乙', '通知公告', '@@@乙'],
])('the row of %s', (_, tab, MessageId, LastMsgTitle, title, text) => {
  expect(rowTexts({ MessageId, LastMsgTitle }, tab)).toEqual({ title, text })
})
