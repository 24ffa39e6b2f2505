import { phone } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'

/** Back in a window that has nothing behind it: the second press within a second, or as given, quits the app. */
export function quitOnSecondBack(win: PageWindow, within = 1000) {
  let pressed = false
  win.onBack(() => {
    if (pressed) return phone.quit()
    pressed = true
    win.toast('再按一次退出应用')
    win.after(within, () => (pressed = false))
  })
}
