/*
 * Opens pictures in a viewer window and gives it a `save` function that downloads a picture, reads
 * the file and hands it to the phone's gallery. Each way a save can end tells the user something.
 */
import { PICTURE_HANDED_OVER } from '@/core/messages'
import { download } from '@/runtime/download'
import { nameOf, readFile, removeFile } from '@/runtime/files'
import { saveToPhone } from '@/runtime/gallery'
import { useWindow } from '@/runtime/window'

export interface ShownPicture {
  address: string
  /** Markup, drawn by `v-markup`. */
  caption?: string
}

/** Shows pictures above all windows, to zoom, swipe and save: `showPictures([{ address }], 0)`. */
export function usePictureViewer() {
  const win = useWindow()

  async function save(address: string) {
    win.wait('图片正在下载，请稍后...')
    const fetched = await win.untilBack((owner) => download(address, 'downloads', owner))
    win.doneWaiting()
    // A full phone gets its own text, since trying again wouldn't help. Other failures show the
    // status if there is one.
    if (!fetched.ok && fetched.reason === 'full') return win.toast('保存失败！手机存储空间不足')
    if (!fetched.ok) return win.toast(fetched.status ? String(fetched.status) : '保存失败，请重试！')
    const read = await win.whileOpen(readFile(fetched.path))
    if (read.ok) saveToPhone(read.file, nameOf(fetched.path))
    // The downloaded file goes whether or not it could be read, but only after the reading; the
    // message doesn't wait for it.
    void removeFile(fetched.path)
    win.toast(read.ok ? PICTURE_HANDED_OVER : '保存失败，请重试！')
  }

  // The viewer's code is imported only when pictures are shown.
  return (pictures: readonly ShownPicture[], start = 0) =>
    win.fetchAndAsk(() => import('./PictureViewer.vue'), { pictures, start, save })
}
