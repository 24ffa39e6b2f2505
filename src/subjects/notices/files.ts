/*
 * Uploads a notice's pictures and attachments and deletes pictures that are taken out again. Both
 * upload functions come from one factory and differ in how they judge the answer and trim the
 * address. A shared set remembers which pictures may still be deleted; it is filled by uploads and
 * emptied when the notice is sent.
 */
import { NO_NETWORK } from '@/core/messages'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { getFileType } from '@/core/texts'
import { type FileEntity, UPLOADING, type Upload } from '@/core/uploads'
import type { Picked } from '@/runtime/gallery'
import { refused } from '@/runtime/outcome'
import { networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useNoticeEndpoints } from './endpoints'

const TYPES = ['.doc', '.docx', '.xls', '.xlsx', '.ppt', '.pptx', '.pdf', '.jpg', '.png', '.jpeg']

/**
 * False means the type is accepted; otherwise the result is the message to show. Case is ignored,
 * so `.PDF` passes.
 */
export const wrongType = ({ name }: Picked) =>
  !TYPES.includes(getFileType(name).toLowerCase()) && '上传附件类型错误，请重新选择!'

/** The file service that keeps a notice's pictures and attachments. */
export function useNoticeFiles() {
  const win = useWindow()
  const { 'Content-Type': json } = useServices().COMMON_HEADER_POST
  const { NOTICE_UPLOAD_URL, NOTICE_DELETE_URL } = useNoticeEndpoints()
  /** Pictures that no notice can show yet: uploaded by this form, and not sent since. */
  const unsent = new Set<string>()

  const uploader =
    (kind: 'picture' | 'attachment'): Upload =>
    async (file, name) => {
      // The file is sent under the current time plus its extension, not under its own name.
      const sentName = Date.now() + getFileType(name)
      const answer = await win.request(NOTICE_UPLOAD_URL, { parts: { file: [sentName, file] }, ...UPLOADING })
      if (!answer.ok) return refused(networkConnected() ? '' : NO_NETWORK)
      const { StateInfo = '', Data } = answer.body
      // Only attachments are judged by `StateInfo`; for a picture, an address in the answer is
      // enough.
      if (kind === 'attachment' && StateInfo !== 'OK') return refused(StateInfo)
      const url = Data?.[0]?.Url
      if (!url) return refused('')
      // From `/f/1.pdf?filename=plan.pdf` the name is `plan.pdf`; without that parameter it is the
      // name sent.
      const FileName = url.split('?filename=')[1] ?? sentName
      // Pictures lose their query, while attachments keep it. The set must hold this shortened
      // form, since `deletePicture` looks up the same `FileUrl`.
      const FileUrl = kind === 'picture' ? url.split('?')[0]! : url
      if (kind === 'picture') unsent.add(FileUrl)
      const FileType = getFileType(FileName).slice(1).toLowerCase()
      return {
        ok: true,
        entity: { FileID: '', FileName, FileUrl, FileType, RelativeUrl: '', FileSize: file.size },
      }
    }

  async function deletePicture({ FileUrl }: FileEntity) {
    // Pictures that were already sent, or were not uploaded through this instance, stay on the
    // server.
    if (!unsent.has(FileUrl)) return
    const headers = { 'Content-Type': json, access_token: settings().tokens.COMMON_TOKEN }
    const answer = await win.request(NOTICE_DELETE_URL, { json: { fileUrl: FileUrl }, headers })
    if (answer.ok && answer.body.StateInfo === 'ok' && answer.body.StateCode === '200') win.toast('删除成功')
  }

  return {
    uploadPicture: uploader('picture'),
    uploadAttachment: uploader('attachment'),
    deletePicture,
    /** To be called when the pictures go out with a notice. */
    picturesSent: () => unsent.clear(),
  }
}
