import { networkConnected, onMobileData } from '@/runtime/phone'
import type { PageWindow } from '@/runtime/window'

export const onWifi = () => networkConnected() && !onMobileData()

/** Whether a video may be played now. Asks before mobile data is spent on it. */
export async function mayPlay(win: PageWindow) {
  if (onWifi()) return true
  if (onMobileData())
    return win.confirm('检测到你正在使用数据流量，是否继续观看？', '提示！', '继续观看', '不观看')
  win.toast('网络无连接')
  return false
}
