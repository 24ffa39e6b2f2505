import { reactive } from 'vue'
import { PhotoSizeTiers } from '@/components/publish/photoSizes'
import { sendPictures, takeShot } from '@/components/publish/pictures'
import { posterPath } from '@/core/posters'
import { type Upload, useUploads } from '@/core/uploads'
import { pickPictures } from '@/runtime/gallery'
import { refused } from '@/runtime/outcome'
import type { Compression } from '@/runtime/pictures'
import { useWindow } from '@/runtime/window'
import { getThemeUrl } from './events'

/** A file below one mebibyte keeps its size and quality. */
export const bySize = (bytes: number): Compression =>
  bytes < 1024 * 1024 ? { scale: 1, quality: 100, asJpeg: true } : PhotoSizeTiers(bytes)

/** How posters and photos of theme days are sent. */
export function usePictureRules() {
  const { uploadImg } = useUploads()
  const upload: Upload = async (file) => {
    const sent = await uploadImg(file, `${Date.now()}.jpg`)
    // The empty reason makes the form show its usual text.
    return sent.ok ? { ok: true, entity: { ...sent.entity, FileType: '' } } : refused('')
  }
  return { upload, compression: bySize }
}

/** A poster as forms hold it. Without one they keep theirs. */
export const posterAt = (address?: string) => (address ? { address, path: posterPath(address) } : {})

/**
 * A form's poster: pages show its `address`, requests send its `path`. `type` tells the page of templates which
 * form to answer.
 */
export function usePoster(type: 0 | 1) {
  const win = useWindow()
  const rules = usePictureRules()
  const poster = reactive({ address: '', path: '', choose })
  win.on(getThemeUrl, ({ src }) => Object.assign(poster, posterAt(src)))

  const send = (paths: string[]) =>
    sendPictures(win, paths, rules, ({ FileUrl, RelativeUrl }) =>
      Object.assign(poster, { address: FileUrl, path: RelativeUrl }),
    )

  function choose() {
    return win.menu({
      海报模板: () => win.open('party/ztdr/ztdr_muban', { type }),
      async 拍照() {
        const shot = await takeShot(win)
        if (shot.ok) await send([shot.path])
      },
      async 相册() {
        const picked = await pickPictures(win, { limit: 1, onLimit: () => win.alert('只能选择1张主题图片') })
        if (picked.ok) await send(picked.paths)
      },
    })
  }

  return poster
}
