/** How to draw a picture anew. Sides are pixels of the upright picture. */
export interface Drawing {
  /** Draws only this part of the picture. */
  area?: { left: number; top: number; width: number; height: number }
  /** Shrinks to this width and keeps the proportions; a narrower picture keeps its size. */
  width?: number
  /** Shrinks by this factor and keeps the proportions. */
  scale?: number
  /** Exactly this size, stretched where the proportions differ. */
  size?: { width: number; height: number }
  type: 'image/jpeg' | 'image/png'
  /** 1 to 100, for JPEG. */
  quality?: number
}

export interface Drawn {
  picture: Blob
  width: number
  height: number
}

/** Pixels. iPhones draw nothing on a canvas of more than 16.7 million. */
const MOST_PIXELS = 16_000_000

const inWorker = !globalThis.document

/** The drawing context of a new canvas, in a worker or on the page. */
export const openPen = (width: number, height: number, settings?: CanvasRenderingContext2DSettings) =>
  inWorker
    ? new OffscreenCanvas(width, height).getContext('2d', settings)!
    : Object.assign(document.createElement('canvas'), { width, height }).getContext('2d', settings)!

/** Opens a photo the right way up, as its note about the camera's orientation says. */
async function openUpright(source: Blob) {
  if (inWorker) return createImageBitmap(source, { imageOrientation: 'from-image' })
  const picture = new Image()
  picture.src = URL.createObjectURL(source)
  await picture.decode().finally(() => URL.revokeObjectURL(picture.src))
  return picture
}

const encode = (canvas: HTMLCanvasElement | OffscreenCanvas, type: string, quality: number) =>
  'convertToBlob' in canvas
    ? canvas.convertToBlob({ type, quality })
    : new Promise<Blob>((resolve, reject) =>
        canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('Too large'))), type, quality),
      )

export const draw = async (source: Blob, drawing: Drawing) => paint(await openUpright(source), drawing)

export async function paint(
  whole: HTMLImageElement | ImageBitmap,
  { area, width, scale = 1, size, type, quality = 100 }: Drawing,
): Promise<Drawn> {
  const from = area ?? { left: 0, top: 0, width: whole.width, height: whole.height }
  // A canvas takes an area without a size or place, too, and stays empty.
  if (!(from.width * from.height > 0 && from.left + from.top >= 0)) throw new RangeError('No such area')
  const most = Math.sqrt(MOST_PIXELS / (from.width * from.height))
  const factor = Math.min(1, scale, most, width ? width / from.width : 1)
  const to = size ?? {
    width: Math.max(1, Math.round(from.width * factor)),
    height: Math.max(1, Math.round(from.height * factor)),
  }
  const pen = openPen(to.width, to.height)
  if (type === 'image/jpeg') {
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, to.width, to.height)
  }
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(whole, from.left, from.top, from.width, from.height, 0, 0, to.width, to.height)
  return { picture: await encode(pen.canvas, type, quality / 100), ...to }
}
