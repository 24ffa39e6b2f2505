import { type ShareMessage, type ShareService, shareServices } from '@/runtime/share'
import { useWindow } from '@/runtime/window'

/** The four buttons of the share panel. */
const targets = {
  1: { service: 'weixin', scene: 'WXSceneSession' },
  2: { service: 'weixin', scene: 'WXSceneTimeline' },
  3: { service: 'qq', scene: '' },
  4: { service: 'sinaweibo', scene: '' },
} as const

export type ShareIndex = keyof typeof targets

/** The buttons in the order that a panel shows them. */
export const SHARE_BUTTONS = [
  { label: 'QQ', icon: 'user', index: 3 },
  { label: '微信朋友圈', icon: 'users', index: 2 },
  { label: '微信好友', icon: 'comment', index: 1 },
  { label: '新浪微博', icon: 'globe', index: 4 },
] as const

export const useShare = () => makeShare(shareServices(), useWindow().toast)

export function makeShare(shares: ShareService[], toast: (text: string) => void) {
  /** Sends a message to the service behind a button; true when it was sent. */
  function open(message: ShareMessage, index: ShareIndex) {
    const { service, scene } = targets[index]
    const copy: ShareMessage = { ...message, extra: { scene } }
    if (index === 4) {
      Object.assign(copy, { content: message.title + message.href, href: '', thumbs: [], pictures: [] })
    }
    return share(service, copy)
  }

  async function share(id: ShareService['id'], message: ShareMessage) {
    const service = shares.find((each) => each.id === id)
    if (!service) {
      toast(`无效的分享服务[${id}]`)
      return false
    }
    const { description, nativeClient } = service
    const notInstalled = `尚未安装${description},请先安装${description}`
    if (id === 'sinaweibo' && !nativeClient) {
      toast(notInstalled)
      return false
    }
    if (!service.authenticated && !(await service.authorize())) {
      toast(nativeClient ? '认证授权失败' : notInstalled)
      return false
    }
    const sent = await service.send(message)
    if (sent) toast(`分享到"${description}"成功！`)
    else if (!nativeClient) toast(notInstalled)
    return sent
  }

  return { open, share }
}
