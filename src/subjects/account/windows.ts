import type { UserEntity } from '@/core/records'
import { settings } from '@/core/settings'
import { noteChange } from '@/runtime/changes'
import { isIOS } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'
import { forgetPassword } from './credential'
import { clearRecords } from './session'

/** After signing in or out: opens a new main screen and closes all other windows. */
export function openFreshMainScreen(win: PageWindow) {
  win.doneWaiting()
  win.closeOthers()
  win.open('index', {}, { fresh: true })
  win.after(1000, () => win.close())
}

/** Whether a sign-in has only renewed that of the same user, with pages still open. */
export const isRenewal = (win: PageWindow, user: UserEntity, before?: UserEntity) =>
  !!win.node.opener && user.EntityT.Guid === before?.EntityT.Guid

/** After a sign-in: whoever was signed in already goes on where they were, everybody else in a new main screen. */
export function enterApp(win: PageWindow, goesOn = false) {
  if (!goesOn) return openFreshMainScreen(win)
  noteChange()
  // The sign-in by code lies over the one by password, and the choice of a first password over both.
  win.close('login')
  win.close('login/login_valicode')
  win.leave()
}

/** The sign-in screen; with a way back to the opener unless the user has to sign in. */
export const openSignIn = (win: PageWindow, backKeyType: 0 | 1 = 1) => win.open('login', { backKeyType })

/** After a new password or phone: signs the user out and asks for a new sign-in, with no way back. */
export function signInAgain(win: PageWindow, text: string) {
  clearRecords()
  void forgetPassword()
  win.toast(text)
  openSignIn(win, 0)
}

export function openPrivacy(win: PageWindow) {
  const myurl = `${settings().hosts.KIVO_WEB_URL}pages/privacy/pages/index.html?v=${Math.random()}`
  win.open('public/webview', { mytitle: '隐私政策', myurl }, { id: 'owner_privacy' })
}

/** Closes this window once the one that it just opened covers it. */
export const closeBehind = (win: PageWindow) => win.after(isIOS() ? 0 : 1500, () => win.close())
