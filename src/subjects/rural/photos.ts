import { computed, reactive, ref } from 'vue'
import { type Checks, useOnce } from '@/components/action'
import { choosePictures, pickPhoto, takeShot } from '@/components/publish/pictures'
import { rowsOf } from '@/core/replies'
import { UPLOADING } from '@/core/uploads'
import { compressPicture } from '@/runtime/pictures'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { ruralToken } from './requests'
import { usePublisher } from './viewer'

const LIMIT = 8
const SENT = '图片上传成功'

/** A picture of the phone. */
interface Chosen {
  path: string
  fromGallery: boolean
}

/** A shrunk copy of a chosen picture. */
interface Photo {
  path: string
  content: Blob
  /** The address at which the form shows it. */
  FileUrl: string
}

/** `type` tells the cloud what the pictures are for. */
function usePhotoSteps(type: number) {
  const win = useWindow()
  const { imgUploadUrl } = useRuralEndpoints()
  const query = { token: ruralToken(), regionCode: usePublisher().regionCode, type }
  return {
    async shrink(path: string, width: number, quality: number): Promise<Photo | undefined> {
      const small = await win.whileOpen(compressPicture(path, { width, quality, asJpeg: true }))
      if (!small.ok) return undefined
      const FileUrl = URL.createObjectURL(small.picture)
      win.whenClosed(() => URL.revokeObjectURL(FileUrl))
      return { path, content: small.picture, FileUrl }
    },

    /** Sends all photos in one request. Returns an address for each of them, or an empty list. */
    async upload(photos: Photo[], partOf: (place: number) => string) {
      const parts = Object.fromEntries(
        photos.map(({ content }, place) => [partOf(place), [`${place}.jpg`, content] as [string, Blob]]),
      )
      const answer = await win.request(imgUploadUrl, { query, parts, ...UPLOADING })
      const addresses = answer.ok && Array.isArray(answer.body.EntityListT) ? rowsOf(answer.body) : []
      return addresses.length === photos.length ? addresses : []
    },
  }
}

/** The photos of a supply or travel form, newest first. Each addition sends them all again. */
export function usePhotoStrip(type: number, failure: string) {
  const win = useWindow()
  const { shrink, upload } = usePhotoSteps(type)
  const list = ref<(Photo & Chosen)[]>([])
  /** Those that come back after the app was ended, until they are shrunk again. */
  const restored = ref<Chosen[]>([])
  let addresses: string[] = []
  let showing: Promise<unknown> = Promise.resolve()

  /** False when a picture can't be read. */
  async function show(fresh: Chosen[]) {
    let readable = true
    for (const { path, fromGallery } of fresh) {
      const photo = await shrink(path, 800, 50)
      if (photo) list.value.unshift({ ...photo, fromGallery })
      else readable = false
      restored.value.pop()
    }
    return readable
  }

  const { run: send } = useOnce(async (fresh: Chosen[]) => {
    win.wait('图片上传中...')
    await showing
    const readable = await show(fresh)
    addresses = list.value.length ? await upload(list.value, (place) => `supply_img${place}`) : []
    win.doneWaiting()
    if (!readable) void win.alert('未知错误！')
    else if (addresses.length) win.toast(SENT)
    if (list.value.length && !addresses.length) win.toast(failure)
  })

  async function add() {
    // The gallery must know of those that are still coming back: what it doesn't return goes.
    await showing
    const chosen = list.value.filter((one) => one.fromGallery).map(({ path }) => path)
    const limit = LIMIT - list.value.length + chosen.length
    const choice = await choosePictures(win, { limit, chosen, limitAlert: `最多只能添加${LIMIT}张照片` })
    if (!choice) return
    const { paths, fromGallery } = choice
    // The gallery returns the whole selection: pictures that the user has unticked are removed.
    if (fromGallery) list.value = list.value.filter((one) => !one.fromGallery || paths.includes(one.path))
    const fresh = paths.filter((path) => !chosen.includes(path))
    await send(fresh.map((path) => ({ path, fromGallery })))
  }

  /** What `useRestored` keeps of them: the phone has the pictures themselves. */
  const held = computed<Chosen[]>({
    get: () => [...restored.value, ...list.value].map(({ path, fromGallery }) => ({ path, fromGallery })),
    set(kept) {
      restored.value = kept
      // They are sent when the form is: nobody has asked for it yet.
      showing = show(kept.toReversed())
    },
  })

  return reactive({
    list,
    held,
    limit: LIMIT,
    add,
    remove(place: number) {
      list.value.splice(place, 1)
      addresses.splice(place, 1)
    },
    addresses: () => addresses.join(','),
    check: (): Checks[number] => [!list.value.length, '请上传图片'],
    /** Sends what couldn't be sent when it was chosen. False when it still can't; the user has been told. */
    async complete() {
      if (list.value.length && !addresses.length) await send([])
      return !list.value.length || !!addresses.length
    },
  })
}

/** A worker's photo. When an upload fails, the form keeps showing the photo that was uploaded before. */
export function useWorkerPhoto() {
  const win = useWindow()
  const { shrink, upload } = usePhotoSteps(5)
  const photo = reactive({ shown: '', address: '' })

  const { run: send } = useOnce(async (path: string) => {
    win.wait('等待中...')
    const small = await shrink(path, 270, 100)
    const [address] = small ? await upload([small], () => 'supply_img') : []
    win.doneWaiting()
    if (!small) return void win.alert('图片无效，请重新选择！').then(() => take(pickPhoto))
    if (address) Object.assign(photo, { shown: small.FileUrl, address })
    win.toast(address ? SENT : '图片上传失败')
  })

  async function take(source: typeof pickPhoto) {
    const taken = await source(win)
    if (taken.ok) await send(taken.path)
  }

  return { photo, choose: () => win.menu({ 拍照: () => take(takeShot), 相册: () => take(pickPhoto) }) }
}
