import { REFUSED } from '@/core/messages'
import { settings } from '@/core/settings'
import { phone } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'

export const callHotline = () => phone.dial(settings().SERVICE_HOTLINE)

const NOT_REGISTERED = '党员信息未入库，请联系本支部书记录入党员信息！'

/** Without its area code. */
export const hotlineNumber = () => settings().SERVICE_HOTLINE.split('-').at(-1) ?? ''

/** When the service refers to the hotline, no branch has entered this phone: the alert names the branch instead. */
export function alertRefusal(win: PageWindow, text?: string) {
  const number = hotlineNumber()
  return win.alert(number && text?.includes(number) ? NOT_REGISTERED : text || REFUSED, '提示')
}
