import { NO_NETWORK } from '@/core/messages'
import type { PageWindow } from '@/runtime/window'

/** The main screen's camera button. */
export function openCamera(win: PageWindow) {
  // Loaded while the menu is open: browsers open the camera only within moments of a tap.
  const photo = import('./photo').catch(() => undefined)
  return win.menu({
    扫一扫: () => win.open('public/scan_scan'),
    拍照: async () => (await photo)?.takePhoto(win) ?? win.toast(NO_NETWORK),
  })
}
