import { pathFor, removeAll, removeOlder, saveFile } from './files'
import { type HeicProblem, readablePhoto } from './heic'
import { type Outcome, refused } from './outcome'
import type { PageWindow } from './window'

// Pictures and files that the user hands to the app. They lie in the file store; a pick answers with their paths.

export interface Picked {
  path: string
  name: string
  size: number
}

export type PickProblem = 'cancelled' | 'full' | 'unavailable' | HeicProblem

const KEPT_FOR = 30 * 24 * 60 * 60 * 1000

/** Opens the phone's own file chooser. Browsers allow that only shortly after a tap. */
export function chooseFiles({ accept = '', multiple = false, capture = '' } = {}) {
  return new Promise<File[]>((answer) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (capture) input.setAttribute('capture', capture)
    const settle = () => {
      input.remove()
      answer([...(input.files ?? [])])
    }
    input.onchange = settle
    input.oncancel = settle
    document.body.append(input)
    // Safari's `click` opens nothing once anything was awaited after the tap; older Chromes ignore `showPicker`.
    if (navigator.vendor.startsWith('Apple') && 'showPicker' in input) input.showPicker()
    else input.click()
  })
}

type PickFolder = 'gallery' | 'camera' | 'picked'

const safeName = (file: File, folder: PickFolder) => pathFor(file.name, folder).slice(folder.length + 1)

/** The same file keeps its path however often it is chosen. */
export const keptPath = (file: File, folder: PickFolder) =>
  `${folder}/${file.lastModified}-${file.size}/${safeName(file, folder)}` as const

export async function keepFile(
  file: File,
  folder: PickFolder,
): Promise<Outcome<Picked, 'full' | 'unavailable'>> {
  const save = () => saveFile(keptPath(file, folder), file)
  let saved = await save()
  if (!saved.ok && saved.reason === 'full') {
    // These can be fetched again, unlike what the user hands over.
    const removed = (await removeAll('documents')) + (await removeAll('downloads'))
    for (let seconds = removed ? 6 : 0; ; seconds--) {
      // Chromium counts the room that is free now only when it is asked, and keeps that of a file just read for a while.
      await navigator.storage?.estimate?.().catch(() => {})
      saved = await save()
      if (saved.ok || !seconds) break
      await new Promise((next) => setTimeout(next, 1000))
    }
  }
  return saved.ok ? { ...saved, name: safeName(file, folder) } : saved
}

async function pickOne(
  win: PageWindow,
  folder: PickFolder,
  chooser?: Parameters<typeof chooseFiles>[0],
  photosAsJpeg = true,
): Promise<Outcome<Picked, PickProblem>> {
  const [file] = await chooseFiles(chooser)
  void removeOlder(folder, Date.now() - KEPT_FOR)
  if (!file) return refused('cancelled')
  // On a full phone keeping it takes seconds, as does reading a HEIC: meanwhile nothing may be sent without it.
  win.wait()
  const read = photosAsJpeg ? await readablePhoto(file) : { ok: true as const, photo: file }
  const kept = read.ok ? await keepFile(read.photo, folder) : read
  win.doneWaiting()
  return kept
}

/** One file of any kind. */
export const pickFile = (win: PageWindow, photosAsJpeg = false) => pickOne(win, 'picked', {}, photosAsJpeg)

/** One picture from the gallery. */
export const pickPicture = (win: PageWindow) => pickOne(win, 'gallery', { accept: 'image/*' })

/** One picture from the back camera, or from the front one. */
export async function takePicture(
  win: PageWindow,
  { front = false, photosAsJpeg = true } = {},
): Promise<Outcome<Picked, PickProblem | 'No Permission'>> {
  if (await isCameraForbidden()) return refused('No Permission')
  const capture = front ? 'user' : 'environment'
  return pickOne(win, 'camera', { accept: 'image/*', capture }, photosAsJpeg)
}

async function isCameraForbidden() {
  // Here Safari before 16.4 would forget the tap that the chooser needs.
  if (!('showPicker' in HTMLInputElement.prototype)) return false
  try {
    return (await navigator.permissions.query({ name: 'camera' as PermissionName })).state === 'denied'
  } catch {
    return false
  }
}

export interface PicturePick {
  /** The most that may be ticked, the chosen ones included. */
  limit: number
  /** Paths of pictures picked earlier: they come ticked. Paths from elsewhere, such as camera shots, are left out. */
  chosen?: string[]
  /** Called when the user ticks more than the limit, and not again until its promise has ended. */
  onLimit?: () => unknown
}

/** Several pictures from the gallery. Answers with the whole selection: earlier picks keep their paths. */
export async function pickPictures(
  win: Pick<PageWindow, 'fetchAndAsk'>,
  { limit, chosen = [], onLimit }: PicturePick,
): Promise<Outcome<{ paths: string[] }, 'cancelled'>> {
  void removeOlder('gallery', Date.now() - KEPT_FOR)
  const earlier = chosen.filter((path) => path.startsWith('gallery/'))
  const paths = await win.fetchAndAsk<string[]>(() => import('./GalleryPicker.vue'), {
    limit,
    chosen: earlier,
    warn: onLimit,
  })
  return paths ? { ok: true, paths } : refused('cancelled')
}

/** Hands a file to the phone; a browser puts it among the downloads. */
export function saveToPhone(content: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
