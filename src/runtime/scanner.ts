import { fromBase64 } from './bytes'
import { readFile } from './files'
import { type Outcome, refused } from './outcome'
import type { Owner } from './owner'
import { askWorker } from './worker'

// QR codes: read from the camera or a picture, and drawn. The reader and the writer are fetched when first used.

const BETWEEN_FRAMES = 100

export interface Scanner {
  /** The first code the camera sees; after it the camera rests. */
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
  const view = document.createElement('video')
  const rest = () => {
    view.pause()
    opened.stream.getTracks().forEach((track) => track.stop())
  }
  try {
    if (halt.aborted) return refused('stopped')
    Object.assign(view, { muted: true, playsInline: true, srcObject: opened.stream })
    view.style.cssText = 'position:absolute;inset:0;width:100%;height:100%;object-fit:cover'
    halt.addEventListener('abort', rest)
    place.querySelector('video')?.remove()
    place.append(view)
    await view.play()
    if (!halt.aborted) started()
    const { default: decode } = await import('qr/decode.js')
    const canvas = document.createElement('canvas')
    const pen = canvas.getContext('2d', { willReadFrequently: true })!
    while (!halt.aborted) {
      // Anew each time: turning the phone turns the picture.
      canvas.width = view.videoWidth
      canvas.height = view.videoHeight
      pen.drawImage(view, 0, 0)
      try {
        return { ok: true, text: decode(pen.getImageData(0, 0, canvas.width, canvas.height)) }
      } catch {
        // No code in this frame.
      }
      await new Promise((next) => setTimeout(next, BETWEEN_FRAMES))
    }
    return refused('stopped')
  } catch {
    return refused(halt.aborted ? 'stopped' : 'unavailable')
  } finally {
    rest()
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
  const text = await askWorker(worker, read.file, '')
  return text ? { ok: true, text } : refused('unreadable')
}

const LEVELS = { L: 'low', M: 'medium', Q: 'quartile', H: 'high' } as const

/** A black-on-white code as a data address, one pixel to a square: a large picture would hold up the page that opens. */
export async function drawCode(text: string, level: keyof typeof LEVELS = 'H') {
  const { encodeQR } = await import('qr')
  return encodeQR(text, 'data-url', { ecc: LEVELS[level], border: 2, scale: 1 })
}

/** The same as a PNG file, sharp when shown `size` pixels wide; nothing when it can't be made. */
export async function codeFile(text: string, size: number) {
  try {
    const code = new Image()
    code.src = await drawCode(text)
    await code.decode()
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = code.width * Math.ceil((size * devicePixelRatio) / code.width)
    const pen = canvas.getContext('2d')!
    pen.imageSmoothingEnabled = false
    pen.drawImage(code, 0, 0, canvas.width, canvas.height)
    const bytes = fromBase64(canvas.toDataURL().split(',')[1]!)
    return new Blob([bytes], { type: 'image/png' })
  } catch {
    return undefined
  }
}
