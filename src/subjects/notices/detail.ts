/*
 * Loads one notice and derives its pictures, files and menu from the loaded item, so they follow
 * whatever `useDetail` brings. Files open in a viewer that depends on their address. A confirmed
 * deletion is announced first and then closes the window.
 */
import { computed } from 'vue'
import { useAction } from '@/components/action'
import { useAttachments } from '@/components/article/attachments'
import { type ArticleFile, addPictures } from '@/components/article/files'
import { useReading } from '@/components/article/reading'
import { itemOf, useDetail } from '@/components/detail'
import { isDocument } from '@/core/checks'
import { useRequests } from '@/core/requests'
import { isWebAddress } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { useCentre } from './centre'
import { useNoticeEndpoints } from './endpoints'
import { tellDeleted } from './windows'

/** One notice with its pictures and files. Its publisher may delete it. */
export function useNoticeDetail(messageId: string) {
  const win = useWindow()
  const { commonAjaxAsyncPost } = useRequests()
  const { userId, read } = useCentre()
  const { NOTICE_DETAIL, NOTICE_DELETE } = useNoticeEndpoints()
  const { size, chooseSize } = useReading()
  const openDocument = useAttachments('public/pdf/web/viewer')

  const { item, state } = useDetail(async () => itemOf(await read(NOTICE_DETAIL, { messageId })))

  // Anything but an array in `TopicPic` counts as no pictures.
  const pictures = computed(() => {
    const addresses = item.value?.TopicPic
    return addPictures(
      '',
      Array.isArray(addresses) ? addresses.map((FileUrl) => ({ FileUrl, FileName: '' })) : [],
    )
  })
  const files = computed(() => {
    const attached = item.value?.Attach
    // The first entry decides for the whole list: if it has no address, no attachments are shown.
    return attached?.[0]?.Url ? attached.map(({ Url, Name }) => ({ FileUrl: Url, FileName: Name })) : []
  })

  function openFile(file: ArticleFile) {
    // Documents are tested first, because a document with a whole web address would otherwise go
    // to the web view.
    if (isDocument(file.FileUrl ?? '')) void openDocument(file)
    else if (isWebAddress(file.FileUrl)) win.open('public/webview', { mytitle: '', myurl: file.FileUrl })
    else win.toast('附件无法下载')
  }

  const remove = useAction({
    confirm: ['是否确定删除?接收人可能仍会看到这条通知。', '删除'],
    send: () => commonAjaxAsyncPost(NOTICE_DELETE, { UserId: userId, MessageId: [messageId] }),
    done() {
      tellDeleted(win, messageId)
      win.toast('删除成功!')
      win.close()
    },
  })

  // Without `!!userId`, a user with no identifier would match a notice whose publisher is empty
  // and be offered the deletion.
  const openMenu = () =>
    win.menu({ 删除: !!userId && item.value?.PublishUser === userId && remove.run, 字体设置: chooseSize })

  return { size, item, state, pictures, files, openFile, openMenu }
}
