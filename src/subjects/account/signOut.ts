import { useTwoButtons } from '@/core/dialogs'
import { phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { clearUserInfo } from './signedInUser'
import { openFreshMainScreen } from './ways'

const DOUBLE_TAP = 800

export function useSignOut() {
  const win = useWindow()
  const { confirm } = useTwoButtons()
  let tapped = 0

  return async function signOut() {
    const again = phone.now() - tapped <= DOUBLE_TAP
    tapped = phone.now()
    if (again || !(await confirm('确定要退出登录吗？', '退出登录'))) return
    clearUserInfo()
    openFreshMainScreen(win)
  }
}
