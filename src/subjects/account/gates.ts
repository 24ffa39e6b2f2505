import { NO_NETWORK } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { isPartyer } from '@/core/roles'
import { networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { lookForBranch } from './ownMember'
import { openSignIn } from './windows'

/** Checks before a page opens: `signedIn() && win.open(…)`. A failed one tells the user why, or lets them sign in. */
export function useGates() {
  const win = useWindow()

  function signedIn() {
    if (getUserEntity()) return true
    openSignIn(win)
    return false
  }

  function member() {
    if (isPartyer()) return true
    win.toast('该模块只对党员开放')
    void lookForBranch()
    return false
  }

  function online() {
    if (networkConnected()) return true
    win.toast(NO_NETWORK)
    return false
  }

  return { signedIn, member, online }
}
