import { reactive, ref } from 'vue'
import { type FileEntity, type Upload, useUploads } from '@/core/uploads'
import { pickPicture, pickPictures, takePicture } from '@/runtime/gallery'
import { HEIC_PROBLEMS } from '@/runtime/heic'
import { type Outcome, refused } from '@/runtime/outcome'
import { type CompressionRule, compressPicture } from '@/runtime/pictures'
import { type PageWindow, useWindow } from '@/runtime/window'
import { tellUpload } from '../action'

const PROBLEMS = {
  'No Permission': '你禁止了拍照权限,请先开启拍照权限后重试!',
  full: '手机存储空间不足，图片无法添加',
  unavailable: '图片无法添加，请重试',
  ...HEIC_PROBLEMS,
}

/** Tells the user of a failure: otherwise the tap would seem to do nothing. */
async function alertFailure(win: PageWindow, picking: ReturnType<typeof takePicture>) {
  const picked = await win.whileOpen(picking)
  if (!picked.ok && picked.reason !== 'cancelled') await win.alert(PROBLEMS[picked.reason], '提示')
  return picked
}

export const takeShot = (win: PageWindow, camera?: Parameters<typeof takePicture>[1]) =>
  alertFailure(win, takePicture(win, camera))

export const pickPhoto = (win: PageWindow) => alertFailure(win, pickPicture(win))

interface ChoiceRules {
  /** The most that may be ticked in the gallery. */
  limit: number
  /** The alert for a tick beyond the limit. */
  limitAlert?: string
  /** Paths of earlier picks, ticked from the start. */
  chosen?: string[]
}

/** Lets the user take a picture or tick some in the gallery. Nothing when cancelled. */
export async function choosePictures(win: PageWindow, rules: ChoiceRules) {
  const { limit, chosen, limitAlert = `最多只能选择${limit}张图片` } = rules
  const way = await win.actionSheet(['拍照', '相册'])
  if (way === 0) {
    const shot = await takeShot(win)
    return shot.ok ? { fromGallery: false, paths: [shot.path] } : undefined
  }
  if (way !== 1) return undefined
  const picked = await pickPictures(win, { limit, chosen, onLimit: () => win.alert(limitAlert) })
  return picked.ok ? { fromGallery: true, paths: picked.paths } : undefined
}

interface SendRules {
  upload: Upload
  compression?: CompressionRule
}

const UNREADABLE = '图片压缩失败，请重试!'

/** Compresses a picture on the phone and uploads it. Refused with the text to show. */
export async function sendPicture(
  win: PageWindow,
  path: string,
  { upload, compression }: SendRules,
): Promise<Outcome<{ entity: FileEntity }, string>> {
  const small = await win.whileOpen(compressPicture(path, compression))
  if (!small.ok) return refused(UNREADABLE)
  const sent = await upload(small.picture, small.name)
  return sent.ok ? sent : refused(sent.reason || '上传图片出错,请稍后重试!')
}

/**
 * Sends one picture after another under the waiting indicator and tells how it went. The first that doesn't arrive ends
 * it; one that can't be read is left out.
 */
export async function sendPictures(
  win: PageWindow,
  paths: string[],
  rules: SendRules,
  arrived: (entity: FileEntity, path: string) => void,
) {
  const outcome = await win.sending(async () => {
    let told = paths.length ? '图片上传完成!' : ''
    for (const [place, path] of paths.entries()) {
      win.wait(paths.length > 1 ? `上传图片 ${place + 1}/${paths.length}` : '图片正在上传，请稍后...')
      const sent = await sendPicture(win, path, rules)
      if (sent.ok) arrived(sent.entity, path)
      else if (sent.reason === UNREADABLE) told = UNREADABLE
      else return sent.reason
    }
    return told
  })
  win.doneWaiting()
  tellUpload(win, outcome)
}

export interface PictureRules extends Partial<SendRules> {
  /** The most that the form holds. */
  limit?: number
  limitAlert?: string
  /** A picture that isn't from the gallery was taken out of the form. */
  shotRemoved?: (shot: FileEntity) => unknown
}

/** A form's pictures: compressed and uploaded as soon as chosen. A form that stores them passes its own `list`. */
export function useFormPictures(
  { limit = 6, limitAlert = `最多只能选择${limit}张图片`, shotRemoved, ...given }: PictureRules = {},
  list = ref<FileEntity[]>([]),
) {
  const win = useWindow()
  const rules = { upload: useUploads().uploadImg, ...given }
  /** The gallery's path of each picture that was picked there, by the address of the uploaded one. */
  const picks = new Map<string, string>()
  const pickOf = ({ FileUrl }: FileEntity) => picks.get(FileUrl)

  async function add() {
    const chosen = list.value.map(pickOf).filter((path) => path !== undefined)
    const choice = await choosePictures(win, {
      limit: limit - list.value.length + chosen.length,
      limitAlert,
      chosen: chosen.toReversed(),
    })
    if (!choice) return
    const { fromGallery, paths } = choice
    // The gallery answers with the whole selection: an earlier pick that is no longer ticked goes.
    const unticked = fromGallery ? chosen.filter((path) => !paths.includes(path)) : []
    list.value = list.value.filter((one) => !unticked.includes(pickOf(one) ?? ''))
    const fresh = paths.filter((path) => !chosen.includes(path))
    await sendPictures(win, fresh, rules, (entity, path) => {
      list.value.push(entity)
      if (fromGallery) picks.set(entity.FileUrl, path)
    })
  }

  function remove(index: number) {
    const [gone] = list.value.splice(index, 1)
    if (gone && !pickOf(gone)) shotRemoved?.(gone)
  }

  return reactive({ limit, list, add, remove })
}
