import { NO_NETWORK } from '@/core/messages'
import type { PageWindow } from '@/runtime/window'

/** The main screen's camera button. */
export function openCamera(win: PageWindow) {
  // Fetched while the user chooses: the phone's camera opens only shortly after a tap.
  const photo = import('./photo').catch(() => undefined)
  return win.menu({
    扫一扫: () => win.open('public/scan_scan'),
    拍照: async () => (await photo)?.takePhoto(win) ?? win.toast(NO_NETWORK),
  })
}
