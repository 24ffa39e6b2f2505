/*
 * Expects a shared message to reach the chosen service in the right form, with the right answer
 * and toasts. `phoneWith` builds fake services and collects what is sent and toasted. Each call
 * makes new collectors, so cases don't see each other's messages.
 */
import { expect, test, vi } from 'vitest'
import type { ShareMessage, ShareService } from '@/runtime/share'
import { type ShareIndex, makeShare } from './share'

const message: ShareMessage = {
  title: '标题',
  content: '简介',
  href: 'https://a.cn/1',
  pictures: ['documents/1.jpg'],
}

function phoneWith(...services: Partial<ShareService>[]) {
  const toasts: string[] = []
  const send = vi.fn((_message: ShareMessage) => Promise.resolve(true))
  // The case's own fields are spread last and win; `{}` gives a WeChat service that is signed in,
  // installed and always sends. A case that brings its own `send` bypasses the recording one.
  const full = services.map((service) => ({
    id: 'weixin' as const,
    description: '微信',
    authenticated: true,
    nativeClient: true,
    authorize: () => Promise.resolve(true),
    send,
    ...service,
  }))
  return { toasts, send, ...makeShare(full, (text) => toasts.push(text)) }
}

test('a message shared twice keeps its link and pictures', async () => {
  const { open, send } = phoneWith({ id: 'sinaweibo', description: '新浪微博' }, {})
  // The same object goes through both calls. Had the microblog's emptied link and pictures been
  // written into it, the second message would lack them. The copy keeps such a change away from
  // `message`, which the expectation uses.
  const own = structuredClone(message)
  await open(own, 4)
  await open(own, 2)
  // Both services share one `send`, so the order of calls tells them apart: index 4 is the
  // microblog, with title and link joined as its text, and index 2 is the WeChat timeline.
  expect(send.mock.calls).toEqual([
    [
      {
        title: '标题',
        content: '标题https://a.cn/1',
        href: '',
        thumbs: [],
        pictures: [],
        extra: { scene: '' },
      },
    ],
    [{ ...message, extra: { scene: 'WXSceneTimeline' } }],
  ])
})

const no = () => Promise.resolve(false)
const withoutClient = '尚未安装微信,请先安装微信'

// After the index come the fields changed in the service, the answer of `open` and the toasts. A
// failed send with the app installed expects no toast; without the app, the missing app is named
// instead of the refused authorisation.
test.each<[string, ShareIndex, Partial<ShareService>, boolean, string[]]>([
  ['sent', 1, {}, true, ['分享到"微信"成功！']],
  ['authorised first', 1, { authenticated: false }, true, ['分享到"微信"成功！']],
  ['not authorised', 1, { authenticated: false, authorize: no }, false, ['认证授权失败']],
  [
    'not authorised, no app',
    1,
    { authenticated: false, authorize: no, nativeClient: false },
    false,
    [withoutClient],
  ],
  ['not sent', 1, { send: no }, false, []],
  ['not sent, no app', 1, { send: no, nativeClient: false }, false, [withoutClient]],
  ['a service needing its app', 4, { id: 'sinaweibo', nativeClient: false }, false, [withoutClient]],
  ['no such service', 3, {}, false, ['无效的分享服务[qq]']],
])('%s', async (_case, index, service, answer, texts) => {
  const { open, toasts } = phoneWith(service)
  expect(await open(message, index)).toBe(answer)
  expect(toasts).toEqual(texts)
})
