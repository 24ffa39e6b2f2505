import { type SpanRule, minuteOf, notOver } from '@/components/timeSpan'
import { SHYK_QRCODE_PR, SHYK_QR_FLAG } from '@/subjects/meetings/constants'
import { MEETING, THEME_DAY, THEME_DAY_TYPE } from './constants'
import type { LegacyMeetingNotice } from './records'

const TWO_HOURS = 7_200_000
const SHORT_TEXT = 130

export const kindOf = (NoticeType?: number) => (Number(NoticeType) === THEME_DAY_TYPE ? THEME_DAY : MEETING)

/** Whether a meeting isn't over yet, by the service's clock. It needn't have begun. */
export const isRunning = ({ SystemTime, EndTime }: Pick<LegacyMeetingNotice, 'SystemTime' | 'EndTime'>) =>
  SystemTime <= EndTime

export const isUnsigned = (SignIn?: number | string) => parseInt(String(SignIn)) === 0

/** Whether showing the QR code also signs in the administrator who shows it. */
export const signsInByShowing = (SignIn?: number | string, startTime = NaN, sysTime = NaN) =>
  isUnsigned(SignIn) && startTime - sysTime <= TWO_HOURS

/** Whether only the beginning of a notice's text is shown at first. */
export const isLong = ({ NewsContent, FileEntityList, AttachEntityList }: Partial<LegacyMeetingNotice>) =>
  (NewsContent?.length ?? 0) > SHORT_TEXT || !!FileEntityList?.length || !!AttachEntityList?.length

/** Accepts a start that is later than the end: the user can still change the end, and the form checks both. */
export const noticeTimes: SpanRule = (picked, span, now) => {
  if (picked === 'end') return notOver(picked, span, now)
  return minuteOf(span.start).getTime() < now ? '开始时间不能小于当前时间！' : ''
}

export const codeText = (site: string, Guid: string) => site + SHYK_QR_FLAG + Guid

/** The GUID of a notice from either kind of QR code; empty for any other text. */
export function noticeGuid(site: string, info: string) {
  const prefix = [SHYK_QRCODE_PR, codeText(site, '')].find((one) => info.includes(one))
  return prefix ? info.replace(prefix, '') : ''
}
