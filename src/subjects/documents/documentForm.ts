/*
 * Collects the parts of a new document and hands `usePublishForm` the uploads, the checks and the
 * steps around sending. `prepare` first finds the recipients and then answers with the function
 * that posts the document. Once that has succeeded, `done` refreshes the document list, tells the
 * party home and leaves the form.
 */
import { reactive } from 'vue'
import { usePublishForm } from '@/components/publish/form'
import { tellPartyHome } from '@/core/partyHome'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { accEntity, uploadTo } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { useDocumentEndpoints } from './endpoints'
import { useRecipients } from './recipients'
import { DOCUMENT_LIST } from './windows'

/** The form of a new document, which goes to the whole branch. */
export function useDocumentForm() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN } = useServices()
  const { POST_PARTY_DOC_API, wjxxAccessoryUpload } = useDocumentEndpoints()
  const fields = reactive({ title: '', number: '', redHead: '' })

  const { read } = useRecipients()

  // Files are uploaded with the public token, the document itself is sent with the user's.
  const folder = (FolderName: string) => ({ Token: settings().tokens.PUBLIC_TOKEN, FolderName })

  const form = usePublishForm({
    draftKey: 'user_cache_wjxx_content',
    fields,
    pictures: { upload: uploadTo(win, wjxxAccessoryUpload, folder('images'), 'FileName', (row) => row) },
    attachments: {
      upload: uploadTo(win, wjxxAccessoryUpload, folder('accessory'), 'AccessoryName', accEntity),
    },
    // Title and number are trimmed before the test, so blanks alone count as empty. `redHead` has
    // no check and may be sent empty.
    checks: ({ text }) => [
      [!fields.title.trim(), '文件标题不能为空'],
      [!fields.number.trim(), '文件文号不能为空'],
      [!text, '内容不能为空'],
    ],
    waiting: '',
    lookIn: '文件列表',
    async prepare({ content, pictures, attachments }) {
      // `read` already falls back on the kept members, so an empty list means that neither the
      // branch nor the cache gave one. The answer is then undefined instead of a function, and
      // nothing is posted without recipients.
      const DetailMemberList = await read()
      if (!DetailMemberList.length) return void win.toast('无法获取支部成员信息')
      // Title, number and red heading are read when this function runs, whereas content and files
      // are those that `prepare` was given.
      return () =>
        postJson(POST_PARTY_DOC_API, {
          Token: LOGIN_TOKEN,
          DocumentTitle: fields.title.trim(),
          DocumentNumber: fields.number.trim(),
          RedHead: fields.redHead.trim(),
          Summary: content.trim(),
          FileEntityList: pictures,
          DetailMemberList,
          AttachEntityList: attachments,
        })
    },
    done() {
      win.toast('发布成功!')
      win.fire(DOCUMENT_LIST, 'refreshData')
      tellPartyHome(win)
      win.leave()
    },
  })

  return { fields, form }
}
