import type { PageWindow } from '@/runtime/window'

/** The main screen's camera button. */
export const openCamera = (win: PageWindow) =>
  win.menu({ 扫一扫: () => win.open('public/scan_scan'), 拍照: () => takePhoto(win) })

async function takePhoto(win: PageWindow) {
  const { takeShot } = await import('@/components/publish/pictures')
  const { saveToPhone } = await import('@/runtime/gallery')
  const { readFile } = await import('@/runtime/files')
  const taken = await takeShot(win)
  if (!taken.ok) return
  const photo = await win.mine(readFile(taken.path))
  if (!photo.ok) return win.toast('保存失败，请重试！')
  saveToPhone(photo.file, taken.name)
  win.toast('照片已成功保存到系统相册')
}
