import { phone } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'

/** For windows with nothing behind them: pressing back twice `within` so many milliseconds quits the app. */
export function quitOnSecondBack(win: PageWindow, within = 1000) {
  let pressed = false
  win.onBack(() => {
    if (pressed) return phone.quit()
    pressed = true
    win.toast('再按一次退出应用')
    win.after(within, () => (pressed = false))
  })
}
