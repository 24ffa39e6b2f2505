import { phone } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'

const WITHIN = 1000

/** Back in a window that has nothing behind it: the second press within a second quits the app. */
export function quitOnSecondBack(win: PageWindow) {
  let pressed = false
  win.onBack(() => {
    if (pressed) return phone.quit()
    pressed = true
    win.toast('再按一次退出应用')
    win.after(WITHIN, () => (pressed = false))
  })
}
