import { canShare, share } from '@/runtime/share'
import { useWindow } from '@/runtime/window'

interface ShareMessage {
  title: string
  content: string
  href: string
}

const MICROBLOG = 4

/** The buttons in the order that a panel shows them. */
export const SHARE_BUTTONS = [
  { label: 'QQ', icon: 'user', index: 3 },
  { label: '微信朋友圈', icon: 'users', index: 2 },
  { label: '微信好友', icon: 'comment', index: 1 },
  { label: '新浪微博', icon: 'globe', index: MICROBLOG },
] as const

export type ShareIndex = (typeof SHARE_BUTTONS)[number]['index']

const PROBLEMS = {
  cancelled: '',
  denied: '手机未允许分享',
  unavailable: '当前浏览器暂不支持分享',
}

/** Every button opens the phone's own share sheet. Offer none where `canShare` says no. */
export function useShare() {
  const win = useWindow()

  /** Shares a message; a microblog takes a text only. */
  async function open({ title, content, href }: ShareMessage, index: ShareIndex) {
    const sent = await share(
      index === MICROBLOG ? { title, text: title + href } : { title, text: content, url: href },
    )
    win.toast(sent.ok ? '分享到"系统分享"成功！' : PROBLEMS[sent.reason])
  }

  return { open, canShare }
}
