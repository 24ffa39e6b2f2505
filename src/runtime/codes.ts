import decode from 'qr/decode.js'
import { openPen } from './drawing'

const LONGEST_SIDE = 1000

/** The text of the QR code in a picture; empty when there is none. */
export async function findCode(file: Blob) {
  const picture = await createImageBitmap(file)
  const longest = Math.max(picture.width, picture.height)
  // A small code in a large photo can only be read at a higher resolution.
  for (let side = LONGEST_SIDE; side < 8 * LONGEST_SIDE; side *= 2) {
    const factor = Math.min(1, side / longest)
    const width = Math.ceil(picture.width * factor)
    const height = Math.ceil(picture.height * factor)
    const pen = openPen(width, height, { willReadFrequently: true })
    pen.drawImage(picture, 0, 0, width, height)
    try {
      return decode(pen.getImageData(0, 0, width, height))
    } catch {
      if (factor === 1) break
    }
  }
  return ''
}
