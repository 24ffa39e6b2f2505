import decode from 'qr/decode.js'

const LONGEST_SIDE = 1000

/** The code in a picture; empty when there is none. */
async function read(file: Blob) {
  const picture = await createImageBitmap(file)
  const longest = Math.max(picture.width, picture.height)
  // A small code in a large photo shows only at a finer size.
  for (let side = LONGEST_SIDE; side < 8 * LONGEST_SIDE; side *= 2) {
    const factor = Math.min(1, side / longest)
    const canvas = new OffscreenCanvas(Math.ceil(picture.width * factor), Math.ceil(picture.height * factor))
    const pen = canvas.getContext('2d', { willReadFrequently: true })!
    pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
    try {
      return decode(pen.getImageData(0, 0, canvas.width, canvas.height))
    } catch {
      if (factor === 1) break
    }
  }
  return ''
}

onmessage = async ({ data }: MessageEvent<Blob>) => postMessage(await read(data).catch(() => ''))
