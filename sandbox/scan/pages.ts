import { Refusal, type Call, type Routes } from '../frame/call'
import { escapeHtml, htmlPage } from '../frame/html'
import { signInToMeeting } from '../party-branch/meeting-attendance'
import { signInToThemeDay } from '../party-branch/theme-day-attendance'
import { isMember, personByToken } from '../seed/people'
import { signInToTraining } from '../training/classes'

/** Signs the user in to the meeting, theme day or training plan whose code was scanned. Returns the text to show. */
function outcomeOf(call: Call, text: string) {
  const [, guid, themeDay] = /\?NoDecode&1004&([^&]+)&[^&]*(&2)?$/.exec(text) ?? []
  const [, plan] = /\?training=(.+)$/.exec(text) ?? []
  if (!guid && !plan) return text
  const me = personByToken(call.world, call.text('oldToken'))
  if (!me || !isMember(me)) return '请以党员身份登录后再扫码'
  try {
    const signIn = themeDay ? signInToThemeDay : signInToMeeting
    if (guid) signIn(call, guid, me)
    else signInToTraining(call, plan!, me.mobile)
    return '签到成功'
  } catch (error) {
    if (error instanceof Refusal) return error.info
    throw error
  }
}

export const routes: Routes = {
  '/': () => htmlPage('墨如先锋', '<p>请使用APP中的“扫一扫”打开此二维码。</p>'),
  // The text is encoded twice. Reading the query has decoded it once.
  '/qrcode/deal': (call) =>
    htmlPage('扫码结果', `<p>${escapeHtml(outcomeOf(call, decodeURIComponent(call.text('qrData'))))}</p>`),
}
