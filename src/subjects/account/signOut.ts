/*
 * Ends the session once the user has confirmed, then replaces the open windows with a new main
 * screen.
 */
import { useOnce } from '@/components/action'
import { useWindow } from '@/runtime/window'
import { endSession } from './session'
import { openFreshMainScreen } from './windows'

export function useSignOut() {
  const win = useWindow()

  return useOnce(async () => {
    if (!(await win.confirm('确定要退出登录吗？', '退出登录'))) return
    endSession()
    openFreshMainScreen(win)
  }).run
}
