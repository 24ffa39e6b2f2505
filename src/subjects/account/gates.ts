import { NO_NETWORK } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { isPartyer } from '@/core/roles'
import { networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { openSignIn } from './windows'

/** What stands before an entry: `signedIn() && win.open(…)`. A gate that stays shut has seen to the user. */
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
    return false
  }

  function online() {
    if (networkConnected()) return true
    win.toast(NO_NETWORK)
    return false
  }

  return { signedIn, member, online }
}
