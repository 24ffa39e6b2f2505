import { type Drawing, type Drawn, draw } from './drawing'
import { nameOf, readFile } from './files'
import { type Outcome, refused } from './outcome'
import { askWorker } from './worker'

/** `unreadable`: not a picture, or in a format that this browser can't show, which is often so with HEIC. */
export type PictureProblem = 'missing' | 'unreadable' | 'unavailable'

/**
 * Draws a picture anew in a worker, so that forms answer taps meanwhile. The page does it itself where workers can't
 * draw (before Safari 16.4) or can't turn a photo upright (before Chrome 112).
 */
async function drawPicture(source: Blob, drawing: Drawing): Promise<Outcome<Drawn, 'unreadable'>> {
  const worker = new Worker(new URL('./pictures.worker.ts', import.meta.url), { type: 'module' })
  const drawn =
    (await askWorker<Drawn | undefined>(worker, { source, drawing }, undefined)) ??
    (await draw(source, drawing).catch(() => undefined))
  return drawn ? { ok: true, ...drawn } : refused('unreadable')
}

export interface Compression {
  /** 1 to 100. */
  quality?: number
  /** Pixels; a narrower picture keeps its size. */
  width?: number
  /** A share of the picture's own width, in place of pixels. */
  scale?: number
  /** Always writes a JPEG. Otherwise a PNG stays a PNG. */
  asJpeg?: boolean
}

/** One compression for all pictures, or one chosen by the picture's size in bytes. */
export type CompressionRule = Compression | ((size: number) => Compression)

/** Makes a smaller copy, named like the picture. By default it has quality 40 and is at most 600 pixels wide. */
export async function compressPicture(
  path: string,
  rule: CompressionRule = { width: 600 },
): Promise<Outcome<{ picture: Blob; name: string }, PictureProblem>> {
  const read = await readFile(path)
  if (!read.ok) return read
  const source = read.file
  const { quality = 40, width, scale, asJpeg } = typeof rule === 'function' ? rule(source.size) : rule
  const type = source.type === 'image/png' && !asJpeg ? source.type : 'image/jpeg'
  const drawn = await drawPicture(source, { quality, width, scale, type })
  if (!drawn.ok) return drawn
  const worthIt = drawn.picture.size < source.size || source.type !== type
  const name = nameOf(path).replace(/\.[^.]*$/, '') + (type === 'image/png' ? '.png' : '.jpg')
  return { ok: true, picture: worthIt ? drawn.picture : source, name }
}

/** A square part of a picture as a PNG of 300 x 300 pixels. */
export const cropSquare = (source: Blob, area: { left: number; top: number; side: number }) =>
  drawPicture(source, {
    area: { left: area.left, top: area.top, width: area.side, height: area.side },
    size: { width: 300, height: 300 },
    type: 'image/png',
  })

/** Whether the browser can show what lies at an address as a picture. */
export const canShow = (address: string) =>
  new Promise<boolean>((answer) => {
    const picture = new Image()
    picture.onload = () => answer(true)
    picture.onerror = () => answer(false)
    picture.src = address
  })
