import { md5 } from 'js-md5'
import { type ShallowRef, shallowRef } from 'vue'
import { BLANK_PICTURE } from '@/runtime/blankPicture'
import { download } from '@/runtime/download'
import { fileAddress, removeFile } from '@/runtime/files'
import type { Owner } from '@/runtime/owner'
import { isIOS } from '@/runtime/phone'
import { canShow } from '@/runtime/pictures'
import { cache } from '@/runtime/stores'
import { perWindow, useWindow } from '@/runtime/window'

// Local copies of remote pictures, shown from the second visit on.

interface ImageCacheTask {
  image_url: string
  local_path: `downloads/${string}`
  /** Where the cache store keeps the path of the copy. */
  key: string
}

export const useImageCache = perWindow(() => imageCache(useWindow()))

function taskFor(image_url: string): ImageCacheTask {
  const digest = md5(image_url)
  const extension = /\.[a-z0-9]+$/i.exec(image_url)?.[0] ?? ''
  return { image_url, local_path: `downloads/imagecache/${digest}${extension}`, key: `ajax_cache_${digest}` }
}

export function imageCache(owner: Owner) {
  const addresses = new Map<string, ShallowRef<string>>()
  const taskArr: ImageCacheTask[] = []
  let isStartTask = false
  owner.whenClosed(() => (taskArr.length = 0))

  /** The address to show a picture by. The first time that is its own, and a copy is fetched for the next visit. */
  function getSDImgUrl(address: string) {
    // Replies may hold anything here, and an error would take the whole list off the screen.
    if (typeof address !== 'string') return ''
    if (!address || isIOS()) return address
    const known = addresses.get(address)
    if (known) return known.value
    const task = taskFor(address)
    const path = cache.get<string>(task.key)
    const shown = shallowRef(path ? BLANK_PICTURE : address)
    addresses.set(address, shown)
    if (path) void showCopy(path, shown, task)
    else enqueue(task)
    return shown.value
  }

  async function showCopy(path: string, shown: ShallowRef<string>, task: ImageCacheTask) {
    const copy = await fileAddress(path, owner)
    shown.value = copy || task.image_url
    if (!copy) enqueue(task)
  }

  function enqueue(task: ImageCacheTask) {
    taskArr.push(task)
    if (!isStartTask) void startTask()
  }

  /** Fetches one after another: the pictures of a long list would take all connections. */
  async function startTask() {
    isStartTask = true
    for (let task = taskArr.shift(); task; task = taskArr.shift()) await fetchCopy(task)
    isStartTask = false
  }

  async function fetchCopy({ image_url, local_path, key }: ImageCacheTask) {
    let copy = await fileAddress(local_path, owner)
    if (!copy) {
      const fetched = await download(image_url, local_path, owner, { timeout: 20_000, retries: 2 })
      if (fetched.ok) copy = await fileAddress(local_path, owner)
    }
    if (copy && (await canShow(copy))) {
      cache.set(key, local_path)
      // In a new reference, so that a picture that is already on the screen doesn't change.
      addresses.set(image_url, shallowRef(copy))
    } else {
      cache.remove(key)
      await removeFile(local_path)
    }
  }

  return { getSDImgUrl }
}
