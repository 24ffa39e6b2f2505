import { useWindow } from '@/runtime/window'
import { clearUserInfo } from './session'
import { openFreshMainScreen } from './windows'

const DOUBLE_TAP = 800

export function useSignOut() {
  const win = useWindow()
  let tapped = 0

  return async function signOut() {
    const again = Date.now() - tapped <= DOUBLE_TAP
    tapped = Date.now()
    if (again || !(await win.confirm('确定要退出登录吗？', '退出登录'))) return
    clearUserInfo()
    openFreshMainScreen(win)
  }
}
