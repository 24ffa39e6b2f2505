import { reactive } from 'vue'
import { DELETION } from '@/core/dialogs'
import { NO_NETWORK } from '@/core/messages'
import { type FileEntity, type Upload, useUploads } from '@/core/uploads'
import { readFile, removeFile } from '@/runtime/files'
import { type Picked, pickFile, pickPicture } from '@/runtime/gallery'
import { HEIC_PROBLEMS } from '@/runtime/heic'
import { isIOS, networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { tellUpload, useOnce } from '../action'

export interface AttachmentRules {
  upload?: Upload
  /** The most that the form holds; 0 for a form without attachments. */
  limit?: number
  /** Why a chosen file is refused, as a text to show. Unless given, files over 2 MB are. */
  refuse?: (file: Picked) => string | false
  /** A HEIC that this browser can't show is sent as a JPEG. */
  photosAsJpeg?: boolean
}

const BROKEN = '文件信息异常，请重新选择！'
const PROBLEMS = { full: BROKEN, unavailable: BROKEN, ...HEIC_PROBLEMS }

const MAX_SIZE = 2_097_152
const tooLarge = ({ size }: Picked) => size > MAX_SIZE && '文件不能大于2M，请重新选择'

export type FormAttachments = ReturnType<typeof useFormAttachments>

/** The attachments of a form: files of the phone, or pictures on phones that show the app no files. */
export function useFormAttachments(rules: AttachmentRules = {}) {
  const { upload, limit = 5, refuse = tooLarge, photosAsJpeg } = rules
  const win = useWindow()
  const send = upload ?? useUploads().uploadAcc
  let lastOpened = 0

  const form = reactive({ limit, list: [] as FileEntity[], chooseFiles, deleteAcc })

  /** A file chooser that the user has left may never answer, so only a double tap is ignored. */
  async function chooseFiles() {
    if (form.list.length >= limit || Math.abs(Date.now() - lastOpened) < 1000) return
    lastOpened = Date.now()
    const file = await win.whileOpen(isIOS() ? pickPicture(win) : pickFile(win, photosAsJpeg))
    if (file.ok) await sendFile.run(file)
    else if (file.reason !== 'cancelled') await win.alert(PROBLEMS[file.reason], '提示')
    // The app's copy isn't needed any more. On iOS it is a picture, and the gallery deletes its copies itself.
    if (file.ok && !isIOS()) void removeFile(file.path)
  }

  const sendFile = useOnce(async (file: Picked) => {
    const problem = !isIOS() && refuse(file)
    if (problem) return win.toast(problem)
    if (!networkConnected()) return win.toast(NO_NETWORK)
    const read = await win.whileOpen(readFile(file.path))
    if (!read.ok) return win.toast('选择文件出错, 请重新选择!')
    win.wait('文件正在上传中...')
    const sent = await send(read.file, file.name)
    win.doneWaiting()
    if (sent.ok) form.list.push(sent.entity)
    tellUpload(win, sent.ok ? '附件上传完成!' : sent.reason || '上传附件失败，请稍后重试!')
  })

  async function deleteAcc(file: FileEntity) {
    if (!(await win.confirm(...DELETION))) return
    form.list = form.list.filter((one) => one !== file)
    win.toast('删除成功')
  }

  return form
}
