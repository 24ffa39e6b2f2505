import { readFile } from './files'
import { type Outcome, refused } from './outcome'
import type { Owner } from './owner'
import { fetchCode } from './pages'
import { askWorker } from './worker'

// QR codes, read from the camera or a picture. The reader is fetched when first used.

const BETWEEN_FRAMES = 100

export interface Scanner {
  /** The first code that the camera sees; then the camera is turned off. */
  code: Promise<Outcome<{ text: string }, 'denied' | 'unavailable' | 'stopped'>>
  stop(): void
}

/** Shows the camera in `place` until a code is seen, `stop` is called or the owner ends. Its last picture stays. */
export function openScanner(place: HTMLElement, owner: Owner, started: () => void): Scanner {
  const halt = new AbortController()
  const stop = () => halt.abort()
  owner.whenClosed(stop)
  return { code: scan(place, halt.signal, started), stop }
}

async function scan(place: HTMLElement, halt: AbortSignal, started: () => void): Scanner['code'] {
  const opened = await openCamera()
  if (!opened.ok) return opened
  let { stream } = opened
  const view = document.createElement('video')
  const closeCamera = () => {
    view.pause()
    stream.getTracks().forEach((track) => track.stop())
  }
  try {
    if (halt.aborted) return refused('stopped')
    Object.assign(view, { muted: true, playsInline: true, srcObject: stream })
    view.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;object-fit:cover'
    halt.addEventListener('abort', closeCamera)
    place.querySelector('video')?.remove()
    place.append(view)
    await view.play()
    if (!halt.aborted) started()
    const fetched = await fetchCode(() => import('qr/decode.js'))
    if (!fetched.ok) throw new Error(fetched.reason)
    const decode = fetched.code.default
    const canvas = document.createElement('canvas')
    const pen = canvas.getContext('2d', { willReadFrequently: true })!
    while (!halt.aborted) {
      // Set for each frame, since the picture's size changes when the phone is turned.
      canvas.width = view.videoWidth
      canvas.height = view.videoHeight
      pen.drawImage(view, 0, 0)
      try {
        return { ok: true, text: decode(pen.getImageData(0, 0, canvas.width, canvas.height)) }
      } catch {
        // No code in this frame.
      }
      await new Promise((next) => setTimeout(next, BETWEEN_FRAMES))
      // While the app is out of sight the picture stops, and a video call takes the camera away for good.
      if (halt.aborted || document.hidden || (stream.active && !view.paused)) continue
      if (!stream.active) {
        const again = await openCamera()
        if (!again.ok) return again
        view.srcObject = stream = again.stream
      }
      await view.play().catch(() => {})
    }
    return refused('stopped')
  } catch {
    return refused(halt.aborted ? 'stopped' : 'unavailable')
  } finally {
    closeCamera()
  }
}

async function openCamera(): Promise<Outcome<{ stream: MediaStream }, 'denied' | 'unavailable'>> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment', width: { ideal: 1280 }, height: { ideal: 720 } },
    })
    return { ok: true, stream }
  } catch (error) {
    return refused(
      error instanceof DOMException && error.name === 'NotAllowedError' ? 'denied' : 'unavailable',
    )
  }
}

/** The code in a picture file. */
export async function readCode(path: string): Promise<Outcome<{ text: string }, 'missing' | 'unreadable'>> {
  const read = await readFile(path)
  if (!read.ok) return refused('missing')
  const worker = new Worker(new URL('./codes.worker.ts', import.meta.url), { type: 'module' })
  const text =
    (await askWorker<string | undefined>(worker, read.file, undefined)) ??
    // Before Safari 16.4 no worker can draw the picture.
    (await import('./codes').then(({ findCode }) => findCode(read.file)).catch(() => ''))
  return text ? { ok: true, text } : refused('unreadable')
}
