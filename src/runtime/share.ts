export type ShareServiceId = 'weixin' | 'qq' | 'sinaweibo'

export interface ShareMessage {
  title: string
  content: string
  href: string
  thumbs?: string[]
  pictures?: string[]
  /** Where in the service the message appears: in a chat or among the user's posts. */
  extra?: { scene: string }
}

export interface ShareService {
  id: ShareServiceId
  /** Its name for the user. */
  description: string
  authenticated: boolean
  nativeClient: boolean
  authorize(): Promise<boolean>
  send(message: ShareMessage): Promise<boolean>
}

/** Browsers only have the system's share sheet, which offers these services itself: each entry opens it. */
export function shareServices(): ShareService[] {
  if (!navigator.share) return []
  const sheet = {
    description: '系统分享',
    authenticated: true,
    nativeClient: true,
    authorize: () => Promise.resolve(true),
    send: ({ title, content, href }: ShareMessage) =>
      navigator.share({ title, text: content, ...(href && { url: href }) }).then(
        () => true,
        () => false,
      ),
  }
  return (['weixin', 'qq', 'sinaweibo'] as const).map((id) => ({ id, ...sheet }))
}
