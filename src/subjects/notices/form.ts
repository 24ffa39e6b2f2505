/*
 * Collects a notice's text, receivers, pictures and attachments and publishes it. Receivers are
 * chosen in another window and come back through an event. `usePublishForm` runs the checks, the
 * uploads and `send`; after success, `done` tells the first tab and the unread counts before the
 * window closes.
 */
import { reactive, ref } from 'vue'
import { usePublishForm } from '@/components/publish/form'
import { failureText } from '@/core/messages'
import { useRequests } from '@/core/requests'
import { useWindow } from '@/runtime/window'
import { useCentre } from './centre'
import { BRANCH_NOTICES } from './constants'
import { useNoticeEndpoints } from './endpoints'
import { personInfo, refreshDataAdd } from './events'
import { useNoticeFiles, wrongType } from './files'
import type { Receivers } from './records'
import { tellUnread } from './windows'

/** Publishes a notice to chosen members of the branch. */
export function useNoticeForm() {
  const win = useWindow()
  const { commonAjaxAsyncPost } = useRequests()
  const { userId, organizCode } = useCentre()
  const { PUBLISH_NOTICE } = useNoticeEndpoints()
  const { uploadPicture, uploadAttachment, deletePicture, picturesSent } = useNoticeFiles()

  const receivers = ref<Receivers>({ personName: '', personGuid: [] })
  // The choice replaces the receivers as a whole, so the chooser has to return earlier ones too;
  // that is why it is given their identifiers.
  win.on(personInfo, (chosen) => (receivers.value = chosen))
  // `reactive` unwraps the ref: reading or assigning `fields.receivers` works on the same value as
  // `receivers.value`.
  const fields = reactive({ receivers })
  const chooseReceivers = () =>
    win.open('party/party_v2/notice/noticeChooseUser', {
      resource: win.id,
      personGuid: receivers.value.personGuid,
    })

  const form = usePublishForm({
    draftKey: 'user_cache_notice_content',
    fields,
    plain: {},
    pictures: { upload: uploadPicture, compression: { quality: 80, scale: 0.8 }, shotRemoved: deletePicture },
    attachments: { upload: uploadAttachment, refuse: wrongType, photosAsJpeg: true },
    waiting: '信息正在发布中...',
    lookIn: '通知公告',
    // Each pair holds the condition that blocks publishing and the message for it.
    checks: ({ text }) => [
      [!receivers.value.personGuid.length, '接收人不能为空'],
      [!text, '内容不能为空'],
    ],
    send({ text, pictures, attachments }) {
      // Must come before the request. Even if the answer gets lost, the notice may have been
      // published, and deleting a picture afterwards would break it.
      picturesSent()
      // The service gets bare addresses for pictures, but objects with address and name for
      // attachments.
      return commonAjaxAsyncPost(PUBLISH_NOTICE, {
        PublishUser: userId,
        Content: text,
        ToUsers: receivers.value.personGuid,
        TopicPic: pictures.map(({ FileUrl }) => FileUrl),
        Attach: attachments.map(({ FileUrl, FileName }) => ({ Url: FileUrl, Name: FileName, Size: 1 })),
        Platform: 'App',
        IssuedType: ['2'],
        Topic: ['customNotice'],
        Classification: ['branchNotice'],
        PublishOrgCode: organizCode,
      })
    },
    // A refusal by the service is shown with the general failure text, other failures with their
    // own.
    failed: (text, refusal) => win.toast(refusal ? failureText() : text),
    done() {
      win.fire(BRANCH_NOTICES, refreshDataAdd)
      tellUnread(win)
      win.toast('发布成功')
      win.close()
    },
  })

  return { form, receivers, chooseReceivers }
}
