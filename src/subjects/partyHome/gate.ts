import { NO_NETWORK } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { isPartyer } from '@/core/roles'
import { networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { openSignIn } from '@/subjects/account/windows'

/** What stands before every entry of the party side. */
export function useGate() {
  const win = useWindow()
  // A sign-in opens the main screen anew, so this holds as long as the page.
  const isLogined = !!getUserEntity()

  /** Whether the user may go on. Otherwise tells why not, or opens the sign-in. */
  function firstInspect() {
    if (!isLogined) openSignIn(win)
    else if (!isPartyer()) win.toast('该模块只对党员开放')
    else if (!networkConnected()) win.toast(NO_NETWORK)
    else return true
    return false
  }
  return { firstInspect }
}
