/*
 * Runs the form that publishes a post with text, up to nine photos and an optional topic. The
 * photos are uploaded one by one, and the post then carries only their descriptions. The topic
 * lives in two places, as a value and as words within the text, which have to change together.
 * Once a post has been sent off, closing the window tells the list to load anew.
 */
import { ref, shallowRef, toRef } from 'vue'
import { useAction } from '@/components/action'
import { useFormPictures } from '@/components/publish/pictures'
import { useQuietRows } from '@/components/quietRows'
import { useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { withoutBlanks } from '@/core/texts'
import { type Upload, uploadTo } from '@/core/uploads'
import type { Address } from '@/runtime/address'
import { refused } from '@/runtime/outcome'
import { useWindow } from '@/runtime/window'
import { FORMAT, useAudience } from './audience'
import { photoAddress, useGovernmentEndpoints } from './endpoints'
import { refresh } from './events'
import type { Topic } from './records'
import { topicText, withTopic } from './topics'

function usePhotoUpload(): Upload {
  const win = useWindow()
  const { mqsdUploadImg } = useGovernmentEndpoints()
  return async (file, name) => {
    // Built anew for each file, because the address contains the file's name. The size is taken
    // from the file itself, not from the reply.
    const upload = uploadTo(
      win,
      photoAddress(mqsdUploadImg, name),
      { format: FORMAT },
      'FileName',
      (row) => ({
        FileID: '',
        RelativeUrl: '',
        FileName: row.FileName,
        FileUrl: row.Url,
        FileType: row.FileExtentionName,
        FileSize: file.size,
      }),
    )
    const sent = await upload(file, name)
    // The service's own reasons aren't meant for users.
    return sent.ok ? sent : refused('')
  }
}

export function usePostForm() {
  const win = useWindow()
  const { doGet, postJson } = useRequests()
  const { isStaff, USERTOKEN: Token } = useAudience()
  const { mqsdUpload } = useGovernmentEndpoints()

  const text = ref('')
  const topic = shallowRef<Topic>()
  const photos = useFormPictures({ limit: 9, upload: usePhotoUpload() })

  const topics = useQuietRows(async () => {
    const address: Address<{ Topiclist?: Topic[] }> = settings().outside.TOPIC_LIST_URL
    const answer = await doGet(address, {})
    // A failed request gives `undefined` instead of an empty list, so that it stays distinct from
    // a service that has no topics.
    return answer.ok ? listed(answer.body.Topiclist) : undefined
  })

  /** Changes the topic, or removes it when none is given. */
  function chooseTopic(next?: Topic) {
    // The text has to change first: `topic` still holds the old topic here, whose words
    // `withTopic` needs besides the new ones.
    text.value = withTopic(text.value, topicText(topic.value), topicText(next))
    topic.value = next
  }

  // Tells whether a request was ever started, not whether it succeeded.
  let sent = false
  const { run: publish } = useAction({
    // Each pair holds a condition that stops the publishing and the message for it. Only staff get
    // past the first.
    checks: () => [
      [!isStaff, '没有权限！'],
      [!withoutBlanks(text.value), '还是说点什么吧，不能什么也不说!'],
    ],
    waiting: '正在提交,请稍等',
    lookIn: '民情速递',
    sendsEntries: true,
    send() {
      // Set before the request goes out, so that a post whose reply gets lost still leads to a
      // refresh on closing.
      sent = true
      return postJson(mqsdUpload, {
        format: FORMAT,
        Token,
        ListFile: photos.list.map(({ FileName, FileUrl, FileType, FileSize }) => ({
          FileName,
          FileUrl,
          FileType,
          FileSize,
        })),
        NewsContent: withoutBlanks(text.value),
        TopicID: topic.value?.GUID ?? '',
        TopicName: topicText(topic.value),
      })
    },
    // The window closes only after the message has been dismissed, and its closing then triggers
    // the refresh registered below.
    done: () => void win.alert('信息发布成功!').then(() => win.close()),
  })

  useUnsaved(() => [text.value, photos.list])
  // `toRef` keeps the link to `photos.list` in both directions; the plain property would hand over
  // only its present value.
  useRestored('public_opinion', { text, topic, photos: toRef(photos, 'list') })
  // The list shows from its top what was published, or may have been.
  win.whenClosed(() => sent && win.fire('goverment_mqsd', refresh))

  return { text, photos, topics, topic, chooseTopic, publish }
}
