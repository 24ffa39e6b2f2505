import { SYSTEM_ERROR } from '@/core/messages'
import type { PageWindow } from '@/runtime/window'
import type { VisitorAccount } from './records'
import { NOT_STORED, storeSignIn, visitorSignIn } from './session'
import { openFreshMainScreen } from './windows'

/** The entries of the first registration step, which the second one completes and sends. */
export interface Registration {
  userName: string
  siteId: string
  /** Chosen in the second step. */
  password: string
  realName: string
  sex: number
  idcard: string
  mobile: string
  userType: number
}

export async function enterAsVisitor(
  win: PageWindow,
  greeting: string,
  account: VisitorAccount | undefined,
  password: string,
) {
  if (!account) return win.toast(SYSTEM_ERROR)
  if (!(await win.whileOpen(storeSignIn(visitorSignIn(account, password)))))
    return win.alert(NOT_STORED, '提示')
  win.toast(greeting)
  openFreshMainScreen(win)
}
