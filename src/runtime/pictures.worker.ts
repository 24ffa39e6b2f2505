/** How to draw a picture anew. Sides are pixels of the upright picture. */
export interface Drawing {
  /** Only this part of it. */
  area?: { left: number; top: number; width: number; height: number }
  /** Keeps the proportions and never enlarges. */
  width?: number
  /** The same as a share of its own width. */
  scale?: number
  /** Exactly this size, stretched where the proportions differ. */
  size?: { width: number; height: number }
  type: 'image/jpeg' | 'image/png'
  /** 1 to 100, for JPEG. */
  quality?: number
}

export type Drawn = { picture: Blob; width: number; height: number } | 'unreadable'

async function draw(
  source: Blob,
  { area, width, scale = 1, size, type, quality = 100 }: Drawing,
): Promise<Drawn> {
  // The orientation a camera notes in the file is applied here.
  const bitmap = await createImageBitmap(source, { imageOrientation: 'from-image' })
  const from = area ?? { left: 0, top: 0, width: bitmap.width, height: bitmap.height }
  const factor = Math.min(1, scale, width ? width / from.width : 1)
  const to = size ?? {
    width: Math.max(1, Math.round(from.width * factor)),
    height: Math.max(1, Math.round(from.height * factor)),
  }
  const canvas = new OffscreenCanvas(to.width, to.height)
  const pen = canvas.getContext('2d')!
  if (type === 'image/jpeg') {
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, to.width, to.height)
  }
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(bitmap, from.left, from.top, from.width, from.height, 0, 0, to.width, to.height)
  bitmap.close()
  return { picture: await canvas.convertToBlob({ type, quality: quality / 100 }), ...to }
}

onmessage = async ({ data }: MessageEvent<{ source: Blob; drawing: Drawing }>) => {
  postMessage(await draw(data.source, data.drawing).catch((): Drawn => 'unreadable'))
}
