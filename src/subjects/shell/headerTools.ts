import { CODE_PROBLEMS, fetchCode } from '@/runtime/pages'
import type { PageWindow } from '@/runtime/window'

/** The main screen's camera button. */
export function openCamera(win: PageWindow) {
  // Loaded while the menu is open: browsers open the camera only within moments of a tap.
  const fetching = fetchCode(() => import('./photo'))
  return win.menu({
    扫一扫: () => win.open('public/scan_scan'),
    拍照: async () => {
      const photo = await fetching
      return photo.ok ? photo.code.takePhoto(win) : win.toast(CODE_PROBLEMS[photo.reason])
    },
  })
}
