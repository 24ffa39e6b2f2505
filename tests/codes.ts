/*
 * Reads the text of a QR code from its picture: once the picture is no longer busy, its pixels are
 * copied out of the page and decoded here.
 */
import { type Locator, expect } from '@playwright/test'
import decodeQR from 'qr/decode.js'

/** The text of a QR code on the screen. */
export async function readCode(picture: Locator) {
  await expect(picture).toHaveAttribute('aria-busy', 'false')
  const { data, side } = await picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const side = image.naturalWidth
    const pen = new OffscreenCanvas(side, side).getContext('2d')!
    pen.drawImage(image, 0, 0)
    // The pixels leave the page as a plain array and are made into bytes again outside.
    return { side, data: [...pen.getImageData(0, 0, side, side).data] }
  })
  return decodeQR({ width: side, height: side, data: Uint8Array.from(data) })
}
