import { takeShot } from '@/components/publish/pictures'
import { HANDED_OVER } from '@/core/messages'
import { readFile } from '@/runtime/files'
import { saveToPhone } from '@/runtime/gallery'
import type { PageWindow } from '@/runtime/window'

export async function takePhoto(win: PageWindow) {
  const taken = await takeShot(win, { photosAsJpeg: false })
  if (!taken.ok) return
  const photo = await win.whileOpen(readFile(taken.path))
  if (photo.ok) saveToPhone(photo.file, taken.name)
  win.toast(photo.ok ? HANDED_OVER : '保存失败，请重试！')
}
