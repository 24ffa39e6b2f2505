/*
 * Publishes a title, a plain text and at most one picture. A chosen photo is compressed and held
 * in memory with an object URL for display, while the path of the phone's copy is what can be
 * restored later. On submitting, the picture is uploaded first, because the post has to name it by
 * the path that the upload returns. Only then is the post itself sent.
 */
import { computed, reactive, ref, shallowRef, toRefs, watch } from 'vue'
import { useForm } from '@/components/form'
import { pickPhoto } from '@/components/publish/pictures'
import { useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { failureText } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { textToMarkup } from '@/core/texts'
import { type FileEntity, useUploadEndpoints } from '@/core/uploads'
import { asBase64 } from '@/runtime/files'
import { compressPicture } from '@/runtime/pictures'
import { useWindow } from '@/runtime/window'
import { useBranchNewsEndpoints } from './endpoints'
import { usePostHead } from './form'

export const MAX_LENGTH = 500
/**
 * In bytes, 10 × 1024 × 1024, and compared with the size after compression: a larger original may
 * still pass.
 */
const MAX_SIZE = 10_485_760

/** A post names a picture by its path only. It stands in single quotes there, so it must not contain any. */
const withoutHost = (file: FileEntity) => ({
  ...file,
  FileUrl: file.FileUrl.replace(/^https?:\/\/[^/]*/i, '').replaceAll("'", '%27'),
})

/** An openness item of plain text with one picture, which stays on the phone until the item is sent. */
export function useOnePictureForm() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { POST_OPEN_API } = useBranchNewsEndpoints()
  const { UPLOAD_IMG_API } = useUploadEndpoints()
  const head = usePostHead()
  // Undefined while no picture is chosen. The ref is shallow, so a change shows only when the
  // whole object is replaced.
  const held = shallowRef<{ picture: Blob; address: string }>()
  /** The phone's own copy. */
  const path = ref('')

  async function choose() {
    const picked = await pickPhoto(win)
    if (picked.ok) await take(picked.path)
  }

  // If compression fails or the result is too large, the function returns before touching held and
  // path, so an earlier picture stays.
  async function take(chosen: string) {
    win.wait()
    const small = await win.whileOpen(compressPicture(chosen, { quality: 50, asJpeg: true }))
    win.doneWaiting()
    if (!small.ok) return win.toast('压缩失败！')
    if (small.picture.size > MAX_SIZE) return win.toast('文件超大,请重新选择~')
    const address = URL.createObjectURL(small.picture)
    // An object URL keeps its picture in memory until it is revoked, so this must happen at the
    // latest when the window closes.
    win.whenClosed(() => URL.revokeObjectURL(address))
    held.value = { picture: small.picture, address }
    path.value = chosen
  }

  const post = (NewsTitle: string, text: string, files: FileEntity[]) =>
    postJson(POST_OPEN_API, {
      ...head,
      NewsTitle,
      NewsContent: textToMarkup(text) + files.map(({ FileUrl }) => `<img src='${FileUrl}'/><br />`).join(''),
      IsPublic: '0',
      FileEntityList: files,
      ThemeImgUrl: files[0]?.FileUrl ?? '',
    })

  const { entries, submit } = useForm({
    fields: { title: '', content: '' },
    // Exactly 500 characters pass; 501 are refused.
    checks: ({ title, content }) => [
      [!title || !content, '标题或内容不能为空'],
      [content.length > MAX_LENGTH, '信息超长,请重新填写~'],
    ],
    waiting: '正在发布...',
    lookIn: '党务公开列表',
    // Gives back the function that sends the post, or nothing after a toast when the picture could
    // not be read or uploaded.
    async prepare({ title, content }) {
      if (!held.value) return () => post(title, content, [])
      // A failed read becomes an empty string, so that the next line handles it too.
      const Base64Str = await win.whileOpen(asBase64(held.value.picture).catch(() => ''))
      if (!Base64Str) return void win.toast('压缩图片失败！')
      const answer = await postJson(UPLOAD_IMG_API, {
        Token: head.Token,
        ListBase64File: [{ FileName: title, FileType: 'jpg', Base64Str, Width: '', Height: '' }],
      })
      // At most the picture has arrived, not the post: no warning about sending it twice.
      if (!answer.ok) return void win.toast(failureText())
      // The upload's refusal stands in for the post's answer, and no post is sent.
      if (!succeeded(answer.body)) return async () => answer
      const files = rowsOf(answer.body).filter(({ FileUrl }) => FileUrl)
      if (!files.length) return void win.toast('上传图片出错,请稍后重试!')
      // A path such as /up/it's.jpg becomes /up/it%27s.jpg, as the quote would otherwise end the
      // src attribute early.
      return () => post(title, content, files.map(withoutHost))
    },
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })

  useUnsaved(() => held.value?.address)
  useRestored('one_picture', { ...toRefs(entries), path })
  // Compresses the picture again from a restored path. After a normal choice held is already set,
  // so nothing is done twice.
  watch(path, (restored) => restored && !held.value && take(restored))

  const pictures = reactive({
    limit: 1,
    list: computed(() => (held.value ? [{ FileUrl: held.value.address }] : [])),
    add: choose,
    remove() {
      held.value = undefined
      path.value = ''
    },
  })

  return { entries, pictures, submitData: submit }
}
