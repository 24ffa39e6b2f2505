import { type SpanRule, minuteOf, notOver } from '@/components/timeSpan'
import { SHYK_QRCODE_PR, SHYK_QR_FLAG } from '@/subjects/meetings/constants'
import { MEETING, THEME_DAY, THEME_DAY_TYPE } from './constants'
import type { LegacyMeetingNotice } from './records'

const TWO_HOURS = 7_200_000
const SHORT_TEXT = 130

export const kindOf = (NoticeType?: number) => (Number(NoticeType) === THEME_DAY_TYPE ? THEME_DAY : MEETING)

/** By the service's clock, and from the notice on: not only once the meeting has begun. */
export const isRunning = ({ SystemTime, EndTime }: Pick<LegacyMeetingNotice, 'SystemTime' | 'EndTime'>) =>
  SystemTime <= EndTime

export const isUnsigned = (SignIn?: number | string) => parseInt(String(SignIn)) === 0

/** Whether the administrator who shows the code is signed in by that. */
export const signsInByShowing = (SignIn?: number | string, startTime = NaN, sysTime = NaN) =>
  isUnsigned(SignIn) && startTime - sysTime <= TWO_HOURS

/** Whether a notice's text is folded at first. */
export const isLong = ({ NewsContent, FileEntityList, AttachEntityList }: Partial<LegacyMeetingNotice>) =>
  (NewsContent?.length ?? 0) > SHORT_TEXT || !!FileEntityList?.length || !!AttachEntityList?.length

/** A start after the end is taken: the end is chosen next, and the form checks both. */
export const noticeTimes: SpanRule = (picked, span, now) => {
  if (picked === 'end') return notOver(picked, span, now)
  return minuteOf(span.start).getTime() < now ? '开始时间不能小于当前时间！' : ''
}

export const codeText = (site: string, Guid: string) => site + SHYK_QR_FLAG + Guid

/** The notice that a code of either form names; empty for any other text. */
export function noticeGuid(site: string, info: string) {
  const prefix = [SHYK_QRCODE_PR, codeText(site, '')].find((one) => info.includes(one))
  return prefix ? info.replace(prefix, '') : ''
}
